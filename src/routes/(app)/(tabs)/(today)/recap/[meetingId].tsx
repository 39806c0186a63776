export { default } from '../../(meetings)/recap/[meetingId]'

export { default } from '../../(meetings)/person/[personId]'

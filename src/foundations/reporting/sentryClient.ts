// A browser's file for a module loaded later is named after that module, and many are called "index".
export { captureException, captureMessage, init, wrap } from '@sentry/react-native'

import { wrapRoot } from '@/foundations/reporting/reporting'
import { RootLayout } from '@/shell/RootLayout'
import { startApp } from '@/shell/start'

export { ErrorBoundary } from '@/shell/ErrorBoundary'

startApp()

export default wrapRoot(RootLayout)

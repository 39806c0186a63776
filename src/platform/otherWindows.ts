import type { ClaimFile, IsClaimedElsewhere, RunAlone } from './otherWindows.types'

/** A phone runs the app once. */
export const claimFile: ClaimFile = () => {}
export const isClaimedElsewhere: IsClaimedElsewhere = async () => false
export const runAlone: RunAlone = (_name, operation) => operation()

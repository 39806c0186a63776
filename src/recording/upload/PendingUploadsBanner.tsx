export function PendingUploadsBanner() {
  return null
}

export { MemoryScreen as default } from '@/settings/pages/MemoryScreen'

export { MemoryScreen as default } from '@/settings/MemoryScreen'

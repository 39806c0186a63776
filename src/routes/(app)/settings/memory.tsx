export { MemoryScreen as default } from '@/shell/later/laterPages'

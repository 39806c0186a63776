import type { ReactNode } from 'react'

export type WebFormProps = { onSubmit: () => void; children: ReactNode }

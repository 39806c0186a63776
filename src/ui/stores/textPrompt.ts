import { createStore } from '@/foundations/createStore'

export type TextPromptRequest = {
  title: string
  message?: string
  defaultValue?: string
  saveLabel?: string
  /** Receives the text exactly as typed; trimming and checking are the caller's. */
  onSave: (text: string) => void
}

export type TextPrompt = TextPromptRequest & {
  /** Tells two prompts with the same words apart. */
  id: number
  defaultValue: string
  saveLabel: string
}

const store = createStore<TextPrompt | null>(null)
let nextId = 1

/** Asks for one line of text; a prompt already open gives way. */
export const promptForText = (request: TextPromptRequest) =>
  store.set({
    ...request,
    id: nextId++,
    defaultValue: request.defaultValue ?? '',
    saveLabel: request.saveLabel ?? 'Save',
  })

export const textPromptSnapshot = store.get
export const subscribeTextPrompt = store.subscribe
export const dismissTextPrompt = () => store.set(null)

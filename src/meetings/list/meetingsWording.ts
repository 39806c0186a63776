export const MEETINGS_SEARCH = {
  placeholder: 'Search meetings',
  label: 'Search meetings by title, summary or person',
  none: (query: string) => `No meetings match “${query.trim()}”.`,
  partial: (count: number) => `Searched your ${count} most recent meetings.`,
  older: 'Search older meetings',
}

export const MEETINGS_EMPTY_BODY = 'Tap the microphone to record a conversation or upload a file.'

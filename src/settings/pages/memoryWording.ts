export const FORGET_TITLE = 'Forget everything?'
export const FORGET_ROW = 'Forget what Orvo has learned'
export const FORGET_BODY =
  'This deletes everything Orvo has learned about the people you meet and turns relationship memory off. Your meetings, recaps and transcripts stay. This cannot be undone.'

export const MEMORY_WORDING = {
  hint: 'Orvo keeps what people tell you about themselves, so you can recall it later.',
  hintWithoutAi:
    'Allow AI processing first. Then Orvo can keep what people tell you about themselves, so you can recall it later.',
  waitsForPermission: 'Orvo starts once you accept the updated permission under AI processing.',
  page: 'Orvo keeps what people tell you about themselves, so you can recall it later. You see it on each person’s page, under What I know, where you can also correct or remove one thing at a time.',
  forgetting:
    'Forgetting deletes everything Orvo has learned and turns relationship memory off. Your meetings, recaps and transcripts stay.',
  forgotten: 'Orvo has forgotten everything it learned. Relationship memory is off.',
  isForgetting:
    'Orvo is forgetting everything it learned. This finishes in a moment. Relationship memory is off.',
}

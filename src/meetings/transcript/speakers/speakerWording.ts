export const WHICH_SPEAKER_WORDING = {
  heading: 'Which speaker is you?',
  intro:
    'Orvo could not tell which voice is yours. Choose yours so the recap puts the right promises under you.',
  introAssumed:
    'Orvo assumed the first voice was you. Check it: the recap may list someone else’s promises as yours.',
  assumedRow: 'Assumed to be you',
  thisIsMe: 'This is me',
  noneIsMe: 'None of these is me',
  play: 'Play',
  showAll: (count: number) => `Show all ${count} speakers`,
  showFewer: 'Show fewer speakers',
  failed: 'Could not save that.',
}

export const SPEAKER_UPDATE_WORDING = {
  updating: 'Updating the recap with your answer…',
  failed: 'Could not update the recap.',
  tryAgain: 'Try again',
}

export const SPEAKERS_CHANGED_WORDING = {
  title: 'Speakers changed — Update recap',
  body: 'Use the corrected names in your recap and drafts.',
  button: 'Update recap',
  working: 'Updating recap…',
}

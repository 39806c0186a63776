export const PEOPLE_WORDING = {
  paneEmpty: 'Choose a person to see their page',
}

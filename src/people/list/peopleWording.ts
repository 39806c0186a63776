export const PEOPLE_WORDING = {
  searchPlaceholder: 'Search people',
  searchLabel: 'Search people by name, company, email or phone',
  none: (text: string) => `No one matches “${text.trim()}”.`,
  paneEmpty: 'Choose a person to see their page',
}

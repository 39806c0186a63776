/** Whose account the sample is. */
export const ACCOUNT_HOLDER = {
  firstName: 'Nadia',
  displayName: 'Nadia Rahman',
  email: 'nadia@kestu.example',
  phone: '+60120000001',
  company: 'Kestu',
} as const

/** The people of the sample, under the part each one plays. */
export const SAMPLE_CAST = {
  meetupProspect: {
    id: 'per_lena',
    meetingId: 'mtg_lena',
    firstName: 'Lena',
    displayName: 'Lena Okafor',
    company: 'Brightfin',
    role: 'Head of operations',
    email: 'lena@brightfin.example',
    phone: '+60120000002',
  },
  fleetContact: {
    id: 'per_marco',
    meetingId: 'mtg_marco',
    firstName: 'Marco',
    displayName: 'Marco Silva',
    company: 'Northline Fleet',
    email: 'marco@northline.example',
    phone: '+60120000003',
  },
  outletOwner: {
    id: 'per_aisha',
    meetingId: 'mtg_aisha',
    firstName: 'Aisha',
    displayName: 'Aisha Karim',
    company: 'Corner Bakes',
    phone: '+60120000004',
  },
  sharedBackContact: {
    id: 'per_tomas',
    firstName: 'Tomas',
    displayName: 'Tomas Berg',
    email: 'tomas@fjordworks.example',
  },
  mentor: {
    id: 'per_grace',
    meetingId: 'mtg_grace',
    firstName: 'Grace',
    displayName: 'Grace Lim',
    company: 'Harbour Advisory',
    role: 'Partner',
    email: 'grace@harbour.example',
    phone: '+60120000005',
  },
  founder: {
    id: 'per_daniel',
    meetingId: 'mtg_daniel',
    firstName: 'Daniel',
    displayName: 'Daniel Wong',
    company: 'Loopcart',
    email: 'daniel@loopcart.example',
    phone: '+60120000006',
  },
  freightBuyer: {
    id: 'per_farid',
    meetingId: 'mtg_farid',
    firstName: 'Farid',
    displayName: 'Farid Hassan',
    company: 'Straits Freight',
    email: 'farid@straits.example',
    phone: '+60120000007',
  },
} as const

/** Handles that other people's cards hold already. */
export const TAKEN_HANDLES: readonly string[] = [
  'taken',
  SAMPLE_CAST.meetupProspect.firstName,
  SAMPLE_CAST.fleetContact.firstName,
  SAMPLE_CAST.outletOwner.firstName,
  SAMPLE_CAST.sharedBackContact.firstName,
].map((handle) => handle.toLowerCase())

import { DAY_MS, HOUR_MS } from '@/contracts/time/spans'

const DAYS_OF_ACTIVITY = 40
const ACTIVE_DAY_CHANCE = 0.45
const MINUTES_PER_MEETING = 18
const SAMPLE_MAIL_DOMAIN = 'example.com'

const PROFILES = {
  heavy: { mostMinutesADay: 45, youngestAccountDays: 1 },
  quiet: { mostMinutesADay: 4, youngestAccountDays: 16 },
  regular: { mostMinutesADay: 12, youngestAccountDays: 1 },
}
const HEAVY_USERS = [0, 2, 9, 19, 26]
const QUIET_USERS = [3, 7, 12, 18, 21, 24, 27, 31]

/** Users who each show one special case of the console. */
const USER_WITH_INCOMPLETE_USAGE = 2
const USER_NOT_YET_COUNTED = 5
const USER_BEING_DELETED = 27
const USER_WITHOUT_EMAIL = 30
const USER_WITHOUT_NAME = 31

const NAMES: readonly (readonly [name: string, mailName: string])[] = [
  ['Aisha Rahman', 'aisha'],
  ['Ben Carter', 'ben.carter'],
  ['Chen Li Wei', 'chenl'],
  ['Daniela Rossi', 'daniela'],
  ['Emeka Obi', 'emeka.obi'],
  ['Farah Aziz', 'faraha'],
  ['Gareth Lloyd', 'gareth'],
  ['Hana Suzuki', 'hana.suzuki'],
  ['Imran Malik', 'imranm'],
  ['Julia Novak', 'julia'],
  ['Kavitha Nair', 'kavitha.nair'],
  ['Lukas Brandt', 'lukasb'],
  ['Mei Ling Tan', 'meiling'],
  ['Noah Fischer', 'noah.fischer'],
  ['Olivia Grant', 'oliviag'],
  ['Pedro Alves', 'pedro'],
  ['Qistina Yusof', 'qistina.yusof'],
  ['Ravi Menon', 'ravim'],
  ['Sofia Lindqvist', 'sofia'],
  ['Tomasz Zielinski', 'tomasz.zielinski'],
  ['Uma Pillai', 'umap'],
  ['Victor Hansen', 'victor'],
  ['Wong Kai Ming', 'kaiming.wong'],
  ['Ximena Torres', 'ximenat'],
  ['Yasmin Haddad', 'yasmin'],
  ['Zachary Moore', 'zachary.moore'],
  ['Amelia Wright', 'ameliaw'],
  ['Bao Nguyen', 'bao'],
  ['Clara Dubois', 'clara.dubois'],
  ['Dinesh Kumar', 'dineshk'],
  ['Elena Petrova', 'elena'],
  ['Felix Okafor', 'felix.okafor'],
]

export type AdminUser = {
  userId: string
  email: string | null
  displayName: string | null
  signedUpAt: number
  lastActiveAt: number
  deletionPending: boolean
  meetings: number
  recordings: number
  people: number
  /** Whether the lifetime usage has been counted. */
  counted: boolean
  /** Whether the record of usage has gaps. */
  capped: boolean
  /** Minutes recorded on each of the last days; the first is the day up to now. */
  minutesByDay: readonly number[]
}

/** The same users at every start, so that a screen can be compared with yesterday's. */
export function createAdminUsers(now: number): AdminUser[] {
  const random = repeatableRandom(7)
  return NAMES.map(([name, mailName], index) => {
    const { mostMinutesADay, youngestAccountDays } = profileOf(index)
    const accountDays = Math.floor(random() * 60) + youngestAccountDays
    const signedUpAt = now - accountDays * DAY_MS - Math.floor(random() * DAY_MS)
    const minutesByDay = Array.from({ length: DAYS_OF_ACTIVITY }, (_, day) => {
      if (now - day * DAY_MS < signedUpAt || random() >= ACTIVE_DAY_CHANCE) return 0
      return Math.floor(random() * mostMinutesADay)
    })
    const latestActiveDay = minutesByDay.findIndex((minutes) => minutes > 0)
    const meetings = Math.floor(sum(minutesByDay) / MINUTES_PER_MEETING)
    return {
      userId: `00000000-0000-4000-8000-${(index + 1).toString(16).padStart(12, '0')}`,
      email: index === USER_WITHOUT_EMAIL ? null : `${mailName}@${SAMPLE_MAIL_DOMAIN}`,
      displayName: index === USER_WITHOUT_NAME ? null : name,
      signedUpAt,
      lastActiveAt: latestActiveDay < 0 ? signedUpAt : now - latestActiveDay * DAY_MS - HOUR_MS,
      deletionPending: index === USER_BEING_DELETED,
      meetings,
      recordings: meetings + (index % 3),
      people:
        index === USER_WITH_INCOMPLETE_USAGE ? 1400 : Math.floor(meetings * 1.6) + (index % 5),
      counted: index !== USER_NOT_YET_COUNTED,
      capped: index === USER_WITH_INCOMPLETE_USAGE,
      minutesByDay,
    }
  })
}

export const sum = (values: readonly number[]) => values.reduce((total, value) => total + value, 0)

function profileOf(index: number) {
  if (HEAVY_USERS.includes(index)) return PROFILES.heavy
  return QUIET_USERS.includes(index) ? PROFILES.quiet : PROFILES.regular
}

function repeatableRandom(seed: number): () => number {
  let state = seed
  return () => {
    // The plain product is too large for a number to hold exactly.
    state = (Math.imul(state, 1_103_515_245) + 12_345) & 0x7fff_ffff
    return state / 2 ** 31
  }
}

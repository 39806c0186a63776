import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native'

import { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import { apiErrorFromProblem } from '@/foundations/errors/orvoApiError'
import { showAlert } from '@/platform/notices/alerts'
import { sampleBackend } from '@/sample-backend/testing/sampleBackend'
import { settled, signedIn } from '@/sample-backend/testing/signedIn'

import {
  beginLogoFlow,
  logoFlowSnapshot,
  logoFlowTiming,
  requestWebsiteLogo,
  resetLogoFlow,
} from './logoFlow'
import { LogoFlowHost } from './LogoFlowHost'

jest.mock('@/platform/notices/alerts', () => ({ showAlert: jest.fn() }))
jest.mock(
  'react-native-safe-area-context',
  () => jest.requireActual('react-native-safe-area-context/jest/mock').default,
)

beforeEach(() => void jest.spyOn(console, 'warn').mockImplementation(() => {}))
afterEach(async () => {
  await act(async () => resetLogoFlow())
  logoFlowTiming.showWatchdogMs = 8000
  jest.restoreAllMocks()
})

function open(hosts = <LogoFlowHost />) {
  const { api, convex } = sampleBackend()
  render(hosts, { wrapper: signedIn(convex, { api, viewer: new ViewerReadiness('ready') }) })
  return api
}

async function request(website: string | null, onAnswer?: (image: unknown) => void) {
  await act(async () => {
    void requestWebsiteLogo(beginLogoFlow(), website, 'photo').then(onAnswer)
    await settled()
  })
}

async function press(label: string | RegExp) {
  fireEvent.press(await screen.findByRole('button', { name: label }))
  await act(settled)
}

test('a modal route shows the step in place of the app, and takes it along when it closes', async () => {
  open(
    <>
      <LogoFlowHost />
      <LogoFlowHost level="route" key="route" />
    </>,
  )
  const onAnswer = jest.fn()
  await request(null, onAnswer)
  expect(screen.getAllByText('Get from website')).toHaveLength(1)
  screen.rerender(<LogoFlowHost />)
  await act(settled)
  expect(onAnswer).toHaveBeenCalledWith(null)
  expect(logoFlowSnapshot()).toBeNull()
  expect(screen.queryByText('Get from website')).toBeNull()
})

test('a step that the phone never shows lets go of its job and says so', async () => {
  logoFlowTiming.showWatchdogMs = 10
  open()
  await request(null)
  await waitFor(() =>
    expect(showAlert).toHaveBeenCalledWith({
      title: 'Couldn’t open the editor',
      message: 'Try again.',
    }),
  )
  expect(logoFlowSnapshot()).toBeNull()
})

test('an address is typed, read and given up for another one while its image is on its way', async () => {
  const api = open()
  await request(null)
  const box = screen.getByLabelText('Website')
  fireEvent.changeText(box, 'kestu')
  await press('Find images')
  expect(screen.getByText('Enter a web address like www.example.com.')).toBeTruthy()
  fireEvent.changeText(box, ' www.Kestu.example ')
  await press('Find images')
  expect(await screen.findByText('Images from kestu.example')).toBeTruthy()

  let arrive = () => {}
  const fetched = await api.fetchWebsiteLogo(await firstCandidate(api))
  jest.spyOn(api, 'fetchWebsiteLogo').mockReturnValueOnce(
    new Promise((resolve) => {
      arrive = () => resolve(fetched)
    }),
  )
  await press(/^Image 1/)
  await press('Use another website')
  await act(async () => {
    arrive()
    await settled()
  })
  expect(logoFlowSnapshot()?.kind).toBe('website')
  expect(screen.getByLabelText('Website').props.value).toBe(' www.Kestu.example ')
})

const firstCandidate = async (api: ReturnType<typeof open>) =>
  (await api.suggestWebsiteLogos('https://kestu.example')).candidates[0]!.id

test('a refused image leaves the others to choose from', async () => {
  const api = open()
  await request('https://kestu.example')
  jest
    .spyOn(api, 'fetchWebsiteLogo')
    .mockRejectedValueOnce(apiErrorFromProblem('validation_failed'))
  await press(/^Image 1/)
  expect(await screen.findByRole('alert')).toHaveTextContent(
    'That image can’t be used as a photo. Pick another one, or upload your photo.',
  )
  await press('Image 4, 64 by 64 pixels, animated')
  expect(await screen.findByText('Getting the image ready')).toBeTruthy()
  await press('Cancel')
  expect(logoFlowSnapshot()).toBeNull()
})

test.each([
  [
    'unreachable',
    'Orvo couldn’t read unreachable.example. Check the address, or upload your logo.',
  ],
  [
    'busy',
    'You’ve looked up a lot of websites. Try again in about 20 minutes, or upload your logo.',
  ],
  ['nologo', 'No usable images on nologo.example'],
])('a website that is %s says so, and another one can be tried', async (host, sentence) => {
  open()
  await request(`https://www.${host}.example`)
  expect(await screen.findByText(sentence)).toBeTruthy()
  expect(screen.queryAllByText('Try again')).toHaveLength(host === 'nologo' ? 0 : 1)
  expect(screen.getByText('Use another website')).toBeTruthy()
})

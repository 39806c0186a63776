import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { useState } from 'react'

import { ViewerReadiness } from '@/foundations/api/viewerReadiness'
import { apiErrorFromProblem } from '@/foundations/errors/orvoApiError'
import { sampleBackend } from '@/sample-backend/testing/sampleBackend'
import { settled, signedIn } from '@/sample-backend/testing/signedIn'

import { BrandColorField } from './BrandColorField'
import { useLogoColors } from './useLogoColors'
import { useWebsiteColors } from './useWebsiteColors'

const chosen = () =>
  screen
    .getAllByRole('radio')
    .filter((radio) => radio.props.accessibilityState.selected)
    .map((radio) => radio.props.accessibilityLabel)

function Editor({ website }: { website: string }) {
  const [value, setValue] = useState('')
  const websiteColors = useWebsiteColors()
  return (
    <BrandColorField
      value={value}
      onChange={setValue}
      onBlur={() => {}}
      error={null}
      editable
      suggestions={useLogoColors(null)}
      hasLogo={false}
      website={website}
      websiteColors={websiteColors.state}
      onFindWebsiteColors={() => websiteColors.find(website)}
    />
  )
}

async function openEditor() {
  const { api, convex } = sampleBackend()
  const wrapper = signedIn(convex, { api, viewer: new ViewerReadiness('ready') })
  const { rerender } = render(<Editor website="https://www.old.example" />, { wrapper })
  return { api, visit: (website: string) => rerender(<Editor website={website} />) }
}

test('a colour is Orvo’s own, one that was suggested, or one that was typed', async () => {
  await openEditor()
  expect(chosen()).toEqual(['Use Orvo’s colour'])
  expect(screen.getByText(/^Add a logo or your website for suggestions/)).toBeTruthy()
  fireEvent.press(screen.getByText('Find colours on old.example'))
  await act(settled)
  expect(screen.getByText(/^From old.example. Tap one/)).toBeTruthy()
  fireEvent.press(screen.getAllByRole('radio')[1]!)
  expect(screen.getByLabelText('Colour code').props.value).toMatch(/^#/)
  fireEvent.changeText(screen.getByLabelText('Colour code'), ' ABCDEF')
  expect(chosen()).toEqual(['Use #abcdef'])
  fireEvent.changeText(screen.getByLabelText('Colour code'), '#abc')
  expect(chosen()).toEqual([])
  expect(screen.queryByText('Save contact')).toBeNull()
})

test('only the latest website counts, and one that cannot be read can be tried again', async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  const { api, visit } = await openEditor()
  let refuse = (_error: unknown) => {}
  jest
    .spyOn(api, 'suggestWebsiteColors')
    .mockImplementationOnce(() => new Promise((_resolve, reject) => (refuse = reject)))
    .mockResolvedValueOnce({ colors: ['#123456'] })
    .mockRejectedValueOnce(apiErrorFromProblem('validation_failed'))
  fireEvent.press(screen.getByText('Find colours on old.example'))
  visit('https://new.example')
  fireEvent.press(screen.getByText('Find colours on new.example'))
  await act(settled)
  refuse(new Error('too late'))
  await act(settled)
  expect(screen.getByLabelText('Use #123456')).toBeTruthy()

  visit('https://third.example')
  expect(screen.queryByLabelText('Use #123456')).toBeNull()
  fireEvent.press(screen.getByText('Find colours on third.example'))
  await act(settled)
  expect(screen.getByText(/^Orvo couldn't read colours from third.example/)).toBeTruthy()
  expect(screen.getByText('Find colours on third.example')).toBeTruthy()
})

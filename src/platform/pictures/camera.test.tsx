import { render } from '@testing-library/react-native'
import { CameraView } from 'expo-camera'

import { QrCamera } from './camera'

jest.mock('expo-camera', () => ({ CameraView: jest.fn(() => null) }))

test('a contact card is read whole, though Android calls only its name the data', async () => {
  const codes: string[] = []
  await render(<QrCamera onCode={(code) => codes.push(code)} onCannotStart={() => {}} />)
  const { onBarcodeScanned } = jest.mocked(CameraView).mock.calls[0]![0]
  onBarcodeScanned?.({ data: 'Ann Lee', raw: 'BEGIN:VCARD\nFN:Ann Lee' } as never)
  onBarcodeScanned?.({ data: 'https://orvo.example/c/ann' } as never)
  expect(codes).toEqual(['BEGIN:VCARD\nFN:Ann Lee', 'https://orvo.example/c/ann'])
})

import { Redirect } from 'expo-router'

export default function SentryTest() {
  return <Redirect href="/" />
}

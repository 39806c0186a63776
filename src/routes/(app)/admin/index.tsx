import { Redirect } from 'expo-router'

export default function AdminOverviewScreen() {
  return <Redirect href="/" />
}

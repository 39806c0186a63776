import { Redirect } from 'expo-router'

export default function AdminUserScreen() {
  return <Redirect href="/" />
}

import { Redirect } from 'expo-router'

export default function AdminUsersScreen() {
  return <Redirect href="/" />
}

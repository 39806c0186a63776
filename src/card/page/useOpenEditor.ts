import { useNavigation, useRouter } from 'expo-router'

/** Opens the editor, or leads back to the one that this page came to lie on, with all that is typed there. */
export function useOpenEditor(): () => void {
  const router = useRouter()
  const navigation = useNavigation()
  return () => {
    if (navigation.getState()?.routes.at(-2)?.name === 'edit') router.back()
    else router.push('/card/edit')
  }
}

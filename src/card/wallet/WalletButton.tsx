import { showAlert } from '@/platform/notices/alerts'

import { CardActionRow } from '../page/CardRows'
import { useWalletPass } from './useWalletPass'
import { WALLET_COPY, walletAlertFor } from './walletRules'

/** Puts the card into this phone's wallet, where one is offered. */
export function WalletButton({ identityId }: { identityId: string }) {
  const pass = useWalletPass(identityId)
  if (!pass) return null
  const { label, hint } = WALLET_COPY[pass.provider]

  async function add({ provider, add: addPass }: NonNullable<typeof pass>) {
    const alert = walletAlertFor(provider, await addPass())
    if (alert) showAlert(alert)
  }

  return (
    <CardActionRow
      icon="wallet.pass"
      label={label}
      hint={hint}
      busy={pass.adding}
      onPress={() => void add(pass)}
    />
  )
}

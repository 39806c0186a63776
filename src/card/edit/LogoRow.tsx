import { FormRow } from '@/ui/forms/FormRow'
import { AppText } from '@/ui/text/AppText'

import { logoNoun } from '../logo/logoNoun'
import { LogoNote, LogoSlot } from '../logo/LogoSlot'
import { logoCaption, logoSavesNote } from '../page/cardTexts'
import { cardWebsite } from './cardWebsite'
import type { CardEditor } from './useCardEditor'

/** The logo or photo of the identity, which is changed at once and not with the card. */
export function LogoRow({ editor }: { editor: CardEditor }) {
  const { identity, logoActions } = editor
  const noun = logoNoun(identity)
  return (
    <FormRow label={`${identity.label} ${noun}`} layout="column">
      <LogoSlot
        logo={{
          url: identity.logoUrl,
          animatedUrl: identity.logoAnimatedUrl,
          noun,
          busy: editor.isChangingLogo,
          disabled: editor.isSaving,
          onPress: () => logoActions.openMenu(identity, cardWebsite(editor.form)),
        }}
      />
      <LogoNote caption={logoCaption(identity)} error={logoActions.error} />
      <AppText variant="small" tone="muted">
        {logoSavesNote(noun)}
      </AppText>
    </FormRow>
  )
}

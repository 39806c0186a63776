import { useRef, useState } from 'react'
import { View } from 'react-native'

import { showAlert } from '@/platform/notices/alerts'
import { Button } from '@/ui/controls/Button'
import { HeaderIconButton } from '@/ui/controls/HeaderIconButton'
import { Segmented } from '@/ui/controls/Segmented'
import { ActionMenuHost } from '@/ui/hosts/ActionMenuHost'
import { AlertHost } from '@/ui/hosts/AlertHost'
import { AppSheetHost } from '@/ui/hosts/AppSheetHost'
import { TextPromptHost } from '@/ui/hosts/TextPromptHost'
import { type Anchor, Popover, anchorOf } from '@/ui/popover/Popover'
import { showActionMenu } from '@/ui/stores/actionMenu'
import { showAppSheet } from '@/ui/stores/appSheet'
import { DELETE_MEETING_BODY, DELETE_MEETING_TITLE, confirmDelete } from '@/ui/stores/confirmDelete'
import { promptForText } from '@/ui/stores/textPrompt'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import { GalleryPage, Row, Specimen } from '../galleryPage'

const LOGO =
  'data:image/svg+xml;base64,PHN2ZyB4bWxucz0iaHR0cDovL3d3dy53My5vcmcvMjAwMC9zdmciIHZpZXdCb3g9IjAgMCAzNiAzNiI+PHJlY3Qgd2lkdGg9IjM2IiBoZWlnaHQ9IjM2IiBmaWxsPSIjMTNhNDc3Ii8+PC9zdmc+'

export default function OverlaysPage() {
  const [title, setTitle] = useState<string | null>('Garden plan')
  const [identity, setIdentity] = useState('Studio')
  const [length, setLength] = useState('short')
  const [popover, setPopover] = useState<Anchor | null | false>(false)
  const regenerate = useRef<View>(null)

  const rename = () =>
    promptForText({
      title: 'Rename meeting',
      message: 'The people you met never see this title.',
      defaultValue: title ?? '',
      onSave: setTitle,
    })
  const openMenu = () =>
    showActionMenu(
      [
        { label: 'Rename meeting', icon: 'pencil', onPress: rename },
        { label: 'Share recap', icon: 'square.and.arrow.up', onPress: chooseIdentity },
        {
          label: 'Delete meeting',
          icon: 'trash',
          destructive: true,
          onPress: () =>
            confirmDelete(DELETE_MEETING_TITLE, DELETE_MEETING_BODY, () => setTitle(null)),
        },
      ],
      title ?? undefined,
    )
  const chooseIdentity = () =>
    showAppSheet({
      title: 'Send as',
      message: 'The follow-up carries the name and logo of this identity.',
      rows: [
        ...['Studio', 'Private'].map((label) => ({
          label,
          detail: label === 'Studio' ? 'mara@studio.example' : undefined,
          imageUrl: label === 'Studio' ? LOGO : undefined,
          initial: label[0],
          selected: label === identity,
          onPress: () => setIdentity(label),
        })),
        { label: 'Remove the logo', icon: 'trash', destructive: true, onPress: () => {} },
        { label: 'Manage identities', icon: 'gearshape', quiet: true, onPress: () => {} },
      ],
    })
  const longSheet = () =>
    showAppSheet({
      title: 'Choose a person',
      rows: Array.from({ length: 30 }, (_, index) => ({
        label: `Person ${index + 1}`,
        initial: 'P',
        onPress: () => {},
      })),
    })

  return (
    <>
      <GalleryPage title="Overlays">
        <Specimen title="Menu, question and confirmation">
          <Row>
            <AppText>{title ?? 'The meeting is deleted'}</AppText>
            <HeaderIconButton
              icon="ellipsis"
              accessibilityLabel="More actions"
              opensPopover
              onPress={openMenu}
            />
          </Row>
        </Specimen>
        <Specimen title="Sheets">
          <Row>
            <Button label={`Send as ${identity}`} block={false} onPress={chooseIdentity} />
            <Button label="Long sheet" block={false} onPress={longSheet} />
          </Row>
        </Specimen>
        <Specimen title="Popover">
          <Row>
            <Button
              ref={regenerate}
              label="Write it again"
              block={false}
              onPress={() => setPopover(anchorOf(regenerate))}
            />
            <AppText tone="muted">{`Length: ${length}`}</AppText>
          </Row>
        </Specimen>
        <Specimen title="Alerts">
          <Row>
            <Button
              label="Tell"
              block={false}
              onPress={() =>
                showAlert({ title: 'Could not open the link', message: 'Copy it instead.' })
              }
            />
            <Button
              label="Offer three"
              block={false}
              onPress={() =>
                showAlert({
                  title: 'Keep this recording?',
                  message: 'It is 4 seconds long.',
                  buttons: [
                    { text: 'Keep' },
                    { text: 'Discard', style: 'destructive' },
                    { text: 'Cancel', style: 'cancel' },
                  ],
                })
              }
            />
          </Row>
        </Specimen>
      </GalleryPage>
      {popover === false ? null : (
        <Popover
          anchor={popover}
          accessibilityLabel="Write the recap again"
          estimatedHeight={120}
          onClose={() => setPopover(false)}
          footer={<Button label="Cancel" onPress={() => setPopover(false)} />}
        >
          <View style={{ gap: spacing.sm, padding: spacing.xs }}>
            <Segmented
              accessibilityLabel="Length"
              options={[
                { value: 'short', label: 'Short' },
                { value: 'long', label: 'Long' },
              ]}
              value={length}
              onChange={setLength}
            />
            <Button label="Write" variant="primary" onPress={() => setPopover(false)} />
          </View>
        </Popover>
      )}
      <ActionMenuHost />
      <TextPromptHost />
      <AppSheetHost />
      <AlertHost />
    </>
  )
}

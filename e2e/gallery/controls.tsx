import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { Button, type ButtonVariant } from '@/ui/controls/Button'
import { Chip } from '@/ui/controls/Chip'
import { Fab } from '@/ui/controls/Fab'
import { HeaderIconButton } from '@/ui/controls/HeaderIconButton'
import { Segmented } from '@/ui/controls/Segmented'
import { AppText } from '@/ui/text/AppText'

import { GalleryPage, Row, Specimen } from '../galleryPage'

const VARIANTS: ButtonVariant[] = [
  'primary',
  'brand',
  'secondary',
  'ghost',
  'quiet',
  'tonal',
  'danger',
  'mail',
  'whatsapp',
]
const RANGES = [
  { value: 'week', label: 'Week' },
  { value: 'month', label: 'Month' },
  { value: 'all', label: 'All' },
]

export default function ControlsPage() {
  const [range, setRange] = useState('week')
  const [saves, setSaves] = useState(0)
  const [saving, setSaving] = useState(false)
  const save = () => {
    setSaving(true)
    setTimeout(() => {
      setSaving(false)
      setSaves((count) => count + 1)
    }, 1500)
  }
  return (
    <GalleryPage title="Controls">
      <Specimen title="Buttons">
        <Row>
          {VARIANTS.map((variant) => (
            <Button key={variant} label={variant} variant={variant} block={false} />
          ))}
        </Row>
        <Row>
          <View>
            <Button label="Small" size="small" icon="plus" block={false} />
          </View>
          <View>
            <Button label="Regular" icon="trash" variant="danger" block={false} />
          </View>
          <Button label="Large" size="large" icon="mic.fill" variant="primary" block={false} />
        </Row>
        <Button label="Full width" variant="primary" icon="paperplane.fill" />
        <Button label="A label that is far too long to fit on the one line that a button gives to it, whatever the window" />
      </Specimen>
      <Specimen title="Busy and disabled">
        <Row>
          <Button label="Busy" variant="primary" loading block={false} />
          <Button label="Busy too" loading block={false} />
          <Button label="Disabled" variant="primary" disabled block={false} />
          <Button label="Disabled too" disabled block={false} />
        </Row>
        <Row>
          <Button label="Save" variant="primary" loading={saving} onPress={save} block={false} />
          <AppText variant="small" tone="muted">{`Saved ${saves} times`}</AppText>
        </Row>
      </Specimen>
      <Specimen title="Chips">
        <Row>
          <Chip label="Default" />
          <Chip label="Sent" tone="orvo" />
          <Chip label="Suggested" tone="warn" />
          <Chip label="Failed" tone="bad" />
          <Chip label="Draft" tone="neutral" />
        </Row>
        <Chip label="A status that is much longer than the room it has been given on a phone, so it is cut off" />
      </Specimen>
      <Specimen title="Segments">
        <Segmented accessibilityLabel="Range" options={RANGES} value={range} onChange={setRange} />
        <Segmented
          accessibilityLabel="Disabled range"
          options={RANGES}
          value="month"
          onChange={setRange}
          disabled
        />
        <Segmented
          accessibilityLabel="Long labels"
          options={[
            { value: 1, label: 'Everyone I have ever met' },
            { value: 2, label: 'People I owe an answer' },
          ]}
          value={1}
          onChange={() => {}}
        />
      </Specimen>
      <Specimen title="Header buttons and the floating one">
        <View style={styles.stage}>
          <Row>
            <HeaderIconButton icon="chevron.left" accessibilityLabel="Go back" onPress={() => {}} />
            <HeaderIconButton icon="gearshape" accessibilityLabel="Settings" onPress={() => {}} />
            <HeaderIconButton
              icon="ellipsis.circle"
              accessibilityLabel="More"
              opensPopover
              onPress={() => {}}
            />
          </Row>
          <Fab icon="mic.fill" accessibilityLabel="Record" onPress={() => {}} />
        </View>
      </Specimen>
    </GalleryPage>
  )
}

const styles = StyleSheet.create({ stage: { height: 140 } })

import { useState } from 'react'
import { View } from 'react-native'

import { Button } from '@/ui/controls/Button'
import { Segmented } from '@/ui/controls/Segmented'
import { Screen, useScreenScroll, useScreenUserScroll } from '@/ui/screen/Screen'
import { AppText } from '@/ui/text/AppText'

/** A whole screen: a head, a pinned tab bar, a long text and a footer. */
export default function ScreenPage() {
  const [tab, setTab] = useState('recap')
  return (
    <View role="main" style={{ flex: 1 }}>
      <Screen
        head={
          <AppText variant="title" accessibilityRole="header">
            Garden plan with Mara
          </AppText>
        }
        sticky={
          <View style={{ paddingVertical: 8 }}>
            <Segmented
              accessibilityLabel="Part of the meeting"
              options={[
                { value: 'recap', label: 'Recap' },
                { value: 'transcript', label: 'Transcript' },
              ]}
              value={tab}
              onChange={setTab}
            />
          </View>
        }
        footer={<Footer />}
      >
        {Array.from({ length: 40 }, (_, index) => (
          <AppText key={index}>
            {`${index + 1}. We agreed on the garden plan, and Mara draws the beds before Friday.`}
          </AppText>
        ))}
      </Screen>
    </View>
  )
}

function Footer() {
  const scroll = useScreenScroll()
  const [drags, setDrags] = useState(0)
  useScreenUserScroll(() => setDrags((count) => count + 1))
  return (
    <View style={{ padding: 12, gap: 8 }}>
      <AppText
        variant="small"
        tone="muted"
        align="center"
      >{`Scrolled by hand ${drags} times`}</AppText>
      <Button
        label="Back to the top"
        onPress={() => scroll?.current?.scrollTo({ y: 0, animated: false })}
      />
    </View>
  )
}

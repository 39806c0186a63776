import { useLayoutEffect, useRef, useState } from 'react'
import { Platform, type Text, type TextProps } from 'react-native'

import { cutOffByHeight, cutOffByLines } from './draftCardRules'

const IS_WEB = Platform.OS === 'web'

/** Clips a text to some lines, and tells whether that hides any of it. Give `props` to the text. */
export function useClippedText(text: string, limit: number, expanded: boolean) {
  const ref = useRef<Text>(null)
  const [measured, setMeasured] = useState<{ text: string; isCut: boolean } | null>(null)
  const known = measured?.text === text ? measured : null

  function measureInBrowser() {
    // An open text hides nothing, but closing it must still be offered.
    if (!IS_WEB || expanded) return
    const isCut = cutOffByHeight(ref.current as unknown as HTMLElement | null)
    if (known?.isCut !== isCut) setMeasured({ text, isCut })
  }
  useLayoutEffect(measureInBrowser)

  const props: Pick<TextProps, 'numberOfLines' | 'onTextLayout' | 'onLayout'> & {
    ref: typeof ref
  } = IS_WEB
    ? { ref, numberOfLines: expanded ? undefined : limit, onLayout: measureInBrowser }
    : {
        ref,
        // A phone counts only the lines it draws, so the first time it draws them all.
        numberOfLines: known && !expanded ? limit : undefined,
        onTextLayout: ({ nativeEvent }) => {
          if (!known) setMeasured({ text, isCut: cutOffByLines(nativeEvent.lines.length, limit) })
        },
      }
  return { isCut: known?.isCut ?? false, props }
}

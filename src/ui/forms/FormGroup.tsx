import { Children, Fragment, type ReactNode, isValidElement } from 'react'
import { StyleSheet, View } from 'react-native'

import { useTheme } from '../theme/useTheme'

/** Rows of a form with a hairline between them. */
export function FormGroup({ children }: { children?: ReactNode }) {
  const { colors } = useTheme()
  const rows = Children.toArray(children)
  return (
    <View style={styles.group}>
      {rows.map((row, index) => (
        <Fragment key={isValidElement(row) && row.key !== null ? row.key : index}>
          {index > 0 ? <View style={[styles.line, { backgroundColor: colors.line }]} /> : null}
          {row}
        </Fragment>
      ))}
    </View>
  )
}

const styles = StyleSheet.create({
  group: { alignSelf: 'stretch' },
  line: { height: StyleSheet.hairlineWidth },
})

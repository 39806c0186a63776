import type { CSSProperties } from 'react'

import type { WebFormProps } from './WebForm.types'

export function WebForm({ onSubmit, children }: WebFormProps) {
  return (
    <form
      // Our own rules tell what is wrong, in our own words.
      noValidate
      style={fill}
      onSubmit={(event) => {
        event.preventDefault()
        onSubmit()
      }}
    >
      {children}
      {/* With several fields, browsers send a form by Enter only if it has such a button. */}
      <input type="submit" hidden />
    </form>
  )
}

const fill: CSSProperties = {
  display: 'flex',
  flexDirection: 'column',
  flex: '1 1 auto',
  minHeight: 0,
}

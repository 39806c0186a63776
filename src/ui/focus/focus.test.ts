/** @jest-environment jsdom */
import { firstControl, headingIn } from './elements'
import { trackFocusWithin } from './trackFocusWithin'
import { watchDialogFocusReturn } from './watchDialogFocusReturn'

const find = (selector: string) => document.querySelector<HTMLElement>(selector)!
const focusedName = () => document.activeElement?.getAttribute('aria-label') ?? null
const nextTurn = () => new Promise((resolve) => setTimeout(resolve, 1))
const press = (element: Element, key: string) =>
  element.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }))

const DIALOG =
  '<div id="dialog" role="dialog" aria-modal="true"><button aria-label="Save"></button></div>'

let stop = () => {}
afterEach(() => stop())

describe('after a dialog closed', () => {
  beforeEach(() => {
    document.body.innerHTML = `<div id="list"><button aria-label="Edit"></button></div><button id="other" aria-label="Other"></button>${DIALOG}`
    stop = watchDialogFocusReturn(document, () => find('#other'))
    find('[aria-label=Edit]').focus()
    find('[aria-label=Save]').focus()
  })
  const close = (key = 'Escape') => {
    press(find('[aria-label=Save]'), key)
    find('#dialog').remove()
  }

  test('focus returns to the control it came from', async () => {
    close()
    await nextTurn()
    expect(focusedName()).toBe('Edit')
  })

  test('or to the control of the same name that replaced it', async () => {
    close()
    find('#list').innerHTML =
      '<button aria-label="New"></button><button aria-label="Edit"></button>'
    await nextTurn()
    expect(focusedName()).toBe('Edit')
  })

  test('or, when that is gone, to the fallback', async () => {
    close()
    find('#list').innerHTML = ''
    await nextTurn()
    expect(focusedName()).toBe('Other')
  })

  test('but other keys move nothing, and focus already placed is left alone', async () => {
    close('Enter')
    await nextTurn()
    expect(focusedName()).toBeNull()
    document.body.insertAdjacentHTML('beforeend', DIALOG)
    find('[aria-label=Save]').focus()
    close()
    find('#other').focus()
    await nextTurn()
    expect(focusedName()).toBe('Other')
  })
})

describe('when the focused row of a list vanishes', () => {
  const rows = (...names: string[]) =>
    (find('#list').innerHTML = names
      .map((name) => `<button aria-label="${name}"></button>`)
      .join(''))
  let restore = () => {}
  beforeEach(() => {
    document.body.innerHTML = '<div id="list"></div><button id="other" aria-label="Other"></button>'
    rows('Ada', 'Grace', 'Mary')
    ;({ restore, stop } = trackFocusWithin(document, () => find('#list')))
    find('[aria-label=Grace]').focus()
  })

  test.each([
    ['the row of that name', ['Grace', 'Mary'], 'Grace'],
    ['else the row in its place', ['Ada', 'Mary'], 'Mary'],
    ['else nothing', ['Ada'], null],
  ])('focus goes to %s', (_where, left, name) => {
    rows(...left)
    restore()
    expect(focusedName()).toBe(name)
  })

  test('someone who has gone elsewhere stays there', async () => {
    find('#other').focus()
    rows('Grace')
    restore()
    expect(focusedName()).toBe('Other')
    find('[aria-label=Grace]').focus()
    find('[aria-label=Grace]').blur()
    await nextTurn()
    rows('Grace')
    restore()
    expect(focusedName()).toBeNull()
  })
})

test('the first control and the heading of a region are found, if it has them', () => {
  document.body.innerHTML =
    '<section><h2>People</h2><button disabled></button><a>No address</a><a id="first" href="/ada">Ada</a></section><p></p>'
  expect(firstControl(find('section'))?.id).toBe('first')
  expect(headingIn(find('section'))?.textContent).toBe('People')
  expect(firstControl(find('p'))).toBeNull()
  expect(headingIn(find('p'))).toBe(find('p'))
  expect(headingIn(null)).toBeNull()
})

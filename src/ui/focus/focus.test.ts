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
afterEach(() => {
  stop()
  jest.useRealTimers()
  Reflect.deleteProperty(Element.prototype, 'checkVisibility')
})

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

describe('when a control vanishes that had the focus', () => {
  const rows = (...names: string[]) =>
    (find('#list').innerHTML = names
      .map(
        (name) =>
          `<button data-orvo-list-row aria-label="${name}"></button><button aria-label="Refuse ${name}"></button>`,
      )
      .join(''))
  let restore = () => {}
  beforeEach(() => {
    document.body.innerHTML =
      '<main><h2 aria-label="People"></h2><div id="list"></div><h2 aria-label="Mail"></h2><button id="other" aria-label="Send"></button></main>'
    rows('Ada', 'Grace', 'Mary')
    ;({ restore, stop } = trackFocusWithin(document, () => find('main')))
  })

  test.each([
    ['the row of that name', 'Grace', ['Grace', 'Mary'], 'Grace'],
    ['else the row in its place', 'Grace', ['Ada', 'Mary'], 'Mary'],
    ['else the heading above', 'Grace', ['Ada'], 'People'],
    ['the next row, not to its button', 'Refuse Grace', ['Ada', 'Mary'], 'Mary'],
    ['nothing that a second press would set off', 'Refuse Mary', [], 'People'],
  ])('focus goes to %s', (_where, used, left, name) => {
    find(`[aria-label="${used}"]`).focus()
    // A list that is drawn again keeps the elements of the rows that stay.
    for (const row of find('#list').querySelectorAll('button')) {
      const its = row.getAttribute('aria-label')!.replace('Refuse ', '')
      if (!left.includes(its) || row.matches(':focus')) row.remove()
    }
    if (left.includes(used))
      find('#list').insertAdjacentHTML('beforeend', `<button aria-label="${used}">`)
    restore()
    expect(focusedName()).toBe(name)
  })

  test('what opened a page has the focus again once that page has gone, or the next row, which a second press leaves shut', () => {
    jest.useFakeTimers()
    // Here nothing is laid out, so the test tells what is hidden.
    Element.prototype.checkVisibility = function () {
      return !this.closest('[hidden]')
    }
    Element.prototype.scrollIntoView = () => {}
    const show = (list: string, page: string) => {
      find('#list').hidden = list === 'hidden'
      find('#page').innerHTML = page
      restore()
    }
    find('#list').prepend(find('h2'))
    find('#list').insertAdjacentHTML('afterend', '<section id="page"></section>')
    find('[aria-label=Grace]').focus()
    show('hidden', '<h1 data-orvo-arrival aria-label="Grace Hopper"></h1>')
    expect(focusedName()).toBe('Grace Hopper')
    show('shown', '')
    expect(focusedName()).toBe('Grace')

    show('hidden', '<h1 data-orvo-arrival></h1>')
    find('[aria-label=Grace]').remove()
    show('shown', '')
    expect(focusedName()).toBe('Mary')
    const isOpened = () =>
      find('[aria-label=Mary]').dispatchEvent(
        new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true }),
      )
    expect(isOpened()).toBe(false)
    jest.advanceTimersByTime(1000)
    expect(isOpened()).toBe(true)
  })

  test('a control of that name in another section is another control', () => {
    find('[aria-label=Ada]').setAttribute('aria-label', 'Send')
    find('[aria-label=Send]').focus()
    rows()
    restore()
    expect(focusedName()).toBe('People')
  })

  test('a page that follows beside a list is waited for', () => {
    const pane =
      '<section><h1 data-orvo-arrival aria-label="Recap"></h1><a href="/ada" id="ada"></a></section>'
    find('main').insertAdjacentHTML('beforeend', pane)
    find('#ada').focus()
    find('section').innerHTML = ''
    restore()
    expect(focusedName()).toBeNull()
    find('section').innerHTML = '<h1 data-orvo-arrival aria-label="Ada"></h1>'
    restore()
    expect(focusedName()).toBe('Ada')
  })

  test('someone who has gone elsewhere stays there', async () => {
    find('[aria-label=Grace]').focus()
    find('#other').focus()
    rows('Grace')
    restore()
    expect(focusedName()).toBe('Send')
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

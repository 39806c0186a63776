import { answerAlert, currentAlert, leaveAllAlerts, queueAlert } from './alertQueue'

test('alerts wait for their turn, and each is answered once', () => {
  const answers: string[] = []
  const ask = (title: string) =>
    queueAlert({
      title,
      buttons: [{ text: 'Yes', onPress: () => answers.push(`${title}: yes`) }],
      onDismiss: () => answers.push(`${title}: left`),
    })
  ask('first')
  ask('second')
  const first = currentAlert()!
  answerAlert(first, first.buttons[0])
  answerAlert(first)
  answerAlert(currentAlert()!)
  expect(answers).toEqual(['first: yes', 'second: left'])
  expect(currentAlert()).toBeNull()
})

test('an alert without buttons can be left with "OK"', () => {
  queueAlert({ title: 'Saved' })
  expect(currentAlert()?.buttons).toEqual([{ text: 'OK' }])
})

test('who signs out leaves every question', () => {
  const left: string[] = []
  for (const title of ['first', 'second']) {
    queueAlert({ title, onDismiss: () => left.push(title) })
  }
  leaveAllAlerts()
  expect(left).toEqual(['first', 'second'])
  expect(currentAlert()).toBeNull()
})

/*
 * Maps the function names an app calls to operations of the mock client. A caller looks up a name
 * in ROUTES and runs the route with the client and the raw arguments; the route picks out the
 * required texts, passes on the rest and returns the client's promise. Small helpers bridge the
 * differences: textOf checks single arguments, without separates an id from a patch, orNull turns
 * a missing record into null, and answering replaces a reply. The table keeps no state of its own,
 * so whatever a call changes lives behind the client.
 */
import { isRefusal } from '@/foundations/errors/orvoApiError'

import type { MockClient } from './createMockClient'

/**
 * The arguments of a call, as they come in. Nothing has checked them, as on a real server: ids are
 * checked here, everything else by the operation that uses it.
 */
export type CallArguments = Record<string, any>
/**
 * The reply is unknown because one table holds operations of every shape. The types of single
 * operations are met by casts in the routes, and a cast checks nothing at run time, so wrong
 * fields get as far as the operation itself.
 */
type Route = (client: MockClient, args: CallArguments) => Promise<unknown>

/**
 * Reads one required text. An empty string passes, since only the type is checked. In a route that
 * is not async the error is thrown at once, before any promise exists, so a caller that handles
 * rejections alone would miss it; awaiting the call inside a try block catches both.
 */
function textOf(args: CallArguments, name: string): string {
  // Typed as unknown on purpose: args yields any, which would let the value through as a string
  // even without the check.
  const value: unknown = args[name]
  if (typeof value !== 'string') {
    // A plain TypeError and not a refusal, so orNull can never turn a wrongly built call into an
    // answer of null.
    throw new TypeError(`Mock backend: argument "${name}" must be a string`)
  }
  return value
}

/**
 * Builds a new object and leaves args as it was, which matters because the same args are read
 * again for the id. From { reminderId: 'rem_1', status: 'done' } without 'reminderId' only {
 * status: 'done' } remains, so the id does not end up among the changes. A name that is not there
 * is simply ignored.
 */
const without = (args: CallArguments, ...names: string[]): CallArguments =>
  Object.fromEntries(Object.entries(args).filter(([name]) => !names.includes(name)))

/** Some records are answered with null when there are none, instead of being refused. */
async function orNull<Reply>(reply: Promise<Reply>): Promise<Reply | null> {
  try {
    // The await is needed. Returning the bare promise would leave the try block before it settles,
    // and a refusal would pass the catch by.
    return await reply
  } catch (error) {
    // Only a record that was not found becomes null. The routes that read a single person, meeting
    // or follow-up use this, so their callers must expect null, whereas an update of an unknown id
    // still fails.
    if (isRefusal(error, 'not_found')) return null
    // Every other error goes on unchanged, so that a real failure is not mistaken for an empty
    // answer.
    throw error
  }
}

/**
 * Gives a fixed reply to operations whose own result is not passed on, such as null after a
 * removal or an empty object after a calendar is disconnected. The operation has already started
 * when this is called, because its promise is an argument.
 */
const answering = async <Reply>(reply: Reply, done: Promise<unknown>): Promise<Reply> => {
  // Waiting first means the reply is given only after the work has succeeded; if it fails, the
  // error reaches the caller in place of the reply.
  await done
  return reply
}

/** Which operation answers which function of the backend. */
export const ROUTES: Readonly<Record<string, Route>> = {
  'identity/identities:list': (client, args) => client.listIdentities(args),
  'identity/identities:create': (client, args) =>
    client.createIdentity(args as Parameters<MockClient['createIdentity']>[0]),
  'identity/identities:update': (client, args) =>
    client.updateIdentity(textOf(args, 'identityId'), without(args, 'identityId')),
  'identity/identities:archive': (client, args) =>
    client.archiveIdentity(textOf(args, 'identityId')),
  'identity/identities:setDefault': (client, args) =>
    client.setDefaultIdentity(textOf(args, 'identityId')),
  'identity/identities:setActive': (client, args) =>
    client.setActiveIdentity(textOf(args, 'identityId')),
  'identity/logos:prepareLogoUpload': (client, args) =>
    client.prepareLogoUpload(args as Parameters<MockClient['prepareLogoUpload']>[0]),
  'identity/logos:completeLogoUpload': (client, args) =>
    client.completeLogoUpload(textOf(args, 'identityId')),
  'identity/logos:removeLogo': (client, args) => client.removeLogo(textOf(args, 'identityId')),
  'identity/logos:suggestLogoColors': (client, args) =>
    client.suggestLogoColors(textOf(args, 'identityId')),
  'identity/me:get': (client) => orNull(client.getMe()),
  'identity/me:update': (client, args) => client.updateMe(args),
  'identity/users:ensureViewer': async (client) => (await client.getMe()).user,
  'identity/consent:grantAiProcessingConsent': (client, args) =>
    client.grantAiProcessingConsent(textOf(args, 'version')),
  'identity/consent:withdrawAiProcessingConsent': (client) => client.withdrawAiProcessingConsent(),
  'identity/deviceLinks:inspect': (client, args) => client.inspectMacLink(textOf(args, 'userCode')),
  'identity/deviceLinks:approve': (client, args) => client.approveMacLink(textOf(args, 'userCode')),
  'identity/deviceLinks:deny': (client, args) => client.denyMacLink(textOf(args, 'userCode')),
  'identity/deviceLinks:list': (client) => client.listLinkedMacs(),
  'identity/deviceLinks:unlink': (client, args) =>
    answering(null, client.unlinkMac(textOf(args, 'deviceId'))),
  'identity/deviceLinks:unlinkAll': async (client, { reason }) => ({
    unlinked: await client.unlinkAllMacs(
      reason === 'password_reset' ? 'password_reset' : 'settings',
    ),
  }),
  'identity/deviceLinks:signInNotices': (client) => client.listMacSignInNotices(),
  'identity/deviceLinks:dismissSignInNotice': (client, args) =>
    answering(null, client.dismissMacSignInNotice(textOf(args, 'deviceId'))),
  'identity/deviceSignIn:approve': (client, args) => {
    // Checked here because the call below passes the literal 'macos' and not the argument. Without
    // this check another platform would be accepted silently and approved as if it were macOS.
    if (args.platform !== 'macos') {
      throw new TypeError('Mock backend: argument "platform" must be macos')
    }
    // Spreading the empty object adds no key, so a missing version stays absent instead of
    // arriving as a key that holds undefined. Only undefined counts as missing: a null goes to
    // textOf and is refused there.
    const appVersion =
      args.appVersion === undefined ? {} : { appVersion: textOf(args, 'appVersion') }
    // The request is put together field by field, so extra arguments are dropped. The texts are
    // read in order, and the first one that is not a string stops the call before the client is
    // reached.
    return client.approveMacSignIn({
      challenge: textOf(args, 'challenge'),
      deviceName: textOf(args, 'deviceName'),
      platform: 'macos',
      ...appVersion,
    })
  },

  'cards/brandColors:suggestWebsiteColors': (client, args) =>
    client.suggestWebsiteColors(textOf(args, 'url')),
  'cards/brandLogos:suggestWebsiteLogos': (client, args) =>
    client.suggestWebsiteLogos(textOf(args, 'url')),
  'cards/brandLogos:fetchWebsiteLogo': (client, args) =>
    client.fetchWebsiteLogo(textOf(args, 'candidateId')),
  'cards/cards:viewPublic': (client, args) => client.lookUpPublicCard(textOf(args, 'handle')),
  'cards/cards:getMine': (client, args) => orNull(client.getMyCard(args)),
  'cards/cards:putMine': (client, args) =>
    client.putMyCard(args as Parameters<MockClient['putMyCard']>[0]),

  'platform/account:requestDeletion': (client) => client.requestDeletion(),
  'platform/account:requestExport': (client) => client.requestExport(),
  'platform/account:getExport': (client, args) => client.getExport(textOf(args, 'jobId')),
  'platform/appVersion:get': (client) => client.getAppVersion(),

  'people/people:list': (client, args) => client.listPeople(args),
  'people/people:get': (client, args) => orNull(client.getPerson(textOf(args, 'personId'))),
  'people/people:newCount': (client) => client.newPeopleCount(),
  'people/people:markSeen': (client) => client.markPeopleSeen(),
  'people/people:create': (client, args) =>
    client.createPerson(args as Parameters<MockClient['createPerson']>[0]),
  'people/people:update': (client, args) =>
    client.updatePerson(textOf(args, 'personId'), args.patch),
  'people/people:snoozeRhythm': (client, args) =>
    client.snoozeRhythm(textOf(args, 'personId'), args.days),
  'people/people:logReachOut': (client, args) =>
    client.logReachOut(textOf(args, 'personId'), args.channel),
  'people/people:remove': (client, args) =>
    answering(null, client.deletePerson(textOf(args, 'personId'))),
  'people/timeline:list': (client, args) => client.listPersonTimeline(textOf(args, 'personId')),
  'people/brief:forPerson': (client, args) => client.getPersonBrief(textOf(args, 'personId')),
  'people/facts:listForMeeting': (client, args) =>
    client.listMeetingFacts(textOf(args, 'meetingId')),
  'people/facts:listForPerson': (client, args) =>
    client.listPersonFacts(textOf(args, 'personId'), without(args, 'personId')),
  'people/facts:settings': (client) => client.getMemorySettings(),
  'people/facts:update': (client, args) =>
    client.updateFact(textOf(args, 'factId'), without(args, 'factId')),
  'people/facts:confirmAll': (client, args) => client.confirmAllFacts(textOf(args, 'meetingId')),
  'people/facts:remove': (client, args) => client.removeFact(textOf(args, 'factId')),
  'people/facts:linkMention': (client, args) =>
    client.linkFactMention(textOf(args, 'factId'), args.side, textOf(args, 'personId')),
  'people/facts:setMemory': (client, args) => client.setMemory(args.enabled),
  'people/facts:forgetAll': (client) => client.forgetAllFacts(),

  'recording/meetings:list': (client, args) => client.listMeetings(args),
  'recording/meetings:get': (client, args) => orNull(client.getMeeting(textOf(args, 'meetingId'))),
  'recording/meetings:update': (client, args) =>
    client.updateMeeting(textOf(args, 'meetingId'), args.patch),
  'recording/meetings:remove': (client, args) =>
    answering(null, client.deleteMeeting(textOf(args, 'meetingId'))),
  'recording/recordings:prepare': (client, args) =>
    client.prepareRecording(
      without(args, 'idempotencyKey') as Parameters<MockClient['prepareRecording']>[0],
      textOf(args, 'idempotencyKey'),
    ),
  'recording/recordings:prepareDebrief': (client, args) =>
    client.prepareDebrief(
      without(args, 'idempotencyKey') as Parameters<MockClient['prepareDebrief']>[0],
      textOf(args, 'idempotencyKey'),
    ),
  'recording/recordings:complete': (client, args) =>
    client.completeRecording(
      textOf(args, 'recordingId'),
      without(args, 'recordingId', 'idempotencyKey'),
      textOf(args, 'idempotencyKey'),
    ),
  'recording/playback:availability': (client, args) =>
    client.getPlaybackAvailability(textOf(args, 'meetingId')),
  'recording/playback:url': (client, args) => client.getPlaybackUrl(textOf(args, 'meetingId')),
  'transcription/speakers:relabel': (client, args) =>
    client.relabelSpeaker(textOf(args, 'meetingId'), textOf(args, 'speaker'), args.label),
  'transcription/speakers:noneIsMe': (client, args) => client.noneIsMe(textOf(args, 'meetingId')),
  'transcription/retry:tryAgain': (client, args) =>
    client.retryTranscription(textOf(args, 'meetingId')),
  'recap/recaps:listRevisions': (client, args) =>
    client.listRecapRevisions(textOf(args, 'meetingId')),
  'recap/recaps:restore': (client, args) =>
    client.restoreRecapRevision(args as Parameters<MockClient['restoreRecapRevision']>[0]),
  'recap/recaps:update': (client, args) =>
    client.updateRecap(
      textOf(args, 'meetingId'),
      without(args, 'meetingId') as Parameters<MockClient['updateRecap']>[1],
    ),
  'recap/recaps:regenerate': (client, args) =>
    client.regenerateRecap(textOf(args, 'meetingId'), without(args, 'meetingId')),

  'followup/followups:get': (client, args) => orNull(client.getFollowup(textOf(args, 'meetingId'))),
  'followup/followups:markSent': (client, args) =>
    client.markFollowupSent(
      textOf(args, 'meetingId'),
      without(args, 'meetingId') as Parameters<MockClient['markFollowupSent']>[1],
    ),
  'followup/followups:skip': (client, args) =>
    client.skipFollowupPrompt(textOf(args, 'meetingId'), args.prompt),
  'followup/keepWarm:generate': (client, args) => client.generateKeepWarm(textOf(args, 'personId')),
  'followup/today:get': (client, args) => client.getToday(textOf(args, 'today')),
  'followup/promises:list': (client, args) =>
    client.listPromises(args as Parameters<MockClient['listPromises']>[0]),
  'followup/promises:update': (client, args) =>
    client.updatePromise(textOf(args, 'promiseId'), args.status),
  'followup/reminders:list': (client, args) => client.listReminders(args),
  'followup/reminders:create': (client, args) =>
    client.createReminder(args as Parameters<MockClient['createReminder']>[0]),
  'followup/reminders:update': (client, args) =>
    client.updateReminder(textOf(args, 'reminderId'), without(args, 'reminderId')),

  'calendar/connections:list': (client) => client.listCalendarConnections(),
  'calendar/connections:start': (client, args) =>
    client.startCalendarConnection(args.provider, args.platform),
  'calendar/connections:finish': (client, args) =>
    client.finishCalendarConnection(args as Parameters<MockClient['finishCalendarConnection']>[0]),
  'calendar/connections:setCalendarSync': (client, args) =>
    client.setCalendarSync(textOf(args, 'calendarId'), args.sync),
  'calendar/connections:disconnect': (client, args) =>
    answering({}, client.disconnectCalendar(textOf(args, 'accountId'))),
  'calendar/events:refresh': (client) => answering({}, client.refreshCalendarEvents()),
  'calendar/events:upcoming': (client, args) =>
    client.listUpcomingCalendarEvents(textOf(args, 'today')),
}

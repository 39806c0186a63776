import { SAMPLE_CAST } from './sampleCast'

/**
 * What was said in the scripted conversations. The other person speaks first, then both take turns.
 * The remembered facts of the sample point at these lines by number.
 */
export const SAMPLE_SCRIPTS: Readonly<Record<string, readonly string[]>> = {
  [SAMPLE_CAST.meetupProspect.meetingId]: [
    'I run operations at Brightfin, and we need a better handover after sales calls, because every new customer has to repeat themselves.',
    'That sounds tiring for both sides. How many calls does your team take in a week?',
    'About forty. Half of the notes never reach the people who do the work.',
    'I can send you the pilot pricing, and show you how a recap reaches the whole team.',
    'We also need a way to see all of it on the phone, since nobody is at a desk.',
    'It works on the phone first. I will share two customer references as well.',
    'Good. Could we do a demo with my team leads next Thursday?',
    'Thursday works. I will bring a recap of this conversation as the example.',
  ],
  [SAMPLE_CAST.fleetContact.meetingId]: [
    'We look after three hundred vans, and the drivers tell us about problems by phone.',
    'So the details live in calls. Who writes them down?',
    'The depot leads do, when they have a minute. I can send you last month’s call list.',
    'That would help. I will write up how other fleets sort their calls.',
    'Somebody from finance will check what a missed repair costs us.',
    'Then we can compare that with the price. Do you want to begin with one depot?',
    'One depot, yes. I have not decided which one yet, or who would own it.',
    'No hurry. Let us look at the numbers first and decide after that.',
  ],
  [SAMPLE_CAST.outletOwner.meetingId]: [
    'The second outlet opens next month, so everything new has to wait.',
    'Congratulations! What would you want to fix first, once it is open?',
    'The morning orders. My staff take them by voice and forget half of them.',
    'That is something we could look at together when things are calmer.',
    'Please do ask me again. Right now I would only say no.',
    'Understood. I will check in after the opening and not before.',
    'Next Friday is fine for a short message, just to see how it goes.',
    'Next Friday, then. Good luck with the ovens.',
  ],
  [SAMPLE_CAST.founder.meetingId]: [
    'Loopcart is growing, and we launch in Penang next month, so I am hardly sleeping.',
    'That is a big step. What worries you the most about it?',
    'I need a warehouse partner there, somebody who can handle returns from the first day.',
    'I may know one. For my part, I need a designer for our new website, two days a week.',
    'I can offer you an hour with our design lead, and I know Sofia Marin, who does exactly that.',
    'Thank you, I would love an introduction.',
    'I will write to her tonight and put you both in one message.',
    'And I will ask my warehouse contact about Penang.',
  ],
  [SAMPLE_CAST.mentor.meetingId]: [
    'I am still a partner at Harbour Advisory, but my book on first hires comes out in spring.',
    'I want to read it. What made you write it down after all these years?',
    'I care about how small teams hire their first ten people, since it decides the rest.',
    'We are about to hire our fourth. I will send you the job post.',
    'Do that. I can review your hiring plan as well, if you share it before you advertise.',
    'I will, and I will bring lunch next time.',
  ],
}

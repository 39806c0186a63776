import type { MockFacts } from '../people/facts'
import { SAMPLE_CAST } from './sampleCast'

/** What Orvo remembers from three of the scripted conversations; each fact names the line that says it. */
export function addFactsSample(facts: Pick<MockFacts, 'seed'>): void {
  const { meetupProspect, founder, mentor } = SAMPLE_CAST

  facts.seed(meetupProspect.meetingId, [
    {
      segment: 0,
      subject: 'person',
      predicate: 'works_at',
      object: { organisation: meetupProspect.company },
      detail: 'Runs operations',
      status: 'confirmed',
    },
    {
      segment: 0,
      subject: 'person',
      predicate: 'needs',
      object: { topic: 'A better handover after sales calls' },
      detail: 'New customers have to repeat themselves',
      status: 'confirmed',
    },
    {
      segment: 4,
      subject: 'person',
      predicate: 'needs',
      object: { topic: 'Everything on the phone' },
    },
  ])

  facts.seed(founder.meetingId, [
    {
      segment: 0,
      subject: 'person',
      predicate: 'works_at',
      object: { organisation: founder.company },
    },
    {
      segment: 0,
      subject: 'person',
      predicate: 'has_coming_up',
      object: { text: 'His launch in Penang' },
    },
    {
      segment: 2,
      subject: 'person',
      predicate: 'needs',
      object: { topic: 'A warehouse partner in Penang' },
      detail: 'To handle returns from the first day',
    },
    {
      segment: 3,
      subject: 'user',
      predicate: 'needs',
      object: { topic: 'A designer for the new website' },
      detail: 'Two days a week',
    },
    {
      segment: 4,
      subject: 'person',
      predicate: 'offers',
      object: { topic: 'An hour with a design lead' },
    },
    {
      segment: 4,
      subject: 'person',
      predicate: 'knows',
      object: { mention: 'Sofia Marin' },
      detail: 'Designs websites',
      confidence: 'medium',
    },
  ])

  facts.seed(mentor.meetingId, [
    {
      segment: 0,
      subject: 'person',
      predicate: 'works_at',
      object: { organisation: mentor.company },
      status: 'confirmed',
    },
    {
      segment: 0,
      subject: 'person',
      predicate: 'has_coming_up',
      object: { text: 'Her book on first hires' },
      detail: 'Comes out in spring',
      status: 'confirmed',
    },
    {
      segment: 2,
      subject: 'person',
      predicate: 'cares_about',
      object: { topic: 'How small teams hire their first ten people' },
      status: 'confirmed',
    },
    {
      segment: 4,
      subject: 'person',
      predicate: 'offers',
      object: { topic: 'A review of the hiring plan' },
    },
  ])
}

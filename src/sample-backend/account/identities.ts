/*
 * Keeps the user's identities in the shared map and settles which one a record belongs to.
 * `operations` holds the calls that list and change them, while `inForce` and `resolve` serve
 * sibling modules such as the cards. Archiving only sets `archivedAt`; the entry stays in the map.
 * The active identity is an id in `me` and the default is a flag on the identity, so the two can
 * differ. Each change runs its checks before the first write and ends with `changed`.
 */
import type { Identity, IdentityKind } from '@/foundations/api/accountRecords'
import type { IdentityChanges, IdentityFilter, NewIdentity } from '@/foundations/api/operations'

import type { Frame } from '../frame'

/**
 * The refusal texts in `checkedFields` spell out both limits and must change with them.
 */
const LABEL_MAX = 40
const COMPANY_MAX = 120
const LINE_BREAK = /[\r\n]/

export type Identities = ReturnType<typeof createIdentities>

/** The hats the user wears. One is always the default, and one personal hat always stays. */
export function createIdentities(frame: Frame) {
  const { state, iso, newId, problem, changed } = frame
  const { identities, me } = state

  const unarchived = () => [...identities.values()].filter(({ archivedAt }) => !archivedAt)

  /** The active identity, else the default one. */
  function inForce(): Identity {
    // Comparing with null matters: for an id that is not in the map `active?.archivedAt` is
    // undefined, and the default is taken instead.
    const active = identities.get(me.activeIdentityId)
    const found = active?.archivedAt === null ? active : unarchived().find((one) => one.isDefault)
    // There is a default at every moment; see `archiveIdentity`.
    return found ?? frame.requireIdentity(me.activeIdentityId)
  }

  /** The identity a record is to belong to. */
  function resolve(identityId?: string): Identity {
    // Only a missing id falls back. An id that is given but unknown or archived is refused, so a
    // record does not silently land under another identity.
    if (identityId === undefined) return inForce()
    const identity = identities.get(identityId)
    if (!identity || identity.archivedAt) {
      throw problem('validation_failed', 'Select an unarchived identity belonging to this account.')
    }
    return identity
  }

  // Reports an archived identity as `not_found`, where `resolve` answers `validation_failed`.
  function requireUnarchived(identityId: string): Identity {
    const identity = frame.requireIdentity(identityId)
    if (identity.archivedAt) throw problem('not_found', 'Identity not found.')
    return identity
  }

  // Returns the trimmed values to store. `ownId` is given on an update, so that an identity does
  // not clash with its own label.
  function checkedFields(
    fields: { label: string; company?: string | null },
    kind: IdentityKind,
    ownId?: string,
  ) {
    const label = fields.label.trim()
    const company = fields.company?.trim() || null
    const refuse = (message: string) => problem('validation_failed', message)

    if (!label || label.length > LABEL_MAX || LINE_BREAK.test(label)) {
      throw refuse('Label must be 1 to 40 characters on one line.')
    }
    // Tells a company of only spaces, which is refused, from null or undefined, which mean no
    // company. After trimming all three are null.
    const isBlank = fields.company != null && company === null
    if (isBlank || (company && (company.length > COMPANY_MAX || LINE_BREAK.test(company)))) {
      throw refuse('Company must be 1 to 120 characters on one line.')
    }
    if (kind !== 'personal' && kind !== 'business') {
      throw refuse('Kind must be business or personal.')
    }
    if (kind === 'personal' && company) {
      throw refuse('Company must be empty for a personal identity.')
    }
    // Case is ignored, so 'Work' and 'work' clash. Labels of archived identities are free to be
    // used again.
    const isUsed = unarchived().some(
      (other) => other.id !== ownId && other.label.toLowerCase() === label.toLowerCase(),
    )
    if (isUsed) throw problem('conflict', 'An unarchived identity already uses this label.')
    return { label, company }
  }

  const operations = {
    listIdentities({ includeArchived = false }: IdentityFilter = {}): Identity[] {
      // Sorts a copy: unarchived before archived, then the default, then by label. Each comparison
      // gives 0 on a tie and so hands over to the next; the id settles equal labels.
      return [...identities.values()]
        .filter(({ archivedAt }) => includeArchived || !archivedAt)
        .sort(
          (a, b) =>
            Number(Boolean(a.archivedAt)) - Number(Boolean(b.archivedAt)) ||
            Number(b.isDefault) - Number(a.isDefault) ||
            a.label.toLowerCase().localeCompare(b.label.toLowerCase()) ||
            a.id.localeCompare(b.id),
        )
    },

    createIdentity({ label, company, kind }: NewIdentity): Identity {
      const fields = checkedFields({ label, company }, kind)
      const createdAt = iso()
      const identity: Identity = {
        id: newId('idn'),
        ...fields,
        kind,
        logoUrl: null,
        logoAnimatedUrl: null,
        isDefault: false,
        archivedAt: null,
        createdAt,
        updatedAt: createdAt,
      }
      identities.set(identity.id, identity)
      changed()
      return identity
    },

    // The kind is not read from the patch and stays as created. An empty patch is refused.
    updateIdentity(identityId: string, patch: IdentityChanges): Identity {
      const identity = frame.requireIdentity(identityId)
      if (!('label' in patch) && !('company' in patch)) {
        throw problem('validation_failed', 'At least one field is required.')
      }
      // The whole result is checked, not just the changed part. `in` separates a company left out,
      // which stays, from null, which clears it; `??` would bring the old company back.
      const fields = checkedFields(
        {
          label: patch.label ?? identity.label,
          company: 'company' in patch ? patch.company : identity.company,
        },
        identity.kind,
        identityId,
      )
      Object.assign(identity, fields, { updatedAt: iso() })
      changed()
      return identity
    },

    archiveIdentity(identityId: string): Identity {
      const identity = frame.requireIdentity(identityId)
      // Archiving twice keeps the first date.
      if (identity.archivedAt) return identity
      // Together with `setDefaultIdentity`, which accepts only unarchived identities, this keeps
      // the default unarchived, as `inForce` relies on.
      if (identity.isDefault) {
        throw problem('conflict', 'Set another default identity before archiving this one.')
      }
      // With two personal identities the first can be archived because the other remains; the
      // second is then refused.
      const isLastPersonal = !unarchived().some(
        (other) => other.id !== identityId && other.kind === 'personal',
      )
      if (identity.kind === 'personal' && isLastPersonal) {
        throw problem('conflict', 'At least one personal identity must remain unarchived.')
      }
      // The date must be set before `inForce` is asked, or it would still return this identity as
      // the active one.
      identity.archivedAt = identity.updatedAt = iso()
      if (me.activeIdentityId === identityId) me.activeIdentityId = inForce().id
      changed()
      return identity
    },

    setDefaultIdentity(identityId: string): Identity {
      const chosen = requireUnarchived(identityId)
      const updatedAt = iso()
      // One pass sets the new flag and clears the old, so there is no second default. The
      // comparison is by object, so `chosen` has to be the very entry held in the map. Every
      // identity gets the new `updatedAt`, also those whose flag stays the same.
      for (const identity of identities.values()) {
        identity.isDefault = identity === chosen
        identity.updatedAt = updatedAt
      }
      changed()
      return chosen
    },

    setActiveIdentity(identityId: string): Identity {
      const identity = requireUnarchived(identityId)
      me.activeIdentityId = identity.id
      changed()
      return identity
    },
  }
  return { operations, inForce, resolve }
}

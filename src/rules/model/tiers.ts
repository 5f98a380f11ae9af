import { isText } from '../../base/fields.ts';
import { type Band, bandOfGroup } from './levels.ts';

/** The four bands and, above them, children who help others to read. */
export const CLUB_TIERS = ['B1', 'B2', 'INT', 'ADV', 'MENTOR'] as const;
export type ClubTier = (typeof CLUB_TIERS)[number];

export const READING_AMBASSADOR_WEEKS = 48;

export interface TierFields {
  /** Date since when; absent for a child who is no mentor. */
  readonly mentor_since?: string;
  readonly current_group?: string | null;
  readonly group_assigned_at?: string | null;
  /** Null for a child who was taken out of a class. */
  readonly team_id?: string | null;
  readonly last_assessed_at?: string | null;
  readonly left_untaught?: true;
}

export type MentorPromotion<Child> =
  | { readonly ok: true; readonly student: Child }
  | { readonly ok: false; readonly reason: 'ALREADY_MENTOR' | 'NOT_ADV' };

export function isMentor(child: Pick<TierFields, 'mentor_since'>): boolean {
  return isText(child.mentor_since);
}

/**
 * Whether the child's level is only that of a class that it left before anybody taught it or read with it. It counts no
 * more. The record keeps it, as other devices and older versions tell by it which copy is the later one.
 */
export function hasEndedLevel(child: TierFields): boolean {
  const { team_id, current_group, last_assessed_at, left_untaught } = child;
  return Boolean(left_untaught && current_group && team_id === null && !last_assessed_at);
}

export function withoutEndedLevel<Child extends TierFields>(child: Child): Child {
  if (!hasEndedLevel(child)) return child;
  const { left_untaught: _, ...rest } = child;
  return { ...rest, current_group: null, group_assigned_at: null } as Child;
}

export function tierOf(child: TierFields): ClubTier | null {
  return isMentor(child) ? 'MENTOR' : bandOfGroup(withoutEndedLevel(child).current_group);
}

/** Mentors are taught with the advanced readers. */
export function lessonTrackOfTier(tier: ClubTier): Band {
  return tier === 'MENTOR' ? 'ADV' : tier;
}

export function lessonTrackOf(child: TierFields): Band | null {
  const tier = tierOf(child);
  return tier && lessonTrackOfTier(tier);
}

export function promoteToMentor<Child extends TierFields>(
  child: Child,
  date: string,
): MentorPromotion<Child> {
  if (isMentor(child)) return { ok: false, reason: 'ALREADY_MENTOR' };
  if (lessonTrackOf(child) !== 'ADV') return { ok: false, reason: 'NOT_ADV' };
  return { ok: true, student: { ...child, mentor_since: date } };
}

/** The very same record when the child is no mentor. */
export function stepBackFromMentor<Child extends TierFields>(child: Child): Child {
  if (child.mentor_since === undefined) return child;
  const { mentor_since: _, ...rest } = child;
  return rest as Child;
}

export function isReadingAmbassador(presentWeeks: number): boolean {
  return presentWeeks >= READING_AMBASSADOR_WEEKS;
}

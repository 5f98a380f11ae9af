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
}

export type MentorPromotion<Child> =
  | { readonly ok: true; readonly student: Child }
  | { readonly ok: false; readonly reason: 'ALREADY_MENTOR' | 'NOT_ADV' };

export function isMentor(child: Pick<TierFields, 'mentor_since'>): boolean {
  return isText(child.mentor_since);
}

export function tierOf(child: TierFields): ClubTier | null {
  return isMentor(child) ? 'MENTOR' : bandOfGroup(child.current_group);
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

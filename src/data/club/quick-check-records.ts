/*
 * Reads three of a club's tables and the device record side by side and joins them into one object
 * for the quick checks. If one of the reads fails, the whole load fails.
 */
import type { LiveObservation } from '../../rules/assessment/notes/observations.ts';
import { hasTrigger } from '../../rules/assessment/notes/triggers.ts';
import type { QueueRecords } from '../../rules/assessment/queue/session-queue.ts';
import type { SkillCheck } from '../../rules/assessment/skill/skill-check.ts';
import { getStore } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';

/**
 * The children are left out of the type, so a caller has to add `students` to get full
 * `QueueRecords`.
 */
export interface QuickCheckRecords extends Omit<QueueRecords, 'students'> {
  /** Only class notes that ask for a check. */
  observations: LiveObservation[];
  diagnostics: SkillCheck[];
}

/** What the quick checks need beyond the children and their sessions. */
export async function loadQuickCheckRecords(clubId: string): Promise<QuickCheckRecords> {
  const [{ assessments, diagnostics, liveObservations }, device] = await Promise.all([
    loadClub(clubId, ['assessments', 'diagnostics', 'liveObservations']),
    getStore().getDevice(),
  ]);
  return { assessments, diagnostics, device, observations: liveObservations.filter(hasTrigger) };
}

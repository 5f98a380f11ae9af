/*
 * Joins the assessment queue's data with the class notes that pass hasTrigger; both reads start
 * together, and if either fails the whole load fails.
 */
import type { LiveObservation } from '../../rules/assessment/notes/observations.ts';
import { hasTrigger } from '../../rules/assessment/notes/triggers.ts';
import { loadQueueData, type QueueData } from '../assessment/queue-data.ts';
import { loadClub } from '../load-club.ts';

export interface BuddyRecords extends QueueData {
  /** Only class notes that ask for a check. */
  observations: LiveObservation[];
}

export async function loadBuddyRecords(clubId: string): Promise<BuddyRecords> {
  const [queueData, { liveObservations }] = await Promise.all([
    loadQueueData(clubId),
    loadClub(clubId, ['liveObservations']),
  ]);
  // Spread first, so the filtered notes win over a field of the same name.
  return { ...queueData, observations: liveObservations.filter(hasTrigger) };
}

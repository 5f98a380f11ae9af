/*
 * Fits the general save queue to assessments by telling it how to identify, read back and write
 * one.
 */
import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import type { Store } from '../../store/store.ts';
import { storeAssessment } from './child-assessments.ts';
import { SaveQueue } from './save-queue.ts';

/** The queue of placements and big assessments. */
export class AssessmentSaveQueue extends SaveQueue<Assessment> {
  constructor(pause: () => Promise<void>, store?: () => Store) {
    const idOf = (record: Assessment) => record.assessment_id;
    // Reading goes straight to the table, but writing goes through storeAssessment, so queued
    // records take the same path as its other callers.
    const of = (store: Store) => ({
      get: (id: string) => store.assessments.get(id),
      put: (record: Assessment) => storeAssessment(record, store),
    });
    super({ name: 'assessment', idOf, of }, pause, store);
  }
}

/*
 * Brings a placement up to its story and opens it on the page, without measuring anything itself.
 * The child and the run are handed to the application first, because the address carries just the
 * id of the run.
 */
import '../../../src/main.tsx';
import { assessmentSaves } from '../../../src/assessment/runs/assessment-saves.ts';
import { openRoute } from '../../../src/shell/routing/router.ts';
import { getStore } from '../../../src/store/store.ts';
import {
  anOpenPlacement,
  builtInPlacement,
  runPlacement,
} from '../../../src/testing/assessment/placement-runs.ts';
import { aChild } from '../../../src/testing/club/club.ts';
import { signInAs } from '../../../src/testing/sign-in.ts';

/** The real application at the longest grid there is: the timed story. */
export async function openStory(): Promise<void> {
  await signInAs('TEACHER');
  await getStore().students.put(aChild());
  const at = new Date().toISOString();
  const record = anOpenPlacement({ now: at });
  // Two events take the run past the consent and a fluently read paragraph, so nobody has to tap
  // through these steps. They share one time with the record.
  const machine_state = runPlacement(builtInPlacement(), record.machine_state!, [
    { type: 'ASSENT', granted: true, at },
    { type: 'PARAGRAPH_DONE', fluent: true, halting: false, at },
  ]);
  assessmentSaves.save({ ...record, machine_state });
  openRoute('/assess', { id: record.assessment_id });
}

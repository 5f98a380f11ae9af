import { giveResult } from '../../data/assessment/child-assessments.ts';
import { updateStudent } from '../../data/club/students.ts';
import { buildBundle } from '../../data/sync/bundles.ts';
import type { Student } from '../../rules/model/student.ts';
import type { BundleKind } from '../../rules/sync/bundle/sync-bundle.ts';
import type { Store } from '../../store/store.ts';
import { aPlacementRun } from '../assessment/placement-runs.ts';
import { aClub } from '../club/club.ts';
import { merge } from './stored-club.ts';

/** After class the phone sends its results and takes the laptop's children's list. */
export async function meet(phone: Store, laptop: Store): Promise<void> {
  await send('RESULTS_SUMMARY', phone, laptop);
  await send('ROSTER', laptop, phone);
}

export async function send(kind: BundleKind, from: Store, to: Store): Promise<void> {
  await merge(to, await buildBundle(aClub(), kind, null, from));
}

/** The laptop follows nobody. */
export async function sendListToLaptop(phone: Store, laptop: Store): Promise<void> {
  await merge(laptop, await buildBundle(aClub(), 'ROSTER', null, phone), undefined, false);
}

export async function childOf(store: Store): Promise<Student> {
  return (await store.students.get('child-1'))!;
}

/** An adult corrects something of the child. */
export function changeChild(store: Store, edit: (child: Student) => Student): Promise<unknown> {
  return updateStudent('child-1', edit, store);
}

export function rename(store: Store, display_name: string): Promise<unknown> {
  return changeChild(store, child => ({ ...child, display_name }));
}

/** The child ends its placement on this device, as a beginner. */
export async function place(store: Store, student_id = 'child-1'): Promise<void> {
  await giveResult(await store.assessments.put(aPlacementRun('L1', { student_id })), store);
}

/*
 * Checks which day a new child is taken to have joined when the device's clock is years behind the
 * club's records.
 */
import { expect, test, vi } from 'vitest';
import { emptyStudentDraft } from '../../rules/club/children/student-draft.ts';
import { wasAddedBy } from '../../rules/club/sessions/attendance.ts';
import { aClub, aSession, marks } from '../../testing/club/club.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { addStudent } from './new-student.ts';

const DRAFT = {
  ...emptyStudentDraft(''),
  display_name: 'Obi',
  age_years: 7,
  consent_checked: true,
  consent_ref: 'F-3',
};

test('a child added on a laptop that woke up years ago joins now, and missed no earlier session', async () => {
  const { store } = await memoryStore();
  const held = aSession({
    session_date: '2026-01-17',
    ended_at: '2026-01-17T12:00:00.000Z',
    attendance_records: marks({ ada: 'P' }),
  });
  await store.cohorts.put(aClub());
  await store.classSessions.put(held);
  vi.spyOn(store, 'nowIso').mockReturnValue('2015-01-01T09:00:00.000Z');
  const add = (learner_code: string, consent_date: string) =>
    addStudent('club-1', { ...DRAFT, learner_code, consent_date }, store);
  // The clock gives only the time of day, 09:00. The day is the latest one known: here the consent
  // date, 2026-01-24, which is after the session of 2026-01-17. Consent of 2026-01-05 is older
  // than that session, so the session's day is taken instead.
  const signedToday = await add('ZLM-002', '2026-01-24');
  expect(signedToday.created_at).toBe('2026-01-24T09:00:00.000Z');
  expect(signedToday.entry_cohort).toBe('2026-Q1');
  expect(wasAddedBy(signedToday, held.session_date)).toBe(false);
  // The sessions tell the rest.
  expect((await add('ZLM-003', '2026-01-05')).created_at).toBe('2026-01-17T09:00:00.000Z');
});

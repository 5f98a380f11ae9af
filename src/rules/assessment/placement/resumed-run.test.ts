/*
 * Checks what happens to an open assessment when it is taken up on another day, passes to another
 * adult or is overtaken by a newer result. A run that is still being read moves to the new day,
 * while one that was read to its end keeps its day and its assessor. The same difference decides
 * whether a later assessment makes an open run obsolete.
 */
import { expect, test } from 'vitest';
import { anOpenBigAssessment } from '../../../testing/assessment/big-assessments.ts';
import {
  anOpenPlacement,
  aPlacementRun,
  builtInPlacement,
  runPlacement,
} from '../../../testing/assessment/placement-runs.ts';
import { aChild, aClub } from '../../../testing/club/club.ts';
import { statusOfChild } from '../queue/session-queue.ts';
import type { Assessment } from './assessment-record.ts';
import { compareAssessments } from './latest-results.ts';
import { openSince } from './open-since.ts';
import { isOvertaken, resumeOnDay, takenOverBy } from './resumed-run.ts';

const MARCH = {
  cohort: aClub(),
  class_session_id: 'session-9',
  today: '2026-03-07',
  now: '2026-03-07T10:00:00.000Z',
};

test('a run that goes on on another day is newer than a sheet typed in that morning', () => {
  const open = anOpenPlacement();
  const sheet = aPlacementRun('L1', {
    assessed_on: '2026-03-07',
    entered_at: '2026-03-07T09:00:00.000Z',
  });
  const resumed = resumeOnDay(open, MARCH);
  expect(resumed).toMatchObject({ week_number: 9, class_session_id: 'session-9' });
  // The order is newest first. The resumed run was entered at 10:00 and the sheet at 09:00 of the
  // same day; the copy that was not resumed still has its old day and comes last.
  expect([open, sheet, resumed].sort(compareAssessments)).toEqual([resumed, sheet, open]);
});

test('what was read stays on its day: a finished run, and a big one that only lacks its notes', () => {
  const open = anOpenPlacement();
  // toBe asks for the same object, so a record that needs no change must not be copied.
  expect(resumeOnDay(open, { ...MARCH, today: open.assessed_on })).toBe(open);
  const finished = aPlacementRun('L1');
  const big = anOpenBigAssessment();
  // The status is still IN_PROGRESS here; the WRAP_UP phase alone makes the big assessment count
  // as read.
  const read: Assessment = {
    ...big,
    wave_machine_state: { ...big.wave_machine_state!, phase: 'WRAP_UP' },
  };
  expect(resumeOnDay(finished, MARCH)).toBe(finished);
  expect(resumeOnDay(read, MARCH)).toBe(read);
  expect(takenOverBy(read, { teacher_id: 'another', seat: 'T2' })).toBe(read);
  expect(resumeOnDay(big, MARCH).assessed_on).toBe(MARCH.today);
});

test('a run that was taken up again still tells since when it has been open', () => {
  const open = anOpenPlacement();
  const assent = { type: 'ASSENT', granted: true, at: MARCH.now } as const;
  const machine_state = runPlacement(builtInPlacement(), open.machine_state!, [assent]);
  const resumed = resumeOnDay({ ...open, machine_state }, MARCH);
  expect(openSince(open, '2026-01-17')).toBeNull();
  // resumeOnDay overwrites assessed_on and started_at with the day in March, so the day in January
  // has to come from what it leaves alone, such as machine_state.
  expect(openSince(resumed, MARCH.today)).toBe('2026-01-17');
});

test('a run that the power cut short is over once the child was assessed in another way', () => {
  const open = anOpenPlacement({ now: '2026-01-17T09:00:00.000Z' });
  const place = { week: 3, date: '2026-01-24', sessionId: 'session-2' };
  const given = (last_assessed_at: string | null) => {
    const child = aChild({ last_assessed_at });
    return [isOvertaken(open, child), statusOfChild(child, place, [open]).status];
  };
  // Without an earlier assessment the comparison is with an empty string, which sorts before a
  // start time, so the run stays open.
  expect(given(null)).toEqual([false, 'IN_PROGRESS']);
  expect(given('2026-01-10T09:30:00.000Z')).toEqual([false, 'IN_PROGRESS']);
  expect(given('2026-01-17T09:30:00.000Z')).toEqual([true, 'TODO']);
  // Only the notes are missing.
  const big = anOpenBigAssessment();
  const wave_machine_state = { ...big.wave_machine_state!, phase: 'WRAP_UP' as const };
  const later = aChild({ last_assessed_at: '2026-02-14T09:30:00.000Z' });
  expect([big, { ...big, wave_machine_state }].map(run => isOvertaken(run, later))).toEqual([
    true,
    false,
  ]);
});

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
import { isOvertaken, openSince, resumeOnDay } from './resumed-run.ts';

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
  expect([open, sheet, resumed].sort(compareAssessments)).toEqual([resumed, sheet, open]);
});

test('what was read stays on its day: a finished run, and a big one that only lacks its notes', () => {
  const open = anOpenPlacement();
  expect(resumeOnDay(open, { ...MARCH, today: open.assessed_on })).toBe(open);
  const finished = aPlacementRun('L1');
  const big = anOpenBigAssessment();
  const read: Assessment = {
    ...big,
    wave_machine_state: { ...big.wave_machine_state!, phase: 'WRAP_UP' },
  };
  expect(resumeOnDay(finished, MARCH)).toBe(finished);
  expect(resumeOnDay(read, MARCH)).toBe(read);
  expect(resumeOnDay(big, MARCH).assessed_on).toBe(MARCH.today);
});

test('a run that was taken up again still tells since when it has been open', () => {
  const open = anOpenPlacement();
  const assent = { type: 'ASSENT', granted: true, at: MARCH.now } as const;
  const machine_state = runPlacement(builtInPlacement(), open.machine_state!, [assent]);
  const resumed = resumeOnDay({ ...open, machine_state }, MARCH);
  expect(openSince(open, '2026-01-17')).toBeNull();
  expect(openSince(resumed, MARCH.today)).toBe('2026-01-17');
});

test('a run that the power cut short is over once its paper sheet is typed in', () => {
  const open = anOpenPlacement();
  const sheet = (assessed_on: string) =>
    aPlacementRun('L1', { assessed_on, source: 'PAPER', started_at: '2026-01-20T18:00:00.000Z' });
  expect(isOvertaken(open, [open, sheet(open.assessed_on)])).toBe(true);
  expect(isOvertaken(open, [open, sheet('2026-01-10')])).toBe(false);
  expect(isOvertaken(anOpenBigAssessment(), [sheet('2026-12-19')])).toBe(false);
  const place = { week: 3, date: '2026-01-24', sessionId: 'session-2' };
  const statusWith = (...own: Assessment[]) => statusOfChild(aChild(), place, own).status;
  expect([statusWith(open), statusWith(open, sheet('2026-01-17'))]).toEqual([
    'IN_PROGRESS',
    'TODO',
  ]);
});

import { expect, test } from 'vitest';
import {
  anOpenBigAssessment,
  bigRunContent,
  gateEvents,
  runBig,
} from '../../../testing/assessment/big-assessments.ts';
import {
  anOpenPlacement,
  aPlacementRun,
  builtInPlacement,
  placementEvents,
  runPlacement,
  wrongItems,
} from '../../../testing/assessment/placement-runs.ts';
import { aChild, aClub } from '../../../testing/club/club.ts';
import { emptyTimedWork } from '../big/timed-results.ts';
import { statusOfChild } from '../queue/session-queue.ts';
import type { Assessment } from './assessment-record.ts';
import { compareAssessments } from './latest-results.ts';
import { openSince } from './open-since.ts';
import { isOvertaken } from './overtaken-run.ts';
import type { PlacementEvent } from './placement-run.ts';
import { resumeOnDay, takenOverBy, withoutForgottenPart } from './resumed-run.ts';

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
  expect(takenOverBy(read, { teacher_id: 'another', seat: 'T2' })).toBe(read);
  expect(resumeOnDay(big, MARCH).assessed_on).toBe(MARCH.today);
});

test('a minute of reading that was broken off is read again on another day, unless its end was noted', () => {
  const at = '2026-01-17T09:00:00.000Z';
  const toStory = placementEvents('L4', builtInPlacement().forms[0]!).slice(0, 2);
  const reading: PlacementEvent[] = [...toStory, { type: 'STORY_START', at }, ...wrongItems(2)];
  const timeIsUp: PlacementEvent[] = [...reading, { type: 'STORY_STOP', elapsed_seconds: 60 }];
  const isRead: PlacementEvent[] = [...timeIsUp, { type: 'STORY_BRACKET', index: 30 }];
  const workAfter = (events: PlacementEvent[], today: string) => {
    const open = anOpenPlacement();
    const machine_state = runPlacement(builtInPlacement(), open.machine_state!, events);
    const resumed = resumeOnDay({ ...open, machine_state }, { ...MARCH, today });
    return resumed.machine_state!.work;
  };
  expect(workAfter(reading, MARCH.today)).toMatchObject({ story_started_at: null, marks: [] });
  expect(workAfter(timeIsUp, MARCH.today)).toMatchObject({ story_elapsed_seconds: null });
  expect(workAfter(isRead, MARCH.today)).toMatchObject({ story_bracket: 30 });
  expect(workAfter(reading, '2026-01-17')).toMatchObject({ story_started_at: at });

  const content = bigRunContent();
  const big = anOpenBigAssessment();
  const letters = runBig(content, big.wave_machine_state!, [
    ...gateEvents('L1', content.form),
    { type: 'TIMER_START', at },
    { type: 'TOGGLE', index: 3 },
  ]);
  const resumed = resumeOnDay({ ...big, wave_machine_state: letters }, MARCH);
  expect(resumed.wave_machine_state).toEqual({ ...letters, timed: emptyTimedWork() });
});

test('after a long sleep the passage of a big assessment is read again, unless its time had been stopped', () => {
  const content = bigRunContent();
  // Up to the start of its clock.
  const start = gateEvents('L4', content.form).slice(0, 4);
  const reading = runBig(content, anOpenBigAssessment().wave_machine_state!, start);
  const stop = { type: 'STORY_STOP', elapsed_seconds: 60 } as const;
  const read = runBig(content, reading, [{ type: 'GATE', event: stop }]);
  const startMs = Date.parse(reading.gate.work.story_started_at!);
  const workAfter = (run: typeof reading, minutes: number) =>
    withoutForgottenPart(run, startMs + minutes * 60_000).gate.work;
  expect(workAfter(reading, 2).story_started_at).not.toBeNull();
  expect(workAfter(reading, 40).story_started_at).toBeNull();
  expect(workAfter(read, 40).story_elapsed_seconds).toBe(60);
});

test('a run that was taken up again still tells since when it has been open', () => {
  const open = anOpenPlacement();
  const assent = { type: 'ASSENT', granted: true, at: MARCH.now } as const;
  const machine_state = runPlacement(builtInPlacement(), open.machine_state!, [assent]);
  const resumed = resumeOnDay({ ...open, machine_state }, MARCH);
  expect(openSince(open, '2026-01-17')).toBeNull();
  expect(openSince(resumed, MARCH.today)).toBe('2026-01-17');
});

test('a run is too old four weeks after its start, also when it was gone on with in between', () => {
  const open = anOpenPlacement();
  const resumed = resumeOnDay(open, {
    ...MARCH,
    today: '2026-02-07',
    now: '2026-02-07T10:00:00.000Z',
  });
  for (const run of [open, resumed, anOpenBigAssessment()]) {
    expect(isOvertaken(run, [run], aChild(), '2026-02-13')).toBe(false);
    expect(isOvertaken(run, [run], aChild(), '2026-02-14')).toBe(true);
  }
  // Begun today, on a laptop whose clock had stopped.
  const clockBehind = anOpenPlacement({ today: '2026-02-14', now: '2015-01-01T00:10:00.000Z' });
  expect(isOvertaken(clockBehind, [], aChild(), '2026-02-14')).toBe(false);
  // Only the notes are missing: that is a result.
  const big = anOpenBigAssessment();
  const wave_machine_state = { ...big.wave_machine_state!, phase: 'WRAP_UP' as const };
  expect(isOvertaken({ ...big, wave_machine_state }, [], aChild(), '2026-04-04')).toBe(false);
});

test('a run that the power cut short is over once its paper sheet is typed in', () => {
  const isOver = (run: Assessment, own: Assessment[], child = aChild()) =>
    isOvertaken(run, own, child, '2026-01-24');
  const open = anOpenPlacement();
  const sheet = (assessed_on: string) =>
    aPlacementRun('L1', { assessed_on, source: 'PAPER', started_at: '2026-01-20T18:00:00.000Z' });
  expect(isOver(open, [open, sheet(open.assessed_on)])).toBe(true);
  expect(isOver(open, [open, sheet('2026-01-10')])).toBe(false);
  expect(isOver(anOpenBigAssessment(), [sheet('2026-12-19')])).toBe(false);
  // Another adult had begun with the child before this one did, and read on to the end.
  const elsewhere = (completed_at: string) =>
    aPlacementRun('L1', { started_at: '2026-01-17T08:59:00.000Z', completed_at });
  expect(isOver(open, [elsewhere('2026-01-17T09:10:00.000Z')])).toBe(true);
  expect(isOver(open, [elsewhere('2026-01-17T08:59:50.000Z')])).toBe(false);
  const clockBehind = { ...open, updated_at: '2020-01-01T08:00:00.000Z' };
  expect(isOver(clockBehind, [elsewhere('2026-01-17T08:59:50.000Z')])).toBe(false);
  const place = { week: 3, date: '2026-01-24', sessionId: 'session-2' };
  const statusWith = (...own: Assessment[]) => statusOfChild(aChild(), place, own).status;
  expect([statusWith(open), statusWith(open, sheet('2026-01-17'))]).toEqual([
    'IN_PROGRESS',
    'TODO',
  ]);
  // A phone has the child's level of that day without the result.
  const listed = (last_assessed_at: string) =>
    statusOfChild(aChild({ last_assessed_at }), place, [open]).status;
  expect([
    listed('2026-01-17T09:30:00.000Z'),
    listed('2026-01-17T08:30:00.000Z'),
    listed('2026-01-10T09:30:00.000Z'),
  ]).toEqual(['TODO', 'IN_PROGRESS', 'IN_PROGRESS']);
  const big = anOpenBigAssessment();
  const wave = { wave: 'MIDLINE', form_id: 'WAVE_B' } as const;
  const afterBig = (at: string) =>
    isOver(big, [big], aChild({ latest_wave: { at, week_number: 1, wave } }));
  expect(afterBig('2026-01-17T08:50:00.000Z')).toBe(false);
  expect(afterBig('2026-01-17T09:10:00.000Z')).toBe(true);
});

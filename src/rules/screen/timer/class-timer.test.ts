/*
 * Checks how a class run is started and which cue the timer screen gives between two looks. The
 * starts share one actor, whose time is also the start of the run. The cues come from comparing
 * the look at an earlier minute with the status at a later one.
 */
import { expect, test } from 'vitest';
import { aClub, aSession } from '../../../testing/club/club.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import { sessionTemplates } from '../../course/plan/template-pacings.ts';
import { runStatus, startRun } from '../../course/run/session-clock.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { withTimelineAction } from '../timeline-changes.ts';
import { timerLook, timerOverlay, withClassStarted } from './class-timer.ts';

const START = '2026-01-17T09:00:00.000Z';
const ACTOR = { config: aClub().config, seat: 'T2', now: START } as const;

// The session has no stored plan, so the `ready` plan decides, and its staff mode must reach the
// pacing kept with the run.
test('a class without a plan starts for as many adults as it is planned for', () => {
  const ready = planFromPreset('club_standard_120', null, undefined, '2_ADULTS');
  const { timeline_run } = withClassStarted(aSession(), ACTOR, ready);
  expect(timeline_run?.pacing?.staff_mode).toBe('2_ADULTS');
});

// A row holds the minute of the last look, the minute of this one and the cue; null as the first
// minute means that nobody has looked yet.
test.each([
  ['nothing within a part', 5, 6, null],
  ['the next part', 14, 15, 'PART'],
  ['the zone bell', 79, 80.5, 'SWAP'],
  ['no bell that is over a minute old', 79, 82, null],
  ['the end', 119, 121, 'END'],
  ['nothing at the first look', null, 80.5, null],
])('the class is told %s', (_, lastMinute, minute, overlay) => {
  const statusAt = (at: number) =>
    runStatus(
      sessionTemplates().get('MODE_B')!,
      startRun('MODE_B', START),
      new Date(Date.parse(START) + at * 60_000).toISOString(),
    );
  const last = lastMinute === null ? null : timerLook(START, statusAt(lastMinute));
  expect(timerOverlay(last, START, statusAt(minute))).toBe(overlay);
});

test('a class whose plan is broken starts by the template of its day', () => {
  // `blocks` is no list, so no plan can be read from it and the session's own day, FRI, leads to
  // CLUB_90.
  const club_plan = { blocks: 'none' } as unknown as ClassSession['club_plan'];
  const { timeline_run } = withClassStarted(aSession({ day_kind: 'FRI', club_plan }), ACTOR);
  expect(timeline_run).toMatchObject({
    template: 'CLUB_90',
    events: [{ kind: 'GOTO', block: 0, by_seat: 'T2' }],
  });
});

test('a run that another window has just started is kept, and none is paused before its start', () => {
  const running = aSession({ timeline_run: startRun('MODE_B', START) });
  // `toBe` asks for the very same object: a window that comes late changes nothing in the record.
  expect(withClassStarted(running, ACTOR)).toBe(running);
  expect(withTimelineAction(running, 'START', ACTOR)).toBe(running);
  expect(withTimelineAction(aSession(), 'PAUSE', ACTOR).timeline_run).toBeUndefined();
});

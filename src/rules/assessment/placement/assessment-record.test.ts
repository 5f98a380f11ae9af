/*
 * Puts placement records through the changes a teacher can make to them and compares what comes
 * back. Open records start in state S0 and move on by one event, through the run and then into the
 * record. Finished ones are built for a level, so the group they recommend follows from that
 * level. A refused change shows as null, and an accepted one as a record to compare with the one
 * it came from.
 */
import { expect, test } from 'vitest';
import {
  anOpenPlacement,
  aPlacementRun,
  builtInPlacement,
  runContext,
  runPlacement,
} from '../../../testing/assessment/placement-runs.ts';
import {
  type Assessment,
  abandonAssessment,
  applyRunToRecord,
  effectiveGroup,
  lacksStoryPart,
  overrideAssessmentGroup,
  overridePlacementGroup,
  previousRealAssessment,
  switchPlacementForm,
} from './assessment-record.ts';
import { latestResumablePlacement } from './open-placement-run.ts';
import type { PlacementEvent } from './placement-run.ts';

const BUNDLE = builtInPlacement();
const CONTEXT = runContext();

/**
 * Takes the record one event further, as the app does after a step: the run moves first, then its
 * state is copied into the record. It needs an open record, since a finished one has no
 * machine_state to start from.
 */
function afterEvent(record: Assessment, event: PlacementEvent, at: string): Assessment {
  const run = runPlacement(BUNDLE, record.machine_state!, [event]);
  return applyRunToRecord(record, run, BUNDLE, CONTEXT, at);
}

const assent = (granted: boolean): PlacementEvent => ({
  type: 'ASSENT',
  granted,
  at: '2026-01-17T09:00:05.000Z',
});

test('the latest run that this device can go on with is found', () => {
  const early = anOpenPlacement({ assessment_id: 'early' });
  const late = anOpenPlacement({ assessment_id: 'late', now: '2026-01-18T09:00:00.000Z' });
  // The newest of the child's runs, but without a machine_state it can't go on here, so the older
  // `late` has to win.
  const { machine_state: _, ...elsewhere } = anOpenPlacement({ now: '2026-01-19T09:00:00.000Z' });
  const others = [elsewhere, anOpenPlacement({ student_id: 'child-2' })];
  expect(latestResumablePlacement([early, late, ...others], 'child-1')).toBe(late);
  expect(latestResumablePlacement([elsewhere], 'child-1')).toBeNull();
});

test('the assessment before this one is the latest other one that counts', () => {
  const first = aPlacementRun('L1', { assessment_id: 'first', assessed_on: '2026-01-10' });
  const current = aPlacementRun('L2', { assessment_id: 'current' });
  // Only the id tells which record to leave out; the order of the list plays no part.
  expect(previousRealAssessment([current, first], 'child-1', 'current')).toBe(first);
  expect(previousRealAssessment([current], 'child-1', 'current')).toBeNull();
});

test('a lead needs a reason to place a child on another track, and none to take it back', () => {
  const record = aPlacementRun('L3');
  expect(effectiveGroup(record)).toBe('ODUM_B');
  // A blank reason counts as none, because the spaces are trimmed before it is tested.
  expect(overridePlacementGroup(record, 'B2', ' ')).toBeNull();
  const moved = overridePlacementGroup(record, 'B2', ' Shy with new people ')!;
  expect(moved.computed_result?.teacher_override_reason).toBe('Shy with new people');
  expect(effectiveGroup(moved)).toBe('UGO_A2');
  // INT is the track that L3 leads to by itself, so going back to it removes both override fields.
  // The strict comparison would also notice a field left behind as undefined.
  expect(overridePlacementGroup(moved, 'INT', '')).toStrictEqual(record);
  // With no override to take back, the very same object is returned.
  expect(overridePlacementGroup(record, 'INT', '')).toBe(record);
  expect(overridePlacementGroup(anOpenPlacement(), 'INT', 'why')).toBeNull();
});

test('a child from another level needs a reason, too', () => {
  const record = aPlacementRun('L1');
  expect(overrideAssessmentGroup(record, 'ODUM_B', '  ')).toBeNull();
  expect(overrideAssessmentGroup(anOpenPlacement(), 'ODUM_B', 'Reads well.')).toBeNull();
  // MIXED_BC is not stored as it stands: the override becomes ODUM_B.
  expect(overrideAssessmentGroup(record, 'MIXED_BC', ' Reads well. ')).toMatchObject({
    computed_result: {
      teacher_override_group: 'ODUM_B',
      teacher_override_reason: 'Reads well.',
    },
  });
});

test('a child who does not want to read leaves a finished record without a result', () => {
  // The record started at 09:00:00, so the end 5.4 seconds later is rounded to a duration of 5.
  const record = afterEvent(anOpenPlacement(), assent(false), '2026-01-17T09:00:05.400Z');
  expect(record).toMatchObject({
    status: 'ABORTED_NO_ASSENT',
    computed_result: null,
    duration_sec: 5,
    week_number: 2,
  });
  // The key itself has to go, since its presence is what marks a run as one that can be continued.
  expect(record).not.toHaveProperty('machine_state');
});

// An end before the start is raised to the start, which gives 0 seconds. An end a day or more
// after it can't be a real duration and gives null.
test.each([
  ['back', '2026-01-17T08:00:00.000Z', 0],
  ['forward by years', '2038-01-30T09:00:05.000Z', null],
])('a clock that was set %s gives no wrong duration', (_, at, seconds) => {
  const record = afterEvent(anOpenPlacement(), assent(false), at);
  expect(record.duration_sec).toBe(seconds);
});

test('another form than the suggested one needs a reason, and only before the child agrees', () => {
  const open = anOpenPlacement({ form_id: 'FORM_B' });
  expect(switchPlacementForm(open, 'FORM_A', 'FORM_B', '  ')).toBeNull();
  const switched = switchPlacementForm(open, 'FORM_A', 'FORM_B', ' Card B is lost ')!;
  expect(switched).toMatchObject({
    form_id: 'FORM_A',
    form_override_reason: 'Card B is lost',
    machine_state: { form_id: 'FORM_A', state: 'S0' },
  });
  // Going back to the suggested form needs no reason and drops the earlier one. The fresh run
  // keeps the old start time of its state, so nothing differs from the record before both
  // switches.
  expect(switchPlacementForm(switched, 'FORM_B', 'FORM_B', '')).toStrictEqual(open);
  // Once the child agrees, the run leaves S0, and then even a good reason can't change the form.
  const begun = afterEvent(open, assent(true), '2026-01-17T09:00:05.000Z');
  expect(switchPlacementForm(begun, 'FORM_A', 'FORM_B', 'Card B is lost')).toBeNull();
});

test('a run that was left is abandoned without a result, a finished one stays', () => {
  const abandoned = abandonAssessment(anOpenPlacement(), '2026-01-17T09:02:00.000Z');
  expect(abandoned).toMatchObject({
    status: 'ABANDONED',
    completed_at: '2026-01-17T09:02:00.000Z',
    duration_sec: 120,
    computed_result: null,
  });
  expect(abandoned).not.toHaveProperty('machine_state');
  // A completed record is refused, so its result can't be lost by abandoning it late.
  expect(abandonAssessment(aPlacementRun('L1'), '2026-01-17T09:02:00.000Z')).toBeNull();
});

test('only old records pass the story step without a reading', () => {
  expect(lacksStoryPart(aPlacementRun('L4'))).toBe(false);
  expect(lacksStoryPart(aPlacementRun('L2'))).toBe(false);
  // Emptying the subtasks of the same L4 run turns the answer round: its path still holds S2A, but
  // no story reading goes with it.
  expect(lacksStoryPart(aPlacementRun('L4', { subtasks: {} }))).toBe(true);
});

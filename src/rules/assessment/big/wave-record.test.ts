/*
 * Checks how a run of a big assessment is carried into its record while it is open, when it is
 * finished and when the child declines. `recordAfter` plays events on the run state of a fresh
 * record and applies the outcome once, at the fixed time `END`. The last test plays its own run up
 * to the wrap-up, so that it can add flags and a note before the finish.
 */
import { expect, test } from 'vitest';
import {
  aBigAssessment,
  anOpenBigAssessment,
  bigRunContent,
  gateEvents,
  runBig,
  wayOn,
} from '../../../testing/assessment/big-assessments.ts';
import { runContext } from '../../../testing/assessment/placement-runs.ts';
import { aChild } from '../../../testing/club/club.ts';
import { isResumableWave } from './open-wave-run.ts';
import { applyWaveToRecord } from './wave-record.ts';
import type { WaveEvent } from './wave-run.ts';

const CONTENT = bigRunContent();
const CONTEXT = runContext(aChild({ current_group: 'UGO_A1' }));
const END = '2026-01-17T09:10:00.000Z';

function recordAfter(events: readonly WaveEvent[]) {
  const record = anOpenBigAssessment();
  const run = runBig(CONTENT, record.wave_machine_state!, events);
  return applyWaveToRecord(record, run, CONTENT, CONTEXT, END);
}

test('a run stays open and can be resumed although its gate is over', () => {
  const record = recordAfter(gateEvents('L2', CONTENT.form));
  expect(record).toMatchObject({ status: 'IN_PROGRESS', form_id: 'WAVE_A', computed_result: null });
  // The gate's marks are already in the record, though its result is held back until the whole run
  // ends.
  expect(record.subtasks.real_words?.correct_count).toBe(5);
  expect(isResumableWave(record)).toBe(true);
  // Without its run state, an open record has nothing to go on from.
  const { wave_machine_state: _, ...fromElsewhere } = record;
  expect(isResumableWave(fromElsewhere)).toBe(false);
});

test('a finished run has a level and a reading profile, and nothing of the open run', () => {
  const record = aBigAssessment('L4', 'MIDLINE', { student_id: 'ada' });
  expect(record).toMatchObject({
    student_id: 'ada',
    status: 'COMPLETED',
    duration_sec: 720,
    computed_result: { assigned_level: 'L4' },
    wave: {
      wave: 'MIDLINE',
      form_id: 'WAVE_A',
      letter: { correct_count: 30 },
      comprehension: { asked: 5, correct: 5 },
      rti_profile: 'NEXT_LEVEL_READY',
    },
  });
  expect(record).not.toHaveProperty('machine_state');
  expect(record).not.toHaveProperty('wave_machine_state');
});

test('a child who said no gets no level and no result', () => {
  const record = recordAfter([{ type: 'ASSENT', granted: false, at: END }]);
  expect(record).toMatchObject({ status: 'ABORTED_NO_ASSENT', computed_result: null });
  expect(record.wave).toBeUndefined();
});

test('an extra-vowel habit noted at the end holds back a move-up', () => {
  const finishWith = (events: WaveEvent[]) => {
    let run = runBig(
      CONTENT,
      anOpenBigAssessment().wave_machine_state!,
      gateEvents('L2', CONTENT.form),
    );
    // `wayOn` supplies the events for the current phase; the loop ends only if they keep moving
    // the run on.
    while (run.phase !== 'WRAP_UP') run = runBig(CONTENT, run, wayOn(CONTENT, run));
    run = runBig(CONTENT, run, [...events, { type: 'FINISH' }]);
    return applyWaveToRecord(anOpenBigAssessment(), run, CONTENT, CONTEXT, END);
  };
  // The same run with nothing noted may move up, so the refusal below comes from what is added at
  // the end.
  expect(finishWith([]).computed_result?.promotion_eligible).toBe(true);
  const noted = finishWith([
    { type: 'SET_L1_FLAGS', flags: ['L1-EP'] },
    { type: 'SET_NOTE', note: ' Very tired ' },
  ]);
  expect(noted.computed_result?.promotion_eligible).toBe(false);
  // `normalizeName` has trimmed the spaces around the note.
  expect(noted.wave).toMatchObject({ l1_flags: ['L1-EP'], note: 'Very tired' });
});

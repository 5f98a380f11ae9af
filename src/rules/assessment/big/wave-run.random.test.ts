/*
 * Plays random big assessments from seeded numbers and requires each one to end in a result or in
 * a refused assent. Every pass sends a burst of random events, then the regular way on from
 * wherever the run stands, and that way on has to change the phase or the gate state. Events that
 * moved the run are logged with it. At the end the log is played again over JSON copies of the
 * record, and the replay must match the live record exactly.
 */
import { expect, test } from 'vitest';
import { seededRandom } from '../../../base/seeded-random.ts';
import {
  anOpenBigAssessment,
  bigRunContent,
  wayOn,
} from '../../../testing/assessment/big-assessments.ts';
import { runContext } from '../../../testing/assessment/placement-runs.ts';
import { type Pick, randomMark, timeInRun } from '../../../testing/assessment/random-readings.ts';
import { seedsOf } from '../../../testing/sync/seeds.ts';
import { L1_FLAGS, WAVE_FORMS, WAVES } from '../../model/club-constants.ts';
import { subtaskLines } from '../marks/marks.ts';
import type { Assessment } from '../placement/assessment-record.ts';
import { type PlacementEvent, subtaskOfState } from '../placement/placement-run.ts';
import { gateFormOf } from './wave-bundle.ts';
import { applyWaveToRecord } from './wave-record.ts';
import { applyWaveEvent, WAVE_PHASE_EVENTS, type WaveEvent } from './wave-run.ts';
import type { WaveRunContent, WaveRunState } from './wave-state.ts';

const CONTEXT = runContext();
const MARKS = ['accent', 'error', 'hesitation', 'clear'] as const;
const RUNS_PER_SEED = 75;
/**
 * The Set drops repeats: TOGGLE stands under LETTER, NONWORD and ORF but must not be three times
 * as likely as ASSENT.
 */
const WAVE_EVENT_TYPES = [...new Set(Object.values(WAVE_PHASE_EVENTS).flat())];

test.each(seedsOf(32))(
  'random big assessments always find their way to a result (seed %i)',
  seed => {
    const random = seededRandom(seed);
    const pick: Pick = items => items[Math.floor(random() * items.length)]!;
    for (let n = 0; n < RUNS_PER_SEED; n++) {
      const form_id = pick(WAVE_FORMS);
      const content = bigRunContent(form_id);
      const start = anOpenBigAssessment({ wave: pick(WAVES), form_id });
      const events: WaveEvent[] = [];
      let run = start.wave_machine_state!;
      let record = start;
      const send = (event: WaveEvent) => {
        const next = applyWaveEvent(content, run, event);
        // Refused events and events that change nothing both come back as the same object, so
        // neither gets into the log.
        if (next === run) return;
        run = next;
        events.push(event);
        // The event is already in the log here, so the first one is recorded at timeInRun(1). The
        // replay gets the same time from index + 1.
        record = applyWaveToRecord(record, run, content, CONTEXT, timeInRun(events.length));
      };

      while (record.status === 'IN_PROGRESS') {
        const steps = Math.floor(random() * 12);
        for (let step = 0; step < steps; step++) {
          send(randomEvent(content, run, pick, timeInRun(events.length)));
        }
        // Taken after the random burst, so that only the regular way on can account for a change.
        // A run that stands still fails the check below instead of looping forever.
        const place = placeOf(run);
        for (const event of wayOn(content, run)) send(event);
        if (record.status === 'IN_PROGRESS') {
          expect(placeOf(run), `stuck in ${place}`).not.toBe(place);
        }
      }

      const isDone = run.phase === 'DONE';
      expect(record.status).toBe(isDone ? 'COMPLETED' : 'ABORTED_NO_ASSENT');
      expect(record.computed_result !== null).toBe(isDone);
      expect(record.wave !== undefined).toBe(isDone);
      // Strict equality tells a key holding undefined from a missing one, so a difference made by
      // storing the record as JSON is not overlooked.
      expect(replay(content, start, events)).toStrictEqual(record);
    }
  },
);

/**
 * The gate state is part of the place because the phase stays GATE through several gate steps.
 */
function placeOf({ phase, gate }: WaveRunState): string {
  return `${phase} ${gate.state}`;
}

/** Runs the events again, each from the record as the store would give it back. */
function replay(
  content: WaveRunContent,
  start: Assessment,
  events: readonly WaveEvent[],
): Assessment {
  return events.reduce((record, event, index) => {
    const stored: Assessment = JSON.parse(JSON.stringify(record));
    const run = applyWaveEvent(content, stored.wave_machine_state!, event);
    return applyWaveToRecord(stored, run, content, CONTEXT, timeInRun(index + 1));
  }, start);
}

/** Any event with any fields, most of them sensible, some refused. */
function randomEvent(
  content: WaveRunContent,
  run: WaveRunState,
  pick: Pick,
  at: string,
): WaveEvent {
  // In a grid of 50 items 49 is the last valid index; -1, 54 and 99 fall outside it.
  const index = pick([-1, 0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 20, 29, 49, 54, 99]);
  // The timer takes more than 0 and at most 60 seconds, so 0 and 61 lie just outside and 60 is the
  // limit itself.
  const seconds = pick([0, 0.4, 30, 59.9, 60, 61]);
  // Picks a list first and a type second, which gives GATE at least a third of the draws. Once a
  // burst has ended the run, its phase has no events: pick then gives undefined, and the default
  // case builds an event that is refused.
  const type = pick(pick([WAVE_EVENT_TYPES, WAVE_PHASE_EVENTS[run.phase], ['GATE'] as const]));
  switch (type) {
    case 'ASSENT':
      return { type, granted: pick([true, true, false]), at };
    case 'GATE':
      return { type, event: randomGateEvent(content, run, pick, at) };
    case 'TOGGLE':
    case 'LAST_ITEM':
      return { type, index };
    case 'TIMER_STOP':
    case 'EARLY_STOP':
      return { type, elapsed_sec: seconds };
    case 'COMPREHENSION_ANSWER':
      return {
        type,
        q_id: pick(content.form.orf.comprehension_questions).q_id,
        is_correct: pick([true, false]),
        response_lang: pick(['EN', 'IG', 'MIX', 'NONE']),
      };
    case 'SET_L1_FLAGS':
      // Both picks can give the same flag, so duplicates are tried too.
      return { type, flags: [pick(L1_FLAGS), pick(L1_FLAGS)] };
    case 'SET_NOTE':
      return { type, note: pick(['', ' tired ']) };
    case 'TIMER_START':
    case 'INTRO_DONE':
    case 'COMPREHENSION_DONE':
      return { type, at };
    default:
      return { type };
  }
}

function randomGateEvent(
  { form }: WaveRunContent,
  { gate }: WaveRunState,
  pick: Pick,
  at: string,
): PlacementEvent {
  const index = pick([0, 1, 2, 3, 4, 5, 6, 30, 54, 99]);
  // A gate state without a subtask borrows the lines of STORY, so that pick has something to
  // choose from.
  const line = pick(subtaskLines(gateFormOf(form), subtaskOfState(gate.state) ?? 'STORY'));
  // The plain tap stands here twice to be drawn more often, 2 times in 15. All entries are built
  // before one is chosen, so each uses up its random numbers, and a new entry changes what every
  // seed plays.
  return pick<PlacementEvent>([
    { type: 'ITEM', index, action: randomMark(pick, MARKS) },
    { type: 'ITEM', index, action: { kind: 'tap' } },
    { type: 'ITEM', index, action: { kind: 'tap' } },
    { type: 'SKIP_LINE', line },
    { type: 'UNSKIP_LINE', line },
    { type: 'LETTER_NAME', index },
    { type: 'STEP_DOWN', at },
    { type: 'PARAGRAPH_DONE', fluent: pick([true, false]), halting: false, at },
    { type: 'STORY_STOP', elapsed_seconds: pick([0, 0.4, 30, 60, 61]) },
    { type: 'STORY_BRACKET', index },
    { type: 'STORY_DONE', fluent: pick([true, false]), at },
    { type: 'COMPREHENSION_DONE', at },
    { type: 'REAL_WORDS_DONE', at },
    { type: 'NONWORDS_DONE', at },
    { type: 'LETTERS_DONE', at },
  ]);
}

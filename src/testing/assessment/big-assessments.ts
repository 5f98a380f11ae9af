/*
 * Makes big-assessment records for tests by driving the real run machine instead of writing
 * results by hand. A new record supplies the starting state, the gate events place the child, and
 * from then on the phase of the current state picks the next events until the run is done. The
 * finished run is then applied to the record together with the child's context. Order matters,
 * since the reducer answers an event it refuses with a string, which is thrown here as an error.
 */
import { waveBundle } from '../../content/assessment/big-forms.ts';
import type { WaveBundle, WaveForm } from '../../rules/assessment/big/wave-bundle.ts';
import { gateFormOf, waveFormOf } from '../../rules/assessment/big/wave-bundle.ts';
import {
  applyWaveToRecord,
  type NewWaveInput,
  newWaveRecord,
} from '../../rules/assessment/big/wave-record.ts';
import {
  activeWaveQuestions,
  type WaveEvent,
  waveReducer,
  waveRunContent,
} from '../../rules/assessment/big/wave-run.ts';
import type { WaveRunContent, WaveRunState } from '../../rules/assessment/big/wave-state.ts';
import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import type { PlacementEvent } from '../../rules/assessment/placement/placement-run.ts';
import type { PlacementRunState } from '../../rules/assessment/placement/placement-state.ts';
import {
  type PlacementLevel,
  WAVE_FORMS,
  type Wave,
  type WaveFormId,
} from '../../rules/model/club-constants.ts';
import { aChild, aClub } from '../club/club.ts';
import { builtInPlacement, placementEvents, runContext } from './placement-runs.ts';

const START = '2026-01-17T09:00:00.000Z';
const END = '2026-01-17T09:12:00.000Z';

/** The last item, counted from 0, that a child of each level reaches in the timed parts. */
const LAST_ITEMS: Record<PlacementLevel, number> = { L0: 4, L1: 12, L2: 18, L3: 24, L4: 29 };

/** The big-assessment content as shipped. */
export function builtInBigForms(): WaveBundle {
  if (!waveBundle.ok) throw new Error('the built-in big-assessment content is broken');
  return waveBundle.bundle;
}

export function bigRunContent(form_id: WaveFormId = 'WAVE_A'): WaveRunContent {
  return waveRunContent(builtInPlacement(), waveFormOf(builtInBigForms(), form_id));
}

/** A big assessment that has just begun: the child has not been asked yet. */
export function anOpenBigAssessment(input: Partial<NewWaveInput> = {}): Assessment {
  return newWaveRecord({
    assessment_id: 'big-1',
    cohort: aClub(),
    device_id: 'device-1',
    class_session_id: 'session-1',
    student_id: 'child-1',
    teacher: { teacher_id: 'teacher-1', seat: 'T3' },
    wave: 'BASELINE',
    form_id: 'WAVE_A',
    today: '2026-01-17',
    now: START,
    ...input,
  });
}

/**
 * A big assessment that really ran, with results as a child of this level would get them.
 * `fields` replace what the run left.
 */
export function aBigAssessment(
  level: PlacementLevel,
  wave: Wave = 'BASELINE',
  fields: Partial<Assessment> = {},
  current = aChild(),
): Assessment {
  // A missing form, or one that is not in `WAVE_FORMS`, makes the run use `WAVE_A`.
  const form_id = WAVE_FORMS.find(form => form === fields.form_id) ?? 'WAVE_A';
  const content = bigRunContent(form_id);
  const record = anOpenBigAssessment({ wave, form_id });
  let run = runBig(content, record.wave_machine_state!, gateEvents(level, content.form));
  // Each pass plays the open phase and then looks at the new one. `wayOn` has no events for an
  // aborted run, so the loop relies on the gate events having granted assent.
  while (run.phase !== 'DONE') run = runBig(content, run, wayOn(content, run, LAST_ITEMS[level]));
  return { ...applyWaveToRecord(record, run, content, runContext(current), END), ...fields };
}

/** Sends the events to the run machine; a refused one fails the test. */
export function runBig(
  content: WaveRunContent,
  start: WaveRunState,
  events: readonly WaveEvent[],
): WaveRunState {
  // Each event meets the state that the one before it left, and the first refusal stops the rest.
  return events.reduce((run, event) => {
    const next = waveReducer(content, run, event);
    if (typeof next === 'string') throw new Error(`${event.type}: ${next}`);
    return next;
  }, start);
}

/** From the first question to the end of the gate, which places the child at the given level. */
export function gateEvents(level: PlacementLevel, form: WaveForm): WaveEvent[] {
  // Drops the placement's own `ASSENT`, the first event in its list, because the big run takes
  // assent and the intro as events of its own. What is left starts with `PARAGRAPH_DONE`.
  const [, ...reading] = placementEvents(level, gateFormOf(form));
  // The L4 list also answers the story questions. Those events are filtered out, as the big run
  // has a `COMPREHENSION` phase for questions, which `wayOn` plays.
  return [
    { type: 'ASSENT', granted: true, at: START },
    { type: 'INTRO_DONE', at: START },
    ...reading
      .filter(({ type }) => type !== 'COMPREHENSION_ANSWER' && type !== 'COMPREHENSION_DONE')
      .map((event): WaveEvent => ({ type: 'GATE', event })),
  ];
}

/** What an adult can always do to end the open phase. Every question is answered right. */
export function wayOn(content: WaveRunContent, run: WaveRunState, lastItem = 18): WaveEvent[] {
  switch (run.phase) {
    case 'ASSENT':
      return [{ type: 'ASSENT', granted: true, at: END }];
    case 'INTRO':
      return [{ type: 'INTRO_DONE', at: END }];
    case 'GATE':
      return gateWayOn(run.gate).map(event => ({ type: 'GATE', event }));
    case 'COMPREHENSION':
      // The questions come from `activeWaveQuestions`, so the answers match what this run asks and
      // not the whole form.
      return [
        ...activeWaveQuestions(content, run).map(
          ({ q_id }): WaveEvent => ({
            type: 'COMPREHENSION_ANSWER',
            q_id,
            is_correct: true,
            response_lang: 'EN',
          }),
        ),
        { type: 'COMPREHENSION_DONE', at: END },
      ];
    case 'LETTER':
    case 'NONWORD':
    case 'ORF': {
      // A clock that has already stopped has its `elapsed_sec`, so no second stop is sent.
      // Otherwise 60 seconds are recorded before the last item is named; for L1 that is index 12,
      // the thirteenth item.
      const stop: WaveEvent[] =
        run.timed.elapsed_sec === null ? [{ type: 'TIMER_STOP', elapsed_sec: 60 }] : [];
      return [...stop, { type: 'LAST_ITEM', index: lastItem }, { type: 'TIMED_DONE' }];
    }
    case 'WRAP_UP':
      return [{ type: 'FINISH' }];
    case 'DONE':
    case 'ABORTED_NO_ASSENT':
      return [];
  }
}

function gateWayOn({ state, work }: PlacementRunState): PlacementEvent[] {
  switch (state) {
    case 'S1':
      return [{ type: 'PARAGRAPH_DONE', fluent: true, halting: false, at: END }];
    case 'S2A': {
      // As in the timed parts, the stop is sent just when no time has been recorded yet.
      const stop: PlacementEvent[] =
        work.story_elapsed_seconds === null ? [{ type: 'STORY_STOP', elapsed_seconds: 60 }] : [];
      return [
        ...stop,
        { type: 'STORY_BRACKET', index: 40 },
        { type: 'STORY_DONE', fluent: true, at: END },
      ];
    }
    case 'S3A':
      return [{ type: 'REAL_WORDS_DONE', at: END }];
    case 'S3B':
      return [{ type: 'NONWORDS_DONE', at: END }];
    case 'S4':
      return [{ type: 'LETTERS_DONE', at: END }];
    // Throwing here keeps a caller that loops until the run is done from going round on an empty
    // list.
    default:
      throw new Error(`the gate reads nothing in ${state}`);
  }
}

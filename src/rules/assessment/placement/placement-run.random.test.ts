/*
 * Plays placements from random events and checks that each one can be brought to an end and that
 * its record can be rebuilt. Random events, many of them refused, alternate with the plain steps
 * that close the open part. Accepted events update the run and the record side by side and are
 * kept in a list. At the end that list is replayed from the starting record, with a trip through
 * JSON before each event, and must give the same record.
 */
import { expect, test } from 'vitest';
import { seededRandom } from '../../../base/seeded-random.ts';
import {
  anOpenPlacement,
  builtInPlacement,
  runContext,
} from '../../../testing/assessment/placement-runs.ts';
import { type Pick, randomMark, timeInRun } from '../../../testing/assessment/random-readings.ts';
import { seedsOf } from '../../../testing/sync/seeds.ts';
import { PLACEMENT_FORMS } from '../../model/club-constants.ts';
import { subtaskLines, subtaskTokens } from '../marks/marks.ts';
import { type Assessment, applyRunToRecord } from './assessment-record.ts';
import {
  activeQuestions,
  applyRunEvent,
  formOf,
  PLACEMENT_EVENT_STATES,
  type PlacementEvent,
  subtaskOfState,
} from './placement-run.ts';
import type { PlacementRunState } from './placement-state.ts';

const BUNDLE = builtInPlacement();
const CONTEXT = runContext();
/**
 * `tap` is listed three times to make it the most frequent choice, three in seven.
 */
const MARKS = ['tap', 'tap', 'tap', 'accent', 'error', 'hesitation', 'clear'] as const;
const RUNS_PER_SEED = 125;

test.each(seedsOf(32))('random placements always find their way to a result (seed %i)', seed => {
  // One generator feeds every choice made for this seed, so a failing seed can be run again with
  // the same events.
  const random = seededRandom(seed);
  // The list must not be empty: the index would then point at nothing, and the `!` hides that from
  // the type check.
  const pick: Pick = items => items[Math.floor(random() * items.length)]!;
  for (let n = 0; n < RUNS_PER_SEED; n++) {
    const start = anOpenPlacement({ form_id: pick(PLACEMENT_FORMS) });
    const events: PlacementEvent[] = [];
    let run = start.machine_state!;
    let record = start;
    const send = (event: PlacementEvent) => {
      const next = applyRunEvent(BUNDLE, run, event);
      // A refused event gives back the very same state object. It is left out of the list, so the
      // replay sees accepted events only.
      if (next === run) return;
      run = next;
      // The event is added before the time is taken, so the first accepted event is recorded at
      // time 1. `replay` has to count the same way, with `index + 1`.
      events.push(event);
      record = applyRunToRecord(record, run, BUNDLE, CONTEXT, timeInRun(events.length));
    };

    while (run.status === 'IN_PROGRESS') {
      // Between 0 and 14 random events; with 0 the part is closed straight away.
      const steps = Math.floor(random() * 15);
      for (let step = 0; step < steps; step++) {
        send(randomEvent(run, pick, timeInRun(events.length)));
      }
      // Random events can end the run themselves, for example a refused assent, and `wayOn` throws
      // for an end state.
      if (run.status !== 'IN_PROGRESS') break;
      const partsBefore = run.path.length;
      for (const event of wayOn(run, timeInRun(events.length))) send(event);
      // Closing a part adds exactly one state to the path. No growth means that the adult is
      // stuck; more would mean that an event ran on into the next part.
      expect(run.path.length, `stuck in ${run.state}`).toBe(partsBefore + 1);
    }

    const hasResult = run.status === 'COMPLETED';
    expect(record.computed_result?.assigned_level ?? null).toBe(run.assigned_level);
    // A level goes with a completed run and with nothing else; a child who did not want to read
    // gets none.
    expect(run.assigned_level !== null).toBe(hasResult);
    // The strict comparison also tells a key set to undefined from a missing key. JSON drops such
    // keys, so a state that relies on one would show up here.
    expect(replay(start, events)).toStrictEqual(record);
  }
});

/** Runs the events again, each from the record as the store would give it back. */
function replay(start: Assessment, events: readonly PlacementEvent[]): Assessment {
  return events.reduce((record, event, index) => {
    // Done before every event, not just once, so that each step in between must survive being
    // stored.
    const stored: Assessment = JSON.parse(JSON.stringify(record));
    const run = applyRunEvent(BUNDLE, stored.machine_state!, event);
    return applyRunToRecord(stored, run, BUNDLE, CONTEXT, timeInRun(index + 1));
  }, start);
}

/** What an adult can always do to end the open part. */
function wayOn(run: PlacementRunState, at: string): PlacementEvent[] {
  switch (run.state) {
    case 'S0':
      return [{ type: 'ASSENT', granted: true, at }];
    case 'S1':
      return [{ type: 'PARAGRAPH_DONE', fluent: true, halting: false, at }];
    case 'S2A': {
      // Random events may have stopped the timer or placed the bracket already. A second stop
      // would be refused, so only what is still missing is sent, and the stop goes first because
      // the bracket is refused while the timer runs.
      const { story_elapsed_seconds: seconds, story_bracket } = run.work;
      const stop: PlacementEvent[] =
        seconds === null ? [{ type: 'STORY_STOP', elapsed_seconds: 60 }] : [];
      const bracket: PlacementEvent[] =
        story_bracket === null ? [{ type: 'STORY_BRACKET', index: 40 }] : [];
      return [...stop, ...bracket, { type: 'STORY_DONE', fluent: true, at }];
    }
    case 'S2B': {
      // Every active question is answered, since `COMPREHENSION_DONE` is refused while one is
      // open. A question that a random event already answered simply gets a new answer.
      const answers = activeQuestions(BUNDLE, run).map(
        ({ q_id }): PlacementEvent => ({
          type: 'COMPREHENSION_ANSWER',
          q_id,
          is_correct: true,
          response_lang: 'IG',
        }),
      );
      return [...answers, { type: 'COMPREHENSION_DONE', at }];
    }
    case 'S3A':
      return [{ type: 'REAL_WORDS_DONE', at }];
    case 'S3B':
      return [{ type: 'NONWORDS_DONE', at }];
    case 'S4':
      return [{ type: 'LETTERS_DONE', at }];
    default:
      throw new Error(`${run.state} is an end`);
  }
}

/** Any event with any fields, most of them sensible, some refused. */
function randomEvent(run: PlacementRunState, pick: Pick, at: string): PlacementEvent {
  const form = formOf(BUNDLE, run.form_id);
  // `S0` and `S2B` have no items of their own. Borrowing those of the story still gives an index
  // and a line to draw from.
  const subtask = subtaskOfState(run.state) ?? 'STORY';
  // -1 and 99 are added to try positions outside the list.
  const index = pick([-1, ...subtaskTokens(form, subtask).keys(), 99]);
  const yes = pick([true, false]);
  // Drawn from all event types and not just those that fit the state, so events out of turn are
  // tried as well.
  const type = pick(Object.keys(PLACEMENT_EVENT_STATES) as PlacementEvent['type'][]);
  switch (type) {
    case 'ASSENT':
      return { type, granted: yes, at };
    case 'ITEM':
      return { type, index, action: randomMark(pick, MARKS) };
    case 'SKIP_LINE':
    case 'UNSKIP_LINE':
      return { type, line: pick(subtaskLines(form, subtask)) };
    case 'LETTER_NAME':
      // Without an index this is the free reminder, which can be used once; later ones need the
      // index.
      return yes ? { type } : { type, index };
    case 'PARAGRAPH_DONE':
      return { type, fluent: yes, halting: pick([true, false]), at };
    case 'STORY_STOP':
      // 0 and 61 lie outside the accepted range, 60 is its upper edge, and the others try
      // fractions and ordinary times.
      return { type, elapsed_seconds: pick([0, 0.4, 30, 59.9, 60, 61]) };
    case 'STORY_BRACKET':
      return { type, index };
    case 'STORY_DONE':
      return { type, fluent: yes, at };
    case 'COMPREHENSION_ANSWER':
      return {
        type,
        q_id: pick(form.story_orf.comprehension_questions).q_id,
        is_correct: yes,
        response_lang: pick(['EN', 'IG', 'MIX', 'NONE']),
      };
    // Left for the types that carry nothing but a time. A new event type with other required
    // fields fails to compile here until it gets its own case.
    default:
      return { type, at };
  }
}

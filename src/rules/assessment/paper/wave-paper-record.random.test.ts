/*
 * Plays random children through a run as on a device, copies the resulting record back as sheet
 * entries, and expects the paper path to build the same record. For one seed, runOnDevice makes
 * the record, typedFrom turns it into a finished WavePaperProgress, and buildWavePaperRecord
 * builds the record to compare. The seeded reader drives the choices in the device run, while the
 * typing side draws nothing at random and reads the record alone. Both sides share the same
 * content and the same time, so a difference points to the typing path or the record building.
 */
import { expect, test } from 'vitest';
import {
  anOpenBigAssessment,
  bigRunContent,
  runBig,
} from '../../../testing/assessment/big-assessments.ts';
import { runContext } from '../../../testing/assessment/placement-runs.ts';
import {
  pick,
  type RandomReader,
  randomAnswers,
  randomReader,
  readingEvents,
} from '../../../testing/assessment/random-readings.ts';
import { sheetPart, typedMarks } from '../../../testing/assessment/sheet-typing.ts';
import { aClub } from '../../../testing/club/club.ts';
import { L1_FLAGS, PLACEMENT_LEVELS, WAVE_FORMS, WAVES } from '../../model/club-constants.ts';
import { type TimedPartKind, timedPartOf } from '../big/timed-parts.ts';
import type { TimedResult } from '../big/timed-results.ts';
import { gateFormOf } from '../big/wave-bundle.ts';
import { applyWaveToRecord } from '../big/wave-record.ts';
import { activeWaveQuestions, type WaveEvent, waveCanEarlyStop } from '../big/wave-run.ts';
import type { WaveResult, WaveRunContent, WaveRunState } from '../big/wave-state.ts';
import type { Assessment } from '../placement/assessment-record.ts';
import { earlyStopDue, type PlacementEvent } from '../placement/placement-run.ts';
import { buildWavePaperRecord } from './paper-record.ts';
import {
  applyWavePaperEvent,
  finishWaveSection,
  newWavePaperProgress,
  unlockPassage,
  type WavePaperProgress,
} from './wave-paper-progress.ts';
import type { WaveSectionInput } from './wave-section-events.ts';
import { type WaveSection, waveSectionOf } from './wave-sections.ts';

/**
 * One fixed time for both sides, so that times in the two records can't differ.
 */
const AT = '2026-01-17T09:00:00.000Z';
const CONTEXT = runContext();
/**
 * Leads from a timed phase to the field of the wave result that holds its outcome.
 */
const RESULT_OF = { LETTER: 'letter', NONWORD: 'nonword', ORF: 'orf' } as const;

// The levels are collected to prove that the hundred seeds reach all placement levels. Without
// that, the comparison could pass while some routes were never taken.
test('for a hundred random children, typing in the big sheet gives the record of the run', () => {
  const levels = new Set<string>();
  for (let seed = 1; seed <= 100; seed++) {
    const reader = randomReader(seed);
    const content = bigRunContent(pick(reader.random, WAVE_FORMS));
    const device = runOnDevice(reader, content);
    const paper = buildWavePaperRecord({
      ...device,
      cohort: aClub(),
      teacher: { teacher_id: 'teacher-1', seat: 'T3' },
      now: AT,
      progress: typedFrom(device, content),
      content,
      ctx: CONTEXT,
    });
    // Source, duration and class session are the sole fields allowed to differ from the device's
    // record. The seed in the message lets a failure be repeated.
    expect(paper, `seed ${seed}`).toEqual({
      ...device,
      source: 'PAPER',
      duration_sec: null,
      class_session_id: null,
    });
    levels.add(device.computed_result!.assigned_level);
  }
  // sort() orders by character code, so PLACEMENT_LEVELS must be listed in that order for this to
  // hold.
  expect([...levels].sort()).toEqual(PLACEMENT_LEVELS);
});

function runOnDevice(reader: RandomReader, content: WaveRunContent): Assessment {
  const wave = pick(reader.random, WAVES);
  const start = anOpenBigAssessment({ wave, form_id: content.form.form_id, now: AT });
  let run = runBig(content, start.wave_machine_state!, [
    { type: 'ASSENT', granted: true, at: AT },
    { type: 'INTRO_DONE', at: AT },
  ]);
  // A phase's events are built from the run as it stands and applied as one batch, so the next
  // pass sees the new phase. The loop relies on every batch moving the run on.
  while (run.phase !== 'DONE') run = runBig(content, run, phaseEvents(reader, content, run));
  return applyWaveToRecord(start, run, content, CONTEXT, AT);
}

/** All that the adult does until something else begins. */
function phaseEvents(
  reader: RandomReader,
  content: WaveRunContent,
  run: WaveRunState,
): WaveEvent[] {
  const { random } = reader;
  switch (run.phase) {
    case 'GATE':
      return gateEvents(reader, content, run);
    case 'COMPREHENSION':
      return [
        ...randomAnswers(random, activeWaveQuestions(content, run)),
        { type: 'COMPREHENSION_DONE', at: AT },
      ];
    case 'LETTER':
    case 'NONWORD':
    case 'ORF':
      return timedEvents(reader, content, run, run.phase);
    default: {
      // The random number is drawn only when the passage was skipped. In about 3 of 10 such runs
      // the passage is unlocked, and the wrap-up events come on a later pass.
      if (run.orf?.skipped_by_rule && random() < 0.3) return [{ type: 'UNLOCK_ORF' }];
      const flags = L1_FLAGS.filter(() => random() < 0.4);
      return [
        { type: 'SET_L1_FLAGS', flags },
        { type: 'SET_NOTE', note: pick(random, ['', 'Tired today']) },
        { type: 'FINISH' },
      ];
    }
  }
}

function gateEvents(
  reader: RandomReader,
  { gate, form }: WaveRunContent,
  run: WaveRunState,
): WaveEvent[] {
  const { random, isFluent: fluent } = reader;
  // S2A is the story state, and readingEvents is told so because its marks are made differently
  // from the other parts.
  const isStory = run.gate.state === 'S2A';
  const marks = readingEvents(reader, gateFormOf(form), run.gate, isStory);
  const done: Partial<Record<string, PlacementEvent[]>> = {
    S1: [{ type: 'PARAGRAPH_DONE', fluent, halting: !fluent, at: AT }],
    S2A: [
      { type: 'STORY_STOP', elapsed_seconds: pick(random, [30, 59, 60]) },
      { type: 'STORY_BRACKET', index: Math.floor(random() * form.orf.tokens.length) },
      { type: 'STORY_DONE', fluent: random() < 0.8, at: AT },
    ],
    S3A: [{ type: 'REAL_WORDS_DONE', at: AT }],
    S3B: [{ type: 'NONWORDS_DONE', at: AT }],
    S4: [{ type: 'LETTERS_DONE', at: AT }],
  };
  // Whether an early stop is due depends on the marks, so they are tried on the run first. This
  // result serves the check alone: the marks are returned again below for the caller to apply.
  const marked = runBig({ gate, form }, run, marks.map(wrapped));
  // A due stop is taken about 7 times in 10. Otherwise the part ends normally, so both endings
  // occur with the same kind of marks.
  const end: PlacementEvent[] =
    earlyStopDue(gate, marked.gate) && random() < 0.7
      ? [{ type: 'STEP_DOWN', at: AT }]
      : done[run.gate.state]!;
  return [...marks, ...end].map(wrapped);
}

function timedEvents(
  { random, slips }: RandomReader,
  content: WaveRunContent,
  run: WaveRunState,
  part: TimedPartKind,
): WaveEvent[] {
  const { items, first_row } = timedPartOf(content.form, part);
  // A lost child has the whole first row marked wrong, which makes an early stop possible. With
  // slips at 0.2, for example, that is a chance of 0.1, besides the single slips drawn for each
  // item.
  const isLost = random() < slips / 2;
  const marks = items.flatMap((_, index): WaveEvent[] =>
    random() < slips || (isLost && index < first_row) ? [{ type: 'TOGGLE', index }] : [],
  );
  // The marks are played first because the early stop is judged on the marked run. The stop event
  // then takes the place of the timer, last item and done events.
  if (waveCanEarlyStop(content, runBig(content, run, marks))) {
    return [...marks, { type: 'EARLY_STOP', elapsed_sec: pick(random, [12, 60]) }];
  }
  // The index counts from 0 here, so the last item drawn can be any from 0 to items.length - 1.
  return [
    ...marks,
    { type: 'TIMER_STOP', elapsed_sec: pick(random, [48, 60]) },
    { type: 'LAST_ITEM', index: Math.floor(random() * items.length) },
    { type: 'TIMED_DONE' },
  ];
}

/**
 * Types section by section until waveSectionOf finds none left. The paper run picks its own route
 * from the marks typed so far, and the record supplies what to type.
 */
function typedFrom(record: Assessment, content: WaveRunContent): WavePaperProgress {
  const { wave: result, subtasks } = record;
  const { wave, form_id } = result!;
  let progress = newWavePaperProgress(content, wave, form_id, true, AT);
  for (;;) {
    const section = waveSectionOf(progress.state);
    if (!section) return progress;
    // The paper run skipped the passage by rule, but the device's record has it read, so it was
    // unlocked there. The section must be looked up again afterwards, because the passage is now
    // the open one.
    if (progress.state.orf?.skipped_by_rule && !result!.orf.skipped_by_rule) {
      progress = unlockPassage(content, progress)!;
      continue;
    }
    const { events, input } = sheetSection(section, content, result!, subtasks);
    // Marks go in before the boxes, since finishWaveSection checks an early stop and missing
    // answers against the state.
    for (const event of events) progress = applyWavePaperEvent(content, progress, event);
    const finished = finishWaveSection(content, progress, input, AT);
    // A refusal stops the test with its phase and message, instead of showing up later as an
    // unclear difference between records.
    if (typeof finished === 'string') throw new Error(`${section.phase}: ${finished}`);
    progress = finished;
  }
}

/** What stands in one section of the sheet, and the taps that copy its marks. */
function sheetSection(
  section: WaveSection,
  { form }: WaveRunContent,
  result: WaveResult,
  subtasks: Assessment['subtasks'],
): { events: WaveEvent[]; input: WaveSectionInput } {
  switch (section.phase) {
    case 'GATE': {
      const { marks, input } = sheetPart(subtasks, section.part);
      const events = typedMarks(gateFormOf(form), marks).map(wrapped);
      return { events, input: { phase: 'GATE', input } };
    }
    case 'COMPREHENSION': {
      const events = result.comprehension.items.flatMap((item): WaveEvent[] => {
        const { q_id, asked, is_correct, response_lang } = item;
        // Questions that were not asked have no answer to copy. For asked ones, the assertions
        // below rely on both values being filled in.
        if (!asked) return [];
        return [
          {
            type: 'COMPREHENSION_ANSWER',
            q_id,
            is_correct: is_correct!,
            response_lang: response_lang!,
          },
        ];
      });
      return { events, input: { phase: 'COMPREHENSION' } };
    }
    case 'WRAP_UP':
      return {
        events: [],
        input: { phase: 'WRAP_UP', flags: result.l1_flags, note: result.note },
      };
    default:
      return timedSection(section.phase, result[RESULT_OF[section.phase]]);
  }
}

/**
 * The record counts positions from 1 and TOGGLE from 0, so position 10 becomes index 9. The last
 * item stays as it is, because the sheet also counts from 1 and the section events subtract 1
 * themselves.
 */
function timedSection(phase: TimedPartKind, result: TimedResult) {
  const { incorrect_indices, elapsed_sec, last_item_index: last_item, early_stop } = result;
  const events = incorrect_indices.map(
    (position): WaveEvent => ({ type: 'TOGGLE', index: position - 1 }),
  );
  return { events, input: { phase, elapsed_sec, last_item, early_stop } };
}

function wrapped(event: PlacementEvent): WaveEvent {
  return { type: 'GATE', event };
}

/*
 * Plays random placement runs as on a device, types their results in as paper sheets and expects
 * the same record from both ways. The typing side gets only the form and the subtask results, so
 * it has to find the route through the parts by itself. Both sides share one clock value, bundle
 * and context, which leaves the source, the duration and the class session as the only
 * differences. Each seed stands for one child, so a failing case can be repeated.
 */
import { expect, test } from 'vitest';
import {
  anOpenPlacement,
  builtInPlacement,
  runContext,
  runPlacement,
} from '../../../testing/assessment/placement-runs.ts';
import {
  pick,
  type RandomReader,
  randomAnswers,
  randomReader,
  readingEvents,
} from '../../../testing/assessment/random-readings.ts';
import { sheetPart, typedMarks } from '../../../testing/assessment/sheet-typing.ts';
import { aClub } from '../../../testing/club/club.ts';
import { PLACEMENT_FORMS, PLACEMENT_LEVELS } from '../../model/club-constants.ts';
import { type Assessment, applyRunToRecord } from '../placement/assessment-record.ts';
import {
  activeQuestions,
  earlyStopDue,
  formOf,
  type PlacementEvent,
} from '../placement/placement-run.ts';
import type { PlacementRunState } from '../placement/placement-state.ts';
import {
  applyPaperEvent,
  finishPaperPart,
  newPaperProgress,
  type PaperProgress,
} from './paper-progress.ts';
import { buildPaperRecord } from './paper-record.ts';
import { paperPartOf } from './sheet-parts.ts';

const BUNDLE = builtInPlacement();
const AT = '2026-01-17T09:00:00.000Z';
const CONTEXT = runContext();

test('for a hundred random children, typing in the sheet gives the record of the run', () => {
  const levels = new Set<string>();
  for (let seed = 1; seed <= 100; seed++) {
    const device = runOnDevice(randomReader(seed));
    // The device record supplies the ids, the date on the paper and the start of typing, so these
    // can't cause a difference.
    const paper = buildPaperRecord({
      ...device,
      cohort: aClub(),
      teacher: { teacher_id: 'teacher-1', seat: 'T3' },
      now: AT,
      progress: typedFrom(device),
      bundle: BUNDLE,
      ctx: CONTEXT,
    });
    // No part is entered off the route, so the record must not carry any route overrides either. A
    // sheet that is still in progress would give null and fail here.
    expect(paper, `seed ${seed}`).toEqual({
      ...device,
      source: 'PAPER',
      duration_sec: null,
      class_session_id: null,
    });
    levels.add(device.computed_result!.assigned_level);
  }
  // Guards the test itself: if the random children missed a level, the comparison above would say
  // nothing about the routes that lead to it.
  expect([...levels].sort()).toEqual(PLACEMENT_LEVELS);
});

function runOnDevice(reader: RandomReader): Assessment {
  const start = anOpenPlacement({ form_id: pick(reader.random, PLACEMENT_FORMS), now: AT });
  let run = runPlacement(BUNDLE, start.machine_state!, [{ type: 'ASSENT', granted: true, at: AT }]);
  while (run.status === 'IN_PROGRESS') {
    // The marks go in first, because whether an early stop is due is then read from the run that
    // has them.
    run = runPlacement(BUNDLE, run, readingEvents(reader, formOf(BUNDLE, run.form_id), run));
    run = runPlacement(BUNDLE, run, endOfPart(reader, run));
  }
  return applyRunToRecord(start, run, BUNDLE, CONTEXT, AT);
}

function endOfPart(reader: RandomReader, run: PlacementRunState): PlacementEvent[] {
  const { random, isFluent: fluent } = reader;
  const form = formOf(BUNDLE, run.form_id);
  // An early stop that is due is taken in about seven of ten cases. In the others the part ends in
  // the usual way, so the sheet has to tell the two apart.
  if (earlyStopDue(BUNDLE, run) && random() < 0.7) return [{ type: 'STEP_DOWN', at: AT }];
  switch (run.state) {
    case 'S1':
      return [{ type: 'PARAGRAPH_DONE', fluent, halting: !fluent, at: AT }];
    case 'S2A':
      // The time and the bracket are drawn independently of each other, so a short time can go
      // with a bracket at the last word.
      return [
        { type: 'STORY_START', at: AT },
        { type: 'STORY_STOP', elapsed_seconds: pick(random, [20, 45, 59, 60]) },
        { type: 'STORY_BRACKET', index: Math.floor(random() * form.story_orf.tokens.length) },
        { type: 'STORY_DONE', fluent: random() < 0.8, at: AT },
      ];
    case 'S2B':
      return [
        ...randomAnswers(random, activeQuestions(BUNDLE, run)),
        { type: 'COMPREHENSION_DONE', at: AT },
      ];
    case 'S3A':
      return [{ type: 'REAL_WORDS_DONE', at: AT }];
    case 'S3B':
      return [{ type: 'NONWORDS_DONE', at: AT }];
    default:
      return [
        ...(random() < 0.5 ? [{ type: 'LETTER_NAME' as const }] : []),
        { type: 'LETTERS_DONE', at: AT },
      ];
  }
}

function typedFrom({ form_id, subtasks }: Assessment): PaperProgress {
  const form = formOf(BUNDLE, form_id);
  let progress = newPaperProgress(BUNDLE, form_id, true, AT);
  // The next part is read from the typed progress, not from the device run. A wrong turn on paper
  // therefore shows up as a refused part or a different record.
  for (let part = paperPartOf(progress.machine); part; part = paperPartOf(progress.machine)) {
    const { marks, input } = sheetPart(subtasks, part);
    const answers = part === 'QUESTIONS' ? (subtasks.comprehension?.responses ?? []) : [];
    const events: PlacementEvent[] = [
      ...typedMarks(form, marks),
      ...answers.map(answer => ({ type: 'COMPREHENSION_ANSWER' as const, ...answer })),
    ];
    // Marks and answers must be in before the part is finished, since finishing judges the boxes
    // together with what is noted in the machine.
    for (const event of events) progress = applyPaperEvent(BUNDLE, progress, event);
    const finished = finishPaperPart(BUNDLE, progress, input, AT);
    if (typeof finished === 'string') throw new Error(`${part}: ${finished}`);
    progress = finished;
  }
  return progress;
}

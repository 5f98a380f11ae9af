import { placementBundle } from '../../content/assessment/placement.ts';
import {
  type Assessment,
  applyRunToRecord,
  type NewAssessmentInput,
  newPlacementRecord,
} from '../../rules/assessment/placement/assessment-record.ts';
import type {
  PlacementBundle,
  PlacementForm,
} from '../../rules/assessment/placement/placement-bundle.ts';
import { isPlacementForm } from '../../rules/assessment/placement/placement-result.ts';
import {
  formOf,
  type PlacementEvent,
  placementReducer,
} from '../../rules/assessment/placement/placement-run.ts';
import type { PlacementRunState } from '../../rules/assessment/placement/placement-state.ts';
import type { PlacementLevel } from '../../rules/model/club-constants.ts';
import { aChild, aClub } from '../club/club.ts';

const START = '2026-01-17T09:00:00.000Z';
const END = '2026-01-17T09:05:00.000Z';

/** The placement content as shipped. */
export function builtInPlacement(): PlacementBundle {
  if (!placementBundle.ok) throw new Error('the built-in placement content is broken');
  return placementBundle.bundle;
}

/** What a run knows of its child, who was never read with before. */
export function runContext(current = aChild()) {
  return { current, previousSession: null, config: aClub().config };
}

/** A placement that has just begun: the child has not been asked yet. */
export function anOpenPlacement(input: Partial<NewAssessmentInput> = {}): Assessment {
  return newPlacementRecord({
    assessment_id: 'placement-1',
    cohort: aClub(),
    device_id: 'device-1',
    class_session_id: 'session-1',
    student_id: 'child-1',
    teacher: { teacher_id: 'teacher-1', seat: 'T3' },
    form_id: 'FORM_A',
    today: '2026-01-17',
    now: START,
    ...input,
  });
}

/**
 * A placement that really ran, with marks and results as a child of this level would get them.
 * `fields` replace what the run left.
 */
export function aPlacementRun(level: PlacementLevel, fields: Partial<Assessment> = {}): Assessment {
  const form_id = isPlacementForm(fields.form_id) ? fields.form_id : 'FORM_A';
  const open = anOpenPlacement({ form_id });
  const bundle = builtInPlacement();
  const run = runPlacement(
    bundle,
    open.machine_state!,
    placementEvents(level, formOf(bundle, form_id)),
  );
  return { ...applyRunToRecord(open, run, bundle, runContext(), END), ...fields };
}

/** Sends the events to the run machine; a refused one fails the test. */
export function runPlacement(
  bundle: PlacementBundle,
  start: PlacementRunState,
  events: readonly PlacementEvent[],
): PlacementRunState {
  return events.reduce((run, event) => {
    const next = placementReducer(bundle, run, event);
    if (typeof next === 'string') throw new Error(`${event.type}: ${next}`);
    return next;
  }, start);
}

/** The events of a whole placement that ends at the given level. */
export function placementEvents(level: PlacementLevel, form: PlacementForm): PlacementEvent[] {
  const at = END;
  const readsParagraph = level === 'L3' || level === 'L4';
  const begin: PlacementEvent[] = [
    { type: 'ASSENT', granted: true, at },
    { type: 'PARAGRAPH_DONE', fluent: readsParagraph, halting: !readsParagraph, at },
  ];
  const readStory: PlacementEvent[] = [
    { type: 'STORY_START', at },
    { type: 'STORY_STOP', elapsed_seconds: 50 },
    { type: 'STORY_DONE', fluent: level === 'L4', at },
  ];
  switch (level) {
    case 'L4':
      return [...begin, ...readStory, ...rightAnswers(form), { type: 'COMPREHENSION_DONE', at }];
    case 'L3':
      return [...begin, ...readStory];
    case 'L2':
      return [...begin, { type: 'REAL_WORDS_DONE', at }, { type: 'NONWORDS_DONE', at }];
    case 'L1':
    case 'L0':
      return [
        ...begin,
        ...wrongItems(form.real_words.length),
        { type: 'REAL_WORDS_DONE', at },
        ...wrongItems(level === 'L1' ? 3 : form.letter_sounds.length),
        { type: 'LETTERS_DONE', at },
      ];
  }
}

/** Marks the first items of the open part wrong. */
export function wrongItems(count: number): PlacementEvent[] {
  return Array.from({ length: count }, (_, index) => ({
    type: 'ITEM',
    index,
    action: { kind: 'tap' },
  }));
}

function rightAnswers(form: PlacementForm): PlacementEvent[] {
  return form.story_orf.comprehension_questions.map(({ q_id }) => ({
    type: 'COMPREHENSION_ANSWER',
    q_id,
    is_correct: true,
    response_lang: 'EN',
  }));
}

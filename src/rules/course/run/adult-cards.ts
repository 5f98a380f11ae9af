/*
 * Builds what an adult reads on their own screen while a view is on the big one: the jobs, the
 * lines for the students, the alert and the teaching material. adultCard hands the QA view to
 * questionsCard, which works from the pacing's segment labels and the tiered questions; another
 * view takes its text from its lesson screen. Both paths spread commonParts first, then the
 * material, then their own actions, students and qa. Nothing is kept between calls: scope and
 * adult in the options decide whose jobs are listed, and a view without a source gives null.
 */
import { isOneOf } from '../../../base/fields.ts';
import type { Seat } from '../../model/club-constants.ts';
import { TRACK_NAMES } from '../../model/tracks.ts';
import {
  type LessonScript,
  SCRIPT_ADULTS,
  type ScriptAdult,
  STUDENT_ACTION_KEYS,
  type StudentActionKey,
  screenOf,
  type TieredQuestions,
} from '../lesson/lesson-script.ts';
import { type RedAlert, redAlertTeacherLines } from '../lesson/red-alert-lines.ts';
import { type BlockView, isScreenId } from '../plan/block-types/block-catalogue.ts';
import { STORY_TIP_SEATS, storyTips } from '../story/story-deck.ts';
import {
  type AdultQaLines,
  adultQaLines,
  DEFAULT_QA_SETTINGS,
  type QaSettings,
} from '../story/story-questions.ts';
import { type Pacing, segmentForView } from './pacing.ts';
import {
  type MaterialFacts,
  NO_MATERIAL,
  type ScreenMaterial,
  screenMaterial,
} from './screen-material.ts';
import { ADULT_SEATS, VIEW_NAMES, viewMinutes } from './script-adults.ts';

/** What the adults read on their own screens while a view is on the big one. */
export interface AdultCard extends ScreenMaterial {
  readonly screen_id: BlockView;
  readonly name: string;
  readonly minutes: string | null;
  readonly actions: readonly AdultAction[];
  readonly students: readonly StudentLine[];
  readonly alert: AdultAlert;
  readonly talk: ReturnType<typeof storyTips>;
  readonly plan_notes: readonly string[];
  /**
   * Filled on the questions card; the card of a lesson screen has null here.
   */
  readonly qa: AdultQaLines | null;
  readonly keys: string | null;
}

export interface AdultAction {
  readonly adult: ScriptAdult;
  readonly seat: Seat;
  readonly text: string;
  /** Of the adult who reads the card. */
  readonly mine: boolean;
}

export interface StudentLine {
  readonly key: StudentActionKey;
  readonly label: string;
  readonly text: string;
}

export interface AdultAlert {
  readonly teacher: string;
  readonly notes: readonly string[];
  readonly accent: RedAlert['accent'] | null;
}

export type CardScope = 'MINE' | 'ALL';

export interface AdultCardOptions extends Pick<MaterialFacts, 'families' | 'review' | 'cards'> {
  readonly scope: CardScope;
  /** Who reads the card. */
  readonly adult: ScriptAdult | null;
  readonly template: Pacing | null;
  readonly alert: RedAlert | null;
  /** The day's warm-up; a sample lesson has none. */
  readonly quick?: WarmUpFacts;
  /**
   * A missing or null source falls back to the lesson's own tiered_qa, and a missing or null plan
   * to DEFAULT_QA_SETTINGS.
   */
  readonly qa?: { readonly source?: TieredQuestions | null; readonly plan?: QaSettings | null };
  readonly plan_notes?: readonly string[];
  readonly keys?: string | null;
}

/**
 * The phonemes and the lesson id must be given, the rest may be left out. The id excludes null
 * because null is what adultCard puts in when there is no warm-up.
 */
export type WarmUpFacts = Required<Pick<MaterialFacts, 'phonemes'>> &
  Pick<MaterialFacts, 'signal' | 'tracks' | 'absent' | 'warmup'> & {
    readonly lesson_id: NonNullable<MaterialFacts['lesson_id']>;
  };

const STUDENT_LABELS: Readonly<Record<StudentActionKey, string>> = {
  ALL: 'Everyone',
  ...TRACK_NAMES,
};
const LISTEN_TO_QUESTION = 'Listen to the question for your group; answer in Igbo or English.';

/** Null for a view without a card of its own. */
export function adultCard(
  lesson: LessonScript,
  view: BlockView,
  options: AdultCardOptions,
): AdultCard | null {
  if (view === 'QA') return questionsCard(lesson, options);
  const screen = isScreenId(view) ? screenOf(lesson, view) : undefined;
  if (!screen) return null;
  const { quick, families, review, cards } = options;
  // The null lesson_id stands first so that quick can overwrite it. The other three are spread
  // only when they are set, so a missing one adds no key at all.
  const facts: MaterialFacts = {
    lesson_id: null,
    ...quick,
    ...(families && { families }),
    ...(review && { review }),
    ...(cards && { cards }),
  };
  return {
    ...commonParts(lesson, view, options),
    ...screenMaterial(lesson, screen, facts),
    actions: adultActions(adult => screen.teacher_actions[adult], options),
    students: STUDENT_ACTION_KEYS.flatMap(key => {
      const text = screen.student_actions[key];
      // Only a missing text drops the line; an empty string would still give one.
      return text === undefined ? [] : { key, label: STUDENT_LABELS[key], text };
    }),
    qa: null,
  };
}

/** On a small screen an adult sees only what is his to do. */
export function cardScope(ownOnly: boolean, adult: ScriptAdult | null): CardScope {
  // With no adult named, MINE would match nobody and leave the card without actions, so that case
  // shows everything.
  return ownOnly && adult ? 'MINE' : 'ALL';
}

function questionsCard(lesson: LessonScript, options: AdultCardOptions): AdultCard | null {
  const { template, qa } = options;
  // The card needs both a QA segment in the pacing and questions. A session without a questions
  // part gives null even when the lesson has questions.
  const segment = template && segmentForView(template, 'QA');
  const questions = qa?.source ?? lesson.tiered_qa;
  if (!segment || !questions) return null;
  return {
    ...commonParts(lesson, 'QA', options),
    ...NO_MATERIAL,
    actions: adultActions(adult => segment.label_by_seat[ADULT_SEATS[adult]], options),
    students: [{ key: 'ALL', label: STUDENT_LABELS.ALL, text: LISTEN_TO_QUESTION }],
    qa: adultQaLines(questions, qa?.plan ?? DEFAULT_QA_SETTINGS),
  };
}

function commonParts(lesson: LessonScript, view: BlockView, options: AdultCardOptions) {
  const { scope, adult, template, alert, plan_notes = [], keys = null } = options;
  // Under ALL the tips are shown whoever reads; under MINE the reader must be one of
  // STORY_TIP_SEATS, so a null adult gets none.
  const tellsStory = scope === 'ALL' || isOneOf(STORY_TIP_SEATS, adult);
  return {
    screen_id: view,
    name: VIEW_NAMES[view],
    minutes: viewMinutes(view, template),
    alert: alertOf(lesson, alert),
    talk: tellsStory ? storyTips(lesson, view) : null,
    plan_notes,
    keys,
  };
}

/**
 * The text comes through textOf, so lesson screens and segment labels share the same filter. The
 * order is that of SCRIPT_ADULTS. An adult whose text is empty is left out, which is how A3
 * disappears from a lesson for two adults.
 */
function adultActions(
  textOf: (adult: ScriptAdult) => string,
  { scope, adult: reader }: AdultCardOptions,
): AdultAction[] {
  return SCRIPT_ADULTS.filter(adult => scope === 'ALL' || adult === reader)
    .map(adult => ({
      adult,
      seat: ADULT_SEATS[adult],
      text: textOf(adult),
      mine: adult === reader,
    }))
    .filter(({ text }) => text !== '');
}

function alertOf(lesson: LessonScript, alert: RedAlert | null): AdultAlert {
  if (!alert) return { teacher: lesson.red_alert, notes: [], accent: null };
  // The first line becomes the teacher's text and the others the notes; alert.teacher steps in
  // only if there are no lines. With no alert at all, the lesson's own red_alert is used and
  // accent is null.
  const [teacher = alert.teacher, ...notes] = redAlertTeacherLines(alert);
  return { teacher, notes, accent: alert.accent };
}

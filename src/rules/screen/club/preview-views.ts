/*
 * Lets a lesson be stepped through view by view without a club day. previewChoiceOf reads the
 * pack, lesson, class and first view from the query, placeAfterStep moves between the views, and
 * previewSlotOf builds what the stage shows for one of them. A place is an index in the full
 * PREVIEW_VIEWS, not in the shorter list that viewsOfClass gives.
 */
import { isOneOf } from '../../../base/fields.ts';
import type { LessonScript } from '../../course/lesson/lesson-script.ts';
import type { WrittenPack } from '../../course/lesson/season-pack.ts';
import type { SeasonRegistry } from '../../course/lesson/season-registry.ts';
import type { BlockView } from '../../course/plan/block-types/block-catalogue.ts';
import { lessonWithGame } from '../../course/plan/lessons/applied-game.ts';
import { applyBlockSettings } from '../../course/plan/lessons/applied-lesson.ts';
import { questionCardDeck } from '../../course/story/story-questions.ts';
import { storyName } from '../../course/story/story-sequence.ts';
import type { ThemePackId } from '../../model/club-constants.ts';
import { lessonCode } from '../../model/lesson-codes.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import { type Band, isBand } from '../../model/levels.ts';
import { splitBoardOf } from './split-board.ts';
import { emptySlotOf, lessonSlotOf, type StageSlot } from './stage-slot.ts';

/** The views of a lesson as the preview steps through them. `only` is the one class that takes part. */
export const PREVIEW_VIEWS: readonly {
  readonly view: BlockView;
  readonly name: string;
  readonly only?: Band;
}[] = [
  { view: 'P1', name: 'Warm-up' },
  { view: 'P3', name: 'Group time 1', only: 'B1' },
  { view: 'P4', name: 'Group time 2', only: 'B2' },
  { view: 'P2', name: 'Picture book' },
  { view: 'P5', name: 'Reading buddies' },
  { view: 'QA', name: 'Story' },
  { view: 'P6', name: 'Game' },
  { view: 'P7', name: 'Little book' },
];

/** What the preview's address asks for. */
export interface PreviewChoice {
  readonly pack: WrittenPack;
  readonly lesson: LessonScript;
  readonly heading: string;
  readonly defaultClass: Band;
  /** A place in `PREVIEW_VIEWS`. */
  readonly start: number;
}

export function previewChoiceOf(seasons: SeasonRegistry, query: URLSearchParams): PreviewChoice {
  const [packId, lessonId, level, start, game] = ['pack', 'lesson', 'level', 'start', 'game'].map(
    name => query.get(name),
  );
  // A pack that is missing from the query or not among the written ones becomes SEASON_A.
  const pack = seasons.seasonOf(isOneOf(seasons.written, packId) ? packId : 'SEASON_A');
  // An unknown lesson becomes the first of the pack, so a pack must have at least one.
  const lesson = pack.lessons.find(({ lesson_id }) => lesson_id === lessonId) ?? pack.lessons[0]!;
  // Uses the lesson that was found, not the id in the query, so the heading fits what is shown.
  const code = headingCode(pack.pack, lesson.lesson_id, level);
  // Odd values never stop the preview: an unknown level opens class B1 without a code in the
  // heading, and an unknown start gives -1, which is raised to 0. MENTOR opens as ADV but keeps a
  // code of its own.
  return {
    pack,
    lesson: lessonWithGame(lesson, game ?? undefined, pack.lessons),
    heading: code ? `${code} · ${lesson.theme.en}` : lesson.theme.en,
    defaultClass: isBand(level) ? level : level === 'MENTOR' ? 'ADV' : 'B1',
    start: Math.max(0, placeOfView(start)),
  };
}

export function viewsOfClass(band: Band): typeof PREVIEW_VIEWS {
  // A view without only takes the band asked for as its default and so matches it. B1 gets seven
  // of the eight views, without P4; ADV gets six.
  return PREVIEW_VIEWS.filter(({ only = band }) => only === band);
}

/**
 * Gives -1 for anything that is not a view of the preview, null included.
 */
export function placeOfView(wanted: unknown): number {
  return PREVIEW_VIEWS.findIndex(({ view }) => view === wanted);
}

/** Where a step leads that the slot did not take: a picture book and its questions are neighbours. */
export function placeAfterStep(place: number, delta: number): number {
  // P2 is at place 3 and QA at 5, with P5 between them. A step on from 3 leads to 5, and a step
  // back from 5 to 3. Other steps just add delta, so the result can be -1 or 8, past either end of
  // the list.
  const view = PREVIEW_VIEWS[place]?.view;
  if (view === 'P2' && delta > 0) return placeOfView('QA');
  return view === 'QA' && delta < 0 ? placeOfView('P2') : place + delta;
}

export function previewSlotOf(pack: WrittenPack, lesson: LessonScript, view: BlockView): StageSlot {
  const { lesson_id } = lesson;
  const content = applyBlockSettings(
    lesson,
    null,
    { lesson_id, season: pack.lessons, staff_mode: '3_ADULTS' },
    view,
  );
  // The questions are built here from the story's deck and never reach lessonSlotOf.
  if (view === 'QA') {
    return { kind: 'QUESTIONS', board: questionCardDeck(lesson, content.qa), bookCircle: false };
  }
  // A view for which the lesson has nothing still gets a slot, an empty one.
  const slot = lessonSlotOf(content, view, pack.pack, lesson_id) ?? emptySlotOf(view);
  // The preview is about the lesson's own tools, so it opens behind the quick cards.
  if (slot.kind !== 'SPLIT') return slot;
  const [first] = splitBoardOf(slot, pack).tools;
  // Tools count from 0, so 1 is the second. If the first is of another type, or there is none, the
  // slot stays as it is.
  return first?.type === 'QUICK_CARDS' ? { ...slot, startTool: 1 } : slot;
}

function headingCode(pack: ThemePackId, lesson: LessonId, level: unknown): string | null {
  // SHARED is no class, so the story's name takes the place of a lesson code. For an unknown level
  // null leaves the theme alone in the heading.
  if (level === 'SHARED') return storyName(pack, lesson);
  return isBand(level) || level === 'MENTOR' ? lessonCode(pack, level, lesson) : null;
}

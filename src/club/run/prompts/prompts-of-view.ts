import { sessionWholeSlot } from '../../../rules/course/calendar/lesson-slots.ts';
import { type LessonScript, screenOf } from '../../../rules/course/lesson/lesson-script.ts';
import { extraSpiralSounds, lessonSetSheets } from '../../../rules/course/lesson/lesson-sheets.ts';
import type { RedAlert } from '../../../rules/course/lesson/red-alert-lines.ts';
import type { SeasonRegistry } from '../../../rules/course/lesson/season-registry.ts';
import {
  type BlockView,
  blockTypeForView,
} from '../../../rules/course/plan/block-types/block-catalogue.ts';
import { applyBlockTypes } from '../../../rules/course/plan/block-types/block-type-effects.ts';
import type { CardText } from '../../../rules/course/plan/block-types/custom-cards.ts';
import { settingsLine } from '../../../rules/course/plan/block-types/settings-line.ts';
import type { LessonRef } from '../../../rules/course/plan/lessons/block-lessons.ts';
import { lessonIdsByTrack } from '../../../rules/course/plan/lessons/lessons-by-slot.ts';
import { cardLeadSeat } from '../../../rules/course/plan/staff-notes.ts';
import {
  type AdultCard,
  adultCard,
  type CardScope,
} from '../../../rules/course/run/adult-cards.ts';
import { keysHelpLine } from '../../../rules/course/run/live-keys.ts';
import { adultOfSeat, viewMinutes } from '../../../rules/course/run/script-adults.ts';
import { storyLessonOfPlan } from '../../../rules/course/story/story-questions.ts';
import { CHECKER_LEXICON } from '../../../rules/course/words/lists/phonics-lexicon.ts';
import { TRICKY_FAMILIES } from '../../../rules/course/words/lists/tricky-words.ts';
import { PHONEMES } from '../../../rules/course/words/phonemes.ts';
import type { Seat } from '../../../rules/model/club-constants.ts';
import { lessonCode } from '../../../rules/model/lesson-codes.ts';
import { TRACKS } from '../../../rules/model/tracks.ts';
import { BLOCK_CONTROLS } from '../../../rules/planning/block-controls.ts';
import {
  type ClubDay,
  type ClubView,
  clubDayOf,
  clubViewOf,
} from '../../../rules/screen/club/club-day.ts';
import { clubRunOf } from '../../../rules/screen/club/club-run.ts';
import { viewLabelOf } from '../../../rules/screen/club/view-label.ts';
import type { RunDay } from '../run-day.ts';

/* The prompts are worked out from the club screen's own view, so that both speak of the same lesson. */

export interface ViewPrompts {
  readonly label: string;
  readonly minutes: string | null;
  /** Of the class that works at the big screen in a group round. */
  readonly lessonCode: string | null;
  readonly keys: string | null;
  readonly settings: string | null;
  readonly added: readonly string[];
  /** Null for a view that has no card: a break, a custom card, the one-to-one tests. */
  readonly card: AdultCard | null;
  readonly custom: CardText | null;
  /** Who leads a custom card. */
  readonly lead: Seat | null;
}

export interface PromptsChoice {
  readonly view: BlockView;
  /** The running part, while the panel follows it: a plan may show one view twice. */
  readonly part: number | null;
  readonly seat: Seat;
  readonly scope: CardScope;
}

export function promptsDayOf(
  { config, records, session, timeline }: RunDay,
  seasons: SeasonRegistry,
  sampleLesson: LessonScript,
): ClubDay {
  // The club screen would start a run that follows the clock anew; this page shows it as it is.
  const run = {
    ...clubRunOf(session, config, null, session.updated_at),
    pacing: timeline.pacing,
    staff_mode: timeline.staff_mode,
    blocks: applyBlockTypes(config, timeline.blocks ?? []),
  };
  const read = { ...records, observations: [], homeCap: undefined };
  return clubDayOf(
    { seasons, config, records: read, session, run, chosenClass: null },
    sampleLesson,
  );
}

export function promptsOfView(day: ClubDay, choice: PromptsChoice): ViewPrompts {
  const { config, run, pack, set, weekLesson } = day;
  const { view, part, seat, scope } = choice;
  const shown = clubViewOf(day, { view, segment: part });
  const { block, lessons, content } = shown;
  const { alert, code } = lessonAtScreen(day, shown);
  const type = block?.block_type ?? blockTypeForView(view);
  const keys = keysHelpLine(type && BLOCK_CONTROLS[type]);
  const story = storyLessonOfPlan(
    lessons.WHOLE ?? weekLesson,
    run.blocks,
    set ? pack.lessons : [weekLesson],
  );
  const card = adultCard(content.lesson, view, {
    alert,
    scope,
    adult: adultOfSeat(seat),
    template: run.pacing,
    quick: {
      lesson_id: view === 'P1' ? shown.cardsLesson : day.lesson_id,
      phonemes: PHONEMES,
      tracks: lessonIdsByTrack(lessons),
      ...(content.signal && { signal: content.signal }),
      ...(set && { warmup: extraSpiralSounds(lessonSetSheets({ ...set, lessons })) }),
    },
    plan_notes: content.notes,
    qa: { source: story.tiered_qa, plan: content.qa },
    review: { lessons: pack.lessons, lexicon: CHECKER_LEXICON },
    cards: day.seasons.mission_cards,
    families: TRICKY_FAMILIES,
    keys,
  });
  return {
    label: viewLabelOf(config, block, view),
    minutes: viewMinutes(view, run.pacing),
    lessonCode: code,
    keys,
    settings: settingsLine(config, block),
    added: content.added,
    card,
    custom: content.custom,
    lead: view === 'CUSTOM' && block ? cardLeadSeat(run.staff_mode, block.content) : null,
  };
}

/** The calendar's lesson, unless all classes are at one other lesson, as after a holiday. */
export function lessonOfAll(day: ClubDay): LessonRef {
  const [first, ...others] = TRACKS.map(track => day.set?.lessons[track]);
  return first && others.every(lesson => lesson === first)
    ? refOf(day, first)
    : { pack: day.pack.pack, lesson: day.lesson_id };
}

/** A class that fell behind may still be in the season before. */
function refOf({ seasons, pack }: ClubDay, script: LessonScript): LessonRef {
  const own = seasons.written.find(id => seasons.lessonsOf(id).includes(script));
  return { pack: own ?? pack.pack, lesson: script.lesson_id };
}

/** In a group round the class at the screen may be at another lesson than the whole class. */
function lessonAtScreen(
  day: ClubDay,
  { view, lessons, content }: ClubView,
): { alert: RedAlert | null; code: string | null } {
  if (!sessionWholeSlot(day.config, day.session)) return { alert: null, code: null };
  const round = view === 'P3' || view === 'P4' ? screenOf(content.lesson, view) : null;
  const track = round?.big_screen_ui.left.track;
  const script = track && lessons[track];
  const { pack, lesson } = script ? refOf(day, script) : lessonOfAll(day);
  return {
    alert: day.seasons.seasonOf(pack).red_alerts[lesson],
    code: track ? lessonCode(pack, track, lesson) : null,
  };
}

import { lessonOfDay } from '../../../rules/club/classes/session-blocks.ts';
import { levelsWithoutChildren } from '../../../rules/club/classes/taught-levels.ts';
import { gameKindOf } from '../../../rules/course/games/club-game/club-game-board.ts';
import type { LessonScript } from '../../../rules/course/lesson/lesson-script.ts';
import type { RedAlert } from '../../../rules/course/lesson/red-alert-lines.ts';
import type { SeasonRegistry } from '../../../rules/course/lesson/season-registry.ts';
import {
  type BlockView,
  blockTypeForView,
} from '../../../rules/course/plan/block-types/block-catalogue.ts';
import type { CardText } from '../../../rules/course/plan/block-types/custom-cards.ts';
import { settingsLine } from '../../../rules/course/plan/block-types/settings-line.ts';
import { blocksForAdults } from '../../../rules/course/plan/block-types/type-tasks.ts';
import { lessonIdsByTrack } from '../../../rules/course/plan/lessons/lessons-by-slot.ts';
import { cardLeadSeat } from '../../../rules/course/plan/staff-notes.ts';
import {
  type AdultCard,
  adultCard,
  type CardScope,
} from '../../../rules/course/run/adult-cards.ts';
import { type KeyGroup, keysHelpLine } from '../../../rules/course/run/live-keys.ts';
import {
  adultOfSeat,
  bigScreenPart,
  viewMinutes,
} from '../../../rules/course/run/script-adults.ts';
import { qaLinesForBands } from '../../../rules/course/story/story-questions.ts';
import { CHECKER_LEXICON } from '../../../rules/course/words/lists/phonics-lexicon.ts';
import { TRICKY_FAMILIES } from '../../../rules/course/words/lists/tricky-words.ts';
import { PHONEMES } from '../../../rules/course/words/phonemes.ts';
import type { Seat } from '../../../rules/model/club-constants.ts';
import { lessonCode } from '../../../rules/model/lesson-codes.ts';
import { controlsOnRunPage, gameControls } from '../../../rules/planning/block-controls.ts';
import { adultsLessonOf } from '../../../rules/screen/club/adults-lesson.ts';
import { wantedStoryId } from '../../../rules/screen/club/club-books.ts';
import {
  askedGroups,
  type ClubDay,
  type ClubView,
  clubDayOf,
  clubViewOf,
  sharedWarmUpOf,
  viewsInPlace,
} from '../../../rules/screen/club/club-day.ts';
import { isFirstLessonOnScreen, seatTasksOf } from '../../../rules/screen/club/club-notes.ts';
import { clubRunOf } from '../../../rules/screen/club/club-run.ts';
import { viewLabelOf } from '../../../rules/screen/club/view-label.ts';
import type { OpenedStory } from '../../../rules/stories/story-entry.ts';
import type { ShownView } from '../../../shell/windows/club-view-channel.ts';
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
  /** What somebody wrote beside the block in the plan. */
  readonly comment: string | null;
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
  today: string,
): ClubDay {
  // The club screen would start a run that follows the clock anew; this page shows it as it is.
  const run = {
    ...clubRunOf(session, config, timeline.ready, session.updated_at),
    pacing: timeline.pacing,
    staff_mode: timeline.staff_mode,
    blocks: blocksForAdults(config, timeline.blocks ?? []),
  };
  const read = { ...records, observations: [], homeCap: undefined };
  return clubDayOf(
    { seasons, config, records: read, session, today, run, chosenClass: null },
    sampleLesson,
  );
}

/**
 * The view of the club screen that the prompts are about, and the library book that it needs. `onScreen` is
 * what the projector shows, for prompts that follow it.
 */
export function promptedView(
  day: ClubDay,
  { view, part }: Pick<PromptsChoice, 'view' | 'part'>,
  onScreen: ShownView | null = null,
) {
  const stop = { view, segment: part };
  // The part's card may have led on to a lesson. The questions of a book have a card only as a part of their own.
  const led = viewsInPlace(day, stop).find(
    each => each !== 'QA' && onScreen?.segment === part && each === onScreen.view,
  );
  const shown = clubViewOf(day, stop, led);
  return { shown, storyId: wantedStoryId(day, shown) };
}

/** `opened` is the library book of the view, once it is open. */
export function promptsOfView(
  day: ClubDay,
  shown: ClubView,
  { part, seat, scope }: Omit<PromptsChoice, 'view'>,
  opened: OpenedStory | null = null,
): ViewPrompts {
  const { config, run } = day;
  const { view, block, lessons, content, atScreen } = shown;
  const { alert, code } = lessonAtScreen(day, shown);
  const keys = keysHelpLine(keysOf(shown));
  const lesson = adultsLessonOf(day, shown, opened);
  const card = adultCard(lesson, view, {
    alert,
    scope,
    adult: adultOfSeat(seat),
    template: run.pacing,
    quick: {
      ...sharedWarmUpOf(day, shown),
      ...(view !== 'P1' && { lesson_id: atScreen.lesson.lesson_id }),
      phonemes: PHONEMES,
      tracks: lessonIdsByTrack(lessons),
      absent: levelsWithoutChildren(day.records),
    },
    plan_notes: content.notes,
    qa: { source: lesson.tiered_qa, plan: content.qa },
    review: {
      lessonsOf: track =>
        (lessons[track] && day.seasons.seasonOfLesson(lessons[track])?.lessons) ??
        atScreen.season.lessons,
      lexicon: CHECKER_LEXICON,
    },
    cards: day.seasons.mission_cards,
    families: TRICKY_FAMILIES,
    keys,
  });
  return {
    label: viewLabelOf(config, block, view),
    minutes: viewMinutes(view, run.pacing, part),
    lessonCode: code,
    keys,
    settings: settingsLine(config, block),
    added: content.added,
    comment: block?.comment ?? null,
    card: card && asOnScreen(day, shown, card),
    custom: content.custom,
    lead: view === 'CUSTOM' && block ? cardLeadSeat(run.staff_mode, block.content) : null,
  };
}

function keysOf({ view, block, content, isInPlace }: ClubView): readonly KeyGroup[] | null {
  const screen = bigScreenPart(content.lesson, view)?.big_screen_ui;
  const game = screen && 'game_id' in screen ? gameKindOf(screen.game_id) : 'BINGO';
  if (game !== 'BINGO') return gameControls(game);
  const type = (!isInPlace && block?.block_type) || blockTypeForView(view);
  return type && controlsOnRunPage(type);
}

/** The questions that the class sees; in the first day's lesson A2 and A3 do what its card gives them. */
function asOnScreen(day: ClubDay, shown: ClubView, card: AdultCard): AdultCard {
  const tasks = isFirstLessonOnScreen(shown) ? seatTasksOf(day, shown) : null;
  const groups = askedGroups(day).map(({ band }) => band);
  return {
    ...card,
    qa: card.qa && qaLinesForBands(card.qa, groups),
    actions: card.actions.map(action =>
      tasks && action.adult !== 'A1' ? { ...action, text: tasks[action.seat] } : action,
    ),
  };
}

/** In a group round those of the class at the screen. */
function lessonAtScreen(
  day: ClubDay,
  { atScreen: { track, lesson, season } }: ClubView,
): { alert: RedAlert | null; code: string | null } {
  if (!day.set) return { alert: null, code: null };
  if (track) {
    const { lesson_id } = lesson;
    return {
      alert: season.red_alerts[lesson_id],
      code: lessonCode(season.pack, track, lesson_id),
    };
  }
  const { pack, lesson: ofMost } = lessonOfDay(day.taught);
  return { alert: day.seasons.seasonOf(pack).red_alerts[ofMost], code: null };
}

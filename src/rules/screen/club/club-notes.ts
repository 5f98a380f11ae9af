import { classNamesForGroup } from '../../club/classes/band-rows.ts';
import { firstLessonOfTaught, tablesInPairs } from '../../club/classes/empty-classes.ts';
import { pairsAtTables } from '../../club/classes/one-table.ts';
import { notesBesideOneClass } from '../../club/classes/part-of-one-class.ts';
import { levelsOfOneChild, levelsWithoutChildren } from '../../club/classes/taught-levels.ts';
import { filledForDay } from '../../club/run/children-to-test.ts';
import { asTold, isA3Here, takerOf } from '../../club/run/day-adults.ts';
import { planLinesOf } from '../../club/run/plan-lines.ts';
import { type LessonScript, screenOf } from '../../course/lesson/lesson-script.ts';
import {
  type BlockView,
  isScreenId,
  LEFT_GROUP_SCREENS,
} from '../../course/plan/block-types/block-catalogue.ts';
import { stationCounts } from '../../course/plan/classes/class-timeline.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import type { StaffNotes } from '../../course/plan/staff-notes.ts';
import {
  type AdultCueCard,
  adultCueCards,
  type ViewCueCards,
} from '../../course/run/adult-cue-cards.ts';
import { oneAdultLabel, toldFirst } from '../../course/run/one-adult.ts';
import { segmentForView } from '../../course/run/pacing.ts';
import { adultOfSeat, startOfRound } from '../../course/run/script-adults.ts';
import { adultQaLines } from '../../course/story/story-questions.ts';
import type { Seat } from '../../model/club-constants.ts';
import type { OpenedStory } from '../../stories/story-entry.ts';
import { othersDuringShow } from './beside-show.ts';
import { adultsLessonOf } from './club-books.ts';
import { type ClubDay, type ClubView, contentOf, partsOfClubDay } from './club-day.ts';
import { buildClubPrompt } from './club-prompt.ts';
import type { ClubPrompt } from './club-status.ts';
import { startOffScreen } from './off-screen-class.ts';
import { ownLinesForPhone } from './own-lines.ts';
import type { StageSlot } from './stage-slot.ts';

/* What the club screen says to the adults: in its menu and on a paired phone. */

export const GENERAL_KEY_HELP =
  '→ PageDown next step (stops at the end of this block) · ← PageUp back · B eyes on teacher · Shift+B dark · Shift+Esc leave · = music';

export interface KeyHelp {
  readonly text: string;
  readonly testid: string;
}

const KEY_HELP: Readonly<Partial<Record<StageSlot['kind'], KeyHelp>>> = {
  GAME: {
    text: 'Game: Space or Enter spin, then tick the square (cards: show, then next) · Backspace back · click a square for the number a child calls · A a star for the class · - take a star back · R new board',
    testid: 'club-game-keys',
  },
  QUESTIONS: {
    text: 'Questions: → or Space light the next card (→ stops after the last card) · ← or Backspace back · A show the answer · Q W E R the Who & What, What Happened, Why & How or Moral & Life card · Esc or click to close',
    testid: 'club-qa-keys',
  },
  STORY: {
    text: 'Big book: → or Space next page · Backspace back · K or click a dotted word for its Igbo meaning (several can stay open; click the bubble to hear it) · click an empty spot to close them all',
    testid: 'club-whole-keys',
  },
  WARM_UP: {
    text: 'Cards: → next · ← or Backspace back · Space plays the pure sound (when there is a recording) · V plays the sound story (when the sound has one; V or Esc closes it) · click the letter to hear it',
    testid: 'club-whole-keys',
  },
  CARDS: {
    text: 'Big book: → or Space next · Backspace back · K or click an underlined word for its Igbo meaning',
    testid: 'club-whole-keys',
  },
  SPLIT: {
    text: 'Left side: → next word, then the next tool · N next tool (Shift+N back) · H hide the sound dots · K Igbo meaning · M cover or show the dictation word · Space next card, next sound, show the answer or the next line · L show now · R start again · X which word? quiz',
    testid: 'club-split-keys',
  },
  FOLD: { text: '→ ← folding steps', testid: 'club-fold-keys' },
  BUDDY: {
    text: 'Reading buddies: Space shows or hides “Swap who reads” (halfway through, when you say so)',
    testid: 'club-buddy-keys',
  },
};

const SOUND_PAGES_HELP: KeyHelp = {
  text: 'Sound pages: → next · ← back · Space plays the sound, the story or the song, taps the next sound or shows the built word · M cover or show the built word · N straight to the sentences, if there are any',
  testid: 'club-split-keys',
};

/** By what is on the stage, not by the view: a plain card in a game's block has no keys. */
export function keyHelpOf(slot: StageSlot): KeyHelp | null {
  if (slot.kind === 'SPLIT' && slot.journey) return SOUND_PAGES_HELP;
  return KEY_HELP[slot.kind] ?? null;
}

/** The class reads the menu, too: a lesson's code would name its level. */
export function menuHeadingOf(
  day: ClubDay,
  { content, atScreen }: ClubView,
  slot: StageSlot,
): string {
  if (!day.set) return 'Sample lesson';
  return (slot.kind === 'SPLIT' ? atScreen.lesson : content.lesson).theme.en;
}

/**
 * What adults have written is checked against every child of the club: one who is absent or has left can be
 * named, too.
 */
export function clubPromptOf(
  day: ClubDay,
  shown: ClubView,
  opened: OpenedStory | null,
): ClubPrompt {
  const names = day.records.students.map(child => child.display_name);
  // A part with notes that an adult has written is checked as a whole.
  const isFromLesson = !cardInPlaceOf(shown) && isScreenId(shown.view) && !shown.block?.staff_notes;
  const parts = partsOfClubDay(day);
  const planned = [
    ...planLinesOf(parts, shown.block?.instance_id),
    ...ownLinesForPhone(day, shown, opened),
  ].map(text => ({ adult: null, text }));
  const { cards, two_adults } = adultCardsOf(day, shown, opened);
  const cues = cards.flatMap(({ seat, text, also }) => {
    const adult = adultOfSeat(takerOf(parts, seat));
    if (day.isAlone || !isA3Here(parts)) return { adult, text, also, isFromLesson };
    return [asTold(parts, seat, text), also ?? ''].map(line => ({
      adult,
      text: line,
      isFromLesson,
    }));
  });
  return buildClubPrompt([...cues, ...planned], two_adults, names);
}

/** While the first day's last card shows its lesson, A1 teaches that and the others do what the card gives them. */
function cardInPlaceOf({ isInPlace, block }: ClubView): PlanBlock | null {
  return isInPlace && block?.block_type === 'custom_card' ? block : null;
}

/** The task of each seat in a view, whoever takes it that day. One adult alone may have two lines. */
export function adultCardsOf(
  day: ClubDay,
  shown: ClubView,
  opened: OpenedStory | null,
): Pick<ViewCueCards, 'cards' | 'two_adults'> {
  const { view } = shown;
  const card = cardInPlaceOf(shown);
  const block = card ? null : shown.block;
  const { staff_mode } = day.run;
  // The cue cards share out A3's work by themselves.
  const lesson = adultsLessonOf(day, shown, opened, contentOf(day, shown, '3_ADULTS'));
  const labels = seatLabelsOf(day, shown);
  if (day.isAlone) {
    return { cards: oneAdultCues(day, lesson, shown, block, labels), two_adults: false };
  }
  const { cards, two_adults } = adultCueCards(lesson, view, { block, staff_mode, labels });
  const tables = tablesInPairs(shown.children);
  const ofOne = levelsOfOneChild(shown.children, day.session);
  const screen = isScreenId(view) ? screenOf(lesson, view) : undefined;
  // The cards at the tables are for the rounds of every class.
  const first =
    screen && !block?.only
      ? startOfRound(screen, 'A3', day.run.pacing, {
          absent: levelsWithoutChildren(shown.children),
          of_one: staff_mode === '3_ADULTS' ? ofOne : [],
        })
      : '';
  const start = card ? startBesideCard(day, view, card) : '';
  const cues = cards.map(cue => {
    const { adult, seat, text, also: taken } = cue;
    const ofCard = card && adult !== 'A1' ? labels?.[seat] : undefined;
    const left = ofCard === undefined && taken ? pairsAtTables(taken, tables, ofOne) : null;
    const handsOut = adult === 'A3' || (two_adults && adult === 'A2' && !left);
    const task = ofCard ?? (adult === 'A1' ? start : handsOut ? first : '') + text;
    return { ...cue, text: task, also: left && first + left };
  });
  return { cards: cues, two_adults };
}

/** The class that waits for the screen has a task, too, when nobody is with it. */
function startBesideCard(day: ClubDay, view: BlockView, { instance_id }: PlanBlock): string {
  const atScreen = (['B1', 'B2'] as const).find(group => LEFT_GROUP_SCREENS[group] === view);
  const part = day.run.pacing.segments.findIndex(each => each.club_instance === instance_id);
  return atScreen ? startOffScreen(day, part, atScreen) : '';
}

/** What the children may answer; null for a question of the adults' own. */
export function answerTipOf(
  day: ClubDay,
  shown: ClubView,
  opened: OpenedStory | null,
  question: string,
): string | null {
  const { tiered_qa } = adultsLessonOf(day, shown, opened);
  const { lines, sequence } = adultQaLines(tiered_qa, shown.content.qa);
  const line = [...lines, sequence].find(each => each?.question === question);
  if (!line || line.edited) return null;
  if (line.answer) return `Answer: ${line.answer}`;
  return line.listen_for && `Listen for: ${line.listen_for}`;
}

/** The only adult's own cue, and before it in a line of its own what comes first. */
function oneAdultCues(
  day: ClubDay,
  lesson: LessonScript,
  shown: ClubView,
  block: PlanBlock | null,
  labels: StaffNotes | null,
): AdultCueCard[] {
  const { view, children } = shown;
  const empty = levelsWithoutChildren(children);
  const isShow = othersDuringShow(day, shown) !== null;
  const ofBlock = block && labels && { ...labels, T1: oneAdultLabel(block, labels, empty, isShow) };
  const { cards } = adultCueCards(lesson, view, {
    block,
    staff_mode: '2_ADULTS',
    labels: ofBlock ?? labels,
  });
  const screen = isScreenId(view) ? screenOf(lesson, view) : undefined;
  const others = toldFirst(screen?.teacher_actions.A1 ?? '');
  const own = cards.filter(({ adult }) => adult === 'A1');
  return [...(others ? own.map(card => ({ ...card, text: others })) : []), ...own];
}

function seatLabelsOf(
  { run, config, session, bands, records }: ClubDay,
  { view, block }: ClubView,
): StaffNotes | null {
  const { segments } = run.pacing;
  // A plan may have several cards, which are one view.
  const segment =
    (block && segments.find(({ club_instance }) => club_instance === block.instance_id)) ??
    segments[run.followed?.segment ?? -1] ??
    segmentForView(run.pacing, view);
  if (!segment) return null;
  const beside = notesBesideOneClass(block, records, run.staff_mode);
  const filled = (seat: Seat) => {
    const note = beside[seat];
    if (note !== undefined) return note;
    const counts = stationCounts(session, seat, 0, classNamesForGroup(bands));
    const { students, sessions } = records;
    const day = { config, session, students, sessions, blocks: run.blocks };
    return firstLessonOfTaught(
      filledForDay(segment.label_by_seat[seat], counts, block, day),
      levelsWithoutChildren(records),
    );
  };
  return { T1: filled('T1'), T2: filled('T2'), T3: filled('T3') };
}

import { taskInPart } from '../../club/run/part-tasks.ts';
import { isScreenId } from '../../course/plan/block-types/block-catalogue.ts';
import type { StaffNotes } from '../../course/plan/staff-notes.ts';
import { adultCueCards, type ViewCueCards } from '../../course/run/adult-cue-cards.ts';
import { segmentForView } from '../../course/run/pacing.ts';
import { adultQaLines } from '../../course/story/story-questions.ts';
import type { Seat } from '../../model/club-constants.ts';
import { soundJourneyFor } from '../../planning/journey/sound-journey.ts';
import type { OpenedStory } from '../../stories/story-entry.ts';
import { adultsLessonOf } from './adults-lesson.ts';
import type { ClubDay, ClubView } from './club-day.ts';
import { buildClubPrompt } from './club-prompt.ts';
import type { ClubPrompt } from './club-status.ts';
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
  if (slot.kind === 'SPLIT' && soundJourneyFor(slot.lesson, slot.left.track))
    return SOUND_PAGES_HELP;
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
  const { cards, two_adults } = adultCardsOf(day, shown, opened);
  const names = day.records.students.map(child => child.display_name);
  // A part with notes that an adult has written is checked as a whole.
  const isFromLesson = isScreenId(shown.view) && !shown.block?.staff_notes;
  return buildClubPrompt(
    cards.map(card => ({ ...card, isFromLesson })),
    two_adults,
    names,
  );
}

/** The cue cards of a view, one for each adult of the day. */
export function adultCardsOf(
  day: ClubDay,
  shown: ClubView,
  opened: OpenedStory | null,
): ViewCueCards {
  const { view, block } = shown;
  const { staff_mode } = day.run;
  // The cue cards share out A3's work by themselves.
  const lesson = adultsLessonOf(day, shown, opened, '3_ADULTS');
  const labels = seatTasksOf(day, shown);
  if (!isFirstLessonOnScreen(shown)) {
    return adultCueCards(lesson, view, { block, staff_mode, labels });
  }
  const onScreen = adultCueCards(lesson, view, { staff_mode, labels });
  const ofCard = adultCueCards(lesson, 'CUSTOM', { staff_mode, labels });
  return { ...onScreen, cards: [...onScreen.cards.slice(0, 1), ...ofCard.cards.slice(1)] };
}

/** The first day's last card has led on to its lesson: A1 teaches it, and the others do what the card says. */
export function isFirstLessonOnScreen({ isInPlace, block }: ClubView): boolean {
  return isInPlace && block?.block_type === 'custom_card';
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

/** What each seat does in the part of the session that the view belongs to. */
export function seatTasksOf(
  { run, config, session }: ClubDay,
  { view, block }: ClubView,
): StaffNotes | null {
  const { segments } = run.pacing;
  // A plan may have several cards, which are one view.
  const segment =
    (block && segments.find(({ club_instance }) => club_instance === block.instance_id)) ??
    segments[run.followed?.segment ?? -1] ??
    segmentForView(run.pacing, view);
  if (!segment) return null;
  const taskOf = (seat: Seat) => taskInPart({ config, session }, segment, seat);
  return { T1: taskOf('T1'), T2: taskOf('T2'), T3: taskOf('T3') };
}

/*
 * Works out what a class does in one block of the plan: the place, a short text, the usual lead
 * and the lesson behind the text. A shared block, or a type that every class does together, is
 * described at the big screen. A group split that isn't shared gets a text by level and half, and
 * the remaining types become buddy reading. Missing lessons or cards lead to general words or an
 * empty text, not to an error. The lead given here is only the usual one.
 */
import type { StaffMode } from '../../../model/club-constants.ts';
import type { ClubTier } from '../../../model/tiers.ts';
import { phonemeCardLabel } from '../../board/sound-cards.ts';
import { bringsNewSounds, lessonOutline } from '../../calendar/course-outline.ts';
import { stationCardName } from '../../cards/reading-bookmarks.ts';
import {
  type GroupWidget,
  type LessonScript,
  type QaLayerId,
  type SplitStationScreen,
  screenOf,
} from '../../lesson/lesson-script.ts';
import { sequenceTier } from '../../story/story-questions.ts';
import { PHONEMES } from '../../words/phonemes.ts';
import { QUIET_CARD_TITLE } from '../block-types/block-catalogue.ts';
import { EVERY_CLASS_TYPES } from '../block-types/block-type-effects.ts';
import { leftGroupOf, type PlanBlock } from '../lesson-plan.ts';
import { gameWordsOfClass } from '../lessons/applied-game.ts';
import { stationOfBlock } from '../lessons/applied-station.ts';
import { type LessonsBySlot, lessonOfClass } from '../lessons/lessons-by-slot.ts';
import type { WhoLeads } from './plan-classes.ts';

/** What one class does in a block, where, and who usually leads it. */
export interface RowContent {
  /**
   * A label for people to read; on_screen is what tells code whether the class is at the big
   * screen.
   */
  readonly where: string;
  readonly on_screen: boolean;
  readonly what: string;
  readonly who: WhoLeads;
  /** The lesson that the text comes from. */
  readonly lesson: LessonScript | null;
}

export function rowContent(
  block: PlanBlock,
  half: 1 | 2 | null,
  level: ClubTier,
  lessons: LessonsBySlot,
  isShared: boolean,
  mode: StaffMode,
): RowContent {
  // This comes before the list of types, so a split that isn't shared takes this path whatever the
  // list holds. A null half, as a class with one row for the split has, counts as the first.
  if (!isShared && block.block_type === 'station_split') {
    return splitRowContent(block, half ?? 1, level, lessons, mode);
  }
  return isShared || EVERY_CLASS_TYPES.includes(block.block_type)
    ? screenRowContent(block, level, lessons)
    : buddyRowContent(level, lessonOfClass(lessons, level));
}

/** Short words for a tool of the big screen. */
export function widgetSummary(widget: GroupWidget): string {
  switch (widget.type) {
    case 'WORD_CHAIN':
      return `Word chain: ${widget.words.map(({ word }) => word).join(' → ')}`;
    case 'SOUND_BUTTONS':
      return `Sound buttons: ${widget.words.map(({ word }) => word).join(', ')}`;
    case 'MASK_DICTATION':
      return `Dictation: ${widget.words.map(({ word }) => word).join(', ')}`;
    case 'ARM_TAP':
      return `Arm tap: ${widget.words.map(({ word }) => word).join(', ')}`;
    case 'TRICKY_WORDS':
      return `Tricky words: ${widget.words.join(', ')}`;
    case 'MINIMAL_PAIRS':
      return `Sound pairs: ${widget.pairs.map(({ left, right }) => `${left}/${right}`).join(', ')}`;
    case 'SENTENCES':
      // Sentences are too long for a row, so only their number is given, such as "3 sentences".
      return `${widget.lines.length} sentences`;
  }
}

function screenRowContent(block: PlanBlock, level: ClubTier, lessons: LessonsBySlot): RowContent {
  const { content = {} } = block;
  const whole = lessons.WHOLE;
  const own = lessonOfClass(lessons, level);
  // Unless a case says otherwise, T1 leads at the screen and the text comes from no lesson.
  const atScreen = (
    what: string,
    lesson: LessonScript | null = null,
    who: WhoLeads = 'T1',
  ): RowContent => ({ where: 'Big screen', on_screen: true, what, who, lesson });

  switch (block.block_type) {
    case 'silent_signal':
      // The flashcards are tied to a lesson only for B1 and B2; the other levels get the same
      // words with no lesson.
      return atScreen('Flashcards', level === 'B1' || level === 'B2' ? own : null);
    case 'storytelling': {
      const story = whole && screenOf(whole, 'P2')?.big_screen_ui.story;
      return atScreen(story ? `“${story.title}”, ${story.pages.length} pages` : '', whole);
    }
    case 'tiered_qa': {
      const layer = questionLayerOf(level);
      const question = whole?.tiered_qa.tiers[layer].question;
      const sequence = level === 'B2' && whole ? sequenceTier(whole.tiered_qa) : null;
      // The order matters: a B2 sequence question comes first, then the text typed in the plan,
      // then the lesson's own question. An empty typed text still counts as typed, because only
      // null and undefined fall through.
      return atScreen(sequence?.question ?? content.qa_text?.[layer] ?? question ?? '', whole);
    }
    case 'learning_game': {
      const words = gameWordsOfClass(lessons, level, content.game).join(', ');
      // One game has whole sentences.
      return atScreen(words.replace(/([.!?]),/g, '$1'), own);
    }
    case 'fold_and_bookbank':
      return foldContent(level, own, atScreen);
    case 'station_split': {
      const screen = whole && stationOfBlock(whole, block);
      // firstWidgets gives an empty string, never null, when there are no tools, so the general
      // words need `||` here.
      return atScreen(firstWidgets(screen) || 'Words and sentences', whole);
    }
    case 'buddy_reading':
      return atScreen(littleBook(whole, 'B1'), whole, 'MENTOR');
    case 'custom_card':
      // A card without a lead passes undefined, which brings in the default T1.
      return atScreen(content.card_title ?? '', null, content.card_lead);
    case 'one_to_one_tests':
      return atScreen(content.card_title ?? QUIET_CARD_TITLE);
    default:
      return atScreen('');
  }
}

function foldContent(
  level: ClubTier,
  lesson: LessonScript | null,
  atScreen: (what: string, lesson: LessonScript | null, who: WhoLeads) => RowContent,
): RowContent {
  // Only B1 and B2 have a little book of their own to fold. Mentors and the older classes help
  // instead, the mentors on their own and the older ones with T3.
  switch (level) {
    case 'B1':
    case 'B2': {
      const title = lesson?.minibooks[level].title;
      return atScreen(title ? `Fold “${title}”` : 'Fold the little book', lesson, 'T2');
    }
    case 'MENTOR':
      return atScreen('Fold time: help younger children fold their little book', null, 'SELF');
    default:
      return atScreen('Help younger children fold their little book', null, 'T3');
  }
}

/** One Fundamental group at the big screen, the other beside it, the older ones at two tables. */
function splitRowContent(
  block: PlanBlock,
  half: 1 | 2,
  level: ClubTier,
  lessons: LessonsBySlot,
  mode: StaffMode,
): RowContent {
  // The text comes from the lesson of this class's own level, whereas a shared split uses the
  // lesson of the whole club.
  const lesson = lessonOfClass(lessons, level);
  const screen = lesson && stationOfBlock(lesson, block);
  if (level === leftGroupOf(block)) {
    // Only null falls through to the first tools, so a class with new sounds shows those instead.
    const what = newSoundsSummary(level, lesson, screen) ?? firstWidgets(screen);
    return { where: 'Big screen', on_screen: true, what, who: 'T1', lesson };
  }
  const away = { on_screen: false, lesson };
  if (level === 'B1' || level === 'B2') {
    // An empty cue counts as missing, so the longer action text steps in, and without a screen the
    // text stays empty.
    const what = screen?.teacher_cues?.A2 || screen?.teacher_actions.A2 || '';
    return { ...away, where: 'Offline corner', what, who: 'T2' };
  }
  if (level === 'MENTOR') {
    const what = 'Work their card, then help one F1 child.';
    return { ...away, where: 'Advanced table', what, who: 'SELF' };
  }
  // The earlier returns leave only INT and ADV here, the two levels with a card on the right side.
  const card = screen?.big_screen_ui.right[level];
  // If INT is first, INT is led in half 1 and ADV in half 2, so the third adult is never due at
  // both tables at once.
  const ledHalf = level === a3FirstLevel(block, lessons) ? 1 : 2;
  // A3 has no table to change to while one class has the round to itself.
  const isLed = block.only !== undefined || half === ledHalf;
  return {
    ...away,
    where: card ? stationCardName(card.card_id) : 'Mission card',
    what: card?.instruction ?? '',
    who: mode === '3_ADULTS' && isLed ? 'T3' : 'SELF',
  };
}

/** The older group that the third adult sits with first. */
function a3FirstLevel(block: PlanBlock, lessons: LessonsBySlot): 'INT' | 'ADV' {
  // A choice made in the plan wins over whatever the lesson's cards say.
  if (block.content?.a3_first) return block.content.a3_first;
  // The first card found settles it. If INT's card isn't led by a teacher in the first half, ADV
  // goes first and its own card isn't read; ADV's card counts only when INT has none.
  for (const level of ['INT', 'ADV'] as const) {
    const lesson = lessons[level];
    const card = lesson && stationOfBlock(lesson, block)?.big_screen_ui.right[level];
    if (!card) continue;
    if (card.first_half === 'TEACHER_LED') return level;
    return level === 'INT' ? 'ADV' : 'INT';
  }
  // With no card for either level, INT goes first, so that one group is still led in each half.
  return 'INT';
}

function buddyRowContent(level: ClubTier, lesson: LessonScript | null): RowContent {
  const away = (where: string, what: string, who: WhoLeads): RowContent => ({
    where,
    on_screen: false,
    what,
    who,
    lesson,
  });
  // B1 reads with a mentor, while the other levels work on their own. The lesson is kept on each
  // row, though only B1 and B2 take a title from it.
  switch (level) {
    case 'B1':
      return away('With a buddy', littleBook(lesson, 'B1'), 'MENTOR');
    case 'B2':
      return away('With a buddy', littleBook(lesson, 'B2'), 'SELF');
    case 'INT':
      return away('Buddy for an F2 child', 'Pause, prompt, praise.', 'SELF');
    case 'ADV':
      return away('Buddy for an F1 child', 'Pause, prompt, praise.', 'SELF');
    case 'MENTOR':
      return away('Book Circle lead', 'Each mentor takes 2 F1 children.', 'SELF');
  }
}

function questionLayerOf(level: ClubTier): QaLayerId {
  if (level === 'INT') return 'INFERENCE';
  // ADV and MENTOR share the last layer.
  return level === 'B1' || level === 'B2' ? 'LITERAL' : 'MORAL';
}

function littleBook(lesson: LessonScript | null, level: 'B1' | 'B2'): string {
  return lesson ? `Little book “${lesson.minibooks[level].title}”` : 'Little book';
}

/** The big screen then has the pages of each new sound and, of the lesson's own tools, the sentences. */
function newSoundsSummary(
  level: ClubTier,
  lesson: LessonScript | null,
  screen: SplitStationScreen | null | undefined,
): string | null {
  // Null tells the caller to show the lesson's usual tools. Levels other than B1 always get it,
  // even if their lesson brings sounds.
  if (!lesson || level !== 'B1' || !bringsNewSounds(level, lesson.lesson_id)) return null;
  const sounds = lessonOutline(level, lesson.lesson_id).sounds ?? [];
  const labels = sounds.map(id => phonemeCardLabel(id, PHONEMES)).join(', ');
  const sentences = screen?.big_screen_ui.left.widgets.filter(({ type }) => type === 'SENTENCES');
  // Two sounds and one tool of three sentences give "New sounds: a, b · 3 sentences", with the
  // sounds' own labels in place of a and b. Without a screen the sounds stand alone.
  return [`New sounds: ${labels}`, ...(sentences ?? []).map(widgetSummary)].join(' · ');
}

function firstWidgets(screen: SplitStationScreen | null | undefined): string {
  const widgets = screen?.big_screen_ui.left.widgets ?? [];
  // Two tools at most keep the row short; a lesson with four shows the first two in the order of
  // the screen.
  return widgets.slice(0, 2).map(widgetSummary).join(' · ');
}

/*
 * Works out what a class has in front of it during a block, as plain data: a titled list of lines
 * or of words. trackCardContents finds the lesson of the class and passes it to a helper for the
 * type of block; the helpers then choose by level and, for a group split, by whether the class is
 * at the big screen. Texts for line cards mostly go through linesCard, which drops missing ones,
 * so the helpers may hand it undefined. An empty result is normal, for instance where a class has
 * no lesson.
 */
import { bringsNewSounds } from '../course/calendar/course-outline.ts';
import { stationCardName } from '../course/cards/reading-bookmarks.ts';
import { type GroupWidget, type LessonScript, screenOf } from '../course/lesson/lesson-script.ts';
import { QUIET_CARD_TITLE } from '../course/plan/block-types/block-catalogue.ts';
import type { ClassTimelineRow } from '../course/plan/classes/timeline-rows.ts';
import type { PlanBlock } from '../course/plan/lesson-plan.ts';
import { gameWordsOfClass } from '../course/plan/lessons/applied-game.ts';
import { stationOfBlock } from '../course/plan/lessons/applied-station.ts';
import { type LessonsBySlot, lessonOfClass } from '../course/plan/lessons/lessons-by-slot.ts';
import type { ClubTier } from '../model/tiers.ts';

/** What a class works from during a block. */
export type CardContent =
  | { readonly kind: 'LINES'; readonly title: string; readonly lines: readonly string[] }
  | {
      readonly kind: 'WORDS';
      readonly title: string;
      readonly words: readonly string[];
      /** Each word leads to the next. */
      readonly chain: boolean;
    };

type CardRow = Pick<ClassTimelineRow, 'class_block' | 'on_screen' | 'who'>;

/**
 * Keyed by the widget types of the script, so a new type does not compile until it has a title
 * here.
 */
export const WIDGET_TITLES: Readonly<Record<GroupWidget['type'], string>> = {
  WORD_CHAIN: 'Word chain',
  SOUND_BUTTONS: 'Sound-button words',
  ARM_TAP: 'Arm tapping',
  MASK_DICTATION: 'Dictation',
  MINIMAL_PAIRS: 'Sound pairs',
  TRICKY_WORDS: 'Tricky words',
  SENTENCES: 'Sentences',
};

/** The cards of a class in a block: none, one, or one for each tool at the big screen. */
export function trackCardContents(
  block: PlanBlock,
  row: CardRow,
  lessons: LessonsBySlot,
  level: ClubTier,
): CardContent[] {
  // A part that only this class does takes the place of the plan's block, so the block's cards do
  // not apply.
  if (row.class_block) return [];
  const lesson = lessonOfClass(lessons, level);
  const { card_title, card_lines = [] } = block.content ?? {};
  switch (block.block_type) {
    case 'station_split':
      return groupCards(block, row, lesson, level);
    case 'buddy_reading':
      return buddyCards(lesson, level);
    case 'learning_game':
      // The game depends on the lessons of all slots and on the game chosen in the plan, so the
      // class's own lesson is not enough.
      return gameCards(gameWordsOfClass(lessons, level, block.content?.game));
    case 'fold_and_bookbank':
      // The pages come from the class's own lesson, but the reminder from the one in the WHOLE
      // slot.
      return foldCards(lesson, lessons.WHOLE, level);
    case 'custom_card':
      // A typed title is the first line of the card and not its heading, so a title alone is
      // enough for a card.
      return linesCard('Custom card', [card_title, ...card_lines]);
    case 'one_to_one_tests':
      return linesCard('Quiet activity', [card_title ?? QUIET_CARD_TITLE, ...card_lines]);
    default:
      return [];
  }
}

function widgetCard(widget: GroupWidget): CardContent {
  const title = WIDGET_TITLES[widget.type];
  const wordsCard = (words: readonly string[]): CardContent => ({
    kind: 'WORDS',
    title,
    words,
    chain: widget.type === 'WORD_CHAIN',
  });
  switch (widget.type) {
    case 'SENTENCES':
      return { kind: 'LINES', title, lines: widget.lines };
    case 'MINIMAL_PAIRS':
      // A pair counts as one entry: left “pin” and right “bin” give “pin / bin”.
      return wordsCard(widget.pairs.map(({ left, right }) => `${left} / ${right}`));
    case 'TRICKY_WORDS':
      return wordsCard(widget.words);
    // The types left over hold objects with a word in them, while tricky words are plain strings.
    default:
      return wordsCard(widget.words.map(({ word }) => word));
  }
}

function groupCards(
  block: PlanBlock,
  row: CardRow,
  lesson: LessonScript | null,
  level: ClubTier,
): CardContent[] {
  // Comes before the lesson is looked up, so mentors have their card even without one.
  if (level === 'MENTOR') {
    return linesCard('Advanced table', ['Work their card, then help one F1 child.']);
  }
  const screen = lesson && stationOfBlock(lesson, block);
  if (!screen) return [];
  const { teacher_cues, teacher_actions, big_screen_ui } = screen;
  if (row.on_screen) {
    // B1 with new sounds keeps just the sentences. B2, or B1 in a lesson without new sounds, keeps
    // all but the chain and the pairs.
    const hasSoundPages = level === 'B1' && bringsNewSounds(level, lesson.lesson_id);
    // The lesson preview shows the chain and the pairs, with their sounds, and the sound pages.
    return big_screen_ui.left.widgets
      .filter(({ type }) =>
        hasSoundPages ? type === 'SENTENCES' : type !== 'WORD_CHAIN' && type !== 'MINIMAL_PAIRS',
      )
      .map(widgetCard);
  }
  if (level === 'B1' || level === 'B2') {
    // The short cue is preferred; the full A2 action stands in where the script has no cue.
    return linesCard('Offline corner', [teacher_cues?.A2 ?? teacher_actions.A2]);
  }
  // Only INT and ADV get this far, and these are the levels that have a card on the right side.
  const { card_id, instruction } = big_screen_ui.right[level];
  const withAdult = row.who === 'T3' ? teacher_actions.A3 : undefined;
  return linesCard(stationCardName(card_id, 'Mission card'), [instruction, withAdult]);
}

function buddyCards(lesson: LessonScript | null, level: ClubTier): CardContent[] {
  if (level === 'MENTOR') {
    return linesCard('Book Circle', [
      'Each mentor reads with 2 F1 children: pause, prompt, praise.',
    ]);
  }
  if (level === 'INT' || level === 'ADV') {
    const buddy = level === 'INT' ? 'F2' : 'F1';
    return linesCard('Buddy', [`Read with an ${buddy} child: pause, prompt, praise.`]);
  }
  // Just B1 and B2 are left here, the levels whose little book is read.
  const book = lesson?.minibooks[level];
  return book ? linesCard(`Little book “${book.title}”`, book.pages) : [];
}

function gameCards(words: readonly string[]): CardContent[] {
  return words.length > 0 ? [{ kind: 'WORDS', title: 'Game words', words, chain: false }] : [];
}

function foldCards(
  lesson: LessonScript | null,
  wholeLesson: LessonScript | null,
  level: ClubTier,
): CardContent[] {
  if (level === 'MENTOR') {
    return linesCard('Fold time', ['Help younger children fold their little book.']);
  }
  const fold = wholeLesson && screenOf(wholeLesson, 'P7')?.big_screen_ui;
  // The part has to be checked first, as it tells whether this screen carries a reminder.
  const reminder = fold?.part === 'FOLD' ? fold.reminder : undefined;
  if (level === 'INT' || level === 'ADV') {
    return linesCard('Fold time', ['Help a younger child fold the little book.', reminder]);
  }
  const book = lesson?.minibooks[level];
  // Without a book there is no card, even if there is a reminder.
  return book ? linesCard(`Fold “${book.title}”`, [...book.pages.slice(0, 3), reminder]) : [];
}

/** No card when no line is left. */
function linesCard(title: string, texts: readonly (string | undefined)[]): CardContent[] {
  // Both undefined and an empty string become an empty list and vanish: '' and “Draw” leave
  // “Draw”.
  const lines = texts.flatMap(text => text || []);
  return lines.length > 0 ? [{ kind: 'LINES', title, lines }] : [];
}

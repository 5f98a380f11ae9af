import { minutesOfPart, nameOfPart } from '../../club/run/part-tasks.ts';
import type { GameType } from '../../course/games/club-game/game-type-record.ts';
import { screenOf } from '../../course/lesson/lesson-script.ts';
import { isBuiltinType, TYPED_BLOCK } from '../../course/plan/block-types/block-catalogue.ts';
import { changedPlace } from '../../course/plan/block-types/block-type-effects.ts';
import { type BlockType, MAIN_FIELD } from '../../course/plan/block-types/block-type-record.ts';
import {
  blockSettingValue,
  blockTypeOf,
  customBlockType,
} from '../../course/plan/block-types/block-types.ts';
import { BUILTIN_BLOCK_TYPES } from '../../course/plan/block-types/builtin-block-types.ts';
import {
  blockCardProblems,
  customCardProblems,
} from '../../course/plan/block-types/custom-cards.ts';
import { settingsLine } from '../../course/plan/block-types/settings-line.ts';
import {
  typeCardProblems,
  typedBlockScreen,
} from '../../course/plan/block-types/typed-block-screen.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import { isLessonRef } from '../../course/plan/lessons/lesson-entries.ts';
import { gameLine } from '../../course/run/script-bring-list.ts';
import { BOOK_NOT_APPROVED_TEXT } from '../../course/story/library-stories.ts';
import { fieldBook } from '../../course/story/story-sequence.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { packLessonCode } from '../../model/lesson-codes.ts';
import { namesToHide } from '../../model/named-children.ts';
import { GAME_TYPE_DEFAULTS } from '../../planning/game-type-defaults.ts';
import { resolveGameType } from '../../planning/game-types.ts';
import type { OpenedStory } from '../../stories/story-entry.ts';
import { approvedStory, bookOfView } from './club-books.ts';
import {
  type ClubDay,
  type ClubView,
  clubViewOf,
  levelsNotInView,
  partsOfClubDay,
} from './club-day.ts';
import { MAX_PROMPT_LENGTH } from './club-status.ts';

/*
 * What the club itself has set down for a part and the adults find in no task: about its block types, and how it plays
 * a game.
 */

/** Whole words: a game's rules may be longer than what a phone takes as one line. */
const PHONE_LINE = new RegExp(`\\S.{0,${MAX_PROMPT_LENGTH - 1}}(?!\\S)`, 'gs');

/** `opened` is the story of `wantedStoryId`, once it is open. */
export function ownLinesOf(day: ClubDay, shown: ClubView, opened: OpenedStory | null): string[] {
  return [...linesOf(day, shown, opened), ...wordsOfAwayGame(day, shown)];
}

function linesOf(day: ClubDay, shown: ClubView, opened: OpenedStory | null): string[] {
  const { block, isInPlace } = shown;
  if (!block || isInPlace || (block.type_id && !customBlockType(day.config, block.type_id))) {
    return [];
  }
  const type = blockTypeOf(day.config, block);
  const isUsual = isBuiltinType(type.id) && type.about === BUILTIN_BLOCK_TYPES[type.id].about;
  const lines = [
    isUsual ? '' : type.about,
    block.block_type === TYPED_BLOCK && pickedText(day, shown, block, type, opened),
    awayText(type, block),
    gameText(day, shown),
    ...hiddenTexts(day, shown, block),
  ];
  return lines.flatMap(line => line || []);
}

/** The same where the block's settings stand nowhere else, each line short enough for a phone. */
export function ownLinesForPhone(...shown: Parameters<typeof ownLinesOf>): string[] {
  const [{ config }, view] = shown;
  const lines = [...settingsOf(config, view), ...ownLinesOf(...shown)];
  return lines.flatMap(line => line.match(PHONE_LINE) ?? []);
}

/** The same for a printed card, which holds the whole session, and the words of its game in a place of their own. */
export function ownLinesOfParts(day: ClubDay, opened: OpenedStory | null): string[] {
  const { segments } = day.run.pacing;
  return day.run.stops.flatMap(stop => {
    const shown = clubViewOf(day, stop);
    const lines = [...settingsOf(day.config, shown), ...linesOf(day, shown, opened)];
    const segment = segments[stop.segment ?? -1];
    if (stop.segment === null || !segment || lines.length === 0) return [];
    const name = nameOfPart(partsOfClubDay(day), stop.segment);
    return [`${minutesOfPart(segment)} ${name}: ${lines.join('; ')}`];
  });
}

function settingsOf(config: ClubConfig, { block, isInPlace }: ClubView): string[] {
  const settings = isInPlace ? null : settingsLine(config, block);
  return settings ? [settings] : [];
}

/** The lesson or the book on the plan's row. */
function pickedText(
  day: ClubDay,
  shown: ClubView,
  block: PlanBlock,
  type: BlockType,
  opened: OpenedStory | null,
): string {
  const { kind, label } = type.main;
  if (kind === 'LESSON') {
    const picked = blockSettingValue(type, block, MAIN_FIELD);
    return isLessonRef(picked) ? `${label}: ${packLessonCode(picked.pack, picked.lesson)}` : '';
  }
  if (kind !== 'BOOK') return '';
  const picked = fieldBook(day.config, block);
  if (picked) {
    if (opened?.pack.story_id !== picked.story_id) return `${label}: a book from Stories`;
    const isLeftOut =
      typedBlockScreen(day.config, block)?.kind === 'BOOK' && !approvedStory(opened, day.config);
    return `${label}: “${opened.pack.title}”${isLeftOut ? `. ${BOOK_NOT_APPROVED_TEXT}` : ''}`;
  }
  const book = bookOfView(day, shown);
  const title = book.src === 'LESSON' && book.lesson?.tiered_qa.story_title;
  return title ? `${label}: “${title}”` : '';
}

/** The tasks of other blocks have words of their own for it. */
function awayText(type: BlockType, { block_type, together }: PlanBlock): string {
  const followsLesson = block_type === 'silent_signal' || block_type === 'station_split';
  if (!followsLesson || together || changedPlace(type) !== 'AWAY') return '';
  return 'Away from the screen: where a task speaks of it, use sound cards, bottle caps and paper';
}

/** The tasks name a card by its title, also where the class sees none. */
function hiddenTexts(day: ClubDay, shown: ClubView, block: PlanBlock): string[] {
  const names = namesToHide(day.records.students);
  const ofType = typeCardProblems(day.config, block, names);
  if (ofType) return ofType;
  const game = gameOf(day, shown);
  if (game) return customCardProblems({ card_title: game.name }, 'Class game', names);
  const hasCard = shown.view === 'CUSTOM' || shown.view === 'QUIET';
  return hasCard ? blockCardProblems(block, names) : [];
}

/** Only where the club has changed it, or plays without the big screen: else the lesson's tasks say how it goes. */
function gameText(day: ClubDay, shown: ClubView): string {
  const game = gameOf(day, shown);
  if (!game) return '';
  const { id, name, rules } = game;
  if (rules && rules !== GAME_TYPE_DEFAULTS[id].rules) return `“${name}”: ${rules}`;
  if (!isAwayGame(day, shown)) return '';
  const cue = screenOf(shown.content.lesson, 'P6')?.teacher_cues?.A1 ?? '';
  // Bingo alone can't do without a board.
  const played = id === 'BINGO_3X3' ? cue.replace(/^Spin\b/, 'Draw nine squares') : cue;
  return played ? `“${name}”: ${played}` : `“${name}”`;
}

/** Elsewhere the children read them on the big screen. */
function wordsOfAwayGame(day: ClubDay, shown: ClubView): string[] {
  const game = isAwayGame(day, shown) && screenOf(shown.content.lesson, 'P6')?.big_screen_ui;
  return game ? [gameLine(game, { absent: levelsNotInView(shown) })] : [];
}

function isAwayGame({ config }: ClubDay, { view, block }: ClubView): boolean {
  return view === 'P6' && block !== null && changedPlace(blockTypeOf(config, block)) === 'AWAY';
}

function gameOf({ config }: ClubDay, { view, content }: ClubView): GameType | null {
  const game = view === 'P6' && screenOf(content.lesson, view)?.big_screen_ui;
  return game ? resolveGameType(config, game.game_id) : null;
}

import { nameOfPart } from '../../club/run/part-tasks.ts';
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
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import { isLessonRef } from '../../course/plan/lessons/lesson-entries.ts';
import { fieldBook } from '../../course/story/story-sequence.ts';
import { packLessonCode } from '../../model/lesson-codes.ts';
import { GAME_TYPE_DEFAULTS } from '../../planning/game-type-defaults.ts';
import { resolveGameType } from '../../planning/game-types.ts';
import type { OpenedStory } from '../../stories/story-entry.ts';
import { bookOfView } from './club-books.ts';
import { type ClubDay, type ClubView, clubViewOf, partsOfClubDay } from './club-day.ts';

/*
 * What the club itself has set down for a part and the adults find in no task: about its block types, and how it plays
 * a game.
 */

/** `opened` is the story of `wantedStoryId`, once it is open. */
export function ownLinesOf(day: ClubDay, shown: ClubView, opened: OpenedStory | null): string[] {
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
  ];
  return lines.flatMap(line => line || []);
}

/** The same for a printed card, which holds the whole session. */
export function ownLinesOfParts(day: ClubDay, opened: OpenedStory | null): string[] {
  return day.run.stops.flatMap(stop => {
    const lines = ownLinesOf(day, clubViewOf(day, stop), opened);
    if (stop.segment === null || lines.length === 0) return [];
    return [`${nameOfPart(partsOfClubDay(day), stop.segment)}: ${lines.join('; ')}`];
  });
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
    const isOpen = opened?.pack.story_id === picked.story_id;
    return `${label}: ${isOpen ? `“${opened.pack.title}”` : 'a book from Stories'}`;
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

/** Only where the club has changed it: the lesson's tasks say how the game usually goes. */
function gameText({ config }: ClubDay, { view, content }: ClubView): string {
  const game = view === 'P6' && screenOf(content.lesson, view)?.big_screen_ui;
  if (!game) return '';
  const { id, name, rules } = resolveGameType(config, game.game_id);
  return rules && rules !== GAME_TYPE_DEFAULTS[id].rules ? `“${name}”: ${rules}` : '';
}

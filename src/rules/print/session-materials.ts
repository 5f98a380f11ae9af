import {
  type BlockBook,
  bookOfBlock,
  lessonsOfBlock,
  type TaughtPlan,
} from '../club/classes/session-blocks.ts';
import { type LessonScript, screenOf } from '../course/lesson/lesson-script.ts';
import type { PlanBlock } from '../course/plan/lesson-plan.ts';
import { withLibraryBook } from '../course/story/library-lesson.ts';
import type { LibraryStory } from '../course/story/library-stories.ts';

/*
 * A script card is about one class's lesson. The picture book, its questions and the game are for
 * everybody, and may come from another lesson or from the library.
 */

export interface SharedMaterials {
  readonly book: BlockBook;
  /** Of a library book; null while it is read, and when it is missing or not approved. */
  readonly story: LibraryStory | null;
  /** The game of a plan that picks none. */
  readonly game: string | null;
}

export function sharedMaterials(
  taught: TaughtPlan,
  blocks: readonly PlanBlock[],
): Omit<SharedMaterials, 'story'> {
  const firstOf = (type: PlanBlock['block_type']) =>
    blocks.find(({ block_type, enabled, only }) => block_type === type && enabled && !only) ?? null;
  const game = lessonsOfBlock(taught, firstOf('learning_game')).WHOLE;
  return {
    book: bookOfBlock(taught, blocks, firstOf('storytelling')),
    game: (game && screenOf(game, 'P6')?.big_screen_ui.game_id) ?? null,
  };
}

export function withSharedBook(
  script: LessonScript,
  { book, story }: SharedMaterials,
): LessonScript {
  if (book.src === 'LIBRARY') return withLibraryBook(script, story);
  const told = book.lesson && screenOf(book.lesson, 'P2');
  if (!book.lesson || !told) return script;
  return {
    ...script,
    screens: script.screens.map(screen => (screen.screen_id === 'P2' ? told : screen)),
    tiered_qa: book.lesson.tiered_qa,
  };
}

/** The block plays the game that the big screen shows, also where its lesson has another one. */
export function withSharedGame(
  blocks: readonly PlanBlock[],
  { game }: SharedMaterials,
): readonly PlanBlock[] {
  if (!game) return blocks;
  return blocks.map(block =>
    block.block_type === 'learning_game' && !block.content?.game
      ? { ...block, content: { ...block.content, game } }
      : block,
  );
}

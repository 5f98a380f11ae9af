import type { ClassGameState } from '../../course/games/class-games/class-game-play.ts';
import { type GameRound, gameRounds } from '../../course/games/class-games/class-game-rounds.ts';
import { focusSounds } from '../../course/games/class-games/game-content.ts';
import type { LessonModule } from '../../course/plan/fixed-pacings.ts';
import type { LessonUnit } from '../../course/weekly/lesson-units.ts';
import { pairTraps, type TrapItem, trapItemsFor } from '../../course/words/trap-drills.ts';
import { findWord } from '../../course/words/week-words.ts';
import { writingGroups } from '../../media/writing/letter-rows.ts';
import type { LessonRecord, SongLine } from '../records/lesson-record.ts';
import type { QuizItem } from '../records/quiz-items.ts';
import { type QuizSet, quizItemsOf } from '../records/quiz-sets.ts';
import type { LessonContent, StoryFacts } from './lesson-content.ts';
import type { LessonScreenState } from './lesson-state.ts';

/** One thing that the lesson screen shows at a time. */
export type LessonStep = Readonly<
  | { kind: 'NO_PACK' }
  | { kind: 'MOUTH'; say: string; tip: string }
  | { kind: 'TRAP'; card: TrapItem }
  | { kind: 'SONG'; unit: LessonUnit; title: string; bpm: number; lines: readonly SongLine[] }
  | { kind: 'PANEL'; index: number }
  | { kind: 'SOUND'; phoneme_id: string }
  | { kind: 'WRITE'; graphemes: readonly string[] }
  | { kind: 'ELKONIN'; word: string; boxes: readonly string[] }
  | { kind: 'TRICKY'; word: string; tricky_indices: readonly number[] }
  | { kind: 'DARK' }
  | { kind: 'STATIONS' }
  | { kind: 'STORY_PICK' }
  | { kind: 'STORY_PREVIEW' }
  /** The page after the last shows the credits. */
  | { kind: 'STORY_PAGE'; page: number }
  | { kind: 'STORY_QUESTION'; index: number }
  | { kind: 'QUIZ'; index: number; item: QuizItem }
  | { kind: 'GAME'; index: number; round: GameRound }
  | { kind: 'CLOSING' }
  | { kind: 'EXIT_TREE' }
>;

/** Never empty: a scene with nothing to show has one step that says so. */
export function sceneSteps(
  scene: LessonModule,
  content: LessonContent,
  quiz: QuizSet,
  game: ClassGameState | null,
): LessonStep[] {
  // Either can be null, and independently: the story scene needs no pack, and the phonics scene
  // needs no story.
  const { pack, story } = content;
  switch (scene) {
    case 'MOD_WARMUP':
      return orNoPack(pack && warmUpSteps(pack, content));
    case 'MOD_PHONICS_BASE':
      return orNoPack(pack && phonicsSteps(pack, content));
    case 'MOD_UTILITY':
      return [{ kind: 'DARK' }, { kind: 'STATIONS' }];
    case 'MOD_STORY_ALL':
      return story ? storySteps(story) : [{ kind: 'STORY_PICK' }];
    case 'MOD_GAME_QUIZ':
      // A running game takes the place of the quiz. The index is stored in the step, so whoever
      // gets only the step still knows its position in the list.
      return orNoPack(
        game
          ? gameRounds(game, content).map((round, index) => ({ kind: 'GAME', index, round }))
          : quizItemsOf(pack, quiz).map((item, index) => ({ kind: 'QUIZ', index, item })),
      );
    case 'MOVEMENT_BREAK':
      return orNoPack(pack && [songStep(pack)]);
    case 'CLOSING':
      return [{ kind: 'CLOSING' }, { kind: 'EXIT_TREE' }];
  }
}

/** The steps of the scene that is shown. */
export function currentSteps(state: LessonScreenState, content: LessonContent): LessonStep[] {
  // Changing the quiz or the game changes this list at once, while `state.step` stays as it was.
  return sceneSteps(state.scene, content, state.quiz, state.game);
}

export function currentStep(state: LessonScreenState, content: LessonContent): LessonStep {
  return stepAt(currentSteps(state, content), state.step);
}

/** The last step for an index past the end: content can shrink under a state. */
export function stepAt(steps: readonly LessonStep[], index: number): LessonStep {
  // The `!` holds because `sceneSteps` never returns an empty list. Of three steps, index 5 gives
  // the third.
  return steps[index] ?? steps.at(-1)!;
}

function warmUpSteps(pack: LessonRecord, { traps, warmup_pack }: LessonContent): LessonStep[] {
  const { mouth_theatre, contrast_pack_ids } = pack.warmup;
  // Without trap data only the pair drills fall away; the mouth steps and the song remain.
  const pairs = traps ? pairTraps(contrast_pack_ids, traps.contrast_packs, traps.catalog) : [];
  return [
    ...mouth_theatre.map(({ say, tip }): LessonStep => ({ kind: 'MOUTH', say, tip })),
    ...trapSteps(pairs),
    songStep(warmup_pack ?? pack),
  ];
}

function phonicsSteps(pack: LessonRecord, content: LessonContent): LessonStep[] {
  const { catalog, traps, writing } = content;
  const { elkonin_words, tricky_words } = pack.phonics_steps;
  const sounds = focusSounds(pack);
  // No writing data means no groups and so no `WRITE` steps, while each sound keeps its `SOUND`
  // step.
  const written = writing ? writingGroups(sounds, writing.phonemes, writing.letters) : [];
  // Stays empty without trap data; the `?.` below then hands `trapSteps` undefined, which its
  // default turns into no steps.
  const drills = traps && trapItemsFor(pack.traps, traps.catalog);
  return [
    ...pack.mini_story.panels.map((_, index): LessonStep => ({ kind: 'PANEL', index })),
    songStep(pack),
    ...sounds.map((phoneme_id): LessonStep => ({ kind: 'SOUND', phoneme_id })),
    ...written.map((graphemes): LessonStep => ({ kind: 'WRITE', graphemes })),
    ...trapSteps(drills?.diphthongs),
    ...elkonin_words.map((word): LessonStep => {
      // A word that the catalogue lacks, or holds without boxes, gets one box for each letter:
      // "teeth" would fall into t, e, e, t, h instead of t, ee, th.
      const boxes = findWord(catalog.words, word)?.phoneme_boxes ?? [...word];
      return { kind: 'ELKONIN', word, boxes };
    }),
    ...trapSteps(drills?.clusters),
    ...trapSteps(drills?.stress),
    ...tricky_words.map((word): LessonStep => {
      // A word without an entry still gets its step, only with no letter marked as tricky.
      const entry = catalog.tricky_words.find(tricky => tricky.word === word);
      return { kind: 'TRICKY', word, tricky_indices: entry?.tricky_indices ?? [] };
    }),
  ];
}

function storySteps({ pages, questions }: StoryFacts): LessonStep[] {
  // One page more than the story has, for the credits: three pages give steps for pages 0 to 3.
  return [
    { kind: 'STORY_PREVIEW' },
    ...Array.from({ length: pages + 1 }, (_, page): LessonStep => ({ kind: 'STORY_PAGE', page })),
    ...Array.from(
      { length: questions },
      (_, index): LessonStep => ({ kind: 'STORY_QUESTION', index }),
    ),
  ];
}

function songStep({ unit, song: { title, bpm, lines } }: LessonRecord): LessonStep {
  return { kind: 'SONG', unit, title, bpm, lines };
}

/**
 * The default stands in for undefined only, not for null, so callers must pass a list or
 * undefined.
 */
function trapSteps(cards: readonly TrapItem[] = []): LessonStep[] {
  return cards.map(card => ({ kind: 'TRAP', card }));
}

function orNoPack(steps: LessonStep[] | null): LessonStep[] {
  // Covers both a missing pack, which arrives as null, and a pack that yields an empty list.
  return steps?.length ? steps : [{ kind: 'NO_PACK' }];
}

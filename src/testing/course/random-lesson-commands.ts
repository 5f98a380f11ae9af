/*
 * Draws lesson commands for tests, with the types in a fixed order and the arguments varying. All
 * chance comes from the source passed in, so a source that repeats its numbers repeats the list.
 * Adding, removing or moving a draw therefore changes the arguments after it.
 */
import type { RandomSource } from '../../base/seeded-random.ts';
import { CLASS_GAME_IDS } from '../../rules/course/games/class-games/class-game-ids.ts';
import { LESSON_MODULES } from '../../rules/course/plan/fixed-pacings.ts';
import { STATION_CLOCK_ACTIONS } from '../../rules/lessons/clocks/station-clock.ts';
import type { LessonCommand } from '../../rules/lessons/messages/lesson-command.ts';

export function oneAtRandom<Item>(random: RandomSource, items: readonly Item[]): Item {
  // With a source below 1 the index stays inside the list: 0.5 and three items give floor(1.5) =
  // 1. An empty list gives undefined despite the return type.
  return items[Math.floor(random() * items.length)]!;
}

/** One sound command of every type, with arguments drawn at random. */
export function everyLessonCommand(random: RandomSource): LessonCommand[] {
  // Arguments are evaluated before the choice, so a nested draw uses up a random number even when
  // its alternative is not taken.
  const any = <const Item>(...items: readonly Item[]) => oneAtRandom(random, items);
  // The doubled 1 makes a step forward twice as likely as a step back. One draw serves the whole
  // list, so its commands with a delta move the same way.
  const delta = any(1, 1, -1);
  // The product of two draws favours low numbers: 0.5 and 0.5 give 5, where a single draw would
  // give 10. The result runs from 0 to 19.
  const index = Math.floor(random() * random() * 20);
  const toggle = any({}, { on: true }, { on: false });
  return [
    { type: 'SCENE', scene: any(...LESSON_MODULES) },
    { type: 'FOLLOW' },
    { type: 'STEP', delta },
    { type: 'GOTO', step: Math.floor(random() * 20) },
    { type: 'TEAM', team: any('UGO', 'ODUM') },
    { type: 'STORY', story_id: any('cat', 'gone') },
    { type: 'PVR', ...any({}, { stage: any('PREVIEW', 'VIEW', 'REVIEW') }) },
    { type: 'TIMELINE', action: any('START', 'SKIP', 'EXTEND_5') },
    { type: 'DARK', ...toggle },
    { type: 'WAKE' },
    { type: 'EYE_REST', ...toggle },
    { type: 'RITUAL', ...any({}, { overlay: any('CHAKPII', 'WAA', null) }) },
    { type: 'FOCUS', ...toggle },
    { type: 'SCAFFOLDS', ...toggle },
    { type: 'SONG', ...any({}, { play: any(true, false) }) },
    {
      type: 'ELKONIN',
      action: any(
        { type: any('place', 'take', 'reset', 'reveal', 'blend') },
        { type: any('select', 'place', 'take'), box: index },
        { type: 'move', from: any(0, 1), to: index },
      ),
    },
    {
      type: 'TRAP',
      action: any(
        { type: any('go', 'reset') },
        { type: 'pick', index },
        { type: 'quiz', rand: random() },
      ),
    },
    { type: 'WRITE', action: any('GO', 'AGAIN', 'STOP') },
    { type: 'STATIONS', action: any('SHOW', ...STATION_CLOCK_ACTIONS) },
    { type: 'LEAF', delta },
    { type: 'TIER', tier: any('UGO', 'ODUM', 'ENYI', null) },
    { type: 'T4_PAGE', delta },
    { type: 'GRAMMAR', tag: any('NOUN', 'VERB', null) },
    { type: 'WORD', delta },
    { type: 'WORD_AT', index: any(index, null) },
    { type: 'QUIZ_SET', quiz_item_ids: [`G1W3-q${index}`, any('G1W3-q1', 'G6W3-q2')] },
    { type: 'QUIZ_SHOW', index },
    { type: 'QUIZ_REDRAW' },
    { type: 'FEEDBACK', feedback: any('CELEBRATE', 'ENCOURAGE_RETRY') },
    { type: 'GAME', game: any(null, ...CLASS_GAME_IDS) },
    { type: 'GAME_CYCLE' },
    { type: 'GAME_NEXT' },
    { type: 'GAME_RESTART' },
    { type: 'GAME_PICK', ...any({}, { index }) },
    { type: 'GAME_CURSOR', delta },
    { type: 'GAME_NOTE', text: any('', 'goat', 'A goat ran.'), ...any({}, { zone: 'WORD' }) },
    { type: 'GAME_UNNOTE' },
    { type: 'STAR', delta },
  ];
}

/*
 * Maps a key press on the big screen to a lesson command, or to null when it asks for nothing. The
 * tables are built once, keyed by normalised key names, and `lessonKeyCommand` searches them from
 * the most urgent to the most particular. That order is the rule to keep: a key found in an
 * earlier table never reaches a later one, so a new key for one step has to be free in the tables
 * before it.
 */
import { LESSON_MODULES } from '../course/plan/fixed-pacings.ts';
import { LEVEL_TIERS, TIER_KEYS } from './levels/level-tiers.ts';
import type { LessonCommand, TimelineAction } from './messages/lesson-command.ts';
import { isLevelColumnsStep, SCENE_KEYS, type StepKind } from './messages/lesson-terms.ts';

export interface LessonKeyOptions {
  readonly shift?: boolean;
  /** The session's timer: `NOT_STARTED`, `RUNNING`, `PAUSED` or another state. */
  readonly timer?: string;
  /** The read-along pointer is on a word. */
  readonly reading?: boolean;
  /** The class call or its answer is shown. */
  readonly overlay?: boolean;
  /** A random number in [0, 1). */
  readonly rand?: number;
}

/** By the key's name in lower case. */
type Keys = ReadonlyMap<string, LessonCommand>;
/**
 * A row may name several keys with spaces between them, which is why the space bar is spelled
 * `Space`.
 */
type KeyRow = readonly [keys: string, command: LessonCommand];

/** The frame of the big screen has F and Escape; the others are no presses of their own. */
const NOT_OURS = new Set(['f', 'escape', 'shift', 'control', 'alt', 'meta', 'capslock', 'tab']);

/** A presenter's buttons send the page keys. */
const BACK = 'ArrowLeft PageUp';
const ON = 'ArrowRight PageDown';
/**
 * Both `+` and `=` are listed because they share a key on common layouts, so it works with or
 * without Shift. `-` and `_` are paired likewise.
 */
const MORE = 'A + =';
const LESS = '- _';

/**
 * Looked up before sleep, the overlay and the kind of step, so these keys keep one meaning
 * everywhere.
 */
const ALSO_ASLEEP = keys(
  ...LESSON_MODULES.map((scene): KeyRow => [SCENE_KEYS[scene], { type: 'SCENE', scene }]),
  ['B', { type: 'DARK' }],
  ['Z', { type: 'EYE_REST' }],
  ['I', { type: 'RITUAL' }],
  ['O', { type: 'STATIONS', action: 'SHOW' }],
);

/**
 * Comes after the read-along and column tables, which may take the arrows, but before the keys of
 * one step.
 */
const ON_EVERY_STEP = keys(
  ['M', { type: 'FOCUS' }],
  [BACK, { type: 'STEP', delta: -1 }],
  [ON, { type: 'STEP', delta: 1 }],
  ['0', { type: 'FOLLOW' }],
  ['H', { type: 'SCAFFOLDS' }],
  ['G', { type: 'GAME_CYCLE' }],
);

const READ_ALONG_STEPS: readonly StepKind[] = ['PANEL', 'STORY_PAGE', 'DARK'];
/**
 * Until a word is pointed at, only Space starts the reading; the arrows and page keys still turn
 * pages or steps.
 */
const START_READING = keys(['Space', { type: 'WORD', delta: 1 }]);
const WHILE_READING = keys(
  [`Space ${ON}`, { type: 'WORD', delta: 1 }],
  [BACK, { type: 'WORD', delta: -1 }],
);

/**
 * Here the arrows turn pages of the Advanced story, hiding the step commands of the general table.
 */
const ON_LEVEL_COLUMNS = keys(
  [BACK, { type: 'T4_PAGE', delta: -1 }],
  [ON, { type: 'T4_PAGE', delta: 1 }],
  ...LEVEL_TIERS.map((tier): KeyRow => [TIER_KEYS[tier], { type: 'TIER', tier }]),
  ['N', { type: 'GRAMMAR', tag: 'NOUN' }],
  ['V', { type: 'GRAMMAR', tag: 'VERB' }],
);

/**
 * Searched last. A kind without an entry has no keys of its own, and a missing key gives null, as
 * Space does on QUIZ.
 */
const ON_ONE_STEP: Readonly<Partial<Record<StepKind, Keys>>> = {
  ELKONIN: keys(
    ['Space', { type: 'ELKONIN', action: { type: 'place' } }],
    ['Backspace', { type: 'ELKONIN', action: { type: 'take' } }],
    ['L', { type: 'ELKONIN', action: { type: 'reveal' } }],
    ['R', { type: 'ELKONIN', action: { type: 'reset' } }],
    ['S', { type: 'ELKONIN', action: { type: 'blend' } }],
  ),
  GAME: keys(
    ['Space', { type: 'GAME_NEXT' }],
    ['ArrowDown', { type: 'GAME_CURSOR', delta: 1 }],
    ['ArrowUp', { type: 'GAME_CURSOR', delta: -1 }],
    ['Enter', { type: 'GAME_PICK' }],
    [MORE, { type: 'STAR', delta: 1 }],
    [LESS, { type: 'STAR', delta: -1 }],
  ),
  TRAP: keys(
    ['Space', { type: 'TRAP', action: { type: 'go' } }],
    ['R', { type: 'TRAP', action: { type: 'reset' } }],
  ),
  STATIONS: keys(
    ['Space', { type: 'STATIONS', action: 'GO' }],
    ['N', { type: 'STATIONS', action: 'NEXT' }],
    ['R', { type: 'STATIONS', action: 'RESET' }],
  ),
  EXIT_TREE: keys(
    [`Space ${MORE}`, { type: 'LEAF', delta: 1 }],
    [LESS, { type: 'LEAF', delta: -1 }],
  ),
  WRITE: keys(
    ['Space', { type: 'WRITE', action: 'GO' }],
    ['R', { type: 'WRITE', action: 'AGAIN' }],
  ),
  SONG: keys(['Space', { type: 'SONG' }]),
  QUIZ: keys(
    ['C', { type: 'FEEDBACK', feedback: 'CELEBRATE' }],
    ['T', { type: 'FEEDBACK', feedback: 'ENCOURAGE_RETRY' }],
  ),
};

/** What a key (`event.key`) pressed on the big screen asks for. `asleep`: dark, or in an eye rest. */
export function lessonKeyCommand(
  key: string,
  kind: StepKind,
  asleep: boolean,
  { shift = false, timer, reading, overlay, rand = 0 }: LessonKeyOptions = {},
): LessonCommand | null {
  const name = keyName(key);
  if (NOT_OURS.has(name)) return null;
  const always = ALSO_ASLEEP.get(name);
  // Returned before the check for sleep, so a scene key pressed in the dark opens its scene at
  // once.
  if (always) return always;
  // Any other key is spent on waking: X on a sleeping TRAP step does not start the quiz.
  if (asleep) return { type: 'WAKE' };
  // The same holds for the overlay: the press closes it and does nothing else.
  if (overlay) return { type: 'RITUAL', overlay: null };

  if (name === 'p') {
    const action = timerAction(timer, shift);
    // P ends here even without an action, so it cannot be given to a single step.
    return action && { type: 'TIMELINE', action };
  }
  // The random number comes from the caller, so the same arguments give the same command.
  if (name === 'x' && kind === 'TRAP') return { type: 'TRAP', action: { type: 'quiz', rand } };
  const pointer = reading ? WHILE_READING : START_READING;
  // ArrowRight on DARK is WORD 1 while reading. Otherwise the first table has no arrow and the
  // columns answer with T4_PAGE 1; on PANEL, which has no columns, it falls through to STEP 1.
  return (
    (READ_ALONG_STEPS.includes(kind) ? pointer.get(name) : null) ??
    (isLevelColumnsStep(kind) ? levelColumnKeyCommand(key) : null) ??
    ON_EVERY_STEP.get(name) ??
    ON_ONE_STEP[kind]?.get(name) ??
    null
  );
}

/**
 * Takes the raw key and looks only at the column table, without regard to sleep, overlay or
 * pointer.
 */
export function levelColumnKeyCommand(key: string): LessonCommand | null {
  return ON_LEVEL_COLUMNS.get(keyName(key)) ?? null;
}

/**
 * Shift asks for more time, which only a running or paused timer can get; an unknown or absent
 * state gives null.
 */
function timerAction(timer: string | undefined, shift: boolean): TimelineAction | null {
  switch (timer) {
    case 'NOT_STARTED':
      return shift ? null : 'START';
    case 'RUNNING':
      return shift ? 'EXTEND_1' : 'PAUSE';
    case 'PAUSED':
      return shift ? 'EXTEND_1' : 'RESUME';
    default:
      return null;
  }
}

function keyName(key: string): string {
  // Lower case makes `p` and `P` one name, so Shift has to be told through the options. Older
  // browsers call the space bar `Spacebar`.
  return key === ' ' || key === 'Spacebar' ? 'space' : key.toLowerCase();
}

function keys(...rows: readonly KeyRow[]): Keys {
  // Names in the rows go through `keyName` like the pressed key, so both sides match. If a name
  // occurs twice in a table, the later row wins.
  return new Map(
    rows.flatMap(([names, command]) => names.split(' ').map(name => [keyName(name), command])),
  );
}

/*
 * Checks that the parsers of lesson messages copy what is sound and give null for the rest.
 * Commands and statuses are tried first on their own, with tables of refusals and limits; whole
 * messages follow, whose bodies go through those same two parsers. The last test damages messages
 * at random from a fixed seed and sends each command that still parses to a live screen, whose
 * next status must parse too.
 */
import { expect, test } from 'vitest';
import { seededRandom } from '../../../base/seeded-random.ts';
import { aLessonScreen } from '../../../testing/course/lesson-screen.ts';
import { everyLessonCommand, oneAtRandom } from '../../../testing/course/random-lesson-commands.ts';
import { parseLessonCommand } from './lesson-command.ts';
import { parseLessonMessage } from './lesson-message.ts';
import { parseLessonStatus } from './lesson-status.ts';

const STATUS = aLessonScreen().status;

test('every sound command arrives as it was sent, without what else came with it', () => {
  const random = seededRandom(1);
  for (let round = 0; round < 50; round++) {
    for (const command of everyLessonCommand(random)) {
      // `toStrictEqual` also fails on a key left behind as undefined, so `name` must be gone
      // altogether.
      expect(parseLessonCommand({ ...command, name: 'Ada' })).toStrictEqual(command);
    }
  }
});

test.each([
  { type: 'STEP', delta: 2 },
  { type: 'GOTO', step: 1.5 },
  { type: 'GOTO', step: -1 },
  { type: 'DARK', on: 'yes' },
  { type: 'DARK', on: null },
  { type: 'PVR', stage: null },
  { type: 'GAME_PICK', index: null },
  { type: 'GAME' },
  { type: 'TIER' },
  { type: 'GRAMMAR' },
  { type: 'WORD_AT' },
  { type: 'TEAM', team: 'ENYI' },
  { type: 'QUIZ_SET', quiz_item_ids: [] },
  { type: 'QUIZ_SET', quiz_item_ids: ['a', ''] },
  { type: 'TRAP', action: { type: 'quiz', rand: 1 } },
  { type: 'ELKONIN', action: { type: 'select' } },
  { type: 'toString' },
])('the command %j is dropped', command => {
  expect(parseLessonCommand(command)).toBeNull();
});

test('a note holds up to 240 characters', () => {
  const note = (length: number) =>
    parseLessonCommand({ type: 'GAME_NOTE', text: 'a'.repeat(length) });
  expect([0, 240, 241].map(length => note(length) !== null)).toEqual([true, true, false]);
});

test('a status with its eleven first fields alone reads as a screen that has just opened', () => {
  // Relies on the key order of the status: the first eleven are the fields for which the parser
  // has no default, from `scene` to `quiz_item_ids`. A new field placed among them shifts the cut.
  const required = Object.fromEntries(Object.entries(STATUS).slice(0, 11));
  expect(parseLessonStatus(required)).toStrictEqual({ ...STATUS, t4_pages: 0, exit_leaves: 0 });
  for (const field of Object.keys(required)) {
    expect(parseLessonStatus({ ...STATUS, [field]: undefined }), field).toBeNull();
  }
});

// Steps and pages count from 0, so step 3 of 3 is past the end. With `t4_pages` 0 the limit is
// still 1, which lets page 0 through but not page 1. Null stands for a default in `focus` or
// `words`, but is refused in `show_scaffolds` and `class_stars`, where only a missing field gets
// one.
test.each([
  [{ step: 3, steps: 3 }, false],
  [{ show_scaffolds: null }, false],
  [{ class_stars: null }, false],
  [{ class_stars: 20 }, true],
  [{ focus: null, stations: null, words: null, unit: null }, true],
  [{ exit_leaves: 13 }, false],
  [{ t4_pages: 0, t4_page: 1 }, false],
  [{ t4_pages: 3, t4_page: 2 }, true],
  [{ t4_pages: 3, t4_page: 3 }, false],
  [{ words: 2, active_word: 2 }, false],
  [{ unit: 'G8W1' }, false],
  [{ game: { id: 'FLIP' } }, false],
  [{ write: { graphemes: [], stopped: false } }, false],
  [{ stations: { rotation: 3, clock: 'READY', minutes: 10 } }, false],
  [{ trap_quiz: { word: 'sit', hand: 'BOTH' } }, false],
])('a status with %j passes: %s', (fields, passes) => {
  expect(parseLessonStatus({ ...STATUS, ...fields }) !== null).toBe(passes);
});

test('a message names its session and carries only what its kind needs', () => {
  const hello = { kind: 'hello', class_session_id: 's' };
  expect(parseLessonMessage({ ...hello, cmd: 1 })).toStrictEqual(hello);
  for (const change of [
    { class_session_id: '' },
    { kind: 'cmd' },
    { kind: 'status' },
    { kind: 'bye' },
  ]) {
    expect(parseLessonMessage({ ...hello, ...change })).toBeNull();
  }
});

test('of 10,000 damaged messages none throws, and those that pass do no harm (seed 5)', () => {
  const random = seededRandom(5);
  const junk = [
    undefined,
    null,
    NaN,
    -1,
    0.5,
    1e99,
    '',
    '__proto__',
    true,
    [],
    [null],
    {},
    Array(3),
  ];
  // Walks down one random field at a time and puts junk where it stops: at a value without fields,
  // or at any level with a chance of 0.15. The clone at each level leaves the given value as it
  // was.
  const damaged = (value: unknown): unknown => {
    const fields = value && typeof value === 'object' ? Object.entries(value) : [];
    if (fields.length === 0 || random() < 0.15) return oneAtRandom(random, junk);
    const [key, field] = oneAtRandom(random, fields);
    return Object.assign(structuredClone(value as object), { [key]: damaged(field) });
  };
  const screen = aLessonScreen();
  let passed = 0;
  for (let turn = 0; turn < 10_000; turn++) {
    const cmd = oneAtRandom(random, everyLessonCommand(random));
    const { status } = screen.send(cmd);
    const body = turn % 2 ? { kind: 'cmd', cmd } : { kind: 'status', status };
    const message = parseLessonMessage(damaged({ class_session_id: 's', ...body }));
    if (!message) continue;
    passed++;
    // A message that passes must survive the trip through JSON, which would turn NaN into null and
    // drop undefined fields.
    expect(parseLessonMessage(JSON.parse(JSON.stringify(message)))).toStrictEqual(message);
    if (message.kind === 'cmd') {
      expect(parseLessonStatus(screen.send(message.cmd).status)).not.toBeNull();
    }
  }
  // Refused messages skip the checks above, so a parser that refused everything would otherwise
  // pass this test.
  expect(passed).toBeGreaterThan(100);
});

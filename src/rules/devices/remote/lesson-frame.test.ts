/*
 * Checks the wire format shared by phone and big screen: exact frames for sample messages, round
 * trips of generated commands and the statuses that follow them, the size limit, and malformed
 * frames that must decode to null.
 */
import { expect, test } from 'vitest';
import { seededRandom } from '../../../base/seeded-random.ts';
import { aLessonScreen } from '../../../testing/course/lesson-screen.ts';
import { everyLessonCommand } from '../../../testing/course/random-lesson-commands.ts';
import { aClubStatus } from '../../../testing/devices/remote-links.ts';
import { decodeLessonFrame, encodeLessonFrame, type RemoteMessage } from './lesson-frame.ts';
import { decodeRemoteFrame } from './remote-frame.ts';

const HELLO = '{"v":4,"t":"h","p":"0123abcd"}';

// Exact strings pin the short names and versions, which a round trip alone would not notice
// changing. The version tells the screens apart: 4 is the club, 1 a lesson. In the TRAP case the
// keys inside the action stay long, as only the top level is renamed.
test.each<[RemoteMessage, string]>([
  [{ kind: 'hello', phone: '0123abcd', screen: 'club' }, HELLO],
  [{ kind: 'hello', phone: '0123abcd', screen: 'lesson' }, '{"v":1,"t":"h","p":"0123abcd"}'],
  [{ kind: 'club-cmd', cmd: { type: 'STEP', delta: -1 } }, '{"v":4,"t":"k","c":{"y":"st","d":-1}}'],
  [
    { kind: 'cmd', cmd: { type: 'TRAP', action: { type: 'pick', index: 1 } } },
    '{"v":1,"t":"c","c":{"y":"TRAP","a":{"type":"pick","index":1}}}',
  ],
  [{ kind: 'cmd', cmd: { type: 'GAME', game: null } }, '{"v":1,"t":"c","c":{"y":"GAME","g":null}}'],
])('%j travels as %s', (message, frame) => {
  expect(encodeLessonFrame(message)).toBe(frame);
  expect(decodeLessonFrame(frame)).toEqual(message);
});

test.each([1, 2, 3])('every command, and the status after it, arrives whole (seed %i)', seed => {
  const random = seededRandom(seed);
  const screen = aLessonScreen();
  for (let round = 0; round < 10; round += 1) {
    for (const cmd of everyLessonCommand(random)) {
      const messages: RemoteMessage[] = [
        { kind: 'cmd', cmd },
        { kind: 'status', status: screen.send(cmd).status },
      ];
      // toEqual treats a missing field and an undefined one as equal, which matters because
      // encoding leaves undefined fields out.
      expect(messages.map(encodeLessonFrame).map(decodeLessonFrame)).toEqual(messages);
    }
  }
});

const clubFrame = (fields = {}) =>
  encodeLessonFrame({ kind: 'club-status', status: aClubStatus(fields) });

test('the largest frame that is read has 16384 characters', () => {
  // Trailing spaces are valid JSON whitespace, so padding changes the length and nothing else.
  expect(decodeRemoteFrame(clubFrame().padEnd(16_384))).toEqual({
    kind: 'club-status',
    status: aClubStatus(),
  });
  expect(decodeRemoteFrame(clubFrame().padEnd(16_385))).toBeNull();
});

// Among these are types sent under the other screen's version ('c' with 4, 'k' with 1), a long key
// where the short one is expected, and a STEP delta of 2.
test.each([
  undefined,
  '',
  'null',
  `[${HELLO}]`,
  HELLO.slice(0, -1),
  HELLO.replace('4', '2'),
  HELLO.replace('4', '"4"'),
  HELLO.replace('abcd', 'ABCD'),
  HELLO.replace('abcd', 'abc'),
  '{"v":4,"t":"c","c":{"y":"FOLLOW"}}',
  '{"v":1,"t":"k","c":{"y":"ac"}}',
  '{"v":1,"t":"c","c":{"type":"FOLLOW"}}',
  '{"v":1,"t":"c","c":{"__proto__":{"y":"FOLLOW"}}}',
  '{"v":1,"t":"c","c":{"y":"STEP","d":2}}',
  '{"v":1,"t":"s","s":{"sc":"CLOSING"}}',
  clubFrame({ block_no: 100 }),
  clubFrame().replace('"v":4', '"v":1'),
])('%s is dropped', frame => {
  expect(decodeLessonFrame(frame)).toBeNull();
});

/*
 * Checks that fitClubStatus drops notes from the end until the frame fits the byte limit, and adds
 * the dropped ones to the hidden count.
 */
import { expect, test } from 'vitest';
import type { ClubStatus } from '../../screen/club/club-status.ts';
import { fitClubStatus } from './club-status-frame.ts';

// Each ọ takes three bytes, so four such lines have too many bytes but not too many characters.
const lines = [1, 2, 3, 4, 5].map(n => ({ adult: 'A1', text: n + 'ọ'.repeat(399) }) as const);

const statusWith = (hidden: number): ClubStatus => ({
  block: 'Storytelling',
  block_no: 2,
  blocks: 6,
  layout: 'SPLIT_STATION',
  step: 0,
  steps: 4,
  action: 'Next',
  dots: true,
  mask: 'COVERED',
  quiet: false,
  black: false,
  next: null,
  prompt: { lines, hidden, two_adults: false },
});

// Each note is 1 + 399 × 3 = 1198 bytes, so three (3594) fit into 4096 with the rest of the frame
// and four (4792) don't. Dropping two gives 1 + 5 - 3 = 3 hidden; from 47 it would be 49, which
// the cap holds at 48.
test.each([
  { limit: null, hidden: 1, kept: 5, counted: 1 },
  { limit: 4096, hidden: 1, kept: 3, counted: 3 },
  { limit: 4096, hidden: 47, kept: 3, counted: 48 },
  { limit: 200, hidden: 0, kept: 0, counted: 5 },
])(
  'within $limit bytes $kept notes stay and $counted are counted',
  ({ limit, hidden, ...left }) => {
    const ln = lines.slice(0, left.kept).map(({ text }) => ['A1', text]);
    expect(fitClubStatus(statusWith(hidden), limit)).toBe(
      `{"v":4,"t":"u","s":{"b":"Storytelling","bn":2,"bs":6,"l":"S","n":0,"ns":4,"a":"Next","dt":true,"mk":"C","q":false,"k":false,"nx":null,"p":{"ln":${JSON.stringify(ln)},"h":${left.counted},"two":false}}}`,
    );
  },
);

test('a status that is too big even without notes is not sent', () => {
  // The frame without notes fits into 200 bytes but not into 100, so the loop runs out after
  // trying zero notes.
  expect(fitClubStatus(statusWith(0), 100)).toBeNull();
});

/*
 * Checks when readParts counts a part as complete, by replaying events on a new check and reading
 * the parts from the outcome. The cases build on one another: the letters part is first stopped,
 * then given its last item, and the questions part follows on top of it.
 */
import { expect, test } from 'vitest';
import { skillCheckBank } from '../../../content/assessment/skill-check-bank.ts';
import { aNewSkillCheck, runSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { lastItemEvents } from './last-item-events.ts';
import { readParts } from './read-parts.ts';
import { skillCheckFormOf } from './skill-check-bank.ts';
import type { SkillCheckEvent } from './skill-check-events.ts';

const at = '2026-01-17T09:00:00.000Z';
const form = skillCheckFormOf(skillCheckBank, 'A');
const planned = ['subtest1_letters', 'subtest5_understand'] as const;

test('a part is read once its last item is named, and questions once each has its answer', () => {
  const read = (...events: SkillCheckEvent[]) => {
    const check = aNewSkillCheck({ track: 'B2', planned_subtests: [...planned] });
    return readParts(form, runSkillCheck(check, events));
  };
  const start = (part: (typeof planned)[number]): SkillCheckEvent[] => [
    { type: 'OPEN', part },
    { type: 'START', at },
  ];
  const wrong: SkillCheckEvent = { type: 'MARK', index: 2, correct: false };
  const stopped = [...start('subtest1_letters'), wrong, { type: 'TIME_UP', at } as const];
  // Time is up, but no last item is named yet, so the letters have no result.
  expect(read(...stopped)).toEqual([]);
  const marks = lastItemEvents([null, null, false], 4);
  const letters = [...stopped, ...marks];
  expect(read(...letters)).toEqual(['subtest1_letters']);
  const early: SkillCheckEvent = { type: 'STOP', at: '2026-01-17T09:00:12.000Z' };
  // The same marks do not suffice after a stop at 12 seconds: letters without an answer remain and
  // the time was not used up.
  expect(read(...start('subtest1_letters'), wrong, early, ...marks)).toEqual([]);
  const wholeCard = lastItemEvents(Array(26).fill(null), 25);
  // With the last letter, index 25, named, no answer is open, so the early stop no longer matters.
  expect(read(...start('subtest1_letters'), early, ...wholeCard)).toEqual(['subtest1_letters']);

  const answers = [0, 1, 2, 3, 4].map(index => ({ type: 'MARK', index, correct: true }) as const);
  const asking = [...letters, ...start('subtest5_understand')];
  // Question 0 has no answer yet, which alone keeps the part out.
  expect(read(...asking, ...answers.slice(1))).toEqual(['subtest1_letters']);
  expect(read(...asking, ...answers)).toEqual([...planned]);
});

/*
 * Takes one child through becoming a mentor and stepping back, with both refusals on the way.
 */
import { expect, it } from 'vitest';
import { lessonTrackOf, promoteToMentor, stepBackFromMentor, tierOf } from './tiers.ts';

it('only an advanced reader becomes a mentor, once, and can step back', () => {
  const ada = { name: 'Ada', current_group: 'ENYI_C' };
  const promoted = promoteToMentor(ada, '2026-03-14');
  // Narrows the result, so that the student can be read from it.
  if (!promoted.ok) throw new Error(promoted.reason);
  const mentor = promoted.student;
  expect([tierOf(mentor), lessonTrackOf(mentor)]).toEqual(['MENTOR', 'ADV']);
  expect(promoteToMentor(mentor, '2026-03-21')).toEqual({ ok: false, reason: 'ALREADY_MENTOR' });
  expect(promoteToMentor({ current_group: 'ODUM_B' }, '2026-03-14')).toEqual({
    ok: false,
    reason: 'NOT_ADV',
  });
  // The strict comparison also fails on a key left as undefined: the date must be gone.
  expect(stepBackFromMentor(mentor)).toStrictEqual(ada);
  expect(stepBackFromMentor(ada)).toBe(ada);
});

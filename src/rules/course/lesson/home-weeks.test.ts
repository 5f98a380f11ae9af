/*
 * Pins what a child gets for the week at home: the sounds to say, packs whose parts add up, tips
 * that address the child, and the plan that counts. The cases are independent and share no state.
 */
import { expect, test } from 'vitest';
import type { LessonId } from '../../model/lesson-ids.ts';
import type { Track } from '../../model/tracks.ts';
import { HOME_PACKS, parentTipById, personaliseTip } from '../cards/home-packs.ts';
import { homeWeekSounds, latestApprovedPlan } from './home-weeks.ts';

// The first row has only three sounds to give; the other two are cut at six, new sounds first.
test.each<[Track, LessonId, string]>([
  ['B1', 'L01', 's a t'],
  ['B1', 'L07', 'b f l u o g'],
  ['B2', 'L01', 'ai j oa b f l'],
])('%s says at home after %s: %s', (track, lesson, sounds) => {
  expect(homeWeekSounds(track, lesson).join(' ')).toBe(sounds);
});

test('the parts of every home pack fill its minutes', () => {
  for (const { minutes, base, upper } of Object.values(HOME_PACKS)) {
    for (const segments of [base, upper]) {
      expect(segments.reduce((sum, segment) => sum + segment.minutes, 0)).toBe(minutes);
    }
  }
});

test('a tip speaks of the child by name, or of your child', () => {
  const tip = parentTipById(0)!;
  expect(personaliseTip(tip, '  Ada ').en).toContain('Ask Ada to read');
  // `$&` has a special meaning in a replacement string of `String.replace`, so this name shows
  // that names are inserted literally.
  expect(personaliseTip(tip, '$&').en).toContain('Ask $& to read');
  expect(personaliseTip(tip, ' ').en).toContain('Ask your child to read');
  expect(personaliseTip(tip, ' ').ig).toContain('Gwa nwa gị ka');
  expect(parentTipById(6)).toBeNull();
});

test('a child practises what an adult decided last', () => {
  // A plan without a decision date lacks the `decided_at` key altogether.
  const plan = (id: string, decision: string, decided_at?: string) => ({
    id,
    student_id: 'ada',
    decision,
    created_at: '2026-01-10T09:00:00Z',
    ...(decided_at && { decided_at }),
  });
  const approved = plan('1', 'APPROVED', '2026-01-11T09:00:00Z');
  const changed = plan('2', 'OVERRIDDEN', '2026-01-12T09:00:00Z');
  const waiting = plan('3', 'PENDING_REVIEW');
  // The override was decided a day after the approval, so it wins; the pending plan is passed over
  // wherever it stands.
  expect(latestApprovedPlan([approved, changed, waiting], 'ada')).toBe(changed);
  expect(latestApprovedPlan([approved, waiting], 'ada')).toBe(approved);
  expect(latestApprovedPlan([waiting], 'ada')).toBeNull();
  expect(latestApprovedPlan([approved], 'obi')).toBeNull();
});

import { expect, test } from 'vitest';
import { aPlacementRun } from '../../testing/assessment/placement-runs.ts';
import { aChild, aClub } from '../../testing/club/club.ts';
import { deviceWith, merge } from '../../testing/sync/stored-club.ts';
import { buildBundle } from '../sync/bundles.ts';
import { giveResult, putAssessment } from './child-assessments.ts';

/* A phone knows a child's level from the children's list, without the assessments behind it. */

const PLACED_ELSEWHERE = aChild({
  current_level: 'L2',
  current_group: 'UGO_A2',
  active_flags: ['FLAG_ROTE_MEMORIZER'],
  last_form_used: 'FORM_B',
  last_assessed_at: '2026-01-10T09:00:00.000Z',
});

test('a sheet of a child who did not agree changes nothing for the child', async () => {
  const phone = await deviceWith({ students: [PLACED_ELSEWHERE] });
  const refused = aPlacementRun('L1', { status: 'ABORTED_NO_ASSENT', computed_result: null });
  await giveResult(await phone.assessments.put(refused), phone);
  expect(await phone.students.get('child-1')).toEqual(PLACED_ELSEWHERE);
});

test.each([
  ['2026-01-08', 'L2'],
  ['2026-01-15', 'L0'],
])('with a sheet of %s the level is %s, also after the next list', async (assessed_on, level) => {
  const laptop = await deviceWith({ students: [PLACED_ELSEWHERE] });
  const phone = await deviceWith({ students: [PLACED_ELSEWHERE] });
  const sheet = aPlacementRun('L0', { source: 'PAPER', assessed_on });
  expect((await giveResult(await phone.assessments.put(sheet), phone)).current_level).toBe(level);

  await laptop.students.put({ ...PLACED_ELSEWHERE, display_name: 'Adaeze' });
  await merge(phone, await buildBundle(aClub(), 'ROSTER', null, laptop));
  expect(await phone.students.get('child-1')).toMatchObject({
    display_name: 'Adaeze',
    current_level: level,
  });
});

test('after a big assessment the child still gets the other placement form next', async () => {
  const phone = await deviceWith({ students: [PLACED_ELSEWHERE] });
  const big = await phone.assessments.put(aPlacementRun('L3', { form_id: 'WAVE_A' }));
  expect(await giveResult(big, phone)).toMatchObject({
    current_level: 'L3',
    last_form_used: 'FORM_B',
  });
});

test('a laptop that is switched off as the result is stored goes on with the new level', async () => {
  const laptop = await deviceWith({ students: [aChild()] });
  const run = await putAssessment(aPlacementRun('L3'), laptop);
  const child = await laptop.students.get('child-1');
  expect(child).toMatchObject({
    current_level: 'L3',
    current_group: 'ODUM_B',
    last_assessed_at: run.completed_at,
  });
  // Alike on every device, so the list from another one is not outweighed.
  expect(child!.updated_at).toBe(aChild().updated_at);
});

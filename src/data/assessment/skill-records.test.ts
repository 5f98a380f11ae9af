import { expect, test } from 'vitest';
import { aPlanOf, aSkillCheck } from '../../testing/assessment/skill-checks.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { loadChildSkillRecords, loadPlansAboutSounds } from './skill-records.ts';

test('only the child’s own records of the club are loaded', async () => {
  const { store } = await memoryStore();
  const link = { cohort_id: 'club-1', week_number: 2, issued_at: '2026-01-17T10:00:00.000Z' };
  await store.diagnostics.putMany([
    aSkillCheck({ id: 'hers' }),
    aSkillCheck({ id: 'his', student_id: 'child-2' }),
    aSkillCheck({ id: 'elsewhere', cohort_id: 'club-2' }),
  ]);
  await store.homeLinks.put({ ...link, id: 'link-1', student_id: 'child-1', ref: 'C01' });

  const records = await loadChildSkillRecords(store, 'club-1', 'child-1');
  expect(records.diagnostics.map(({ id }) => id)).toEqual(['hers']);
  expect(records.home_links.map(({ ref }) => ref)).toEqual(['C01']);
  expect(records.next_step_plans).toEqual([]);
});

test('a plan from a check of blending alone leaves the sounds of the one before to the warm-up', async () => {
  const { store } = await memoryStore();
  const sounds = aSkillCheck({ id: 'sounds', parts: { subtest2_sounds: { wrong: [3, 4, 5] } } });
  const blending = aSkillCheck({ id: 'blending', parts: { subtest3_blend: {} } });
  await store.diagnostics.putMany([sounds, blending]);
  const decided = { decision: 'APPROVED', decided_at: '2026-01-17T12:00:00.000Z' } as const;
  const plans = [sounds, blending].map(check => aPlanOf(check, { id: check.id, ...decided }));
  expect(plans[1]).toMatchObject({ primary_focus_skill: 'on_track' });
  await store.nextStepPlans.putMany(plans);

  const ids = (await loadPlansAboutSounds('club-1', store, '2026-01-24')).map(({ id }) => id);
  expect(ids).toEqual(['sounds']);

  // Found right since, and nobody has decided on anything new.
  const known = { id: 'known', assessed_on: '2026-01-24', week_number: 3 };
  await store.diagnostics.put(aSkillCheck({ ...known, parts: { subtest2_sounds: {} } }));
  const soundsOn = async (date: string) => {
    const [plan] = await loadPlansAboutSounds('club-1', store, date);
    return plan?.targeted_items.phonemes_to_flash;
  };
  expect(await soundsOn('2026-01-31')).toBeUndefined();
});

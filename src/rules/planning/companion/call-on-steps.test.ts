import { expect, test } from 'vitest';
import { callOnSteps, openingStep } from './call-on-steps.ts';

const week = {
  taught: ['BLEND_CVC', 'CODA_T', 'PHONEME_n', 'TRICKY_THE'],
  reviewed: ['PHONEME_s', 'PHONEME_n'],
};
const steps = callOnSteps(week, { reteach: ['PHONEME_t', 'PHONEME_s'], earlier: [...'satip'] });

test('each skill is offered in one step only, earlier sounds from the latest back', () => {
  const offered = steps
    .filter(({ step }) => step !== 'STORY')
    .map(({ step, skills }) => `${step}: ${skills.map(({ skill_id }) => skill_id).join(' ')}`);
  expect(offered).toEqual([
    'WARMUP: PHONEME_s PHONEME_t',
    'SOUNDS: PHONEME_n',
    'BLEND: BLEND_CVC CODA_T',
    'TRICKY: TRICKY_THE',
    'EARLIER: PHONEME_p PHONEME_i PHONEME_a',
  ]);
});

test('the panel opens on the step of the running block when the week has that step', () => {
  const scenes = ['MOVEMENT_BREAK', 'MOD_STORY_ALL', 'CLOSING', null] as const;
  expect(scenes.map(scene => openingStep(steps, scene).step)).toEqual([
    'SOUNDS',
    'STORY',
    'WARMUP',
    'WARMUP',
  ]);
  const withoutLesson = callOnSteps(null, { reteach: [], earlier: [] });
  expect(openingStep(withoutLesson, 'MOD_WARMUP').step).toBe('STORY');
});

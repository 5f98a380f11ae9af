/*
 * Takes a mascot through a series of renders and checks, by the browser's own list of animations,
 * whether the last one sets it moving, by which cue, and that its box keeps its size.
 */
import { render } from 'preact';
import { expect, it } from 'vitest';
import { mount } from '../../testing/mount.tsx';
import { Mascot, type MascotProps } from './Mascot.tsx';

type Change = Omit<MascotProps, 'id'>;

// A row holds the title, the mascot, the props of each render in turn, the cue after the last
// render, and how many animations must then run.
it.each<[string, MascotProps['id'], Change[], string, number]>([
  ['is still at first', 'MASCOT_DEZ', [{ state: 'CELEBRATE' }], 'state', 0],
  ['is still when nothing changes', 'MASCOT_DEZ', [{}, { state: 'IDLE' }], 'state', 0],
  ['hops with three stars', 'MASCOT_ENYI', [{}, { state: 'CELEBRATE' }], 'state', 4],
  ['moves for a new pose', 'MASCOT_DEZ', [{}, { pose: 'listen_ear' }], 'pose', 1],
  [
    'follows the state when both change',
    'MASCOT_DEZ',
    [{}, { state: 'SPEAK', pose: 'think_chin' }],
    'state',
    1,
  ],
  [
    'bobs twice running',
    'MASCOT_DEZ',
    [{}, { state: 'SPEAK' }, { state: 'SPEAK', pose: 'tongue_th' }],
    'pose',
    1,
  ],
  ['ignores a pose that it lacks', 'MASCOT_UGO', [{}, { pose: 'tongue_th' }], 'state', 0],
])('a mascot %s', (_, id, changes, cue, motions) => {
  const host = mount(null);
  for (const change of changes) {
    // Motions of the step before are ended first, so that the last render has to start its own:
    // the second bob must play although SPEAK has just moved the mascot.
    for (const motion of host.getAnimations({ subtree: true })) motion.finish();
    render(<Mascot id={id} {...change} />, host);
  }
  const mascot = host.querySelector<HTMLElement>('[data-mascot]')!;
  expect(mascot.dataset.cue).toBe(cue);
  expect(mascot.dataset.pose).toBe(id === 'MASCOT_DEZ' ? changes.at(-1)!.pose : undefined);
  expect(mascot.classList.contains('armed')).toBe(motions > 0);
  expect(host.getAnimations({ subtree: true })).toHaveLength(motions);
  expect([mascot.offsetWidth, mascot.offsetHeight]).toEqual([160, 160]);
});

import type { CueTiming } from '../../../rules/media/sound-stories/cue-timing.ts';

// biome-ignore format: one cue a line.
export default {
  id: 's',
  length: 30,
  cues: [
    { name: 'intro', kind: 'say', at: 0.5, dur: 1.912, text: 'Ada is taking mangoes to Grandma.' },
    { name: 'h1', kind: 'sfx', at: 5, dur: 1.2 },
    { name: 'what', kind: 'say', at: 6.5, dur: 1.08, text: 'What is that sound?' },
    { name: 'g1', kind: 'say', at: 8.2, dur: 0.97, text: 'Is it the grass?' },
    { name: 'no1', kind: 'say', at: 9.9, dur: 0.298, text: 'No.' },
    { name: 'h2', kind: 'sfx', at: 10.5, dur: 0.9 },
    { name: 'g2', kind: 'say', at: 11.7, dur: 1.061, text: 'Is it the mangoes?' },
    { name: 'no2', kind: 'say', at: 13.5, dur: 0.298, text: 'No.' },
    { name: 'h3', kind: 'sfx', at: 14.1, dur: 1.2 },
    { name: 'tyre', kind: 'say', at: 15.6, dur: 1.159, text: 'It is the back tyre!' },
    { name: 'air', kind: 'say', at: 17.6, dur: 0.919, text: 'The air goes' },
    { name: 's1', kind: 'sound', at: 18.8, dur: 1.5, sound: 's' },
    { name: 'pumpsay', kind: 'say', at: 21, dur: 1.701, text: 'Pump, pump, pump!' },
    { name: 'k1', kind: 'sfx', at: 21.3, dur: 0.22 },
    { name: 'k2', kind: 'sfx', at: 21.8, dur: 0.22 },
    { name: 'k3', kind: 'sfx', at: 22.3, dur: 0.22 },
    { name: 'k4', kind: 'sfx', at: 23, dur: 0.22 },
    { name: 'k5', kind: 'sfx', at: 23.5, dur: 0.22 },
    { name: 'k6', kind: 'sfx', at: 24, dur: 0.22 },
    { name: 'full', kind: 'say', at: 24.6, dur: 1.35, text: 'Now the tyre is full!' },
    { name: 'thanks', kind: 'say', at: 27.5, dur: 1.174, text: 'Thank you, Ada!' },
  ],
} satisfies CueTiming;

import type { CueTiming } from '../../../rules/media/sound-stories/cue-timing.ts';

// biome-ignore format: one cue a line.
export default {
  id: 'a',
  length: 28.6,
  cues: [
    { name: 'intro', kind: 'say', at: 0.5, dur: 2.321, text: 'Ada is sweeping the yard.' },
    { name: 'look', kind: 'say', at: 4.3, dur: 2.746, text: 'Look! A big mango in the tree!' },
    { name: 'j1', kind: 'sfx', at: 6.6, dur: 0.5 },
    { name: 'high1', kind: 'say', at: 7.7, dur: 0.591, text: 'Too high!' },
    { name: 'j2', kind: 'sfx', at: 9.3, dur: 0.5 },
    { name: 'high2', kind: 'say', at: 10.4, dur: 1.019, text: 'Still too high!' },
    { name: 'idea', kind: 'say', at: 11.9, dur: 2.697, text: 'Ada has an idea. She takes the broom.' },
    { name: 'p1', kind: 'sfx', at: 14.8, dur: 0.06 },
    { name: 'p2', kind: 'sfx', at: 15.6, dur: 0.06 },
    { name: 'p3', kind: 'sfx', at: 16.4, dur: 0.06 },
    { name: 'fall', kind: 'sfx', at: 17.9, dur: 0.6 },
    { name: 'thud', kind: 'sfx', at: 18.55, dur: 0.22 },
    { name: 'a1', kind: 'sound', at: 18.75, dur: 0.146, sound: 'a' },
    { name: 'what', kind: 'say', at: 20.3, dur: 3.676, text: 'What a surprise! Ada opens her hands, and says' },
    { name: 'a1b', kind: 'sound', at: 24.2, dur: 0.146, sound: 'a' },
    { name: 'laugh', kind: 'say', at: 25.3, dur: 3.192, text: 'Ha, ha! It is only the mango!' },
  ],
} satisfies CueTiming;

import type { CueTiming } from '../../../rules/media/sound-stories/cue-timing.ts';

// biome-ignore format: one cue a line.
export default {
  id: 't',
  length: 29.4,
  cues: [
    { name: 'intro', kind: 'say', at: 0.5, dur: 3.701, text: 'Mama is making stew. She needs four tomatoes.' },
    { name: 'how', kind: 'say', at: 4.4, dur: 1.939, text: 'Titi taps the table to count.' },
    { name: 't1', kind: 'sound', at: 7.2, dur: 0.09, sound: 't' },
    { name: 'k1', kind: 'sfx', at: 7.2, dur: 0.06 },
    { name: 't2', kind: 'sound', at: 8, dur: 0.09, sound: 't' },
    { name: 'k2', kind: 'sfx', at: 8, dur: 0.06 },
    { name: 't3', kind: 'sound', at: 8.8, dur: 0.09, sound: 't' },
    { name: 'k3', kind: 'sfx', at: 8.8, dur: 0.06 },
    { name: 'three', kind: 'say', at: 9.9, dur: 0.588, text: 'Only three!' },
    { name: 'run', kind: 'say', at: 11.4, dur: 1.542, text: 'Titi runs to the garden.' },
    { name: 'g1', kind: 'sound', at: 15.6, dur: 0.09, sound: 't' },
    { name: 'kg1', kind: 'sfx', at: 15.6, dur: 0.06 },
    { name: 'g2', kind: 'sound', at: 16.4, dur: 0.09, sound: 't' },
    { name: 'kg2', kind: 'sfx', at: 16.4, dur: 0.06 },
    { name: 'ripe', kind: 'say', at: 17.3, dur: 0.988, text: 'It sounds ripe!' },
    { name: 'pick', kind: 'say', at: 19.2, dur: 1.741, text: 'Titi picks it and runs home.' },
    { name: 'f1', kind: 'sound', at: 23.4, dur: 0.09, sound: 't' },
    { name: 'kf1', kind: 'sfx', at: 23.4, dur: 0.06 },
    { name: 'f2', kind: 'sound', at: 24.1, dur: 0.09, sound: 't' },
    { name: 'kf2', kind: 'sfx', at: 24.1, dur: 0.06 },
    { name: 'f3', kind: 'sound', at: 24.8, dur: 0.09, sound: 't' },
    { name: 'kf3', kind: 'sfx', at: 24.8, dur: 0.06 },
    { name: 'f4', kind: 'sound', at: 25.5, dur: 0.09, sound: 't' },
    { name: 'kf4', kind: 'sfx', at: 25.5, dur: 0.06 },
    { name: 'four', kind: 'say', at: 26.6, dur: 2.663, text: 'Four! Thank you, Titi.' },
  ],
} satisfies CueTiming;

import type { CueTiming } from '../../../rules/media/sound-stories/cue-timing.ts';

// biome-ignore format: one cue a line.
export default {
  id: 'c_k',
  length: 27.5,
  cues: [
    { name: 'intro', kind: 'say', at: 0.5, dur: 1.52, text: 'A cake for Grandma!' },
    { name: 'soft', kind: 'say', at: 4, dur: 1.04, text: 'Ada knocks softly.' },
    { name: 's1', kind: 'sfx', at: 5.8, dur: 0.16 },
    { name: 's2', kind: 'sfx', at: 6.4, dur: 0.16 },
    { name: 'none', kind: 'say', at: 7.3, dur: 0.753, text: 'No answer.' },
    { name: 'cat', kind: 'say', at: 8.9, dur: 1.605, text: 'Here comes the cat.' },
    { name: 'mew', kind: 'say', at: 11, dur: 0.342, text: 'Mew!' },
    { name: 'far', kind: 'say', at: 12.2, dur: 3.017, text: 'Grandma is in the kitchen. She cannot hear.' },
    { name: 'fist', kind: 'say', at: 15.4, dur: 2.345, text: 'Ada makes a big fist.' },
    { name: 'n1', kind: 'sfx', at: 18.1, dur: 0.16 },
    { name: 'k1', kind: 'sound', at: 18.15, dur: 0.097, sound: 'c_k' },
    { name: 'n2', kind: 'sfx', at: 18.9, dur: 0.16 },
    { name: 'k2', kind: 'sound', at: 18.95, dur: 0.097, sound: 'c_k' },
    { name: 'n3', kind: 'sfx', at: 19.7, dur: 0.16 },
    { name: 'k3', kind: 'sound', at: 19.75, dur: 0.097, sound: 'c_k' },
    { name: 'open', kind: 'say', at: 21.1, dur: 1.433, text: 'The door opens!' },
    { name: 'hello', kind: 'say', at: 23.2, dur: 3.136, text: 'Hello, Ada! What a lovely cake!' },
  ],
} satisfies CueTiming;

import type { CueTiming } from '../../../rules/media/sound-stories/cue-timing.ts';

// biome-ignore format: one cue a line.
export default {
  id: 'g',
  length: 30.4,
  cues: [
    { name: 'intro', kind: 'say', at: 0.5, dur: 1.958, text: 'Ada and Grandma go walking.' },
    { name: 'look', kind: 'say', at: 3.2, dur: 3.11, text: 'Look! A little green frog on a log!' },
    { name: 'run', kind: 'say', at: 6.5, dur: 3.284, text: 'Ada runs to it. Hello, frog! Hello!' },
    { name: 'jump', kind: 'sfx', at: 9.9, dur: 0.5 },
    { name: 'splash', kind: 'sfx', at: 10.4, dur: 0.6 },
    { name: 'gone', kind: 'say', at: 11.2, dur: 2.122, text: 'Oh no! The frog is gone.' },
    { name: 'wait', kind: 'say', at: 13.5, dur: 3, text: 'Grandma says, sit still and wait.' },
    { name: 'back', kind: 'say', at: 16.8, dur: 2.144, text: 'Look! The frog comes back.' },
    { name: 'f1', kind: 'sound', at: 19.4, dur: 0.102, sound: 'g' },
    { name: 'f2', kind: 'sound', at: 20.1, dur: 0.102, sound: 'g' },
    { name: 'throat', kind: 'say', at: 21, dur: 1.468, text: 'See its throat puff!' },
    { name: 'try', kind: 'say', at: 22.9, dur: 2.03, text: 'Ada feels her throat, and says' },
    { name: 'a1', kind: 'sound', at: 25.1, dur: 0.102, sound: 'g' },
    { name: 'f3', kind: 'sound', at: 26.2, dur: 0.102, sound: 'g' },
    { name: 'good', kind: 'say', at: 27.1, dur: 2.754, text: 'Well done, Ada! Now you are friends.' },
  ],
} satisfies CueTiming;

import type { CueTiming } from '../../../rules/media/sound-stories/cue-timing.ts';

// biome-ignore format: one cue a line.
export default {
  id: 'f',
  length: 28.3,
  cues: [
    { name: 'intro', kind: 'say', at: 0.5, dur: 3.676, text: 'The sun is strong. Grandma is too hot.' },
    { name: 'help', kind: 'say', at: 4.4, dur: 3.217, text: 'Chika will help. She goes for the fan.' },
    { name: 'gone', kind: 'say', at: 8, dur: 1.28, text: 'No fan here!' },
    { name: 'idea', kind: 'say', at: 10, dur: 1.701, text: 'Look! A big leaf!' },
    { name: 'pick', kind: 'sfx', at: 12.7, dur: 0.08 },
    { name: 'fanit', kind: 'say', at: 13.4, dur: 3.004, text: 'Chika fans Grandma. The air goes' },
    { name: 'f1', kind: 'sound', at: 16.6, dur: 0.089, sound: 'f' },
    { name: 'fine', kind: 'say', at: 17.6, dur: 2.047, text: 'Now Grandma feels fine.' },
    { name: 'you', kind: 'say', at: 19.8, dur: 3.678, text: 'Now Chika is hot! She fans her face, and says' },
    { name: 'f1b', kind: 'sound', at: 23.7, dur: 0.089, sound: 'f' },
    { name: 'end', kind: 'say', at: 24.9, dur: 3.151, text: 'Grandma is cool, and Chika is cool too!' },
  ],
} satisfies CueTiming;

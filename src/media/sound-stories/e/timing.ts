import type { CueTiming } from '../../../rules/media/sound-stories/cue-timing.ts';

// biome-ignore format: one cue a line.
export default {
  id: 'e',
  length: 27.4,
  cues: [
    { name: 'intro', kind: 'say', at: 0.5, dur: 1.685, text: 'Chika has a new hat.' },
    { name: 'wind', kind: 'sfx', at: 2.6, dur: 1.2 },
    { name: 'blow', kind: 'say', at: 3, dur: 1.854, text: 'The wind blows it away!' },
    { name: 'look', kind: 'say', at: 5, dur: 1.383, text: 'Where is it?' },
    { name: 'notree', kind: 'say', at: 7, dur: 1.192, text: 'Not by the tree.' },
    { name: 'obi', kind: 'say', at: 9, dur: 1.819, text: 'Obi comes to help.' },
    { name: 'bush', kind: 'say', at: 11.8, dur: 1.47, text: 'They try the bushes.' },
    { name: 'sees', kind: 'say', at: 14.2, dur: 3.956, text: 'The hat is moving! Obi lifts his eyebrows, and says' },
    { name: 'e1', kind: 'sound', at: 18.4, dur: 0.115, sound: 'e' },
    { name: 'hen', kind: 'say', at: 19.8, dur: 1.734, text: 'It is a hen!' },
    { name: 'hop', kind: 'sfx', at: 22.2, dur: 0.5 },
    { name: 'give', kind: 'say', at: 22.8, dur: 1.618, text: 'Here is your hat.' },
    { name: 'thanks', kind: 'say', at: 25, dur: 1.106, text: 'Thank you, Obi!' },
  ],
} satisfies CueTiming;

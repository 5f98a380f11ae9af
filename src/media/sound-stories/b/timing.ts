import type { CueTiming } from '../../../rules/media/sound-stories/cue-timing.ts';

// biome-ignore format: one cue a line.
export default {
  id: 'b',
  length: 29.6,
  cues: [
    { name: 'intro', kind: 'say', at: 0.5, dur: 2.027, text: 'Chidi is in the garden.' },
    { name: 'buds', kind: 'say', at: 3.9, dur: 3.617, text: 'Three little buds are shut tight, like his fists.' },
    { name: 'now', kind: 'say', at: 7.7, dur: 2.384, text: 'Open, buds! Open now!' },
    { name: 'wait', kind: 'say', at: 10.3, dur: 3.087, text: 'Be patient, Chidi. Wait for the sun.' },
    { name: 'sunup', kind: 'say', at: 13.6, dur: 1.185, text: 'Here it comes!' },
    { name: 'b1', kind: 'sound', at: 15.6, dur: 0.092, sound: 'b' },
    { name: 'b2', kind: 'sound', at: 16.3, dur: 0.092, sound: 'b' },
    { name: 'b3', kind: 'sound', at: 17, dur: 0.092, sound: 'b' },
    { name: 'open', kind: 'say', at: 17.8, dur: 2.915, text: 'One, two, three! The buds are open!' },
    { name: 'what', kind: 'say', at: 20.9, dur: 2.924, text: 'Chidi pops his lips open, and says' },
    { name: 'b1b', kind: 'sound', at: 24.2, dur: 0.092, sound: 'b' },
    { name: 'end', kind: 'say', at: 25.3, dur: 4.062, text: 'Hooray! Now the garden is full of flowers!' },
  ],
} satisfies CueTiming;

import type { CueTiming } from '../../../rules/media/sound-stories/cue-timing.ts';

// biome-ignore format: one cue a line.
export default {
  id: 'd',
  length: 25.6,
  cues: [
    { name: 'intro', kind: 'say', at: 0.5, dur: 1.327, text: 'Time for school, Chika!' },
    { name: 'q1', kind: 'say', at: 2.7, dur: 1.744, text: 'Do you have your book?' },
    { name: 'd1', kind: 'sound', at: 4.6, dur: 0.099, sound: 'd' },
    { name: 'q2', kind: 'say', at: 5.6, dur: 0.585, text: 'Your pen?' },
    { name: 'oh', kind: 'say', at: 7, dur: 2.243, text: 'Oh no! The pen is missing!' },
    { name: 'look', kind: 'say', at: 9.4, dur: 2.639, text: 'Chika looks and looks. Where is it?' },
    { name: 'chidi', kind: 'say', at: 12.3, dur: 3.272, text: 'Little Chidi has it! He gives it back.' },
    { name: 'thanks', kind: 'say', at: 15.7, dur: 1.232, text: 'Thank you, Chidi!' },
    { name: 'q2b', kind: 'say', at: 17.3, dur: 0.585, text: 'Your pen?' },
    { name: 'd2', kind: 'sound', at: 18.5, dur: 0.099, sound: 'd' },
    { name: 'q3', kind: 'say', at: 19.4, dur: 0.566, text: 'Your bag?' },
    { name: 'd3', kind: 'sound', at: 20.6, dur: 0.099, sound: 'd' },
    { name: 'go', kind: 'say', at: 21.6, dur: 3.365, text: 'Chika is ready. Off she goes to school!' },
  ],
} satisfies CueTiming;

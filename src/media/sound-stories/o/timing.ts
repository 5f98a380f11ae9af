import type { CueTiming } from '../../../rules/media/sound-stories/cue-timing.ts';

// biome-ignore format: one cue a line.
export default {
  id: 'o',
  length: 29.4,
  cues: [
    { name: 'intro', kind: 'say', at: 0.5, dur: 2.04, text: 'Titi and Mama go to the market.' },
    { name: 'look', kind: 'say', at: 3, dur: 3.01, text: 'Look! A big pile of oranges on the table.' },
    { name: 'tip', kind: 'say', at: 6.2, dur: 2.529, text: 'Oh no! The basket tips over!' },
    { name: 'd1', kind: 'sfx', at: 7.9, dur: 0.06 },
    { name: 'd2', kind: 'sfx', at: 8.15, dur: 0.06 },
    { name: 'd3', kind: 'sfx', at: 8.4, dur: 0.06 },
    { name: 'roll', kind: 'say', at: 8.9, dur: 2.126, text: 'The oranges roll, roll, roll.' },
    { name: 'help', kind: 'say', at: 11.3, dur: 3.924, text: 'Titi helps. She picks them up, one by one.' },
    { name: 'p1', kind: 'sfx', at: 13.6, dur: 0.08 },
    { name: 'p2', kind: 'sfx', at: 14.5, dur: 0.08 },
    { name: 'p3', kind: 'sfx', at: 15.4, dur: 0.08 },
    { name: 'under', kind: 'say', at: 16.2, dur: 1.716, text: 'One orange is under the table.' },
    { name: 'got', kind: 'say', at: 19.5, dur: 0.658, text: 'Got it!' },
    { name: 'thanks', kind: 'say', at: 21, dur: 1.275, text: 'Thank you, Titi!' },
    { name: 'gift', kind: 'say', at: 22.6, dur: 2.474, text: 'Here is the biggest, roundest orange.' },
    { name: 'o1', kind: 'sound', at: 25.5, dur: 0.097, sound: 'o' },
    { name: 'round', kind: 'say', at: 26.8, dur: 1.974, text: 'Round hands, round mouth!' },
  ],
} satisfies CueTiming;

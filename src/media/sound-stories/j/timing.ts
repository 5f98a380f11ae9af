import type { CueTiming } from '../../../rules/media/sound-stories/cue-timing.ts';

// biome-ignore format: one cue a line.
export default {
  id: 'j',
  length: 29.8,
  cues: [
    { name: 'intro', kind: 'say', at: 0.5, dur: 2.992, text: 'Ada and Titi are turning the rope.' },
    { name: 'shy', kind: 'say', at: 4.3, dur: 3.284, text: 'Chidi wants to jump, but he is shy.' },
    { name: 'come', kind: 'say', at: 7.8, dur: 4.04, text: 'Ada calls: come, Chidi! Come and jump with us!' },
    { name: 'hit', kind: 'sfx', at: 12.2, dur: 0.06 },
    { name: 'oops', kind: 'say', at: 12.8, dur: 2.661, text: 'Oops! Chidi jumps too late.' },
    { name: 'watch', kind: 'say', at: 15.6, dur: 4.195, text: 'Titi says: watch the rope come down. Then jump, and say' },
    { name: 'sj1', kind: 'sound', at: 20.2, dur: 0.12, sound: 'j' },
    { name: 'sj2', kind: 'sound', at: 21, dur: 0.12, sound: 'j' },
    { name: 'sj3', kind: 'sound', at: 21.8, dur: 0.12, sound: 'j' },
    { name: 'sj4', kind: 'sound', at: 22.6, dur: 0.12, sound: 'j' },
    { name: 'yes', kind: 'say', at: 23.6, dur: 3.117, text: 'Yes! Now Chidi can jump the rope!' },
    { name: 'thanks', kind: 'say', at: 26.9, dur: 2.355, text: 'Thank you for helping, Titi!' },
  ],
} satisfies CueTiming;

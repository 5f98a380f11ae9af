import type { CueTiming } from '../../../rules/media/sound-stories/cue-timing.ts';

// biome-ignore format: one cue a line.
export default {
  id: 'h',
  length: 25.6,
  cues: [
    { name: 'intro', kind: 'say', at: 0.5, dur: 2.813, text: 'Grandma is going to read a story.' },
    { name: 'dirty', kind: 'say', at: 4, dur: 3.371, text: 'But she cannot see. Her glasses are dirty!' },
    { name: 'rub', kind: 'say', at: 7.6, dur: 1.637, text: 'She rubs and rubs.' },
    { name: 'still', kind: 'say', at: 9.9, dur: 0.87, text: 'Still dirty!' },
    { name: 'idea', kind: 'say', at: 11.3, dur: 3.398, text: 'Ada has an idea. Breathe on them, Grandma!' },
    { name: 'h1', kind: 'sound', at: 14.9, dur: 0.047, sound: 'h' },
    { name: 'h2', kind: 'sound', at: 15.7, dur: 0.047, sound: 'h' },
    { name: 'wipe', kind: 'say', at: 16.9, dur: 3.046, text: 'Wipe, wipe, wipe. Now they are clean!' },
    { name: 'read', kind: 'say', at: 20.2, dur: 2.518, text: 'Now Grandma can read the story.' },
    { name: 'thanks', kind: 'say', at: 22.9, dur: 1.692, text: 'Thank you, Ada!' },
  ],
} satisfies CueTiming;

import type { CueTiming } from '../../../rules/media/sound-stories/cue-timing.ts';

// biome-ignore format: one cue a line.
export default {
  id: 'i',
  length: 29.8,
  cues: [
    { name: 'intro', kind: 'say', at: 0.5, dur: 1.996, text: 'Chika goes to the market.' },
    { name: 'need', kind: 'say', at: 3.9, dur: 1.56, text: 'She needs one fish.' },
    { name: 'noisy', kind: 'say', at: 6, dur: 1.485, text: 'It is so noisy!' },
    { name: 'call1', kind: 'say', at: 8.6, dur: 1.507, text: 'One fish, please!' },
    { name: 'call2', kind: 'say', at: 10.6, dur: 1.507, text: 'One fish, please!' },
    { name: 'hear', kind: 'say', at: 12.6, dur: 2.635, text: 'The seller does not hear her.' },
    { name: 'idea', kind: 'say', at: 15.4, dur: 1.272, text: 'Chika has an idea.' },
    { name: 'finger', kind: 'say', at: 17.2, dur: 3.2, text: 'She holds up one finger, and says' },
    { name: 'i1', kind: 'sound', at: 20.6, dur: 0.067, sound: 'i' },
    { name: 'sees', kind: 'say', at: 21.8, dur: 3.682, text: 'Now the seller sees her. One fish for Chika!' },
    { name: 'i1b', kind: 'sound', at: 26, dur: 0.067, sound: 'i' },
    { name: 'thanks', kind: 'say', at: 27, dur: 2.259, text: 'Thank you for the fish!' },
  ],
} satisfies CueTiming;

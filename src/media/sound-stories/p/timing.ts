import type { CueTiming } from '../../../rules/media/sound-stories/cue-timing.ts';

// biome-ignore format: one cue a line.
export default {
  id: 'p',
  length: 30.3,
  cues: [
    { name: 'intro', kind: 'say', at: 0.5, dur: 2.093, text: 'Mama is cooking beans for lunch.' },
    { name: 'tell', kind: 'say', at: 3.5, dur: 2.335, text: 'Obi, call me when the lid jumps!' },
    { name: 'wait', kind: 'say', at: 7.2, dur: 1.887, text: 'Obi waits, and waits.' },
    { name: 'still', kind: 'say', at: 9.4, dur: 1.415, text: 'The lid does not move.' },
    { name: 'small', kind: 'say', at: 11.6, dur: 2.13, text: 'Oh! The fire is too small.' },
    { name: 'wood', kind: 'say', at: 13.9, dur: 1.238, text: 'Obi brings more wood.' },
    { name: 'flare', kind: 'sfx', at: 17, dur: 0.6 },
    { name: 'p1', kind: 'sound', at: 18.2, dur: 0.095, sound: 'p' },
    { name: 'p2', kind: 'sound', at: 18.9, dur: 0.095, sound: 'p' },
    { name: 'p3', kind: 'sound', at: 19.6, dur: 0.095, sound: 'p' },
    { name: 'hand', kind: 'say', at: 20.5, dur: 3.388, text: 'Obi puts his hand in front of his lips, and says' },
    { name: 'p4', kind: 'sound', at: 24, dur: 0.095, sound: 'p' },
    { name: 'feel', kind: 'say', at: 24.9, dur: 2.318, text: 'A small puff, just like the pot!' },
    { name: 'ready', kind: 'say', at: 27.35, dur: 2.488, text: 'Mama! The beans are ready!' },
  ],
} satisfies CueTiming;

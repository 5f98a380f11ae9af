import type { CueTiming } from '../../../rules/media/sound-stories/cue-timing.ts';

// biome-ignore format: one cue a line.
export default {
  id: 'u',
  length: 30.2,
  cues: [
    { name: 'intro', kind: 'say', at: 0.5, dur: 1.887, text: 'Obi runs and plays in the sun.' },
    { name: 'thirsty', kind: 'say', at: 3.3, dur: 2.728, text: 'He is thirsty. Where is his cup?' },
    { name: 'table', kind: 'say', at: 6.4, dur: 2.388, text: 'Is it on the table? No.' },
    { name: 'hut', kind: 'say', at: 8.9, dur: 2.239, text: 'Is it in the hut? No.' },
    { name: 'tree', kind: 'say', at: 11.3, dur: 2.283, text: 'Is it by the tree? No.' },
    { name: 'ask', kind: 'say', at: 13.7, dur: 2.697, text: 'Mama asks, Obi, where is your cup?' },
    { name: 'u1', kind: 'sound', at: 16.6, dur: 0.145, sound: 'u' },
    { name: 'know', kind: 'say', at: 17.8, dur: 2.921, text: 'He does not know. He shrugs and says' },
    { name: 'u1b', kind: 'sound', at: 20.9, dur: 0.145, sound: 'u' },
    { name: 'look', kind: 'say', at: 22.1, dur: 3.677, text: 'Mama smiles. Look! Under the table!' },
    { name: 'got', kind: 'sfx', at: 25.3, dur: 0.08 },
    { name: 'drink', kind: 'say', at: 26, dur: 3.486, text: 'Obi drinks. Then his cup goes on the table.' },
  ],
} satisfies CueTiming;

import type { CueTiming } from '../../../rules/media/sound-stories/cue-timing.ts';

// biome-ignore format: one cue a line.
export default {
  id: 'l',
  length: 28.5,
  cues: [
    { name: 'intro', kind: 'say', at: 0.5, dur: 3.205, text: 'It is night. Titi cannot find her hen.' },
    { name: 'light', kind: 'say', at: 4.2, dur: 1.387, text: 'Grandma lights the lamp.' },
    { name: 'low', kind: 'say', at: 6.8, dur: 3.001, text: 'Titi holds it low, and looks around.' },
    { name: 'pot', kind: 'say', at: 10, dur: 1.166, text: 'Only a pot!' },
    { name: 'idea', kind: 'say', at: 11.8, dur: 2.802, text: 'Grandma says: lift it slowly, and say' },
    { name: 'l1', kind: 'sound', at: 14.9, dur: 0.101, sound: 'l' },
    { name: 'see', kind: 'say', at: 17, dur: 2.8, text: 'Look! The hen is up in the tree!' },
    { name: 'what', kind: 'say', at: 20, dur: 2.695, text: 'Titi lifts the lamp again, and says' },
    { name: 'l1b', kind: 'sound', at: 23, dur: 0.101, sound: 'l' },
    { name: 'home', kind: 'say', at: 24.4, dur: 3.382, text: 'Down flies the hen. Now they can go home.' },
  ],
} satisfies CueTiming;

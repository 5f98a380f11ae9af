import type { CueTiming } from '../../../rules/media/sound-stories/cue-timing.ts';

// biome-ignore format: one cue a line.
export default {
  id: 'm',
  length: 30,
  cues: [
    { name: 'intro', kind: 'say', at: 0.5, dur: 3.397, text: 'Mama is cooking, and the baby is crying.' },
    { name: 'help', kind: 'say', at: 4.1, dur: 1.232, text: 'Titi comes to help.' },
    { name: 'shake', kind: 'say', at: 5.8, dur: 1.057, text: 'She shakes a rattle.' },
    { name: 'k1', kind: 'sfx', at: 7.4, dur: 0.02 },
    { name: 'k2', kind: 'sfx', at: 7.75, dur: 0.02 },
    { name: 'k3', kind: 'sfx', at: 8.1, dur: 0.02 },
    { name: 'still', kind: 'say', at: 8.7, dur: 0.817, text: 'Still crying!' },
    { name: 'loud', kind: 'say', at: 10.1, dur: 3.276, text: 'Titi sings a loud song. The baby cries more!' },
    { name: 'mama', kind: 'say', at: 13.6, dur: 3.461, text: 'Mama says: not so loud, Titi. Hum softly.' },
    { name: 'touch', kind: 'say', at: 17.3, dur: 3.672, text: 'Titi closes her lips, touches them, and hums' },
    { name: 'm1', kind: 'sound', at: 21.2, dur: 0.362, sound: 'm' },
    { name: 'calm', kind: 'say', at: 22.8, dur: 2.916, text: 'The baby hears the hum, and stops crying.' },
    { name: 'sleep', kind: 'say', at: 25.9, dur: 4.013, text: 'Now the baby is asleep. Well done, Titi!' },
  ],
} satisfies CueTiming;

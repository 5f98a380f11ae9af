import type { CueTiming } from '../../../rules/media/sound-stories/cue-timing.ts';

// biome-ignore format: one cue a line.
export default {
  id: 'n',
  length: 28.2,
  cues: [
    { name: 'intro', kind: 'say', at: 0.5, dur: 3.308, text: 'It is evening. Baby Nedu will not sleep.' },
    { name: 'sing', kind: 'say', at: 4, dur: 1.358, text: 'Ada sings a big song.' },
    { name: 'la', kind: 'say', at: 5.9, dur: 1.283, text: 'La, la, la!' },
    { name: 'loud', kind: 'say', at: 7.6, dur: 2.603, text: 'Too loud! Nedu kicks and wiggles.' },
    { name: 'rattle', kind: 'say', at: 10.4, dur: 1.243, text: 'Ada shakes a rattle.' },
    { name: 'k1', kind: 'sfx', at: 11.9, dur: 0.02 },
    { name: 'k2', kind: 'sfx', at: 12.25, dur: 0.02 },
    { name: 'k3', kind: 'sfx', at: 12.6, dur: 0.02 },
    { name: 'awake', kind: 'say', at: 13.3, dur: 1.417, text: 'Nedu is still awake.' },
    { name: 'gm', kind: 'say', at: 15.2, dur: 3.188, text: 'Grandma says: touch your nose, and hum softly.' },
    { name: 'hum', kind: 'say', at: 18.6, dur: 2.994, text: 'Ada touches the side of her nose, and hums' },
    { name: 'n1', kind: 'sound', at: 21.8, dur: 0.104, sound: 'n' },
    { name: 'eyes', kind: 'say', at: 22.9, dur: 1.581, text: 'Nedu closes his eyes.' },
    { name: 'n1b', kind: 'sound', at: 24.7, dur: 0.104, sound: 'n' },
    { name: 'night', kind: 'say', at: 25.7, dur: 1.339, text: 'Good night, Nedu!' },
  ],
} satisfies CueTiming;

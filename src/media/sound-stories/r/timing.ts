import type { CueTiming } from '../../../rules/media/sound-stories/cue-timing.ts';

// biome-ignore format: one cue a line.
export default {
  id: 'r',
  length: 28,
  cues: [
    { name: 'intro', kind: 'say', at: 0.5, dur: 3.288, text: 'Chidi has an old tyre. He wants to roll it.' },
    { name: 'push1', kind: 'say', at: 4, dur: 1.178, text: 'He gives it a push.' },
    { name: 'thud1', kind: 'sfx', at: 6.6, dur: 0.22 },
    { name: 'fall1', kind: 'say', at: 7, dur: 2.038, text: 'Oh no! It falls down.' },
    { name: 'again', kind: 'say', at: 9.2, dur: 0.88, text: 'He tries again.' },
    { name: 'thud2', kind: 'sfx', at: 11.2, dur: 0.22 },
    { name: 'fall2', kind: 'say', at: 11.6, dur: 0.782, text: 'Down again!' },
    { name: 'papa', kind: 'say', at: 13.1, dur: 3.951, text: 'Papa says, roll your hands round and round, like a wheel.' },
    { name: 'r1', kind: 'sound', at: 17.6, dur: 0.103, sound: 'r' },
    { name: 'go', kind: 'say', at: 19.4, dur: 2.927, text: 'Now push! The tyre rolls down the road.' },
    { name: 'r2', kind: 'sound', at: 22.5, dur: 0.103, sound: 'r' },
    { name: 'run', kind: 'say', at: 23.4, dur: 4.094, text: 'Round and round! Run, Chidi, run!' },
  ],
} satisfies CueTiming;

import type { CueTiming } from '../../../rules/media/sound-stories/cue-timing.ts';

// biome-ignore format: one cue a line.
export default {
  id: 'or',
  length: 28.6,
  cues: [
    { name: 'intro', kind: 'say', at: 0.5, dur: 1.837, text: 'Chika and Grandma wait for Papa.' },
    { name: 'farm', kind: 'say', at: 2.8, dur: 3.261, text: 'Papa is at the farm. He is getting corn.' },
    { name: 'k1', kind: 'sfx', at: 6.6, dur: 0.16 },
    { name: 'k2', kind: 'sfx', at: 6.95, dur: 0.16 },
    { name: 'look1', kind: 'say', at: 7.7, dur: 3.022, text: 'Knock, knock! Grandma looks at the window.' },
    { name: 'none1', kind: 'say', at: 10.9, dur: 0.769, text: 'No one there!' },
    { name: 'k3', kind: 'sfx', at: 12.4, dur: 0.16 },
    { name: 'k4', kind: 'sfx', at: 12.75, dur: 0.16 },
    { name: 'look2', kind: 'say', at: 13.5, dur: 2.798, text: 'Grandma looks up. No one there!' },
    { name: 'k5', kind: 'sfx', at: 16.8, dur: 0.16 },
    { name: 'k6', kind: 'sfx', at: 17.15, dur: 0.16 },
    { name: 'point', kind: 'say', at: 17.9, dur: 2.424, text: 'Chika points to the door, and says' },
    { name: 'or1', kind: 'sound', at: 20.6, dur: 0.115, sound: 'or' },
    { name: 'papa', kind: 'say', at: 22.4, dur: 2.173, text: 'It is Papa, with lots of corn!' },
    { name: 'share', kind: 'say', at: 24.9, dur: 3.392, text: 'Thank you, Chika. Corn for everyone!' },
  ],
} satisfies CueTiming;

import type { CueTiming } from '../../../rules/media/sound-stories/cue-timing.ts';

// biome-ignore format: one cue a line.
export default {
  id: 'oa',
  length: 30,
  cues: [
    { name: 'intro', kind: 'say', at: 0.5, dur: 2.278, text: 'Obi and Papa take a little goat to Grandma.' },
    { name: 'across', kind: 'say', at: 4.3, dur: 3.783, text: 'Grandma lives across the river. They go by boat.' },
    { name: 'fast', kind: 'say', at: 8.4, dur: 2.993, text: 'Obi rows fast. Splash, splash!' },
    { name: 'sp1', kind: 'sfx', at: 9.9, dur: 0.5 },
    { name: 'sp2', kind: 'sfx', at: 10.7, dur: 0.5 },
    { name: 'round', kind: 'say', at: 11.6, dur: 2.993, text: 'Oh no! The boat goes round and round.' },
    { name: 'papa', kind: 'say', at: 14.8, dur: 3.59, text: 'Papa says, Slowly, Obi. Both arms together.' },
    { name: 'oa1', kind: 'sound', at: 18.6, dur: 0.127, sound: 'oa' },
    { name: 'along', kind: 'say', at: 19.9, dur: 2.606, text: 'The boat glides along, nice and slow.' },
    { name: 'oa1b', kind: 'sound', at: 23, dur: 0.127, sound: 'oa' },
    { name: 'there', kind: 'say', at: 24.2, dur: 3.003, text: 'There is Grandma! Hello, little goat!' },
    { name: 'thanks', kind: 'say', at: 27.4, dur: 2.212, text: 'Grandma says, Thank you, Obi!' },
  ],
} satisfies CueTiming;

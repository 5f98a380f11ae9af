import type { CueTiming } from '../../../rules/media/sound-stories/cue-timing.ts';

// biome-ignore format: one cue a line.
export default {
  id: 'ai',
  length: 29,
  cues: [
    { name: 'intro', kind: 'say', at: 0.5, dur: 1.978, text: 'Ada is waiting for Grandma.' },
    { name: 'far', kind: 'say', at: 3.4, dur: 3.409, text: 'Look! There is Grandma, far, far away.' },
    { name: 'fast', kind: 'say', at: 7, dur: 3.484, text: 'Ada waves fast. But Grandma does not see.' },
    { name: 'call', kind: 'say', at: 10.6, dur: 3.391, text: 'Ada calls. But Grandma does not hear.' },
    { name: 'mama', kind: 'say', at: 14.2, dur: 3.481, text: 'Mama says, wave big and slow, and say' },
    { name: 'ai1', kind: 'sound', at: 17.9, dur: 0.146, sound: 'ai' },
    { name: 'sees', kind: 'say', at: 20.2, dur: 3.396, text: 'Grandma sees her! They both wave, and say' },
    { name: 'ai1b', kind: 'sound', at: 23.8, dur: 0.146, sound: 'ai' },
    { name: 'hello', kind: 'say', at: 25.4, dur: 3.266, text: 'Hello, Ada! Hello, Grandma!' },
  ],
} satisfies CueTiming;

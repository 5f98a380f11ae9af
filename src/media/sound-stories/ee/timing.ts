import type { CueTiming } from '../../../rules/media/sound-stories/cue-timing.ts';

// biome-ignore format: one cue a line.
export default {
  id: 'ee',
  length: 28.2,
  cues: [
    { name: 'intro', kind: 'say', at: 0.5, dur: 3.721, text: 'It is morning. Ada is brushing her teeth.' },
    { name: 'scrub', kind: 'sfx', at: 4.4, dur: 2 },
    { name: 'show', kind: 'say', at: 6.6, dur: 2.421, text: 'Mama says, show me your teeth.' },
    { name: 'tiny', kind: 'say', at: 9.7, dur: 1.61, text: 'What a tiny smile!' },
    { name: 'cantsee', kind: 'say', at: 11.9, dur: 2.143, text: 'Mama cannot see any teeth.' },
    { name: 'again', kind: 'say', at: 14.5, dur: 2.184, text: 'Ada brushes them again.' },
    { name: 'scrub2', kind: 'sfx', at: 17, dur: 1.6 },
    { name: 'wide', kind: 'say', at: 18.8, dur: 3.208, text: 'Now she smiles a big, wide smile, and says' },
    { name: 'ee1', kind: 'sound', at: 22.2, dur: 0.136, sound: 'ee' },
    { name: 'clean', kind: 'say', at: 23.5, dur: 2.74, text: 'What clean teeth! They both say' },
    { name: 'ee1b', kind: 'sound', at: 26.4, dur: 0.136, sound: 'ee' },
  ],
} satisfies CueTiming;

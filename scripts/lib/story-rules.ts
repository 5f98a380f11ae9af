// What `fingerprint-stories.mjs` needs of the application. Here the compiler sees when it moves.
export { storyFingerprint } from '../../src/rules/stories/pack/story-fingerprint.ts';
export { validateStoryPack } from '../../src/rules/stories/pack/validate-story-pack.ts';

import type { CueTiming } from '../../rules/media/sound-stories/cue-timing.ts';
import type { Kit } from '../stage/kit.ts';

/** What `<sound>/scene.ts` exports. */
export interface SceneModule {
  readonly STYLE: 'soft';
  /** Adds the story's sections, back to back from 0 to the length of its cue timing. */
  storyScene(kit: Kit): void;
}

export interface Story {
  readonly timing: CueTiming;
  readonly scene: SceneModule;
}

// A folder named after its sound is all it takes. Each story loads by itself, when it is first shown.
const SCENES = import.meta.glob<SceneModule>('./*/scene.ts');
const TIMINGS = import.meta.glob<CueTiming>('./*/timing.ts', { import: 'default' });

export async function loadStory(sound: string): Promise<Story> {
  const [scene, timing] = await Promise.all([
    SCENES[`./${sound}/scene.ts`]?.(),
    TIMINGS[`./${sound}/timing.ts`]?.(),
  ]);
  if (!scene || !timing) throw new Error(`no story for ${sound}`);
  return { timing, scene };
}

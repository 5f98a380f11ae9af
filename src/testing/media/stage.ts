import { LETTER_STROKES } from '../../content/media/letter-strokes.ts';
import { buildPicture } from '../../media/stage/build-picture.ts';
import type { Draw, Kit } from '../../media/stage/kit.ts';
import { el, H, W } from '../../media/stage/stage.ts';
import type { Timeline } from '../../media/stage/timeline.ts';
import type { MusicBed, SceneCue } from '../../rules/media/sound-stories/full-clip.ts';

/** What `<sound>/full-clip.ts` exports. */
export interface FullClipModule {
  readonly STORY_END: number;
  readonly LENGTH: number;
  readonly CUES: readonly SceneCue[];
  readonly BEDS: readonly MusicBed[];
  readonly SHEET: readonly number[];
  scene(kit: Kit): void;
}

/** By sound. Only checks load them: the application plays the stories alone. */
export const FULL_CLIPS = new Map(
  Object.entries(import.meta.glob<FullClipModule>('../../media/sound-stories/*/full-clip.ts')).map(
    ([file, load]) => [file.split('/').at(-2)!, load],
  ),
);

export function newStage(parent: Element): SVGSVGElement {
  return el(parent, 'svg', { viewBox: `0 0 ${W} ${H}`, width: W, height: H });
}

/** No full clip is recorded, so a cue without a length of its own lasts as long as it takes to say. */
export function fullClipTimeline({ LENGTH, CUES }: FullClipModule): Timeline {
  const cues = CUES.map(([name, at, options]) => {
    const words = 'say' in options ? options.say.split(' ').length : 1;
    return { name, at, dur: options.dur ?? words / 3 };
  });
  return { length: LENGTH, cues };
}

export function buildFullClip(root: SVGSVGElement, clip: FullClipModule): Promise<Draw> {
  return buildPicture(root, {
    timeline: fullClipTimeline(clip),
    style: 'soft',
    strokes: LETTER_STROKES,
    build: clip.scene,
  });
}

/** What can be seen of a drawing, as text: without hidden parts, attributes in one order. */
export function seenOf(node: Element): string {
  if (node.getAttribute('display') === 'none') return '';
  const attributes = [...node.attributes].map(({ name, value }) => `${name}="${value}"`).sort();
  const inside =
    node.children.length > 0 ? [...node.children].map(seenOf).join('') : node.textContent;
  return `<${node.tagName} ${attributes.join(' ')}>${inside}</>\n`;
}

/*
 * Builds only the story part of a sound story, handing its timing, style and scene to buildPicture
 * with the letter strokes.
 */
import { LETTER_STROKES } from '../../content/media/letter-strokes.ts';
import { buildPicture } from '../stage/build-picture.ts';
import type { Draw } from '../stage/kit.ts';
import type { Story } from './registry.ts';

export function buildStory(root: SVGSVGElement, { timing, scene }: Story): Promise<Draw> {
  return buildPicture(root, {
    timeline: timing,
    style: scene.STYLE,
    strokes: LETTER_STROKES,
    build: scene.storyScene,
  });
}

import { palette } from '../../rules/media/palette.ts';
import type { LetterStroke } from '../../rules/media/writing/stroke-path.ts';
import { picturesLoadedBy } from './cards/image-loads.ts';
import { setStrokes } from './cards/letter-card.ts';
import { type Draw, type Kit, makeKit } from './kit.ts';
import { setPalette, setStyle } from './stage.ts';
import { setTimeline, type Timeline } from './timeline.ts';

export interface PictureSource {
  timeline: Timeline;
  style: string;
  /** Only letter cards need them. */
  strokes?: readonly LetterStroke[];
  /** A picture that is no longer wanted fails before it touches the stage. */
  signal?: AbortSignal;
  build: (kit: Kit) => void;
}

/** Builds an animated picture into an `<svg>` of the page, and gives what draws it at any time. */
export async function buildPicture(root: SVGSVGElement, source: PictureSource): Promise<Draw> {
  const { timeline, style, strokes = [], signal, build } = source;
  // Cards measure their letters while they are built. Without the font they still work.
  await document.fonts.load('700 100px Andika').catch(() => {});
  signal?.throwIfAborted();

  // No waiting from here to the end of the build: the window's other pictures share these settings.
  setPalette(palette);
  setTimeline(timeline);
  setStrokes(strokes);
  setStyle(style);
  root.setAttribute('font-family', 'Andika, sans-serif');
  root.setAttribute('font-weight', '700');
  const kit = makeKit(root, timeline.length);
  await picturesLoadedBy(() => build(kit));

  return t => {
    // A picture that was built since has brought its own.
    setTimeline(timeline);
    kit.render(Math.min(t, timeline.length - 0.001));
  };
}

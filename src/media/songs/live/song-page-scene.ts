import {
  litWord,
  type PageLayout,
  pageLayout,
  type SongPage,
  wordParts,
} from '../../../rules/media/songs/song-page.ts';
import type { SoundSong } from '../../../rules/media/songs/sound-songs.ts';
import type { Draw, Kit } from '../../stage/kit.ts';
import { rect } from '../../stage/shapes.ts';
import { el, text, UI, W } from '../../stage/stage.ts';
import { drawSongPicture, type SongPicture } from './song-picture.ts';

const PICTURE_TOP = 18;
/** The band of the stage that the frame shows. */
const BAND = { top: 90, height: 550 };
const HIGHLIGHT = '#FFE08A';

/** A song's one section: its picture in a frame, and its words lit one by one. */
export function songPageScene(
  kit: Kit,
  song: SoundSong,
  page: SongPage,
  picture: SongPicture,
  lowestShown: number,
) {
  const layout = pageLayout(page.lines.length);
  kit.section(song.id, [0, page.length + 1], { bg: '#FFFFFF' }, group => {
    const move = drawSongPicture(frame(group, layout.pictureHeight), song, picture);
    // A card that is cut off above the words saves the layout that measuring them costs.
    if (lowestShown <= PICTURE_TOP + layout.pictureHeight) return move;
    const light = lyrics(group, page, layout, song.vowel ? UI.vowel : UI.consonant);
    return t => {
      move(t);
      light(t);
    };
  });
}

/** Gives the group to draw the picture into, in the units of the whole stage. */
function frame(parent: Element, height: number): SVGGElement {
  const width = Math.round((height * W) / BAND.height);
  const x = (W - width) / 2;
  const viewBox = `0 ${BAND.top} ${W} ${BAND.height}`;
  const viewport = el(parent, 'svg', { x, y: PICTURE_TOP, width, height, viewBox });
  rect(parent, [x, PICTURE_TOP, width, height, 6], 'none', {
    stroke: UI.cardEdge,
    'stroke-width': 5,
  });
  return el(viewport, 'g');
}

function lyrics(parent: Element, page: SongPage, layout: PageLayout, markColour: string): Draw {
  const { fontSize, firstBaseline, lineSpacing } = layout;
  const highlight = el(parent, 'g', { 'data-part': 'highlight' });
  // Without hinting a word is as wide on a projector as in the small card where it was measured.
  const sheet = el(parent, 'g', { 'data-part': 'words', 'text-rendering': 'geometricPrecision' });
  const written = page.lines.map((line, row) =>
    line.map(([word, at]) => {
      const y = firstBaseline + row * lineSpacing;
      const node = text(sheet, '', { y, 'font-size': fontSize, 'text-anchor': 'start' });
      for (const part of wordParts(word))
        el(node, 'tspan', { fill: part.isMarked ? markColour : UI.text }).textContent = part.text;
      return { node, at, y };
    }),
  );
  // All are measured before any is moved: a move in between would cost a layout for each word.
  const measured = written.map(line =>
    line.map(word => ({ ...word, width: word.node.getComputedTextLength() })),
  );
  const gap = 0.3 * fontSize;
  const words = measured.flatMap(line => {
    let next = (W - line.reduce((sum, { width }) => sum + width + gap, -gap)) / 2;
    return line.map(word => {
      const x = next;
      next += word.width + gap;
      word.node.setAttribute('x', String(x));
      return { ...word, x };
    });
  });

  let shown: (typeof words)[number] | undefined;
  return t => {
    const lit = litWord(words, t);
    if (lit === shown) return;
    shown = lit;
    highlight.replaceChildren();
    if (!lit) return;
    const top = lit.y - 0.86 * fontSize;
    rect(highlight, [lit.x - 7, top, lit.width + 14, 1.18 * fontSize, 12], HIGHLIGHT);
  };
}

import { ART_INK, artFigure } from '../clip-art/clip-art.ts';
import type { ArtFigureName } from '../clip-art/figures.ts';

/** A word that children know in both languages, with its picture as SVG text. */
export interface PictureWord {
  readonly en: string;
  readonly igbo: string;
  readonly picture: string;
}

export const PICTURE_WORDS: readonly PictureWord[] = [
  pictureWord('water', 'mmiri', 1.5),
  pictureWord('fish', 'azụ', 3.6),
  pictureWord('house', 'ụlọ', 1.7),
  pictureWord('sun', 'anyanwụ', 3),
  pictureWord('tree', 'osisi', 2.2),
  pictureWord('goat', 'ewu', 3.4),
  pictureWord('hen', 'ọkụkọ', 3.6),
  pictureWord('dog', 'nkịta', 3),
  pictureWord('book', 'akwụkwọ', 3.4),
  pictureWord('pot', 'ite', 3),
  pictureWord('moon', 'ọnwa', 3.6),
  pictureWord('egg', 'akwa', 6),
  pictureWord('drum', 'ịgba', 3.6),
  pictureWord('chair', 'oche', 2.6),
  pictureWord('cup', 'iko', 5),
  pictureWord('corn', 'ọka', 2.4),
];

function pictureWord(en: ArtFigureName, igbo: string, scale: number): PictureWord {
  return { en, igbo, picture: pictureWordSvg(en, scale) };
}

/** One figure alone in a square, big enough to be named from the back of the room. */
export function pictureWordSvg(figure: ArtFigureName, scale = 3): string {
  return (
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 200">' +
    `<g fill="none" stroke="${ART_INK}" stroke-width="3" stroke-linecap="round" stroke-linejoin="round">` +
    `${artFigure(figure, 100, 100, scale)}</g></svg>`
  );
}

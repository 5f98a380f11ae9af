import { BACKGROUNDS } from './kit/places/places.ts';
import { actorsOf, layersOf, type Scenes } from './kit/scene.ts';
import { type Layers, svgPage } from './kit/svg.ts';

const LINE_FOLDER = 'src/content/pictures/pictures';
const COLOUR_FOLDER = 'src/content/pictures/pictures-color';
const BOOK_FOLDER = 'public/book-art';

/** Everything in these folders is made here, and none of it is committed. */
export const PICTURE_FOLDERS = [LINE_FOLDER, COLOUR_FOLDER, BOOK_FOLDER];

/** A page of a little book or of a weekly lesson's story: they share the places, and load alike. */
const BOOK_PAGE = /^(s[abc]-f[12]-l\d\d(?=-p[13-7]$)|(?:intro|g\dw\d)(?=-p[1-5]$))-(p\d)$/;

const bothTones = (layers: Layers) => ({
  color: svgPage('color', layers),
  line: svgPage('line', layers),
});

/** The files that one lesson's scenes make: their texts, by path from the project's folder. */
export function sceneFiles(scenes: Scenes): Map<string, string> {
  const files = new Map<string, string>();
  const books = new Map<string, Record<string, unknown>>();
  for (const [id, scene] of Object.entries(scenes)) {
    const [, book, page] = BOOK_PAGE.exec(id) ?? [];
    if (book && page) {
      if (!(scene.place in BACKGROUNDS))
        throw new Error(`${id}: books have no background "${scene.place}"`);
      books.set(book, {
        ...books.get(book),
        [page]: { bg: scene.place, ...bothTones(actorsOf(scene)) },
      });
    } else if (/^ph-[\w-]+$/.test(id)) {
      const { color, line } = bothTones(layersOf(scene));
      files.set(`${COLOUR_FOLDER}/${id}.svg`, color).set(`${LINE_FOLDER}/${id}.svg`, line);
    } else throw new Error(`${id} names neither a lesson picture nor a page of a book`);
  }
  for (const [book, pages] of books)
    files.set(`${BOOK_FOLDER}/${book}.json`, JSON.stringify(pages));
  return files;
}

export function backgroundFiles(): Map<string, string> {
  const backgrounds = Object.entries(BACKGROUNDS).map(([name, draw]) => [
    name,
    bothTones({ back: draw() }),
  ]);
  return new Map([
    [`${BOOK_FOLDER}/backgrounds.json`, JSON.stringify(Object.fromEntries(backgrounds))],
  ]);
}

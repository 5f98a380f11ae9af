/*
 * Checks the drawn pictures against the lesson data in both directions: what a lesson names must
 * be drawn, and what its scene module draws must be named. All the files are made in memory while
 * this module loads, so a scene that sceneFiles refuses stops every test here, not just its own.
 * The tests then look texts up by path and pass them to the shared checks for size, numbers and
 * paint.
 */
import { describe, expect, test } from 'vitest';
import { LESSON_RECORDS } from '../src/content/lessons/lesson-records.ts';
import { SEASON_PACKS } from '../src/content/seasons/registry.ts';
import { SCENES as CATALOGUE } from './catalogue.ts';
import { layersOf, type Scenes } from './kit/scene.ts';
import { svgPage } from './kit/svg.ts';
import { backgroundFiles, sceneFiles } from './picture-files.ts';

/**
 * Eager gives the modules themselves, not loaders. The keys are these relative paths, which the
 * lesson list below has to spell in the same way.
 */
const MODULES = import.meta.glob<{ SCENES?: Scenes }>(
  ['./scenes/**/*.ts', '!./scenes/storybooks/**'],
  { eager: true },
);
const FILES = new Map(Object.values(MODULES).flatMap(({ SCENES = {} }) => [...sceneFiles(SCENES)]));
const BACKGROUNDS: Record<string, Tones> = JSON.parse(
  backgroundFiles().get('public/book-art/backgrounds.json')!,
);

interface Tones {
  color: string;
  line: string;
}

type Pages = Record<string, Tones & { bg: string }>;

/**
 * A picture that was never made arrives as undefined and fails the first match, which is what lets
 * the later lines assert that the text exists.
 */
function expectWellDrawn(name: string, { color, line }: Partial<Tones>): void {
  for (const svg of [color, line]) {
    expect(svg, name).toMatch(/^<svg [^>]*width='960' height='720' viewBox='160 0 960 720'>/);
    expect(svg!.match(/NaN|undefined|Infinity/g), name).toBeNull();
  }
  // The line tone may hold only black, white and none. Opacity is collected too, so a value such
  // as 0.5 fails as a grey would.
  const paints = [...line!.matchAll(/(?:fill|stroke|opacity)='([^']*)'/g)].map(
    ([, paint]) => paint!,
  );
  expect(
    paints.filter(paint => !['#000', '#fff', 'none'].includes(paint)),
    `${name} in line`,
  ).toEqual([]);
}

function expectBookPages(book: string, pages: Pages): void {
  for (const [key, page] of Object.entries(pages)) {
    expect(Object.keys(BACKGROUNDS)).toContain(page.bg);
    expectWellDrawn(`${book}-${key}`, page);
  }
}

/**
 * Repeated names count once, and no match at all gives an empty list, since a Set made from null
 * is empty.
 */
const foundIn = (content: unknown, pattern: RegExp) => [
  ...new Set(JSON.stringify(content).match(pattern)),
];

const LESSONS = SEASON_PACKS.flatMap(({ pack, lessons }) =>
  lessons.map(lesson => ({
    file: `./scenes/${pack.toLowerCase().replace('_', '-')}/lesson-${lesson.lesson_id.slice(1)}.ts`,
    pictures: foundIn(lesson, /(?<="placeholder_id":")[^"]+/g),
    books: foundIn(lesson, /s[abc]-f[12]-l\d\d(?=-p1")/g),
  })),
);

describe.each(LESSONS)('$file', ({ file, pictures, books }) => {
  test('every picture that the lesson names has both tones', () => {
    expect(pictures.length).toBeGreaterThanOrEqual(4);
    for (const id of pictures) {
      expectWellDrawn(id, {
        color: FILES.get(`src/content/pictures/pictures-color/${id}.svg`),
        line: FILES.get(`src/content/pictures/pictures/${id}.svg`),
      });
    }
  });

  test('both little books have their six pages, each on a known background', () => {
    expect(books).toHaveLength(2);
    for (const book of books) {
      // A missing book is read as an empty one, so it fails on the page list below, with its name.
      // There is no p2 in that list.
      const pages: Pages = JSON.parse(FILES.get(`public/book-art/${book}.json`) ?? '{}');
      expect(Object.keys(pages).sort(), book).toEqual(['p1', 'p3', 'p4', 'p5', 'p6', 'p7']);
      expectBookPages(book, pages);
    }
  });

  test('nothing is drawn that the lesson does not name', () => {
    // A page's id loses its last three characters to give its book: sa-f1-l01-p3 belongs to
    // sa-f1-l01.
    const ids = Object.keys(MODULES[file]!.SCENES ?? {});
    expect(ids.filter(id => !pictures.includes(id) && !books.includes(id.slice(0, -3)))).toEqual(
      [],
    );
  });
});

describe.each(LESSON_RECORDS)('the story of $unit', ({ unit, mini_story }) => {
  test('each panel has its page, on a known background', () => {
    const file = unit.toLowerCase();
    const pages: Pages = JSON.parse(FILES.get(`public/book-art/${file}.json`) ?? '{}');
    // The keys are not sorted here, so the scenes must also stand in the order of the panels.
    expect(Object.keys(pages).map(key => `${file}-${key}`)).toEqual(
      mini_story.panels.map(({ picture }) => picture),
    );
    expectBookPages(file, pages);
  });
});

test('the nineteen backgrounds have both tones', () => {
  const names =
    'day day-sun warm-high yard rain pond hut road river market sunset shop fog storm farm dusk ' +
    'back-yard under-tree river-rocks';
  expect(Object.keys(BACKGROUNDS)).toEqual(names.split(' '));
  for (const [name, tones] of Object.entries(BACKGROUNDS)) expectWellDrawn(name, tones);
});

test.each([
  ['word picture', MODULES['./scenes/words.ts']!.SCENES!],
  ['person, pose, face and animal of the kit', CATALOGUE],
])('every %s can be drawn', (_, scenes) => {
  for (const [name, scene] of Object.entries(scenes)) {
    expectWellDrawn(name, {
      color: svgPage('color', layersOf(scene)),
      line: svgPage('line', layersOf(scene)),
    });
  }
});

// The first id is a proper page with an unknown place; the second has a known place but p2 is no
// page, so each reaches a different refusal.
test.each([
  ['sa-f1-l01-p3', 'classroom', 'books have no background "classroom"'],
  ['sa-f1-l01-p2', 'day', 'names neither'],
] as const)('%s in the place %s is refused', (id, place, message) => {
  expect(() => sceneFiles({ [id]: { says: '', place, cast: [] } })).toThrow(message);
});

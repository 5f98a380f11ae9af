import { expect, test } from 'vitest';
import { licenceFromText } from './book-licence.ts';
import { detectPlatform, firstSecureAddress } from './book-source.ts';
import { chooseCredits, type FoundCredits, findCredits } from './credits.ts';
import { choosePublisher } from './publishers.ts';
import { readingLevelOf } from './reading-level.ts';

// A row names just the fields it is about; toMatchObject ignores the others, but compares the
// named lists in full. So an empty list means that nobody may be found there.
test.each<[string, Partial<FoundCredits>]>([
  [
    'Written by Ada Obi Illustrated by J. K. Eze',
    { authors: ['Ada Obi'], illustrators: ['J. K. Eze'] },
  ],
  ['written by Ada Obi, illustrated by Uche', { authors: [], illustrators: [] }],
  ['Author: Illustrator: Uche Eze', { authors: [], illustrators: ['Uche Eze'] }],
  ['Author: Ada ObiIllustrator: Uche', { authors: ['Ada Obi'] }],
  [
    'Illustrations - Sandra van Wyk and Anderson & others. The End',
    { illustrators: ['Sandra van Wyk', 'Anderson'] },
  ],
  ['Illustrations: drawn at a workshop', { illustrators: [] }],
  ['It is translated by Uche Eze . The © is his', { translators: ['Uche Eze'] }],
  ['author: Ada Obi.. illustrator: Uche.', { authors: ['Ada Obi'], illustrators: ['Uche'] }],
  ['Translated by Ngozi (2019). More', { translators: ['Ngozi (2019)'] }],
  [
    '© Text: Ada Obi Illustrations: Uche.',
    { illustrators: [], copyright: '© Text: Ada Obi Illustrations: Uche.' },
  ],
  [
    'Page 2: A cat, by Uche Eze © Book House , 2017. Some rights',
    { illustrators: ['Uche Eze'], copyright: '© Book House, 2017' },
  ],
  ['Author: Ada\nIllustrator: Uche\nBased on Goat, by Ada. © House', { illustrators: ['Uche'] }],
  ['© . Free. © House', { copyright: '© House' }],
  ['Published by Book House, Enugu', { publishedBy: 'Book House' }],
  ['Published by ISBN 978', { publishedBy: null }],
])('credits of %j', (text, found) => {
  expect(findCredits(text)).toMatchObject(found);
});

test('the metadata fills in for the pages, and "Created by" for a missing side', () => {
  // The metadata knows an author only, so any illustrator must come from the text.
  const creators = [{ name: 'Meta', role: 'author' }] as const;
  const chosen = (text: string) => chooseCredits({ creators }, findCredits(text));
  expect(chosen('Illustrator: Uche')).toMatchObject({
    authors: ['Meta'],
    illustrators: ['Uche'],
    createdBy: false,
  });
  // The metadata's author would leave the illustrator's side empty, so "Created by" replaces both
  // sides, and "Meta" is gone.
  expect(chosen('Created by Ada')).toMatchObject({
    authors: ['Ada'],
    illustrators: ['Ada'],
    createdBy: true,
  });
  // One side is enough for credits, and the other stays empty. A translator alone is not enough,
  // as the next check shows.
  expect(chosen('Author: Ada')).toMatchObject({ authors: ['Ada'], illustrators: [] });
  expect(chooseCredits({ creators: [] }, findCredits('Translator: Ada'))).toBeNull();
  expect(choosePublisher({ publishedBy: null }, ': pratham books')).toBe(
    'Pratham Books (StoryWeaver)',
  );
});

// The conditions of all mentions add up while the last gives the version, so by-nc 3.0 and then
// "cc-by 4" make CC BY-NC 4.0. A single ND mention refuses the whole book.
test.each([
  ['CC\u00adBY\u20114,0', 'CC BY 4.0'],
  ['CC BY 4.0, the pictures CC BY-SA 3.0', 'CC BY-SA 3.0'],
  ['Attribution-NonCommercial-ShareAlike 4.0', 'CC BY-NC-SA 4.0'],
  ['http://creativecommons.org/licenses/by-nc/3.0/ and cc-by 4', 'CC BY-NC 4.0'],
  ['CC BY 2.0', null],
  ['CC BY 4.0; one picture Attribution No Derivs 3.0', 'refused'],
  ['/licenses/by-nc-nd/4.0/', 'refused'],
])('the licence of %j is %s', (text, expected) => {
  const found = licenceFromText(text);
  // A refusal has no license field, so a word stands in for it and keeps it apart from null, which
  // means that no licence was found.
  expect(found.ok ? found.license : 'refused').toBe(expected);
});

test('the address of the licence is never the source', () => {
  const licence = 'Licensed under CC BY 4.0 (https://creativecommons.org/licenses/by/4.0/).';
  expect(firstSecureAddress(`${licence} More at https://bookdash.org/books/x.`)).toBe(
    'https://bookdash.org/books/x',
  );
  // Past the licence's address only a plain http one is left, and that does not count.
  expect(firstSecureAddress(`${licence} http://bookdash.org`)).toBeNull();
  expect(['https://www.BookDash.org/x', 'https://example.org'].map(detectPlatform)).toEqual([
    'BOOK_DASH',
    'CUSTOM',
  ]);
});

test('the publisher’s level counts before the words on a page', () => {
  // Averages may be fractions: 20 still gives level 2, but 20.5 gives 3.
  expect([0, 8, 20, 20.5, 70, 71].map(words => readingLevelOf('', words).reading_level)).toEqual([
    1, 1, 2, 3, 4, 5,
  ]);
  expect(readingLevelOf('This is a level 3 book.', 1)).toEqual({
    reading_level: 3,
    level_source: 'PUBLISHER',
  });
});

/*
 * Checks the way from the entries of an EPUB archive to a draft and on to a story pack, mostly
 * with small books built by `epubEntries`, whose parts a test can replace. The later tests call
 * the package reader, the page reader and the id builder directly with awkward input.
 */
import { expect, test } from 'vitest';
import { utf8Bytes } from '../../../base/bytes.ts';
import { type EpubParts, epubEntries, GOAT_PAGES } from '../../../testing/stories/book-files.ts';
import { DOT_PICTURE } from '../../../testing/stories/stories.ts';
import { ND_REFUSAL } from '../finding/book-licence.ts';
import { validateStoryPack } from '../pack/validate-story-pack.ts';
import { draftDetails, missingDetails, splitNames } from './book-details.ts';
import { convertedStoryId } from './book-titles.ts';
import { storyPackJson } from './converted-pack.ts';
import { epubDraft } from './epub-draft.ts';
import { readEpubPackage } from './epub-package.ts';
import { readEpubPage } from './epub-page.ts';

/**
 * 64 characters long; the first eight, "01234567", turn up in the expected story ids.
 */
const SHA = '0123456789abcdef'.repeat(4);

function draftOf(parts?: EpubParts, file = 'goat.epub') {
  const read = epubDraft(file, epubEntries(parts));
  // Throwing the refusal's own sentences makes a failing test say why the book was not read.
  if (!read.ok) throw new Error(read.errors.join());
  return read.draft;
}

test('a book becomes a valid pack of its story pages, with its credits', () => {
  // The title has an ending that must be cut off, and the rights line an entity that must be
  // decoded.
  const draft = draftOf({
    metadata: '<dc:title>The Goat (with audio)</dc:title><dc:rights>© Ada &amp; Obi</dc:rights>',
  });
  // The first picture is both cover and page picture, so it is kept once as "cover.webp". The
  // second has JPEG data behind a ".png" source, and the data decides: it becomes "p01.jpg".
  const images = new Map([
    ['book/a.png', DOT_PICTURE],
    ['book/b.png', 'data:image/jpeg;base64,AAAA'],
  ]);
  // The pictures are taken out because the validator gets the pack and the set of picture names
  // separately.
  const { images: pictures, ...pack } = JSON.parse(
    storyPackJson({ draft, fileSha256: SHA, images }, draftDetails(draft)),
  );
  // `storyPackJson` writes no `content_sha256`, so the test adds one before validating.
  expect(
    validateStoryPack({ ...pack, content_sha256: SHA }, new Set(Object.keys(pictures))).ok,
  ).toBe(true);
  expect(pack).toMatchObject({
    story_id: 'up-01234567-the-goat',
    source_platform: 'BOOK_DASH',
    cover_image: 'cover.webp',
    pages: [
      { image: 'cover.webp', text_en: 'The goat is hungry.' },
      { image: 'p01.jpg', text_en: 'It eats a hat.' },
    ],
    attribution_text:
      '"The Goat". Author: Ngozi Eze. Illustration: Emeka Obi. © Ada & Obi. Licensed under CC BY 4.0 ' +
      '(https://creativecommons.org/licenses/by/4.0/). Source: Book Dash, https://bookdash.org/books/goat. ' +
      'Adapted for Zembri Lumbrel: pictures converted to WebP and re-paged.',
  });
});

test('"Created by" is said only while the names are the book’s own', () => {
  const draft = draftOf({ pages: [...GOAT_PAGES, 'Created by Ada Obi<br>© House'] });
  const found = draftDetails(draft);
  expect(missingDetails(found)).toEqual(['license', 'sourceUrl']);
  // The spaces around the address must be gone from the attribution text.
  const details = { ...found, license: 'CC BY 3.0', sourceUrl: ' https://example.org/g ' } as const;
  // The empty map of images is enough here, as only the attribution text is looked at.
  const credit = (authors: string) =>
    JSON.parse(
      storyPackJson(
        { draft, fileSha256: SHA, images: new Map() },
        { ...details, authors: splitNames(authors) },
      ),
    ).attribution_text;
  // The typed name equals the one in the draft, so the joint credit stays.
  expect(credit('Ada Obi')).toMatch(
    /^"The Goat"\. Created by Ada Obi\. .* Source: https:\/\/example\.org\/g\. /,
  );
  // Other authors than the draft's end the joint credit, so author and illustrator are named
  // apart. "Anderson" must survive although it begins with "and".
  expect(credit('Ann AND Bob & Cy; Anderson')).toContain(
    'Author: Ann, Bob, Cy, Anderson. Illustration: Ada Obi.',
  );
});

test('each page gets its first picture that is no logo, and the first of them is the cover', () => {
  // The first page loses "1/4" because it is page 1, while the second keeps "1/2" because it is
  // page 2. The third page's first picture is not in the archive, so its image is null although
  // the next one exists. The fourth needs its dots resolved, its "%20" decoded and its "#x"
  // dropped.
  const pages = [
    '<p>Only words.</p><p>1/4</p>',
    '<img alt="Our Logo" src="../a.png"><img src="../100%.png?v=1">Two.<p>1/2</p>',
    '<img src="../gone.png"><img src="../b.png">Three.',
    '<img src="./../my%20pic.png#x">Four.',
  ];
  const files = { 'book/100%.png': utf8Bytes(''), 'book/my pic.png': utf8Bytes('') };
  // Without metadata the title comes from the file name, and the cover from the first page that
  // has a picture.
  expect(draftOf({ pages, files, metadata: '' }, 'the_big-day.EPUB')).toMatchObject({
    title: 'the big day',
    cover: 'book/100%.png',
    pages: [
      { image: null, text: 'Only words.' },
      { image: 'book/100%.png', text: 'Two.\n1/2' },
      { image: null, text: 'Three.' },
      { image: 'book/my pic.png', text: 'Four.' },
    ],
    notes: ['Some pages had more than one picture; the first one is kept.'],
  });
});

test('a ">" in the text of an attribute ends no tag', () => {
  // The second page has a stray apostrophe inside a tag and a quote that is not closed; neither
  // may swallow the words that follow.
  const pages = [
    `<img alt="a > b" src="../a.png"/><p title='5 > 3' class="x">Five hens.</p>`,
    `<img src="../b.png"/><p don't>It's "here".</p><p title="cut>Four "hens".</p>`,
  ];
  expect(draftOf({ pages }).pages).toEqual([
    { image: 'book/a.png', text: 'Five hens.' },
    { image: 'book/b.png', text: 'It\'s "here".\nFour "hens".' },
  ]);
});

// Each row changes one part of the sample book. The long page has about 250,000 characters, above
// the limit of 200,000, and the last row shows that a licence stated only in the package is enough
// for a refusal.
test.each<[EpubParts, string]>([
  [
    { files: { 'META-INF/container.xml': utf8Bytes('') } },
    'This EPUB file is damaged or not a book (no package file inside).',
  ],
  [{ pages: [] }, 'No pages were found in this EPUB file.'],
  [{ pages: ['<img src="../a.png">'] }, 'No story pages were found in this EPUB file.'],
  [{ pages: ['Word '.repeat(50_000)] }, 'This file is too long for a picture book.'],
  [{ pages: ['Words.'] }, 'This EPUB file has no pictures. Picture books need pictures.'],
  [{ metadata: '<dc:rights>CC BY-ND 4.0</dc:rights>' }, ND_REFUSAL],
])('a file that makes no story is refused (%#)', (parts, sentence) => {
  expect(epubDraft('a.epub', epubEntries(parts))).toEqual({ ok: false, errors: [sentence] });
});

test('the package names its people, its cover and its pages', () => {
  // Obi's role comes from the `meta` that refines "#b", Uche's from the tag itself, and the other
  // two from their element names. Of the spine, "2" is not linear, "c" is an image and "gone" is
  // not in the manifest, which leaves "1.html".
  const text = `<DC:Title>A <i>B</i></DC:Title><dc:publisher/><meta name="cover" content="c"/>
    <dc:creator id="a">Ada</dc:creator><dc:contributor id='b'>Obi</dc:contributor>
    <dc:creator opf:role="trl">Uche</dc:creator><dc:contributor>Eze</dc:contributor>
    <meta refines="#b" property="role">ill</meta>
    <item id="c" href="c.jpg" media-type="image/jpeg"/><item id="1" href="1.html"/><item id="2" href="2.html"/>
    <itemref idref="2" linear="no"/><itemref idref="c"/><itemref idref="1"/><itemref idref="gone"/>`;
  const { creators, ...rest } = readEpubPackage(text);
  expect(rest).toEqual({ title: 'A B', publisher: '', cover: 'c.jpg', spine: ['1.html'] });
  expect(creators.map(({ name, role }) => `${name} ${role}`)).toEqual([
    'Ada author',
    'Obi illustrator',
    'Uche translator',
    'Eze other',
  ]);
});

test('a page gives its lines without code, and marks stay with their words', () => {
  // The self-closed script must not swallow the text up to the next closing tag, and the "<"
  // inside the real script must not count as a tag. The escaped "<b>" is text and has to stay.
  const body = `<body><script src="x"/><style>p{}</style><!-- <img src="old.png"> -->
    <p>Like the\n<b><i>tiger</i></b>!<br/>&lt;b&gt;</p><script>if (a<b) go()</script></body>`;
  expect(readEpubPage(body)).toEqual({ lines: ['Like the tiger!', '<b>'], images: [] });
});

test('the story id is valid whatever the title', () => {
  // The second title leaves no slug, so "book" steps in. The third gives 12 + 51 characters, a
  // hyphen and "b", 65 in all; the cut at 64 leaves a hyphen at the end, which goes too.
  const ids = ['Ọkụkọ’s Day!', 'كتاب', `${'a'.repeat(51)} b`].map(title =>
    convertedStoryId(SHA, title),
  );
  expect(ids).toEqual([
    'up-01234567-okukos-day',
    'up-01234567-book',
    `up-01234567-${'a'.repeat(51)}`,
  ]);
});

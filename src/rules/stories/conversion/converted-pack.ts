/*
 * Turns a converted book and its confirmed details into the JSON text of a story pack.
 * `storyPackJson` names the pictures, derives the story id from the file's hash and the title,
 * builds the pack and adds the picture data. The pack and its `images` must share one map of
 * names, or pages would point at pictures that are not there.
 */
import { twoDigits } from '../../../base/figure-text.ts';
import { attributionText } from '../finding/attribution.ts';
import { isLicence, LICENCE_URLS } from '../pack/licences.ts';
import { STORY_PACK_FORMAT, type StoryPack } from '../pack/story-pack.ts';
import type { BookDetails } from './book-details.ts';
import type { BookDraft, ConvertedBook } from './book-draft.ts';
import { convertedStoryId } from './book-titles.ts';

/** A converted book has no teaching notes yet. */
const storyPackDefaults = {
  format: STORY_PACK_FORMAT,
  preview_stage: { duration_sec: 120, igbo_background_prompts: [], preteach_vocab: [] },
  view_stage: { duration_sec: 720, syntax_anchors: [] },
  review_stage: { duration_sec: 300, questions: [] },
  igbo_fields_status: 'MISSING',
  teaching_notes_status: 'DRAFT',
} as const;

/** The name in the pack of each source picture; one that serves twice is kept once. */
export function pictureNames({ cover, pages }: BookDraft): Map<string, string> {
  // The cover goes in first, so the map's size is 1 when the first other picture is named: cover a
  // with pages a, b gives "cover.webp" and "p01.webp".
  const names = new Map([[cover, 'cover.webp']]);
  for (const { image } of pages) {
    if (image === null || names.has(image)) continue;
    names.set(image, `p${twoDigits(names.size)}.webp`);
  }
  return names;
}

export function packPictureNames({ draft, images }: ConvertedBook): Map<string, string> {
  const names = pictureNames(draft);
  for (const [source, name] of names) {
    const isJpeg = images.get(source)?.startsWith('data:image/jpeg');
    // Giving a present key a new value adds no entry, so the loop over the same map still ends. A
    // source without data keeps its ".webp" name.
    if (isJpeg) names.set(source, name.replace('.webp', '.jpg'));
  }
  return names;
}

/** The text of a story pack file; no detail may be missing. */
export function storyPackJson(book: ConvertedBook, details: BookDetails): string {
  const names = packPictureNames(book);
  const storyId = convertedStoryId(book.fileSha256, details.title);
  // A picture without data becomes `undefined` here, and `JSON.stringify` then leaves its name out
  // of `images`.
  const images = [...names].map(([source, name]) => [name, book.images.get(source)]);
  const pack = buildStoryPack(book.draft, details, storyId, names);
  return JSON.stringify({ ...pack, images: Object.fromEntries(images) });
}

export function buildStoryPack(
  draft: BookDraft,
  details: BookDetails,
  storyId: string,
  names: ReadonlyMap<string, string>,
): Omit<StoryPack, 'content_sha256'> {
  const { license, platform } = details;
  // The details may still hold an empty licence. Past this line the type is narrowed, so
  // `LICENCE_URLS` can be indexed with it.
  if (!isLicence(license)) throw new RangeError('The book has no licence.');
  const confirmed = {
    title: tidy(details.title),
    authors: tidyNames(details.authors),
    illustrators: tidyNames(details.illustrators),
    sourceUrl: details.sourceUrl.trim(),
  };
  // The joint credit holds only while both lists still match the draft's after tidying. One
  // changed name, or another order, switches it off.
  const createdBy =
    draft.createdBy &&
    areSame(confirmed.authors, tidyNames(draft.authors)) &&
    areSame(confirmed.illustrators, tidyNames(draft.illustrators));
  // In the attribution the confirmed values are spread over the draft, so an adult's corrections
  // win while the draft fills in the rest. An absent publisher leaves no key at all, since
  // spreading `false` adds nothing.
  return {
    ...storyPackDefaults,
    story_id: storyId,
    title: confirmed.title,
    source_platform: platform,
    source_url: confirmed.sourceUrl,
    authors: confirmed.authors,
    illustrators: confirmed.illustrators,
    license,
    license_url: LICENCE_URLS[license],
    attribution_text: attributionText({ ...draft, ...confirmed, createdBy, license, platform }),
    reading_level: draft.reading_level,
    level_source: draft.level_source,
    ...(draft.publisher !== null && { original_publisher: draft.publisher }),
    cover_image: names.get(draft.cover)!,
    pages: draft.pages.map(({ image, text }) => ({
      image: image === null ? null : names.get(image)!,
      text_en: text.normalize('NFC'),
    })),
  };
}

function tidy(text: string): string {
  // NFC makes an accented letter typed as one character equal to the same letter built from two,
  // which the comparison of names relies on.
  return text.normalize('NFC').trim();
}

function tidyNames(names: readonly string[]): string[] {
  return names.map(tidy).filter(name => name !== '');
}

function areSame(a: readonly string[], b: readonly string[]): boolean {
  return a.length === b.length && a.every((name, index) => name === b[index]);
}

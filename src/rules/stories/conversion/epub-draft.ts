/*
 * Reads the unpacked files of an EPUB into a draft of a picture book, or refuses with a sentence
 * for the adult. The container file leads to the package file, whose spine gives the pages; these
 * are split into story pages and other matter. Credits are then drawn from the package and the
 * other matter, and pictures and words from the story pages. Later steps refer to pages by their
 * index in the full list, so that list must keep its order.
 */
import { folderOf } from '../../../base/picked-path.ts';
import { decodeEntities } from '../finding/book-text.ts';
import { pagePictures, pageText, type ReadPage } from '../finding/read-page.ts';
import { splitStoryPages } from '../finding/story-pages.ts';
import {
  type BookDraft,
  type DraftResult,
  draftCredits,
  draftLevel,
  isTooLong,
  pageTextNotes,
  refusal,
  storyText,
  TOO_LONG,
} from './book-draft.ts';
import { cleanTitle, titleFromFileName } from './book-titles.ts';
import { readEpubPackage, resolveBookPath, rootfilePath } from './epub-package.ts';
import { readEpubPage } from './epub-page.ts';
import { escapeTagEnds, textOfMarkup } from './markup.ts';

/** An archive's files by their paths. */
type Entries = ReadonlyMap<string, Uint8Array>;

/**
 * Picture references are relative to the page's own file, so its folder travels with it.
 */
interface EpubPage extends ReadPage {
  readonly folder: string;
}

const MAX_PACKAGE_CHARS = 500_000;
const MAX_PAGES = 500;
/** Some publishers repeat a style sheet of 160 KB in every page. */
const MAX_MARKUP_BYTES = 20_000_000;
const SEVERAL_PICTURES = 'Some pages had more than one picture; the first one is kept.';

export function epubDraft(file: string, entries: Entries): DraftResult {
  const packagePath = rootfilePath(textAt(entries, 'META-INF/container.xml'));
  if (packagePath === null || !entries.has(packagePath)) {
    return refusal('This EPUB file is damaged or not a book (no package file inside).');
  }
  const folder = folderOf(packagePath);
  const packageText = textAt(entries, packagePath);
  if (packageText.length > MAX_PACKAGE_CHARS) return refusal(TOO_LONG);
  const metadata = readEpubPackage(packageText);
  const title = cleanTitle(metadata.title || titleFromFileName(file));
  const all = readPages(entries, folder, metadata.spine);
  // Null means too much to read, while an empty list is truthy and falls through to the refusal
  // below.
  if (!all || isTooLong(all)) return refusal(TOO_LONG);
  if (all.length === 0) return refusal('No pages were found in this EPUB file.');
  const { kept, matter } = splitStoryPages(all, title);

  // Cut at each tag, or a closing tag would end up in the name or copyright line before it.
  const packageLines = decodeEntities(packageText.replace(/[<>]/g, '\n'));
  // Leaves the story pages out, so that a character's name is not taken for an author's;
  // `fullText` takes in all pages.
  const creditText = [packageLines, ...matter.map(index => pageText(all[index]!))].join('\n');
  const fullText = [textOfMarkup(packageText), ...all.map(pageText)].join('\n');
  const found = draftCredits(creditText, fullText, metadata);
  if (!found.ok) return found;

  const pages = kept
    .map(index => {
      // `index + 1` is the page's place in the whole file, not among the kept pages, so it can
      // match a printed counter: index 3 fits "4/15".
      const page = all[index]!;
      // Just the first picture is tried; if the archive lacks it, the page gets none.
      const image = entryAt(entries, page.folder, pagePictures(page)[0]?.src);
      return { image, text: storyText(page, index + 1) };
    })
    .filter(({ image, text }) => image !== null || text !== '');
  if (pages.length === 0) return refusal('No story pages were found in this EPUB file.');
  // The package's cover is looked up from the package's folder. If it is absent or not in the
  // archive, the first page with a picture provides it.
  const cover = entryAt(entries, folder, metadata.cover) ?? pages.find(page => page.image)?.image;
  if (!cover) return refusal('This EPUB file has no pictures. Picture books need pictures.');

  const lostPictures = kept.some(index => pagePictures(all[index]!).length > 1);
  const draft: BookDraft = {
    kind: 'EPUB',
    file,
    title,
    ...found.credits,
    ...draftLevel(creditText, pages),
    cover,
    pages,
    notes: [...pageTextNotes(pages), ...(lostPictures ? [SEVERAL_PICTURES] : [])],
  };
  return { ok: true, draft };
}

/** Null when there is too much to read. A page that the spine repeats is read once. */
function readPages(entries: Entries, folder: string, spine: readonly string[]): EpubPage[] | null {
  // References to files that are not in the archive drop out here, and the set keeps the first
  // place of a repeated page.
  const paths = [...new Set(spine.flatMap(reference => entryAt(entries, folder, reference) ?? []))];
  const bytes = paths.reduce((sum, path) => sum + entries.get(path)!.length, 0);
  // Judged by the stored bytes, before any page is decoded or searched.
  if (paths.length > MAX_PAGES || bytes > MAX_MARKUP_BYTES) return null;
  return paths.map(path => ({ ...readEpubPage(textAt(entries, path)), folder: folderOf(path) }));
}

function entryAt(entries: Entries, folder: string, reference?: string | null): string | null {
  const path = reference ? resolveBookPath(folder, reference) : null;
  return path !== null && entries.has(path) ? path : null;
}

function textAt(entries: Entries, path: string): string {
  // A path that is not in the archive decodes to an empty string, which is how a file without a
  // container reaches its refusal. All markup is read through here, because the tag patterns take
  // the next ">" as the end of a tag.
  return escapeTagEnds(new TextDecoder().decode(entries.get(path)));
}

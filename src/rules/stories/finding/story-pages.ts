import { isCreditPage, isInOtherLanguage, isMatterPage } from './matter-page.ts';
import { hasWords, pagePictures, type ReadPage } from './read-page.ts';
import { isTitlePage } from './title-page.ts';

/** Indexes into the book's pages. */
export interface StoryPages {
  readonly kept: number[];
  /** The pages with words before and after the story: the credits are looked for there. */
  readonly matter: number[];
}

export function splitStoryPages(pages: readonly ReadPage[], title: string): StoryPages {
  const isMatter = isWrittenInOtherLanguage(pages, title) ? isCreditPage : isMatterPage;
  const mayBeStory = pages.map(page => hasWords(page) && !isMatter(page));
  const start = pages.findIndex((page, index) => mayBeStory[index] && !isTitlePage(page, title));
  const end = start < 0 ? -1 : mayBeStory.lastIndexOf(true);
  const split: StoryPages = { kept: [], matter: [] };
  for (const [index, page] of pages.entries()) {
    if (index < start || index > end) {
      if (hasWords(page)) split.matter.push(index);
    } else if (hasWords(page) || pagePictures(page).length > 0) {
      split.kept.push(index);
    }
  }
  return split;
}

/** Another language marks a page as matter only in a book that is not itself in that language. */
function isWrittenInOtherLanguage(pages: readonly ReadPage[], title: string): boolean {
  const body = pages.filter(
    page => hasWords(page) && !isCreditPage(page) && !isTitlePage(page, title),
  );
  return body.filter(isInOtherLanguage).length > (body.length * 2) / 3;
}

import { cleanText, normalWords } from '../finding/book-text.ts';

const LONGEST_STORY_ID = 64;
const CONVERTED = 'up-';

export function titleFromFileName(name: string): string {
  const bare = name
    .split(/[/\\]/)
    .at(-1)!
    .replace(/\.(?:epub|pdf)$/i, '');
  return bare.replace(/[_-]+/g, ' ').trim() || 'Untitled book';
}

/** Word processors and scanner apps name a file when nobody else did. */
export function isMadeUpTitle(title: string): boolean {
  return /^(?:microsoft \w+ - |powerpoint presentation$|(?:document|untitled(?: \w+)?) ?\d*$|camscanner)/i.test(
    title.trim(),
  );
}

/** The sound is not taken over, so the title does not promise it. */
export function cleanTitle(text: string): string {
  return cleanText(text).replace(/ ?[-–(] ?with audio ?\)?$/i, '');
}

export function slugOf(text: string): string {
  return normalWords(text.replace(/['’`´]/g, '')).join('-');
}

/** The same file under the same title gets the same id, so adding it again makes no second story. */
export function convertedStoryId(fileSha256: string, title: string): string {
  const id = `${CONVERTED}${fileSha256.slice(0, 8)}-${slugOf(title) || 'book'}`;
  return id.slice(0, LONGEST_STORY_ID).replace(/-+$/, '');
}

export function isConvertedStoryId(storyId: string): boolean {
  return storyId.startsWith(CONVERTED);
}

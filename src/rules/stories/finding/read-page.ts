/** One page of a book file, before anybody knows whether it belongs to the story. */
export interface ReadPage {
  /** Cleaned, and none of them empty. */
  readonly lines: readonly string[];
  readonly images: readonly PageImage[];
}

export interface PageImage {
  readonly src: string;
  readonly alt: string;
}

export function pageText(page: ReadPage): string {
  return page.lines.join('\n');
}

export function hasWords(page: ReadPage): boolean {
  return page.lines.some(line => /[\p{L}\p{N}]/u.test(line));
}

export function isLogoImage({ alt }: PageImage): boolean {
  return /\blogos?\b/i.test(alt);
}

export function pagePictures(page: ReadPage): PageImage[] {
  return page.images.filter(image => !isLogoImage(image));
}

import { SOURCE_PLATFORM_LABELS, type SourcePlatform } from '../pack/story-pack.ts';

/** Where a book from a file came from: never the club itself. */
export const SOURCE_NAMES: Readonly<Record<SourcePlatform, string>> = {
  ...SOURCE_PLATFORM_LABELS,
  CUSTOM: 'Another website',
};

const PLATFORM_SITES: readonly (readonly [string, SourcePlatform])[] = [
  ['africanstorybook.org', 'AFRICAN_STORYBOOK'],
  ['bookdash.org', 'BOOK_DASH'],
  ['storyweaver.org.in', 'STORYWEAVER'],
  ['digitallibrary.io', 'GLOBAL_DIGITAL_LIBRARY'],
  ['storybooksnigeria', 'STORYBOOKS_NIGERIA'],
  ['bloomlibrary.org', 'BLOOM'],
  ['letsreadasia.org', 'LETS_READ'],
];

const LICENCE_SITE = /^https:\/\/(?:[\w-]+\.)?creativecommons\.org(?![\w.-])/i;

/** The licence's own address, which many books print first, is not where the book came from. */
export function firstSecureAddress(text: string): string | null {
  for (const [found] of text.matchAll(/https:\/\/[^\s<>"')]*[^\s<>"').,;:]/g)) {
    if (!LICENCE_SITE.test(found)) return found;
  }
  return null;
}

export function detectPlatform(address: string): SourcePlatform {
  const lower = address.toLowerCase();
  return PLATFORM_SITES.find(([site]) => lower.includes(site))?.[1] ?? 'CUSTOM';
}

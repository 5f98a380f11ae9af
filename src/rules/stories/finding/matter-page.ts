/*
 * Tells the pages around a story from the story itself, by their words alone. isMatterPage joins
 * two separate questions: does the page hold a phrase typical of credits and notes, or is it
 * written in another language? The second is answered by script and, for Indonesian, by counting
 * common words. Very short texts are not judged by language, because a few letters or words prove
 * little.
 */
import { pageText, type ReadPage } from './read-page.ts';

const SITES = 'storyweaver|africanstorybook|bookdash|letsreadasia|prathambooks|roomtoread';

/** What the pages before and after a story say, in the words of the platforms that publish them. */
const CREDIT_PAGE_PATTERNS: readonly Pick<RegExp, 'test'>[] = [
  /made possible by Pratham Books/i,
  /\bStory Attribution\b/i,
  /\bIllustration Attributions\b/i,
  /Pratham Books goes digital/i,
  { test: text => /\bThis is a Level \d book\b/i.test(after(/\(English\)/i, text) ?? '') },
  /This is a Level \d book for children/i,
  /^[^\n]{1,150}\((?:English|Englsih)\) *(?:\n|$)/,
  /This is an? (?:emergent|wordless|picture)\b[^.\n]{0,40}\bbook\b/i,
  /Some rights reserved/i,
  /You are free to download, copy, translate or adapt this story/i,
  /^Activity \d+ *:/i,
  /This work is licensed under a Creative Commons/i,
  /\bBrought to you by\b/i,
  /Children need books with characters, themes,? and settings/i,
  /Let['’`´]s Read!? is an initiative/i,
  /The original work of this book was made possible/i,
  /\bAll Children Reading:? A Grand Challenge for Development\b/i,
  /This (?:story)?book received assistance/i,
  /This product is made possible through the support/i,
  /\bis a non-?profit\b/i,
  /\bPublisher(?:['’]s)? Notes? *:/i,
  /Badan Pengembangan (?:dan Pembinaan )?Bahasa/i,
  /\bReleased under CC[-\s]?BY/i,
  /For full terms of use and attribution/i,
  new RegExp(`www\\.(?:${SITES}|asiafoundation)\\.`, 'i'),
  new RegExp(`\\b(?:${SITES})\\.org\\b`, 'i'),
  /©|\(c\) *\d{4}|\bcopyright\b|\ball rights reserved\b/i,
  /\bISBN\b/,
  /\b(?:Pratham Books|StoryWeaver)\b/i,
  /Room to Read publishes/i,
  /This inspiring story is part of the [^.\n]{1,80} collection/i,
  /This book was developed as part of /i,
  /^More About the Environment/i,
  /^About Cat and Dog/i,
  /^About (?:the )?[A-Z][A-Za-z'’ ]*\b(?:Foundation|Books|Initiative|Organi[sz]ation|Publishing|Trust)\b/,
  /\bis an NGO\b/i,
  /encourage the sharing of this book/i,
  /publisher of this book encourage/i,
  /^Generously supported by\b/i,
  /^About the (?:authors?|illustrators?|translators?|series|book|writer)\b/i,
  /^Acknowledge?ments?\b/i,
  /^Notes? for (?:parents|teachers|caregivers)/i,
  /^The making of\b/i,
  /\bWorldreader\b/i,
  /\bBook Dash\b/i,
  /generously supported by/i,
  /\bUSAID\b/,
  /supported by (?:the )?Asia Foundation|\bUNICEF\b/i,
  /^About th(?:is|e) Project\b/i,
  /^Created with the help of/i,
  /^This (?:story ?)?book (?:was|is|has been) (?:created|developed|produced|made|written|published|supported|part of|the (?:first|second|third|last))\b/i,
  { test: beginsWithQuestions },
  /try to answer the following questions/i,
];

/**
 * Entries must be lower case and made of a to z only, as they are compared with such runs of
 * letters.
 */
const INDONESIAN_WORDS = new Set(
  'dan yang untuk adalah dengan dari ini itu ke pada atau oleh juga tidak para bahasa buku anak'.split(
    ' ',
  ),
);

/** Credits, notes, activities, or the publisher's words in the book's first language. */
export function isMatterPage(page: ReadPage): boolean {
  return isCreditPage(page) || isInOtherLanguage(page);
}

export function isCreditPage(page: ReadPage): boolean {
  const text = pageText(page);
  // One match is enough. The patterns have no m flag, so "^" means the start of the page:
  // "Activity 1:" further down does not count by that pattern. They have no g flag either; with
  // it, test would remember its place from one page to the next.
  return CREDIT_PAGE_PATTERNS.some(pattern => pattern.test(text));
}

export function isInOtherLanguage(page: ReadPage): boolean {
  // Both are needed: Indonesian is written in Latin letters, so the script can't give it away.
  return isMostlyNonLatin(pageText(page)) || isIndonesianText(pageText(page));
}

export function isMostlyNonLatin(text: string): boolean {
  const letters = text.match(/\p{L}/gu) ?? [];
  const latin = letters.filter(letter => /\p{Script=Latin}/u.test(letter));
  // With 10 letters, 4 Latin ones make the page non-Latin and 5 do not. Accented letters count as
  // Latin, and fewer than 10 letters never qualify.
  return letters.length >= 10 && latin.length < letters.length / 2;
}

export function isIndonesianText(text: string): boolean {
  const words = text.toLowerCase().match(/[a-z]+/g) ?? [];
  const indonesian = words.filter(word => INDONESIAN_WORDS.has(word));
  // Of 12 words, one from the list is 0.08 and too few, while two are 0.17 and enough. The length
  // is tested first, so an empty page never divides by zero.
  return words.length >= 12 && indonesian.length / words.length > 0.12;
}

function beginsWithQuestions(text: string): boolean {
  // Null means that the page does not open with this heading. An empty rest is different: a page
  // with the heading alone still counts.
  const rest = after(/^(?:Comprehension |Discussion )?Questions/i, text);
  return rest !== null && !/^[a-z]/.test(rest);
}

/** The text after the first match; null without one. */
function after(pattern: RegExp, text: string): string | null {
  // A match at the very end gives an empty text, so callers must compare with null and not test
  // for truth.
  const match = pattern.exec(text);
  return match && text.slice(match.index + match[0].length);
}

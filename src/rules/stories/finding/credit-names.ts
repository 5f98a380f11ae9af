import { cleanText } from './book-text.ts';

const NAME_PARTICLES = new Set(
  'de da das do dos du van von der den la le bin binti al el to of and the for y e di ter'.split(
    ' ',
  ),
);

const ANOTHER_LABEL =
  /^(?:(?:Illustrat|Translat|Author|Editor)\w*|Language|Level|Source|Original source) *[:\-–]/i;
const IN_COPYRIGHT_LINE = /© *Text *:[^\n]*$/i;

/** Where the names after a label end; in a PDF the next label often follows without a space. */
const END_OF_NAMES = new RegExp(
  [
    /(?<=[a-z]{2}|\)) ?\.{1,3}(?=\s|$)/,
    /\n/,
    /\s(?=Illustrat|Translat|Author|Editor|Contributor|Adapt|Design|Photo)/,
    /\s(?=(?:Language|Level|Published|Original|Released|Source|Story)\b)/,
    /(?<=[a-z])(?=Illustrat|Translat|Author|Written by|Edited by)/,
    /©|\(c\)|[Hh]ttps?:|www\./,
  ]
    .map(({ source }) => source)
    .join('|'),
);
const LONGEST_UNENDED = 120;
/** How far around a label is looked at, so that a page of labels is not read once for each. */
const REACH = 1000;

export function isNameParticle(word: string): boolean {
  return NAME_PARTICLES.has(word.toLowerCase());
}

/** `label` is a global pattern that takes the spaces before the names. */
export function namesAfterLabel(text: string, label: RegExp): string[] {
  const names = [...text.matchAll(label)].flatMap(({ index, 0: found }) => {
    const before = text.slice(Math.max(0, index - REACH), index);
    const rest = text.slice(index + found.length, index + found.length + REACH);
    if (ANOTHER_LABEL.test(rest) || IN_COPYRIGHT_LINE.test(before)) return [];
    return splitCreditNames(rest.slice(0, END_OF_NAMES.exec(rest)?.index ?? LONGEST_UNENDED));
  });
  return [...new Set(names)];
}

export function splitCreditNames(text: string): string[] {
  const names = text
    .split(/[,;&/]|(?<![\p{L}\p{M}])and(?![\p{L}\p{M}])/iu)
    .map(piece => cleanText(piece).replace(/^[ .:\-–—]+|[ .:\-–—]+$/g, ''))
    .filter(name => name.length >= 2 && name.length <= 80 && /\p{L}/u.test(name))
    .filter(name => !/^(?:et al|others?)$/i.test(name) && looksLikeName(name));
  return [...new Set(names)];
}

export function looksLikeName(text: string): boolean {
  const words = text.split(' ');
  const fits = (word: string) =>
    !/^\p{Ll}/u.test(word) || isNameParticle(word) || /^\p{Ll}+-/u.test(word);
  return words.length <= 6 && words.every(fits);
}

const NAMED_CHARACTERS: Readonly<Record<string, string>> = {
  amp: '&',
  lt: '<',
  gt: '>',
  quot: '"',
  apos: "'",
  nbsp: ' ',
  shy: '',
  ndash: '–',
  mdash: '—',
  lsquo: '‘',
  rsquo: '’',
  ldquo: '“',
  rdquo: '”',
  hellip: '…',
  copy: '©',
  acirc: 'â',
  atilde: 'ã',
  agrave: 'à',
  aacute: 'á',
  auml: 'ä',
  eacute: 'é',
  egrave: 'è',
  ecirc: 'ê',
  iacute: 'í',
  iuml: 'ï',
  oacute: 'ó',
  ocirc: 'ô',
  ouml: 'ö',
  uacute: 'ú',
  uuml: 'ü',
  ccedil: 'ç',
  ntilde: 'ñ',
  euro: '€',
  trade: '™',
  laquo: '«',
  raquo: '»',
  middot: '·',
  reg: '®',
  deg: '°',
  Acirc: 'Â',
  Atilde: 'Ã',
  Eacute: 'É',
};
const LAST_CODE_POINT = 0x10ffff;

/** What Windows-1252 makes of the bytes 0x80 to 0x9F; five of them stay control characters. */
const WINDOWS_1252 = '€\u0081‚ƒ„…†‡ˆ‰Š‹Œ\u008dŽ\u008f\u0090‘’“”•–—˜™š›œ\u009džŸ';
const MISREAD_RUN = new RegExp(`[\u00c2-\u00f4][\u0080-\u00bf${WINDOWS_1252}]+`, 'g');
/** “CAFÉ” and “café…” are sound text whose bytes happen to be UTF-8 too. */
const LETTER_AND_PUNCTUATION = /^[^ÂÃÄÅ][‘’“”–—…]+$/;

export function decodeEntities(text: string): string {
  return text.replace(/&(#\d+|#x[\da-f]+|[a-z]+);/gi, (reference, name: string) => {
    if (!name.startsWith('#')) {
      const known = [name, name.toLowerCase()].find(key => Object.hasOwn(NAMED_CHARACTERS, key));
      return known === undefined ? reference : NAMED_CHARACTERS[known]!;
    }
    const code = Number(`0${name.slice(1)}`);
    return code > 0 && code <= LAST_CODE_POINT ? String.fromCodePoint(code) : reference;
  });
}

/** Undoes UTF-8 that a publisher's tool read as Windows-1252: "â€™" for an apostrophe. */
export function repairMojibake(text: string): string {
  return text.replace(MISREAD_RUN, run => {
    if (LETTER_AND_PUNCTUATION.test(run)) return run;
    const repaired = new TextDecoder().decode(Uint8Array.from(run, byteOf));
    return repaired.includes('\ufffd') ? run : repaired;
  });
}

function byteOf(character: string): number {
  const place = WINDOWS_1252.indexOf(character);
  return place < 0 ? character.charCodeAt(0) : 0x80 + place;
}

/** One line of a book, without invisible characters and with single spaces. */
export function cleanText(text: string): string {
  // A PDF gives NUL for each letter of its fonts that it can't name.
  return repairMojibake(text.replaceAll('\0', ''))
    .replace(/[\u00ad\u200b-\u200d\u2060\ufeff]/g, '')
    .replace(/\s+/g, ' ')
    .trim();
}

export function wordCount(text: string): number {
  return text.match(/[a-z]+(?:['’][a-z]+)*/gi)?.length ?? 0;
}

/** The words without accents, capitals and punctuation, for comparing. */
export function normalWords(text: string): string[] {
  const plain = text.normalize('NFKD').replace(/[\u0300-\u036f]/g, '');
  return plain.toLowerCase().match(/[a-z0-9]+/g) ?? [];
}

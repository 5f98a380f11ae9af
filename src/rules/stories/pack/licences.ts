/** The licences that let the club change a book's pages and pictures, with their deeds. */
export const LICENCE_URLS = {
  'CC BY 4.0': 'https://creativecommons.org/licenses/by/4.0/',
  'CC BY 3.0': 'https://creativecommons.org/licenses/by/3.0/',
  'CC BY-SA 4.0': 'https://creativecommons.org/licenses/by-sa/4.0/',
  'CC BY-SA 3.0': 'https://creativecommons.org/licenses/by-sa/3.0/',
  'CC BY-NC 4.0': 'https://creativecommons.org/licenses/by-nc/4.0/',
  'CC BY-NC 3.0': 'https://creativecommons.org/licenses/by-nc/3.0/',
  'CC BY-NC-SA 4.0': 'https://creativecommons.org/licenses/by-nc-sa/4.0/',
  'CC BY-NC-SA 3.0': 'https://creativecommons.org/licenses/by-nc-sa/3.0/',
} as const;
export type Licence = keyof typeof LICENCE_URLS;

export function isLicence(value: unknown): value is Licence {
  // `hasOwn` keeps inherited names such as "toString" from passing. The name must match a key
  // exactly, including capitals and spaces.
  return typeof value === 'string' && Object.hasOwn(LICENCE_URLS, value);
}

export function isNoDerivatives(name: string): boolean {
  // Finds "nd" only as a word of its own: "CC BY-ND 4.0" matches, while "and" or "Ndebele" does
  // not.
  return /(?:^|[^a-z])nd(?![a-z])/i.test(name);
}

export function licenceNotes(name: string): string[] {
  // The parts are tested separately, so "CC BY-NC-SA 4.0" gives both notes and "CC BY 4.0" gives
  // none.
  return [
    ...(/-NC\b/.test(name) ? ['Non-commercial use only.'] : []),
    ...(/-SA\b/.test(name) ? ['Shared under the same licence.'] : []),
  ];
}

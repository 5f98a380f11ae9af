/*
 * Reads Creative Commons licences out of a book's text and reduces them to one licence for the
 * whole book. findLicenceMentions lists what the text says, in reading order; licenceFromText
 * joins the conditions or refuses. The order matters, because the last mention gives the version.
 */
import type { Licence } from '../pack/licences.ts';

export const ND_REFUSAL =
  'This book has a no-derivatives (ND) licence. We change the pages and pictures, so it cannot be added.';

export interface LicenceMention {
  readonly nc: boolean;
  readonly sa: boolean;
  readonly nd: boolean;
  readonly version: string;
}

export type FoundLicence =
  | { readonly ok: true; readonly license: Licence | null }
  | { readonly ok: false; readonly reason: 'licence_nd' };

/** Each gives the terms after "BY" and the digits of the version. */
const MENTIONS = [
  /\bCC[\s-]*BY((?:[\s-]*(?:NC|SA|ND))*)[\s-]*(\d)(?:[.,] ?(\d))?/gi,
  /Attribution((?:[\s-]*(?:Non[\s-]*Commercial|Share[\s-]*Alike|No[\s-]*Deriv(?:ative)?s))*)[\s-]*(\d)(?:[.,] ?(\d))?/gi,
  /\/licenses\/by((?:-(?:nc|sa|nd))*)\/(\d)(?:\.(\d))?/gi,
];

/** In the order of the text. */
export function findLicenceMentions(text: string): LicenceMention[] {
  // The patterns accept only "-" and white space between terms, so soft hyphens and typographic
  // dashes must become "-" first.
  const plain = text.replace(/[\u00ad\u2010-\u2014]/g, '-');
  // Each pattern yields its own run of matches; without the sort the last one would not be the
  // last in the text.
  return MENTIONS.flatMap(pattern => [...plain.matchAll(pattern)])
    .sort((a, b) => a.index - b.index)
    .map(([, written = '', major, minor = '0']) => {
      // All three spellings shrink to one form: "-NonCommercial-ShareAlike" becomes
      // "noncommercialsharealike", which holds "nc" only through the next tests' own patterns.
      const terms = written.toLowerCase().replace(/[\s-]/g, '');
      return {
        nc: /nc/.test(terms),
        sa: /sa|sharealike/.test(terms),
        nd: /nd|noderiv/.test(terms),
        version: `${major}.${minor}`,
      };
    });
}

/** A book's pictures may each have their own licence: the whole has every condition of its parts. */
export function licenceFromText(text: string): FoundLicence {
  const mentions = findLicenceMentions(text).filter(({ version }) => /^[34]\.0$/.test(version));
  const last = mentions.at(-1);
  // No mention of a 3.0 or 4.0 licence is no refusal: the caller gets null.
  if (!last) return { ok: true, license: null };
  if (mentions.some(({ nd }) => nd)) return { ok: false, reason: 'licence_nd' };
  // "CC BY-NC 3.0" followed by "CC BY 4.0" gives "CC BY-NC 4.0".
  const nc = mentions.some(mention => mention.nc) ? '-NC' : '';
  const sa = mentions.some(mention => mention.sa) ? '-SA' : '';
  return { ok: true, license: `CC BY${nc}${sa} ${last.version}` as Licence };
}

import type { IgboTagDictionary } from '../../rules/assessment/placement/tag-dictionary.ts';

/** The marks for a word that a child has read in another way; part of the placement content. */
export const READING_TAGS: IgboTagDictionary = {
  accent_exempt: [
    {
      code: 'A-th',
      label: 'Dental fricative (/θ,ð/ -> [t,d])',
      counts_as_error: false,
    },
    {
      code: 'A-vw',
      label: 'Vowel length / diphthong / strut variant',
      counts_as_error: false,
    },
    { code: 'A-vf', label: 'Labiodental f/v dialect variant', counts_as_error: false },
  ],
  decoding_errors: [
    {
      code: 'E-cd',
      label: 'Coda consonant deletion changing word shape',
      counts_as_error: true,
    },
    { code: 'E-ep', label: 'Excessive epenthesis breaking decoding', counts_as_error: true },
    {
      code: 'E-bd',
      label: 'Letter/grapheme confusion (b/d, gh, guessing)',
      counts_as_error: true,
    },
    {
      code: 'E-nm',
      label: 'Letter name given or unblended nonword',
      counts_as_error: true,
    },
  ],
};

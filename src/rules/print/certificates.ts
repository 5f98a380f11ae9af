/*
 * Builds the certificates that a club prints for its children, each a plain record of title,
 * lines, signature and footer. A run goes through `buildCertificates`, which fills one certificate
 * per child from the fixed texts by the track of the child's group, then adds blank ones to be
 * completed by hand. The finished list can go on to `certificateSheets`, which cuts it into pairs
 * in the same order. Nothing is kept between calls.
 */
import { clamp } from '../../base/clamp.ts';
import { hasNamesake, type NamedChild } from '../model/child-names.ts';
import { withPublicName } from '../model/public-name.ts';
import type { Student } from '../model/student.ts';
import { trackOfGroupCode } from '../model/tracks.ts';

/**
 * Upper limit of the clamp below: 25 typed gives 20 blanks.
 */
export const MAX_BLANK_CERTIFICATES = 20;

/** No line names a level: children compare their certificates. */
export const CERTIFICATE_TEXT = {
  title: 'What I learned',
  title_ig: 'Ihe m mụtara n’oge a',
  blanks: ['My favourite book:', 'My teacher says:'],
  signature: 'Teacher',
  lines: {
    B1: [
      'I can say letter sounds clearly, with no “uh” at the end.',
      'I can blend sounds into words: sat, hen, rain, goat.',
      'I can read the tricky words I, the, he, she, me, we and be.',
    ],
    B2: [
      'I know all 42 letter sounds, even the ones with two letters.',
      'I can read a short story with no sound dots.',
      'When I read a word wrong, I blend it again and fix it.',
    ],
    INT: [
      'I can read words with blends and magic e: stop, cake, bike.',
      'I can read a story smoothly and spot when a word does not make sense.',
      'I can write sentences that tell one story.',
    ],
    ADV: [
      'I can find naming words, doing words and describing words.',
      'I wrote my own little book.',
      'I can help a younger reader: pause, prompt, praise.',
    ],
    NONE: [
      'I came to the Lumbrel and joined in.',
      'I listened to stories and said the sounds with my friends.',
      'I am learning to read, step by step.',
    ],
  },
  needs_review: true,
} as const;

export interface Certificate {
  /**
   * The student's id on a named certificate, `blank-1`, `blank-2` and so on for the others, so the
   * two kinds can stand in one list.
   */
  readonly key: string;
  /** Empty where it is written by hand. */
  readonly name: string;
  readonly title: string;
  readonly title_ig: string;
  readonly lines: readonly string[];
  readonly blanks: readonly string[];
  readonly signature: string;
  readonly footer: string;
}

export interface CertificateRun {
  readonly children: readonly (NamedChild & Pick<Student, 'current_group'>)[];
  /** All the club's children. */
  readonly everyone: readonly NamedChild[];
  readonly clubName: string;
  readonly date: string;
  /** As typed. */
  readonly blankCount: number | null;
}

/**
 * Named certificates keep the order of `children`, and the blanks come last.
 */
export function buildCertificates(run: CertificateRun): Certificate[] {
  const { title, title_ig, blanks, signature, lines } = CERTIFICATE_TEXT;
  // Empty parts drop out before joining, so a club without a date gets just its name, with no
  // loose dot.
  const place = [run.clubName.trim(), run.date.trim()].filter(Boolean);
  // The spread of these fields comes first in both kinds below. A named certificate then overrides
  // the footer; a blank one keeps this one.
  const shared = { title, title_ig, blanks, signature, footer: place.join(' · ') };
  // Both lists pass through `withPublicName`, so namesakes are looked for among names in the form
  // that is printed.
  const everyone = run.everyone.map(withPublicName);
  const named = run.children.map(withPublicName).map(child => ({
    ...shared,
    key: child.student_id,
    name: child.display_name,
    // The child's own sheet: the code stands aside, for the adult who hands it out.
    footer: [...place, ...(hasNamesake(child, everyone) ? [child.learner_code] : [])].join(' · '),
    lines: [...lines[trackOfGroupCode(child.current_group) ?? 'NONE']],
  }));
  // Null and NaN become 0, fractions are cut off and negative numbers end at 0: 2.7 gives 2, -3
  // gives 0.
  const length = clamp(Math.floor(run.blankCount || 0), 0, MAX_BLANK_CERTIFICATES);
  const blank = Array.from({ length }, (_, index) => ({
    ...shared,
    key: `blank-${index + 1}`,
    name: '',
    lines: [...lines.NONE],
  }));
  return [...named, ...blank];
}

/** Two to a sheet. */
export function certificateSheets(certificates: readonly Certificate[]): Certificate[][] {
  // Five certificates make three sheets, the last with a single one; an empty list makes none.
  return Array.from({ length: Math.ceil(certificates.length / 2) }, (_, sheet) =>
    certificates.slice(sheet * 2, sheet * 2 + 2),
  );
}

/*
 * Builds the rows that tell adults in plain words how a form gets its prefilled answers. The
 * limits in the text are typed by hand and not read from the code that applies them, so a limit
 * changed there leaves the help page wrong until it is changed here too. The three week numbers
 * are the exception: they are put in from the `RoundWeeks` that the caller passes. The constant at
 * the end runs the builder once, when the module loads, with what `roundWeeksOf()` gives without
 * arguments.
 */
import { type RoundWeeks, roundWeeksOf } from '../../assessment/big/assessment-windows.ts';

interface PrefillRule {
  /**
   * Text for display and not a key: it may be one number, a range, a list, a number with a title,
   * or no number at all.
   */
  items: string;
  /**
   * An arrow leads from a finding to the option suggested for it, and "empty" means that no
   * suggestion is made.
   */
  rule: string;
}

/** The rules of `source-assessment.ts` and `suggestions.ts` in words, for the help pages. */
export const vrnhPrefillRules = (weeks: RoundWeeks): readonly PrefillRule[] => [
  {
    items: '1–4',
    rule: "Name and age from the child's profile; today's date; the teacher who is signed in.",
  },
  {
    items: '5',
    rule: 'The time point you choose: initial, 3-month (progress) or 6-month (final).',
  },
  {
    items: 'Which assessment',
    rule: `Initial uses the baseline big assessment (week ${weeks.BASELINE}), 3-month the midline (week ${weeks.MIDLINE}), 6-month the endline (week ${weeks.ENDLINE}). If that one has not been done yet, the assessment nearest to the form date.`,
  },
  {
    items: '7 Letter sounds',
    rule: '8–10 letter sounds right → identifies most; 4–7 → some; 0–3 → struggles. Not tested and level L2 or above → identifies most (after a big assessment: empty); otherwise empty.',
  },
  {
    items: '8 Blending',
    rule: '4–5 made-up words right → independently; 3 → with some help; 1–2 → needs significant help; 0 → not yet able. Not tested and level L3 or above → independently (after a big assessment: empty); otherwise empty.',
  },
  {
    items: '11 Level of text',
    rule: 'L4 → longer passages; L3 → short paragraphs; L0 or L1 → cannot yet read sentences; L2 → empty.',
  },
  {
    items: '12 Reading aloud',
    rule: 'Story if read, otherwise the paragraph: 3 errors or fewer and fluent → smoothly and accurately; 3 or fewer but not fluent → accurately but slowly; more than 3 → frequently pauses. Paragraph stopped early → cannot yet read connected text.',
  },
  {
    items: '15 Questions',
    rule: 'Under 40% right → struggles; an inference question right and 60% or more → factual and inferential; only fact questions right → directly stated facts; no questions asked → not yet assessed. Anything else → empty.',
  },
  {
    items: '21 Needs most support',
    rule: 'Profile P1 → letter sounds; P2 → sound blending; P3 → word reading; P4 → reading comprehension; L3 and on track → reading fluency; otherwise empty.',
  },
  {
    items: '22 Starting point',
    rule: 'L0 → letter recognition and sounds; L1 → sound blending and simple words; L2 → word reading and spelling; L3 → passage reading and fluency; L4 → reading comprehension.',
  },
  {
    items: '6, 9, 10, 13, 14, 16–20, 23, 24',
    rule: 'Filled in by the assessor only. (Item 6 is about letter names; the app checks letter sounds.)',
  },
];

/** For a device without a club, and one that is locked. */
export const VRNH_PREFILL_RULES = vrnhPrefillRules(roundWeeksOf());

/**
 * Holds the mentor handbook as read-only text, with short extra pieces beside the main parts. The
 * first two parts speak to the child as “you”, and the last speaks to the adults, so a new line
 * has to suit the reader of its part. The interface keeps every part to the same shape.
 */
export interface HandbookPart {
  /**
   * A closed set: a new part needs its id added here first, or it will not compile. The type does
   * not stop the same id from being used twice.
   */
  readonly id: 'helper' | 'circle' | 'adults';
  readonly title: string;
  readonly lines: readonly string[];
}

export const MENTOR_INTRO =
  'A mentor is a child in Advanced (ADV) who already reads well and is asked to help. For half of each session you help the younger children. For the other half you read in the Book Circle. On the big screen it is only called the Book Circle: there are no levels and no ranks.';

export const MENTOR_HANDBOOK_PARTS: readonly HandbookPart[] = [
  {
    id: 'helper',
    title: 'Half the time: helper',
    lines: [
      'Read with two F1 children. Sit between them. Let them hold the book and take turns, one page each.',
      'Help at the F1 table in group time. Give out the bottle caps, and listen while each child reads a word.',
      'Help ask the Advanced questions after the story. Wait for the answer, then ask: “How do you know?”',
    ],
  },
  {
    id: 'circle',
    title: 'Half the time: Book Circle',
    lines: [
      'Read this week’s chapter, then talk about it. What happened? Why? What will come next? Let everyone speak.',
      'Write two or three lines about the book, in English or Igbo.',
      'Make a little book for the younger children: short words, one sentence and one picture on each page. An adult checks it before anyone reads it.',
    ],
  },
  {
    id: 'adults',
    title: 'For the adults',
    lines: [
      'Only the lead teacher makes a child a mentor. The child can step back to ADV at any time, and needs no reason.',
      'It is a job, not a prize. Thank mentors for what they did. Do not hold them up as better than the others.',
      'A mentor is still learning, and keeps their own placements, skill checks and ADV home practice.',
      'Talk to the family first. Tell them that their child will go on reading at every session.',
    ],
  },
];

/**
 * These are lower-case phrases without a full stop, each beginning with a verb, so that they read
 * on after “do not”. Keep new ones in that form.
 */
export const MENTOR_DONTS: readonly string[] = [
  'say the word at once',
  'laugh, or say “wrong” loudly',
  'take the book away',
];

export const MENTOR_IGBO_NOTE = 'Igbo is fine to explain a word.';

/**
 * The 24 sessions equal two full seasons of 12. The number stands in both title and text, so
 * change them together.
 */
export const MENTOR_CARD = {
  title: 'After 24 sessions: MENTOR',
  text: 'The lead teacher can make ADV children who read well into mentors, best after 24 sessions: half the time they help the F1 children, half the time they read in the Book Circle.',
} as const;

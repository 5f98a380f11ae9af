/* Lines that every printed card carries. */

/** At the foot of a face, each after a cap dot of its colour. */
export const CAP_LINES = {
  green: 'GREEN cap on the card: we finished and checked.',
  red: 'RED cap: we are stuck. Go on; the teacher will come.',
} as const;

export const PAIR_LINE = 'Two of you, together.';
export const SLEEVE_LINE = 'Keep this card in a clear plastic sleeve. Write on your own paper.';
export const WARMUP_LINE = 'Warm-up: read these to each other first.';
export const REMEMBER_LABEL = 'Remember';
export const EXTRA_CARD_LABEL = 'Extra card';
export const PARTNER_DICTATION_LINE = 'Partner dictation: one reads, one writes.';
/** A3's line when a card of the station has words to dictate. */
export const PARTNER_DICTATION_END = 'Cards end with partner dictation: one reads, one writes.';

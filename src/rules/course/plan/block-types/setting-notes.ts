/*
 * Turns the settings of a block into the sentences that adults read about today's lesson. Both
 * functions look at the block's content together with the context of the lesson, and return the
 * notes in a fixed order, or an empty list when there is nothing to tell.
 */
import type { SettingsContext } from '../lessons/setting-effects.ts';
import type { BlockContent } from './block-settings.ts';

/** What the adults hear of a block's settings: mostly what is off today. */
export const SETTING_NOTES = {
  role_play:
    'After the story: two or three children act out one part; the others say what happens next.',
  colouring:
    'Colouring time: children colour one page of their little book while you check the folds.',
  book_bank: 'No book bank today: do not lend or take back books.',
  read_to_three: 'Not today: the take-home reminder and the parent voice note.',
  spare_book: "Not today: giving last week's little book to returning children.",
  returnee_catchup: 'No 5-minute catch-up for returning children today.',
  quiet_corner: 'No quiet check-in corner on the big screen today.',
  fold_guide: 'The big screen does not show the folding steps today.',
  igbo_gloss: 'No Igbo meaning bubbles in the big book today.',
  two_adults: 'No placement checks today (2 adults): the list can wait.',
} as const;

/**
 * Most settings are compared with false, so one that was never set gives no note.
 */
export function buddyNotes(content: BlockContent, { staff_mode }: SettingsContext): string[] {
  const hasTwoAdults = staff_mode === '2_ADULTS';
  // With two adults the quiet corner is not mentioned. If catch-up and quiet corner are both
  // false, the list is then two_adults and returnee_catchup; in another staff mode it is
  // returnee_catchup and quiet_corner.
  return [
    ...(hasTwoAdults ? [SETTING_NOTES.two_adults] : []),
    ...(content.returnee_catchup === false ? [SETTING_NOTES.returnee_catchup] : []),
    ...(content.quiet_corner === false && !hasTwoAdults ? [SETTING_NOTES.quiet_corner] : []),
  ];
}

export function foldNotes(content: BlockContent, { book_bank = false }: SettingsContext): string[] {
  // The book bank note needs the context to have a book bank as well, and a context that says
  // nothing counts as having none. Colouring works the other way round: its note appears when the
  // setting is on.
  return [
    ...(content.fold_guide === false ? [SETTING_NOTES.fold_guide] : []),
    ...(content.book_bank === false && book_bank ? [SETTING_NOTES.book_bank] : []),
    ...(content.read_to_three === false ? [SETTING_NOTES.read_to_three] : []),
    ...(content.spare_book === false ? [SETTING_NOTES.spare_book] : []),
    ...(content.colouring ? [SETTING_NOTES.colouring] : []),
  ];
}

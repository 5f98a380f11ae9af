/**
 * Holds the sentences that a family card can carry, each with a hint on when it fits and its
 * wording in English and Igbo. `withName` in the card text fills in `{name}`, so both wordings
 * must keep that exact mark. The ids tie a sentence to the rule by which it is earned. The card
 * tests also pick the first two by position, so a new order changes what they check.
 */
export const CARD_SENTENCES = [
  {
    id: 'MOVED_UP_TEAM',
    hint: 'Moved up to a new group in the last 4 weeks.',
    en: '{name} worked hard and joined a new group!',
    ig: '{name} gbalịsiri ike ma banye n’otu ọhụrụ!',
    igbo_needs_review: true,
  },
  {
    id: 'LEARNED_LETTER_SOUNDS',
    hint: 'Knew more letter sounds at the last check than at the one before.',
    en: '{name} learned new letter sounds!',
    ig: '{name} mụtara ụda mkpụrụedemede ọhụrụ!',
    igbo_needs_review: true,
  },
  {
    id: 'READS_NEW_WORDS',
    hint: 'Read more words at the last check than at the one before.',
    en: '{name} can read new words now!',
    ig: '{name} na-agụ okwu ọhụrụ ugbu a!',
    igbo_needs_review: true,
  },
  {
    id: 'READ_WHOLE_STORY',
    hint: 'Read the whole story at the last check.',
    en: '{name} read a whole story out loud!',
    ig: '{name} gụchara akụkọ dum n’olu dara ụda!',
    igbo_needs_review: true,
  },
  {
    id: 'ANSWERED_STORY_QUESTIONS',
    hint: 'Answered at least 2 story questions at the last check.',
    en: '{name} listened to a story and answered questions about it!',
    ig: '{name} gere akụkọ ma zaa ajụjụ gbasara ya!',
    igbo_needs_review: true,
  },
  {
    id: 'CAME_EVERY_WEEK',
    hint: 'Came to the club in each of the last 4 club weeks.',
    en: '{name} came to the lumbrel every week this month!',
    ig: '{name} bịara klọb ọgụgụ akwụkwọ izu ọ bụla n’ọnwa a!',
    igbo_needs_review: true,
  },
  {
    id: 'WORKED_HARD',
    hint: 'Any time: you saw the child try hard.',
    en: '{name} tried very hard at the lumbrel!',
    ig: '{name} gbalịsiri ike na klọb ọgụgụ akwụkwọ!',
    igbo_needs_review: true,
  },
  {
    id: 'HELPED_A_FRIEND',
    hint: 'Any time: you saw the child help a friend.',
    en: '{name} helped a friend to learn!',
    ig: '{name} nyeere enyi ya aka ịmụ ihe!',
    igbo_needs_review: true,
  },
] as const;

/**
 * Derived from the list, so a new entry joins the type by itself, with its id as a literal.
 */
export type CardSentence = (typeof CARD_SENTENCES)[number];

/**
 * Both languages end up on one line of the card, so a longer cheer is set in smaller letters.
 */
export const CARD_CHEER = { en: 'Well done!', ig: 'Ị mere nke ọma!' } as const;

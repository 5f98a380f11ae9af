/** What a family practises in one sitting: a short routine for the child's weakest skill. */
export interface HomePack {
  /**
   * Repeats the key of the pack in HOME_PACKS. The types do not tie the two together, so a copied
   * pack needs its id changed by hand.
   */
  readonly id: HomePackId;
  readonly title: string;
  /** The daily goal. */
  readonly minutes: number;
  /**
   * Points to the id of an entry in PARENT_TIPS. It is a plain number, so a wrong one compiles and
   * shows up only as null from parentTipById.
   */
  readonly tip_id: number;
  /** For the Fundamental tracks. */
  readonly base: readonly HomeSegment[];
  /** For Intermediate and Advanced. */
  readonly upper: readonly HomeSegment[];
}

/**
 * One step of the routine: what kind of practice, for how long and with which material. In the
 * packs below, the base list runs SOUNDS, BLEND, STORY and the upper list WORDS, STORY.
 */
export interface HomeSegment {
  /**
   * Says which skill is practised, apart from where the material comes from: in HP_READ the BLEND
   * step uses TRICKY_WORDS.
   */
  readonly gate: 'SOUNDS' | 'BLEND' | 'WORDS' | 'STORY';
  /**
   * The minutes of the steps add up to the daily goal of the pack, in both lists.
   */
  readonly minutes: number;
  readonly source: HomeSource;
  /** How many questions follow the reading. */
  readonly questions?: number;
}

/** Where a segment takes its material from; all of it belongs to the child's lesson. */
export type HomeSource =
  | 'WEEK_SOUNDS'
  | 'TARGET_SOUNDS'
  | 'WEEK_WORDS'
  | 'TRICKY_WORDS'
  | 'MINI_BOOK_PAGE'
  | 'CARD_WORDS'
  | 'GRAMMAR_CARD'
  | 'STORY';

/**
 * HOME_PACKS is a record over this type, so a new id does not compile until its pack is there.
 */
export type HomePackId =
  'HP_WEEK' | 'HP_SOUNDS' | 'HP_BLEND' | 'HP_READ' | 'HP_UNDERSTAND' | 'HP_GRAMMAR';

/** Advice to the parent; `{name}` stands for the child's first name. */
export interface ParentTip {
  /**
   * Looked up by value, not by place in the list, so the tips may be reordered.
   */
  readonly id: number;
  /**
   * The placeholder may be left out: the tip with id 4 does not use it.
   */
  readonly en: string;
  /**
   * Says the same as the English text for Igbo readers and uses the same placeholder.
   */
  readonly ig: string;
  /**
   * Can only be true, so the mark stays on each tip until the type is changed.
   */
  readonly needs_review: true;
}

/**
 * When a time changes, the goal and both lists change together. HP_UNDERSTAND has a goal of 15:
 * its base steps are 2 + 4 + 9 and its upper steps 4 + 11. It is also the one pack with three
 * questions after the reading; the others ask one.
 */
export const HOME_PACKS: Readonly<Record<HomePackId, HomePack>> = {
  HP_WEEK: {
    id: 'HP_WEEK',
    title: 'This week’s practice',
    minutes: 12,
    tip_id: 0,
    base: [
      { gate: 'SOUNDS', minutes: 3, source: 'WEEK_SOUNDS' },
      { gate: 'BLEND', minutes: 5, source: 'WEEK_WORDS' },
      { gate: 'STORY', minutes: 4, source: 'MINI_BOOK_PAGE', questions: 1 },
    ],
    upper: [
      { gate: 'WORDS', minutes: 5, source: 'CARD_WORDS' },
      { gate: 'STORY', minutes: 7, source: 'STORY', questions: 1 },
    ],
  },
  HP_SOUNDS: {
    id: 'HP_SOUNDS',
    title: 'Targeted Sound Tap',
    minutes: 10,
    tip_id: 1,
    base: [
      { gate: 'SOUNDS', minutes: 4, source: 'TARGET_SOUNDS' },
      { gate: 'BLEND', minutes: 3, source: 'WEEK_WORDS' },
      { gate: 'STORY', minutes: 3, source: 'MINI_BOOK_PAGE', questions: 1 },
    ],
    upper: [
      { gate: 'WORDS', minutes: 5, source: 'CARD_WORDS' },
      { gate: 'STORY', minutes: 5, source: 'STORY', questions: 1 },
    ],
  },
  HP_BLEND: {
    id: 'HP_BLEND',
    title: 'Alien Word Sound-Buttons',
    minutes: 12,
    tip_id: 2,
    base: [
      { gate: 'SOUNDS', minutes: 3, source: 'WEEK_SOUNDS' },
      { gate: 'BLEND', minutes: 6, source: 'WEEK_WORDS' },
      { gate: 'STORY', minutes: 3, source: 'MINI_BOOK_PAGE', questions: 1 },
    ],
    upper: [
      { gate: 'WORDS', minutes: 6, source: 'CARD_WORDS' },
      { gate: 'STORY', minutes: 6, source: 'STORY', questions: 1 },
    ],
  },
  HP_READ: {
    id: 'HP_READ',
    title: 'Echo Paragraph & Tricky Word Drill',
    minutes: 12,
    tip_id: 3,
    base: [
      { gate: 'SOUNDS', minutes: 2, source: 'WEEK_SOUNDS' },
      { gate: 'BLEND', minutes: 5, source: 'TRICKY_WORDS' },
      { gate: 'STORY', minutes: 5, source: 'MINI_BOOK_PAGE', questions: 1 },
    ],
    upper: [
      { gate: 'WORDS', minutes: 6, source: 'CARD_WORDS' },
      { gate: 'STORY', minutes: 6, source: 'STORY', questions: 1 },
    ],
  },
  HP_UNDERSTAND: {
    id: 'HP_UNDERSTAND',
    title: 'Story Audio + 3 Parent Questions',
    minutes: 15,
    tip_id: 4,
    base: [
      { gate: 'SOUNDS', minutes: 2, source: 'WEEK_SOUNDS' },
      { gate: 'BLEND', minutes: 4, source: 'WEEK_WORDS' },
      { gate: 'STORY', minutes: 9, source: 'MINI_BOOK_PAGE', questions: 3 },
    ],
    upper: [
      { gate: 'WORDS', minutes: 4, source: 'CARD_WORDS' },
      { gate: 'STORY', minutes: 11, source: 'STORY', questions: 3 },
    ],
  },
  HP_GRAMMAR: {
    id: 'HP_GRAMMAR',
    title: 'Grammar & Capitalisation Card',
    minutes: 12,
    tip_id: 5,
    base: [
      { gate: 'SOUNDS', minutes: 3, source: 'WEEK_SOUNDS' },
      { gate: 'BLEND', minutes: 5, source: 'WEEK_WORDS' },
      { gate: 'STORY', minutes: 4, source: 'MINI_BOOK_PAGE', questions: 1 },
    ],
    upper: [
      { gate: 'WORDS', minutes: 6, source: 'GRAMMAR_CARD' },
      { gate: 'STORY', minutes: 6, source: 'STORY', questions: 1 },
    ],
  },
};

/**
 * Has one tip for each pack, with the ids 0 to 5 that the tip_id fields name. A tip that is
 * removed here leaves its pack without advice.
 */
export const PARENT_TIPS: readonly ParentTip[] = [
  {
    id: 0,
    en: 'Ask {name} to read this week’s story to you. Praise every try.',
    ig: 'Gwa {name} ka ọ gụọrọ gị akụkọ nke izu a. Jaa ya mma mgbe ọ bụla ọ nwara.',
    needs_review: true,
  },
  {
    id: 1,
    en: 'Tap the speaker and say the sound together. Praise {name} for trying.',
    ig: 'Pịa akara ụda, kwukọọnụ ụda ahụ ọnụ. Jaa {name} mma maka ịnwa.',
    needs_review: true,
  },
  {
    id: 2,
    en: 'Cover the picture and help {name} slide the sounds together.',
    ig: 'Kpuchie foto ahụ, nyere {name} aka ijikọ ụda ndị ahụ ọnụ.',
    needs_review: true,
  },
  {
    id: 3,
    en: 'Read one line first, then let {name} read it back to you. Point to each word.',
    ig: 'Buru ụzọ gụọ otu ahịrị, ka {name} gụghachiri gị ya. Rụtụ aka n’okwu ọ bụla.',
    needs_review: true,
  },
  {
    id: 4,
    en: 'After the story, ask why someone did what she did. Praise any answer, in English or Igbo.',
    ig: 'Mgbe akụkọ gwụchara, jụọ ihe mere onye nọ n’akụkọ ahụ ji mee ihe o mere. Jaa azịza ọ bụla mma, ma n’Igbo ma na Bekee.',
    needs_review: true,
  },
  {
    id: 5,
    en: 'Ask {name} to find the capital letters and the full stops on one page.',
    ig: 'Gwa {name} ka ọ chọta mkpụrụedemede ukwu na akara kpọm n’otu peeji.',
    needs_review: true,
  },
];

export function parentTipById(id: number): ParentTip | null {
  // Gives null for an unknown id, so the caller has to decide what to show then. The id 0 is a
  // real tip, so test the result and not the id for truth.
  return PARENT_TIPS.find(tip => tip.id === id) ?? null;
}

/** The tip with the child's first name, or with "your child" where the name is missing. */
export function personaliseTip(
  tip: Pick<ParentTip, 'en' | 'ig'>,
  firstName: string,
): { en: string; ig: string } {
  // A name of spaces only becomes empty here and so counts as missing. The replacements below are
  // functions because replaceAll would read signs such as $& in a plain replacement string as
  // patterns; this way a name is put in exactly as typed.
  const name = firstName.trim();
  return {
    en: tip.en.replaceAll('{name}', () => name || 'your child'),
    ig: tip.ig.replaceAll('{name}', () => name || 'nwa gị'),
  };
}

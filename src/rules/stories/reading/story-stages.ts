/** How a class reads a story: talk about it first, read it, then answer questions. */
export const STORY_STAGES = ['PREVIEW', 'VIEW', 'REVIEW'] as const;
export type StoryStage = (typeof STORY_STAGES)[number];

export const STAGE_LABELS: Readonly<Record<StoryStage, string>> = {
  PREVIEW: 'Preview',
  VIEW: 'Read',
  REVIEW: 'Review',
};

export function nextStage(stage: StoryStage): StoryStage | null {
  return STORY_STAGES[STORY_STAGES.indexOf(stage) + 1] ?? null;
}

export function previousStage(stage: StoryStage): StoryStage | null {
  return STORY_STAGES[STORY_STAGES.indexOf(stage) - 1] ?? null;
}

/** Kinds of grammar words that a page can highlight; the first that fits a word wins. */
export const ANCHOR_CATEGORIES = ['GENDER_PRONOUN', 'PLURAL_S', 'PAST_TENSE', 'ARTICLE'] as const;
export type AnchorCategory = (typeof ANCHOR_CATEGORIES)[number];

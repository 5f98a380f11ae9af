import type { AnchorCategory } from '../reading/story-stages.ts';
import type { Licence } from './licences.ts';

export const STORY_PACK_FORMAT = 'qv-storypack/1';

export const SOURCE_PLATFORM_LABELS = {
  AFRICAN_STORYBOOK: 'African Storybook',
  BLOOM: 'Bloom Library',
  LETS_READ: "Let's Read",
  BOOK_DASH: 'Book Dash',
  STORYWEAVER: 'StoryWeaver',
  GLOBAL_DIGITAL_LIBRARY: 'Global Digital Library',
  STORYBOOKS_NIGERIA: 'Storybooks Nigeria',
  CUSTOM: 'Made by the club',
} as const;
export type SourcePlatform = keyof typeof SOURCE_PLATFORM_LABELS;
export const SOURCE_PLATFORMS = Object.keys(SOURCE_PLATFORM_LABELS) as readonly SourcePlatform[];

export const STORY_LEVELS = [1, 2, 3, 4, 5] as const;
export type StoryLevel = (typeof STORY_LEVELS)[number];

export const LEVEL_SOURCES = ['PUBLISHER', 'ESTIMATED'] as const;
export const QUESTION_TYPES = ['LITERAL', 'INFERENTIAL'] as const;
export const IGBO_STATUSES = ['MISSING', 'DRAFT', 'REVIEWED'] as const;
export const NOTES_STATUSES = ['DRAFT', 'REVIEWED'] as const;

export const IGBO_PROMPT_PLACEHOLDER = 'Igbo prompt to be written';

/** A picture book with its credits and the notes for reading it with a class. */
export interface StoryPack {
  readonly format: typeof STORY_PACK_FORMAT;
  readonly story_id: string;
  readonly title: string;
  readonly source_platform: SourcePlatform;
  readonly source_url: string;
  readonly authors: readonly string[];
  readonly illustrators: readonly string[];
  /** The whole credit line. */
  readonly attribution_text: string;
  readonly license: Licence;
  readonly license_url: string;
  readonly reading_level: StoryLevel;
  readonly level_source?: (typeof LEVEL_SOURCES)[number];
  readonly original_publisher?: string;
  readonly booklet_pdf_local_path?: string;
  readonly cover_image: string;
  readonly pages: readonly StoryPage[];
  readonly preview_stage: PreviewStage;
  readonly view_stage: ViewStage;
  readonly review_stage: ReviewStage;
  readonly igbo_fields_status: (typeof IGBO_STATUSES)[number];
  readonly teaching_notes_status: (typeof NOTES_STATUSES)[number];
  /** Ties a review to this very content. */
  readonly content_sha256: string;
  /**
   * Only for a book converted from an EPUB or PDF, whose pictures each browser draws a little differently.
   * Worked out whenever the pack is read, never taken from a file.
   */
  readonly text_sha256?: string | undefined;
}

export interface StoryPage {
  /** The picture's name; null for a page of text only. */
  readonly image: string | null;
  readonly text_en: string;
}

export interface PreviewStage {
  readonly duration_sec: number;
  readonly igbo_background_prompts: readonly string[];
  readonly preteach_vocab: readonly PreteachWord[];
}

export interface PreteachWord {
  readonly en: string;
  readonly igbo_gloss: string;
  readonly gesture_cue: string;
}

export interface ViewStage {
  readonly duration_sec: number;
  /** The words to mark; without any, the built-in word rules find them. */
  readonly syntax_anchors: readonly SyntaxAnchor[];
}

export interface SyntaxAnchor {
  readonly token: string;
  readonly category: AnchorCategory;
  readonly gesture_hint: string;
}

export interface ReviewStage {
  readonly duration_sec: number;
  readonly questions: readonly StoryQuestion[];
}

export interface StoryQuestion {
  readonly q_id: string;
  readonly type: (typeof QUESTION_TYPES)[number];
  readonly en_prompt: string;
  readonly igbo_support_prompt?: string;
  /** The English answer that everyone says together, whatever language the class answered in. */
  readonly recast_sentence_frame: string;
}

export function storyLevelLabel(pack: Pick<StoryPack, 'reading_level' | 'level_source'>): string {
  return `Level ${pack.reading_level}${pack.level_source === 'ESTIMATED' ? ' (estimated)' : ''}`;
}

/** Every pack names an address; a book that is on no website names one under the reserved `.invalid`. */
export function hasSourcePage({ source_url }: Pick<StoryPack, 'source_url'>): boolean {
  return !/^https:\/\/[^/]*\.invalid(\/|$)/.test(source_url);
}

const byTitle = new Intl.Collator('en');

/** The order of the shelf: the easiest first. */
export function compareStories(a: StoryPack, b: StoryPack): number {
  return a.reading_level - b.reading_level || byTitle.compare(a.title, b.title);
}

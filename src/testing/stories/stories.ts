/*
 * Makes a story pack and the text of its file for tests. `aStoryFile` starts from `aStoryPack`,
 * adds the pictures by name and turns the whole into JSON, so both share the same defaults.
 */
import { LICENCE_URLS } from '../../rules/stories/pack/licences.ts';
import { STORY_PACK_FORMAT, type StoryPack } from '../../rules/stories/pack/story-pack.ts';

/** A picture of one dot that a browser can draw. */
export const DOT_PICTURE =
  'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';

/**
 * The merge is shallow: a `pages` or `view_stage` in `fields` replaces the whole default value,
 * not parts of it.
 */
export function aStoryPack(fields: Partial<StoryPack> = {}): StoryPack {
  return {
    format: STORY_PACK_FORMAT,
    story_id: 'market-day',
    title: 'Market Day',
    source_platform: 'CUSTOM',
    source_url: 'https://example.org/market-day',
    authors: ['Ngozi'],
    illustrators: ['Emeka'],
    attribution_text: '“Market Day” by Ngozi, with pictures by Emeka.',
    license: 'CC BY 4.0',
    license_url: LICENCE_URLS['CC BY 4.0'],
    reading_level: 1,
    cover_image: 'cover.png',
    pages: [
      { image: 'p01.png', text_en: 'She ran to the dogs.' },
      { image: null, text_en: 'The dogs barked.\nAda laughed.' },
    ],
    preview_stage: {
      duration_sec: 180,
      igbo_background_prompts: [],
      preteach_vocab: [{ en: 'dog', igbo_gloss: '', gesture_cue: 'Bark.' }],
    },
    view_stage: { duration_sec: 720, syntax_anchors: [] },
    review_stage: {
      duration_sec: 300,
      questions: [
        {
          q_id: 'q1',
          type: 'LITERAL',
          en_prompt: 'Who barked?',
          recast_sentence_frame: 'The dogs barked.',
        },
      ],
    },
    igbo_fields_status: 'MISSING',
    teaching_notes_status: 'DRAFT',
    content_sha256: 'a'.repeat(64),
    ...fields,
  };
}

/** The text of a story pack file; `fields` may be as wrong as a test needs. */
export function aStoryFile(fields: object = {}): string {
  // The names match `cover_image` and the first page's `image`. As `fields` is spread last, a test
  // that passes `images` replaces this whole map, and a field given as undefined drops out of the
  // JSON.
  const images = { 'cover.png': DOT_PICTURE, 'p01.png': DOT_PICTURE };
  return JSON.stringify({ ...aStoryPack(), images, ...fields });
}

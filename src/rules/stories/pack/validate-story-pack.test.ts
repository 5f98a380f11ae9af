/*
 * Pins down which packs the check accepts and the exact sentences it returns, in their order. The
 * table rows lay a few changed fields over a sound sample pack, so a message in the result comes
 * from that change alone. Another case starts from a nearly empty object instead, to draw findings
 * from the whole range of fields at once. Sentences are compared whole, so new wording in the
 * check needs the same wording here.
 */
import { expect, test } from 'vitest';
import { aStoryPack } from '../../../testing/stories/stories.ts';
import { validateStoryPack } from './validate-story-pack.ts';

/**
 * Only these two names count as present, so a well-formed name such as cover.webp is reported as
 * missing rather than as not valid.
 */
const PICTURES = new Set(['cover.png', 'p01.png']);
/**
 * The check joins the keys of its licence table, so reordering or extending that table changes
 * this sentence.
 */
const LICENCE_LIST =
  'The licence must be one of: CC BY 4.0, CC BY 3.0, CC BY-SA 4.0, CC BY-SA 3.0, CC BY-NC 4.0, CC BY-NC 3.0, CC BY-NC-SA 4.0, CC BY-NC-SA 3.0.';
const NO_DERIVATIVES =
  'No-derivatives (ND) licences are not allowed: we change the pages and pictures.';

/**
 * Rows spread these sound stages and change one member, because a stage given in a row replaces
 * the sample's stage whole.
 */
const { preview_stage, view_stage, review_stage } = aStoryPack();
const question = review_stage.questions[0]!;

/**
 * A sound pack gives an empty list, which lets a table row without messages mean that the pack
 * must pass.
 */
function errorsOf(value: unknown): readonly string[] {
  const checked = validateStoryPack(value, PICTURES);
  return checked.ok ? [] : checked.errors;
}

// toBe compares identity: the pack must come back as the same object, with the unknown member
// translator still on it. The id "constructor" also shows that a name found on plain objects is an
// ordinary id.
test('a sound pack comes back as it is, with members of its own', () => {
  const pack = { ...aStoryPack({ story_id: 'constructor' }), translator: 'Uche' };
  const checked = validateStoryPack(pack, PICTURES);
  expect(checked.ok && checked.pack).toBe(pack);
});

// Each inner array is the argument list of one run, so [[]] passes an empty array as the value.
test.each([[null], [[]], ['story'], [7]])('%j is no pack', value => {
  expect(errorsOf(value)).toEqual(['This is not a story pack.']);
});

test('every problem is named, in the order of the fields', () => {
  // These three fields may be absent, and undefined would pass; null is what makes them fail.
  const nulls = { level_source: null, original_publisher: null, booklet_pdf_local_path: null };
  expect(errorsOf(nulls)).toEqual([
    'The format is not qv-storypack/1.',
    'The story id is not valid.',
    'The title is missing.',
    'The source is not known.',
    'The source web address is missing.',
    'The authors are missing.',
    'The illustrators are missing.',
    'The attribution is missing.',
    LICENCE_LIST,
    'The reading level must be 1 to 5.',
    'The level source must be PUBLISHER or ESTIMATED.',
    'The original publisher is not valid.',
    'The booklet path is not valid.',
    'Cover: the picture name is not valid.',
    'The story has no pages.',
    'Preview: the time is missing or not valid.',
    'Reading: the time is missing or not valid.',
    'Review: the time is missing or not valid.',
    'The Igbo status is not valid.',
    'The teaching notes status is not valid.',
    'The content fingerprint is not valid.',
  ]);
});

// The first entry of a row holds the changed fields and the rest are the expected messages, in
// order. A row with no messages, such as the one with 3600 seconds, marks a value that is still
// allowed.
test.each<[object, ...string[]]>([
  [{ story_id: '-ab' }, 'The story id is not valid.'],
  [{ story_id: 'a'.repeat(65) }, 'The story id is not valid.'],
  [{ source_url: 'javascript:alert(1)//https://a' }, 'The source web address is missing.'],
  [{ source_url: 'https://a b' }, 'The source web address is missing.'],
  [{ authors: ['Ngozi', ' '] }, 'The authors are missing.'],
  [{ license: 'CC BY-NC-ND 3.0' }, NO_DERIVATIVES],
  [{ license: 'cc by-nd' }, NO_DERIVATIVES],
  [{ license: 'Standard' }, LICENCE_LIST],
  [{ license: 'constructor' }, LICENCE_LIST],
  [
    { license_url: 'https://creativecommons.org/licenses/by/4.0' },
    'The licence web address does not match the licence.',
  ],
  [{ reading_level: '2' }, 'The reading level must be 1 to 5.'],
  [{ cover_image: 'Cover.WEBP' }, 'Cover: the picture name is not valid.'],
  [{ cover_image: '../cover.png' }, 'Cover: the picture name is not valid.'],
  [{ cover_image: 'cover.webp' }, 'Cover: the picture "cover.webp" is missing.'],
  [
    { pages: [null, { text_en: 'Hi' }, { image: null, text_en: ' ' }, { image: 'p9.jpg' }] },
    'Page 1 is not valid.',
    'Page 2: the picture name is not valid.',
    'Page 3 has neither a picture nor text.',
    'Page 4: the picture "p9.jpg" is missing.',
    'Page 4 has no text field.',
  ],
  [{ pages: [{ image: 'p01.png', text_en: '' }] }],
  [{ view_stage: { ...view_stage, duration_sec: 3600 } }],
  [{ view_stage: { duration_sec: 3601 } }, 'Reading: the time is missing or not valid.'],
  [{ view_stage: { duration_sec: 12.5 } }, 'Reading: the time is missing or not valid.'],
  [{ view_stage: { duration_sec: 0 } }, 'Reading: the time is missing or not valid.'],
  [
    { view_stage: { ...view_stage, syntax_anchors: [{ token: 'a', category: 'NOUN' }] } },
    'Reading: the grammar highlights are not valid.',
  ],
  [
    { preview_stage: { ...preview_stage, igbo_background_prompts: [{}], preteach_vocab: [null] } },
    'Preview: the Igbo background questions are not a list.',
    'Preview: the key words are not valid.',
  ],
  [
    { review_stage: { ...review_stage, questions: [question, question, question] } },
    'Review: two questions have the same id.',
  ],
  [
    {
      review_stage: {
        ...review_stage,
        questions: [question, { ...question, igbo_support_prompt: {} }],
      },
    },
    'Review: the questions are not valid.',
  ],
])('a pack with %j', (fields, ...errors) => {
  expect(errorsOf({ ...aStoryPack(), ...fields })).toEqual(errors);
});

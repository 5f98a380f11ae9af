/*
 * Tests an unknown value as a story pack and gathers a sentence for each problem instead of
 * stopping at the first. Small finders return a sentence or false; the main function lines them up
 * in field order, drops the false ones and, if nothing is left, hands back the same object under
 * the pack type. Some findings hide later ones: a value without fields ends the check at once, and
 * a stage without a sound time is not looked into further. Pictures are looked up in the set that
 * the caller passes in, so the result holds for that set.
 */
import { type Fields, isFields, isOneOf } from '../../../base/fields.ts';
import { isSha256 } from '../../../base/listed-file.ts';
import { ANCHOR_CATEGORIES } from '../reading/story-stages.ts';
import { isLicence, isNoDerivatives, LICENCE_URLS } from './licences.ts';
import {
  IGBO_STATUSES,
  LEVEL_SOURCES,
  NOTES_STATUSES,
  QUESTION_TYPES,
  SOURCE_PLATFORMS,
  STORY_LEVELS,
  STORY_PACK_FORMAT,
  type StoryPack,
} from './story-pack.ts';
import { isPictureName } from './story-pictures.ts';

/**
 * Testing ok narrows the type: the pack can be read only after a pass, the errors only after a
 * failure.
 */
export type PackCheck =
  | { readonly ok: true; readonly pack: StoryPack }
  | { readonly ok: false; readonly errors: readonly string[] };

/** A sentence, or false for a test that passed. */
type Finding = string | false;

/**
 * One leading letter or digit plus 2 to 63 more characters gives 3 to 64 in all. So "-ab" fails on
 * its first character, and 65 times "a" fails on length.
 */
const STORY_ID = /^[a-z0-9][a-z0-9-]{2,63}$/;
const WEB_ADDRESS = /^https:\/\/\S+$/;
const LONGEST_STAGE_SEC = 3600;

/** Names every problem of a pack. Of the fingerprint only the form is tested. */
export function validateStoryPack(value: unknown, pictures: ReadonlySet<string>): PackCheck {
  if (!isFields(value)) return { ok: false, errors: ['This is not a story pack.'] };
  // The order here is the order in which the messages are shown, and the tests compare it exactly.
  const errors = [
    ...creditFindings(value),
    licenceFinding(value),
    ...detailFindings(value),
    pictureFinding('Cover', value['cover_image'], pictures),
    ...pagesFindings(value['pages'], pictures),
    ...stageFindings('Preview', value['preview_stage'], previewFindings),
    ...stageFindings('Reading', value['view_stage'], viewFindings),
    ...stageFindings('Review', value['review_stage'], reviewFindings),
    !isOneOf(IGBO_STATUSES, value['igbo_fields_status']) && 'The Igbo status is not valid.',
    !isOneOf(NOTES_STATUSES, value['teaching_notes_status']) &&
      'The teaching notes status is not valid.',
    !isSha256(value['content_sha256']) && 'The content fingerprint is not valid.',
  ].filter(finding => finding !== false);
  // The cast adds no test of its own, so a field added to the type needs a finding above, or a
  // pack without it would pass as sound. The object is not copied, and members unknown to the type
  // stay on it.
  return errors.length > 0
    ? { ok: false, errors }
    : { ok: true, pack: value as unknown as StoryPack };
}

export function isStoryId(value: unknown): boolean {
  return matches(STORY_ID, value);
}

function creditFindings(pack: Fields): Finding[] {
  return [
    pack['format'] !== STORY_PACK_FORMAT && `The format is not ${STORY_PACK_FORMAT}.`,
    !isStoryId(pack['story_id']) && 'The story id is not valid.',
    !isFilled(pack['title']) && 'The title is missing.',
    !isOneOf(SOURCE_PLATFORMS, pack['source_platform']) && 'The source is not known.',
    !matches(WEB_ADDRESS, pack['source_url']) && 'The source web address is missing.',
    !areNames(pack['authors']) && 'The authors are missing.',
    !areNames(pack['illustrators']) && 'The illustrators are missing.',
    !isFilled(pack['attribution_text']) && 'The attribution is missing.',
  ];
}

/**
 * The table is read only after isLicence has accepted the name, so a text like "constructor" never
 * serves as a key. The address must then equal the table's entry exactly. A name outside the table
 * gets the no-derivatives sentence if it is of that kind, as "CC BY-NC-ND 3.0" is, and otherwise
 * the list of allowed names.
 */
function licenceFinding({ license, license_url }: Fields): Finding {
  if (isLicence(license)) {
    const isDeed = license_url === LICENCE_URLS[license];
    return !isDeed && 'The licence web address does not match the licence.';
  }
  return isString(license) && isNoDerivatives(license)
    ? 'No-derivatives (ND) licences are not allowed: we change the pages and pictures.'
    : `The licence must be one of: ${Object.keys(LICENCE_URLS).join(', ')}.`;
}

/**
 * The last three fields may be left out, but null counts as given and fails. The booklet path may
 * be an empty string, while the publisher must hold more than spaces.
 */
function detailFindings(pack: Fields): Finding[] {
  return [
    !isOneOf(STORY_LEVELS, pack['reading_level']) && 'The reading level must be 1 to 5.',
    !isAbsentOr(pack['level_source'], source => isOneOf(LEVEL_SOURCES, source)) &&
      'The level source must be PUBLISHER or ESTIMATED.',
    !isAbsentOr(pack['original_publisher'], isFilled) && 'The original publisher is not valid.',
    !isAbsentOr(pack['booklet_pdf_local_path'], isString) && 'The booklet path is not valid.',
  ];
}

/**
 * The form is tested before the lookup, so a malformed name gets one message and is not also
 * called missing.
 */
function pictureFinding(label: string, name: unknown, pictures: ReadonlySet<string>): Finding {
  if (!isPictureName(name)) return `${label}: the picture name is not valid.`;
  return !pictures.has(name) && `${label}: the picture "${name}" is missing.`;
}

function pagesFindings(pages: unknown, pictures: ReadonlySet<string>): Finding[] {
  if (!Array.isArray(pages) || pages.length === 0) return ['The story has no pages.'];
  // Pages are numbered from 1 in messages. One page can give several findings: an image "p9.jpg"
  // that is not in the set, with no text_en, gives both a missing picture and a missing text
  // field.
  return pages.flatMap((page: unknown, index) => {
    const label = `Page ${index + 1}`;
    if (!isFields(page)) return [`${label} is not valid.`];
    const { image, text_en } = page;
    // Only an explicit null means a page without a picture; an absent image goes to the name test
    // and fails there. Text that is not a string is left to the text field's own message, so the
    // two never appear together.
    const isBare = image === null && isString(text_en) && !isFilled(text_en);
    return [
      image !== null && pictureFinding(label, image, pictures),
      !isString(text_en) && `${label} has no text field.`,
      isBare && `${label} has neither a picture nor text.`,
    ];
  });
}

/**
 * The inner finder runs only on a stage with a sound time, which also assures it of an object to
 * take apart. A stage of 3601 seconds without syntax_anchors therefore gives the time message
 * alone.
 */
function stageFindings(label: string, stage: unknown, inner: (stage: Fields) => Finding[]) {
  const isTimed = isFields(stage) && isDuration(stage['duration_sec']);
  const findings = isTimed ? inner(stage) : ['the time is missing or not valid.'];
  // A false finding passes through unlabelled, so that the filter in the main function can still
  // drop it.
  return findings.map((finding): Finding => finding && `${label}: ${finding}`);
}

/**
 * Both lists may be empty, since every() holds for an empty array, but neither may be absent. A
 * gloss or cue may be an empty string; the word itself may not.
 */
function previewFindings({ igbo_background_prompts: prompts, preteach_vocab }: Fields): Finding[] {
  const isKeyWord = ({ en, igbo_gloss, gesture_cue }: Fields) =>
    isFilled(en) && isString(igbo_gloss) && isString(gesture_cue);
  return [
    !(Array.isArray(prompts) && prompts.every(isString)) &&
      'the Igbo background questions are not a list.',
    !areAll(preteach_vocab, isKeyWord) && 'the key words are not valid.',
  ];
}

function viewFindings({ syntax_anchors }: Fields): Finding[] {
  const isAnchor = ({ token, category, gesture_hint }: Fields) =>
    isFilled(token) && isOneOf(ANCHOR_CATEGORIES, category) && isString(gesture_hint);
  return [!areAll(syntax_anchors, isAnchor) && 'the grammar highlights are not valid.'];
}

/**
 * Ids are compared only once each question is sound, so q_id is known to be a filled string. Three
 * questions with one id make a set of 1 against a length of 3, which gives a single message. An
 * empty list passes.
 */
function reviewFindings({ questions }: Fields): Finding[] {
  if (!areAll(questions, isQuestion)) return ['the questions are not valid.'];
  const ids = new Set(questions.map(question => question['q_id']));
  return [ids.size < questions.length && 'two questions have the same id.'];
}

function isQuestion(question: Fields): boolean {
  return (
    isFilled(question['q_id']) &&
    isOneOf(QUESTION_TYPES, question['type']) &&
    isFilled(question['en_prompt']) &&
    isAbsentOr(question['igbo_support_prompt'], isString) &&
    isFilled(question['recast_sentence_frame'])
  );
}

/**
 * Whole seconds from 1 to 3600, both ends included; 0, 12.5 and 3601 fail, and so does a number
 * written as text.
 */
function isDuration(value: unknown): boolean {
  const isWhole = typeof value === 'number' && Number.isInteger(value);
  return isWhole && value > 0 && value <= LONGEST_STAGE_SEC;
}

/**
 * An empty list passes, unlike in areNames. The type guard promises only objects with fields, not
 * the members that isItem looked at.
 */
function areAll(list: unknown, isItem: (item: Fields) => boolean): list is Fields[] {
  return Array.isArray(list) && list.every(item => isFields(item) && isItem(item));
}

function areNames(list: unknown): boolean {
  return Array.isArray(list) && list.length > 0 && list.every(isFilled);
}

const isString = (value: unknown): value is string => typeof value === 'string';
const isFilled = (value: unknown) => isString(value) && value.trim() !== '';
/**
 * The patterns passed in must not carry the g or y flag: test() would then keep its position
 * between calls, and the same value could pass once and fail the next time.
 */
const matches = (pattern: RegExp, value: unknown) => isString(value) && pattern.test(value);
/**
 * Absent means undefined only, so null goes on to the test and fails the ones used here.
 */
const isAbsentOr = (value: unknown, passes: (value: unknown) => boolean) =>
  value === undefined || passes(value);

/*
 * Checks unknown content against the rules for a lesson and gathers the problems, each with its
 * path, instead of stopping at the first. One `LessonValidator` is handed through all the
 * functions and collects the errors, so the order of the calls is the order of the list. Its
 * methods give back the value they accepted, and the checks that depend on that value are skipped
 * when it is missing. `checkLesson` and `checkSeasonLessons` share `checkScript`, which leaves the
 * screens to `checkScreen`. The input itself is returned, typed as a lesson, once the list of
 * errors is empty.
 */
import { type ContentProblem, checkNfc } from '../../../base/content-validator.ts';
import { LESSON_IDS, type LessonId } from '../../model/lesson-ids.ts';
import { TRACKS } from '../../model/tracks.ts';
import { lessonOutline } from '../calendar/course-outline.ts';
import { checkScreen } from './check-screens.ts';
import {
  CHECKPOINT_CHIMES,
  type LessonScript,
  SEQUENCE_LAYER,
  type StoryLayerId,
} from './lesson-script.ts';
import { LessonValidator } from './lesson-validator.ts';

type Fields = Readonly<Record<string, unknown>>;

/**
 * `ok` tells the two cases apart: the lesson can be reached only after a test of `ok`, and a
 * passed lesson has an empty list of errors.
 */
export type LessonCheck =
  | { readonly ok: true; readonly lesson: LessonScript; readonly errors: readonly [] }
  | { readonly ok: false; readonly errors: readonly ContentProblem[] };

export type SeasonCheck =
  | { readonly ok: true; readonly lessons: readonly LessonScript[]; readonly errors: readonly [] }
  | { readonly ok: false; readonly errors: readonly ContentProblem[] };

const STORY_LAYERS: readonly StoryLayerId[] = ['LITERAL', SEQUENCE_LAYER, 'INFERENCE', 'MORAL'];

/** Checks one lesson and lists every problem. */
export function checkLesson(value: unknown): LessonCheck {
  const v = new LessonValidator();
  const script = v.obj(value, '$');
  if (script) checkScript(v, script, '$');
  // The cast rests on the empty list of errors alone, so a field that `checkScript` does not look
  // at reaches the caller unchecked.
  return v.errors.length === 0
    ? { ok: true, lesson: value as LessonScript, errors: [] }
    : { ok: false, errors: v.errors };
}

/** Checks the lessons of a pack. */
export function checkSeasonLessons(list: unknown): SeasonCheck {
  const v = new LessonValidator();
  const seen = new Set<unknown>();
  v.objects(list, '$', (script, path) => {
    const id = script.lesson_id;
    // Only text counts as a repeated id. Two lessons without an id are not duplicates of each
    // other; `checkScript` reports the id of each.
    if (typeof id === 'string' && seen.has(id)) {
      v.fail(`${path}.lesson_id`, `duplicate lesson ${id}`);
    }
    seen.add(id);
    // A duplicate is still checked in full, so its other problems show up in the same run.
    checkScript(v, script, path);
  });
  return v.errors.length === 0
    ? { ok: true, lessons: list as readonly LessonScript[], errors: [] }
    : { ok: false, errors: v.errors };
}

function checkScript(v: LessonValidator, script: Fields, path: string): void {
  checkNfc(v, script, path);
  // Undefined for an unknown id. The tracks are then checked without the course outline, as there
  // is no lesson to look up.
  const lesson = v.oneOf(script.lesson_id, LESSON_IDS, `${path}.lesson_id`);

  const theme = v.obj(script.theme, `${path}.theme`);
  if (theme) {
    v.text(theme.en, `${path}.theme.en`);
    v.text(theme.ig, `${path}.theme.ig`);
  }
  v.text(script.red_alert, `${path}.red_alert`);
  checkTracks(v, script.tracks, lesson, `${path}.tracks`);

  const checkpoints = v.records(script.checkpoints, `${path}.checkpoints`, (checkpoint, at) => {
    v.oneOf(checkpoint.chime, CHECKPOINT_CHIMES, `${at}.chime`);
    v.text(checkpoint.banner, `${at}.banner`);
  });
  v.count(checkpoints, 7, `${path}.checkpoints`);

  const screens = v.arr(script.screens, `${path}.screens`);
  // The position goes along because each screen has a fixed place; `checkScreen` compares it with
  // the screen's id.
  screens?.forEach((value, position) => {
    const at = `${path}.screens[${position}]`;
    const screen = v.obj(value, at);
    if (screen) checkScreen(v, screen, position, at);
  });
  v.count(screens, 7, `${path}.screens`);

  const books = v.obj(script.minibooks, `${path}.minibooks`);
  if (books) {
    checkLittleBook(v, books.B1, `${path}.minibooks.B1`);
    checkLittleBook(v, books.B2, `${path}.minibooks.B2`);
  }
  checkQuestions(v, script.tiered_qa, `${path}.tiered_qa`);
  if (script.needs_review !== true) {
    v.fail(`${path}.needs_review`, 'must be true until the content is reviewed');
  }
}

function checkTracks(
  v: LessonValidator,
  value: unknown,
  lesson: LessonId | undefined,
  path: string,
): void {
  const tracks = v.obj(value, path);
  if (!tracks) return;
  for (const track of TRACKS) {
    const at = `${path}.${track}`;
    const target = v.obj(tracks[track], at);
    if (!target) continue;
    v.text(target.focus, `${at}.focus`);
    v.optionalText(target.jolly_group, `${at}.jolly_group`);
    if (target.phonemes === undefined) continue;
    const sounds = v.sounds(target.phonemes, `${at}.phonemes`);
    // Only B1 and B2 are compared with the outline. Sounds that failed their own check are left
    // out too, so one mistake is not reported twice.
    if (!sounds || !lesson || (track !== 'B1' && track !== 'B2')) continue;
    // Joined as text, so the order counts: `a, s, t` does not match `s, a, t`. A lesson without
    // new sounds is due an empty text, which no listed sound can match, so it has to leave
    // `phonemes` out.
    const due = (lessonOutline(track, lesson).sounds ?? []).join(', ');
    if (sounds.join(', ') !== due) {
      v.fail(`${at}.phonemes`, `must match the course outline for ${track} ${lesson}: [${due}]`);
    }
  }
}

function checkLittleBook(v: LessonValidator, value: unknown, path: string): void {
  const book = v.obj(value, path);
  if (!book) return;
  v.text(book.title, `${path}.title`);
  const warmup = v.words(book.warmup, `${path}.warmup`);
  if (warmup && warmup.length > 6) v.fail(`${path}.warmup`, 'at most 6 warm-up words');
  v.count(v.words(book.pages, `${path}.pages`), 8, `${path}.pages`);

  const { pictures } = book;
  // The pictures may be left out altogether. If they are there, they line up with the 8 pages one
  // to one: null holds the place of a page without a picture, and a blank id is refused.
  const isSound =
    pictures === undefined ||
    (Array.isArray(pictures) &&
      pictures.length === 8 &&
      pictures.every(id => id === null || (typeof id === 'string' && id.trim() !== '')));
  if (!isSound) v.fail(`${path}.pictures`, 'needs 8 entries, a picture id or null');
}

function checkQuestions(v: LessonValidator, value: unknown, path: string): void {
  const questions = v.obj(value, path);
  if (!questions) return;
  v.screenText(questions.story_title, 40, `${path}.story_title`);
  v.screenText(questions.moral, 32, `${path}.moral`);
  const layers = v.obj(questions.tiers, `${path}.tiers`);
  if (layers) {
    // This pass finds keys that are no layer; the next one finds layers that are missing. Neither
    // would notice the other's problem.
    for (const key of Object.keys(layers)) v.oneOf(key, STORY_LAYERS, `${path}.tiers.${key}`);
    for (const layer of STORY_LAYERS) {
      // The sequence question is the only one that a lesson may go without.
      if (layer === SEQUENCE_LAYER && layers[layer] === undefined) continue;
      checkQuestion(v, layer, layers[layer], `${path}.tiers.${layer}`);
    }
  }
  if (questions.needs_review !== true) {
    v.fail(`${path}.needs_review`, 'must be true until the questions are reviewed');
  }
}

function checkQuestion(
  v: LessonValidator,
  layer: StoryLayerId,
  value: unknown,
  path: string,
): void {
  const question = v.obj(value, path);
  if (!question) return;
  v.screenText(question.question, 90, `${path}.question`);

  const { answer, listen_for, igbo_hint } = question;
  if (answer !== undefined) {
    v.screenText(answer, 40, `${path}.answer`);
    // An answer on a later question is refused whatever its length, and it still counts as an
    // answer below, so that "needs an answer or listen_for" is not added.
    if (layer !== 'LITERAL') {
      v.fail(
        `${path}.answer`,
        'only the first question has an answer on the big screen; use listen_for',
      );
    }
  }
  if (listen_for !== undefined) v.limitedText(listen_for, 160, `${path}.listen_for`);
  if (answer === undefined && listen_for === undefined)
    v.fail(path, 'needs an answer or listen_for');

  if (igbo_hint === undefined) return;
  const at = `${path}.igbo_hint`;
  // There is no return here: hints on the wrong question are also checked for their words and
  // their number.
  if (layer !== 'LITERAL' && layer !== SEQUENCE_LAYER) {
    v.fail(at, 'only the first question and the What Happened question have Igbo hints');
  }
  const hints = v.objects(igbo_hint, at, (hint, hintPath) => {
    v.text(hint.word, `${hintPath}.word`);
    v.text(hint.ig, `${hintPath}.ig`);
  });
  // Both ends are refused: an empty list, and three or more hints. A question without hints leaves
  // the field out.
  if (hints && (hints.length === 0 || hints.length > 2)) v.fail(at, 'expected 1–2 words');
}

/*
 * Checks one widget of unknown shape against the rules of its type and reports breaches to the
 * validator that is passed in. `checkWidget` uses `type` to decide which fields to read; word
 * lists go record by record to a helper, and the sound-button helper goes on to each segment. The
 * path grows at each step, so a failure names the exact field. Nothing is returned: the outcome
 * lives in the validator alone.
 */
import { WIDGET_TYPES } from './lesson-script.ts';
import type { LessonValidator } from './lesson-validator.ts';

type Fields = Readonly<Record<string, unknown>>;

const MARKS = ['dot', 'dash', 'arc'] as const;

export function checkWidget(v: LessonValidator, widget: Fields, path: string): void {
  const kind = v.oneOf(widget.type, WIDGET_TYPES, `${path}.type`);
  const words = `${path}.words`;
  switch (kind) {
    // Without a known type there is no telling which fields the widget should have, so the rest is
    // skipped.
    case undefined:
      return;
    case 'SOUND_BUTTONS':
    case 'MASK_DICTATION':
      v.records(widget.words, words, (word, at) => checkSoundButtonWord(v, word, at));
      return;
    case 'WORD_CHAIN': {
      const list = v.records(widget.words, words, (word, at) => checkSoundButtonWord(v, word, at));
      // An empty list passes this length rule; 4 or 8 words fail it, 5 and 7 pass.
      if (list && list.length > 0 && (list.length < 5 || list.length > 7)) {
        v.fail(words, 'a word chain has 5 to 7 words');
      }
      return;
    }
    case 'ARM_TAP':
      v.records(widget.words, words, (word, at) => checkArmTapWord(v, word, at));
      return;
    case 'MINIMAL_PAIRS':
      v.records(widget.pairs, `${path}.pairs`, (pair, at) => {
        v.text(pair.left, `${at}.left`);
        v.text(pair.right, `${at}.right`);
      });
      return;
    case 'TRICKY_WORDS':
      v.words(widget.words, words);
      return;
    case 'SENTENCES':
      v.words(widget.lines, `${path}.lines`);
      v.bool(widget.hide_buttons, `${path}.hide_buttons`);
      return;
    default:
      // A new entry in `WIDGET_TYPES` without a case above turns this line into a type error.
      kind satisfies never;
  }
}

function checkArmTapWord(v: LessonValidator, word: Fields, path: string): void {
  v.text(word.word, `${path}.word`);
  const sounds = v.sounds(word.phonemes, `${path}.phonemes`);
  // One sound or five fail here; an empty list gets no message from this rule.
  if (sounds && (sounds.length === 1 || sounds.length > 4)) {
    v.fail(`${path}.phonemes`, 'an arm tap has 2 to 4 sounds');
  }
  if (word.picture !== undefined) v.picture(word.picture, `${path}.picture`);
}

function checkSoundButtonWord(v: LessonValidator, word: Fields, path: string): void {
  v.text(word.word, `${path}.word`);
  v.optionalText(word.igbo_gloss, `${path}.igbo_gloss`);
  v.optionalText(word.audio_id, `${path}.audio_id`);
  v.trueOrAbsent(word.tricky, `${path}.tricky`);
  v.trueOrAbsent(word.made_up, `${path}.made_up`);
  if (word.picture !== undefined) v.picture(word.picture, `${path}.picture`);

  const at = `${path}.segments`;
  const list = v.records(word.segments, at, (segment, segmentPath) =>
    checkSegment(v, segment, segmentPath),
  );
  if (!list || list.length === 0) return;

  // A null or undefined entry becomes an empty object, so the destructuring below can't throw and
  // every index still matches the input.
  const segments = list.map(segment => (segment ?? {}) as Fields);
  const texts = segments.map(({ text }) => text);
  const spelled = texts.join('');
  // `join` would turn a number into text and undefined into nothing, so spellings are compared
  // only when all the parts are strings. `r`, `ai`, `n` must give `rain`.
  if (texts.every(text => typeof text === 'string') && typeof word.word === 'string') {
    if (spelled !== word.word) {
      v.fail(at, `segments spell ${JSON.stringify(spelled)}, not ${JSON.stringify(word.word)}`);
    }
  }
  const arcEnds = segments.filter(({ mark }) => mark === 'arc').length;
  if (arcEnds !== 0 && arcEnds !== 2) v.fail(at, 'arc ends come in a pair');
  // The slice starts at 0, so `i` is also the index in the full list. Even `stop: false` fails
  // before the last segment.
  segments.slice(0, -1).forEach(({ stop }, i) => {
    if (stop !== undefined) v.fail(`${at}[${i}].stop`, 'only the last segment can stop');
  });
}

function checkSegment(v: LessonValidator, segment: Fields, path: string): void {
  const text = v.text(segment.text, `${path}.text`);
  const mark = v.oneOf(segment.mark, MARKS, `${path}.mark`);
  // `Array.from` counts code points, not UTF-16 units. Null means that the text was not usable,
  // which switches off the three length rules below.
  const letters = text === undefined ? null : Array.from(text).length;
  if (letters !== null && mark === 'dot' && letters !== 1) {
    v.fail(`${path}.text`, 'a dot marks one letter');
  }
  if (letters !== null && mark === 'dash' && letters < 2) {
    v.fail(`${path}.text`, 'a dash marks two or more letters');
  }
  if (letters !== null && mark === 'arc' && letters !== 1) {
    v.fail(`${path}.text`, 'each end of an arc is one letter');
  }
  v.trueOrAbsent(segment.stop, `${path}.stop`);
}

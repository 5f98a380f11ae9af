/*
 * Builds the questions of a lesson's quiz bank, with the wording that the adult reads out and the
 * hint for judging the answer. `quizItemBuilder` holds the unit and a running count; its makers
 * pass their arguments to a question function, and `item` adds the id and the source. The question
 * functions look sounds and words up in `PHONICS_LEXICON` and fall back to plain values when an
 * entry is not found, so a misspelt word gives a poorer question instead of an error.
 */
import {
  blendSkillIds,
  phonemeSkillId,
  type SyntaxSkill,
  trickySkillId,
} from '../../course/weekly/lesson-skills.ts';
import type { LessonUnit } from '../../course/weekly/lesson-units.ts';
import { PHONICS_LEXICON } from '../../course/words/lists/phonics-lexicon.ts';
import { findWord, trickyParts } from '../../course/words/week-words.ts';

export interface QuizItem {
  /** Saved scores and quiz sets name it, so a bank grows only at its end. */
  readonly quiz_item_id: string;
  /** Where its sound or word was taught. */
  readonly source_unit: LessonUnit;
  /** A word that the lesson did not teach, made of its sounds. */
  readonly is_transfer_item: boolean;
  readonly skill_id: string;
  readonly kind: QuizItemKind;
  /** The sound's id, the word, or the expected answer. */
  readonly target: string;
  /** SVG text: two figures to choose between. */
  readonly picture?: string;
  readonly prompt_en: string;
  /** What the adult listens for. */
  readonly answer_hint: string;
}

export type QuizItemKind =
  'SAY_SOUND' | 'PICK_PICTURE' | 'BLEND_WORD' | 'SEGMENT_WORD' | 'READ_TRICKY' | 'STORY_QUESTION';

/**
 * Without `from` an item counts as the builder's own week. An earlier unit there makes it a spaced
 * item when a quiz is picked.
 */
interface WordOptions {
  readonly from?: LessonUnit;
  readonly transfer?: boolean;
  /** The item checks the consonants that end the word, not blending as such. */
  readonly coda?: boolean;
}

/**
 * The three omitted fields belong to `item` alone, so a question function cannot set an id.
 */
type Question = Omit<QuizItem, 'quiz_item_id' | 'source_unit' | 'is_transfer_item'>;

/** The makers of one bank's items, which are numbered in the order of the calls. */
export function quizItemBuilder(unit: LessonUnit) {
  // Each builder starts from 0, so a second builder for the same unit would give the same ids
  // again.
  let count = 0;
  // The id carries the bank's unit even when the item comes from an earlier one: the fourth call
  // of a `G1W3` builder gives `G1W3-q4`, whatever `from` says.
  const item = (question: Question, from = unit, transfer = false): QuizItem => ({
    quiz_item_id: `${unit}-q${++count}`,
    source_unit: from,
    is_transfer_item: transfer,
    ...question,
  });

  return {
    sound: (phonemeId: string, from?: LessonUnit) => item(soundQuestion(phonemeId), from),
    picture: (phonemeId: string, svg: string, answer: string, other: string, from?: LessonUnit) =>
      item(pictureQuestion(phonemeId, svg, answer, other), from),
    blend: (word: string, { from, transfer, coda = false }: WordOptions = {}) =>
      item(blendQuestion(word, coda), from, transfer),
    segment: (word: string, { from, transfer, coda = false }: WordOptions = {}) =>
      item(segmentQuestion(word, coda), from, transfer),
    tricky: (word: string, from?: LessonUnit) => item(trickyQuestion(word), from),
    story: (skill: SyntaxSkill, target: string, prompt: string, hint: string, from?: LessonUnit) =>
      item(
        { skill_id: skill, kind: 'STORY_QUESTION', target, prompt_en: prompt, answer_hint: hint },
        from,
      ),
  };
}

function soundQuestion(phonemeId: string): Question {
  const grapheme = graphemeOf(phonemeId);
  return {
    skill_id: phonemeSkillId(phonemeId),
    kind: 'SAY_SOUND',
    target: phonemeId,
    prompt_en: `What sound does this make?  ${grapheme}`,
    answer_hint: `/${grapheme}/ — the sound, not the letter name. Ask for the action too.`,
  };
}

/**
 * `answer` and `other` only go into the hint. Nothing compares them with the figures in the SVG,
 * so the caller must keep them in step.
 */
function pictureQuestion(
  phonemeId: string,
  picture: string,
  answer: string,
  other: string,
): Question {
  return {
    skill_id: phonemeSkillId(phonemeId),
    kind: 'PICK_PICTURE',
    target: phonemeId,
    picture,
    prompt_en: `Which one starts with /${graphemeOf(phonemeId)}/?`,
    answer_hint: `${answer} (not ${other}). Say both names slowly first.`,
  };
}

function blendQuestion(word: string, coda: boolean): Question {
  const { boxes, skill_id } = soundedOut(word, coda);
  // The last two boxes stand for the ending: `sits` has s, i, t, s, so the hint warns of a dropped
  // "ts".
  const ending = coda ? ` Every sound at the end, no dropped ${boxes.slice(-2).join('')}.` : '';
  return {
    skill_id,
    kind: 'BLEND_WORD',
    target: word,
    prompt_en: `Sound it out and read it:  ${word}`,
    answer_hint: `${boxes.join(' - ')} → ${word}.${ending}`,
  };
}

/**
 * Here `coda` changes only the skill that is scored; the hint stays the same. Sounds are counted
 * by box, so `duck`, as d, u, ck, has 3.
 */
function segmentQuestion(word: string, coda: boolean): Question {
  const { boxes, skill_id } = soundedOut(word, coda);
  return {
    skill_id,
    kind: 'SEGMENT_WORD',
    target: word,
    prompt_en: `Say each sound you hear in "${word}". How many sounds?`,
    answer_hint: `${boxes.join(' - ')}: ${boxes.length} sounds.`,
  };
}

function trickyQuestion(word: string): Question {
  const entry = PHONICS_LEXICON.tricky_words.find(tricky => tricky.word === word);
  const runs = entry ? trickyParts(entry).filter(part => part.tricky) : [];
  // Joining no parts gives an empty string, which `||` turns into "none". That happens for a word
  // outside the tricky list as well as for one with no tricky part.
  const parts = runs.map(({ text }) => `"${text}"`).join(', ') || 'none';
  return {
    skill_id: trickySkillId(word),
    kind: 'READ_TRICKY',
    target: word,
    prompt_en: `Read this tricky word:  ${word}`,
    answer_hint: `"${word}" — say the whole word. Tricky part: ${parts}; it does not sound the way it looks.`,
  };
}

/**
 * The first blend skill is for the word as a whole, the second for its final consonants. `snap`
 * has no second one, so with `coda` it falls back to `BLEND_CVC`, although its first is
 * `BLEND_CCVC`. An unknown word becomes a single box holding the whole word.
 */
function soundedOut(word: string, coda: boolean): { boxes: readonly string[]; skill_id: string } {
  const entry = findWord(PHONICS_LEXICON.words, word);
  const skills = entry ? blendSkillIds(entry, PHONICS_LEXICON) : [];
  return { boxes: entry?.phoneme_boxes ?? [word], skill_id: skills[coda ? 1 : 0] ?? 'BLEND_CVC' };
}

function graphemeOf(phonemeId: string): string {
  return PHONICS_LEXICON.phonemes.find(({ id }) => id === phonemeId)?.grapheme ?? phonemeId;
}

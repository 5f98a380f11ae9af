import { type BankWord, findWord, type PhonicsLexicon } from '../words/week-words.ts';
import { isReviewUnit, type LessonUnit } from './lesson-units.ts';

/** What a weekly lesson teaches: its sounds, and the words of its phonics steps. */
export interface LessonPhonics {
  readonly unit: LessonUnit;
  readonly new_phonemes: readonly string[];
  readonly review_phonemes: readonly string[];
  readonly phonics_steps: {
    /** Blended aloud. */
    readonly blend_words: readonly string[];
    /** Pushed into sound boxes. */
    readonly elkonin_words: readonly string[];
    readonly tricky_words: readonly string[];
  };
}

/** The grammar that questions about a story check. */
export const SYNTAX_SKILLS = [
  'SYNTAX_GENDER_PRONOUN',
  'SYNTAX_PLURAL_S',
  'SYNTAX_PAST_TENSE',
  'SYNTAX_ARTICLE',
] as const;
export type SyntaxSkill = (typeof SYNTAX_SKILLS)[number];

type SkillLexicon = Pick<PhonicsLexicon, 'phonemes' | 'words'>;

export function phonemeSkillId(phonemeId: string): string {
  return `PHONEME_${phonemeId}`;
}

export function trickySkillId(word: string): string {
  return `TRICKY_${word.toUpperCase()}`;
}

/** Blending the word and, when it ends in several consonants, hearing them all. */
export function blendSkillIds(
  { phoneme_ids, phoneme_boxes }: Pick<BankWord, 'phoneme_ids' | 'phoneme_boxes'>,
  { phonemes }: Pick<PhonicsLexicon, 'phonemes'>,
): string[] {
  const isVowel = (id: string) =>
    phonemes.some(phoneme => phoneme.id === id && phoneme.sound_type === 'VOWEL');
  const blend = phoneme_ids.findIndex(isVowel) >= 2 ? 'BLEND_CCVC' : 'BLEND_CVC';
  const ending = phoneme_boxes.slice(phoneme_ids.findLastIndex(isVowel) + 1);
  return ending.length >= 2 ? [blend, `CODA_${ending.join('').toUpperCase()}`] : [blend];
}

/** Each skill once, in teaching order; none for a review. */
export function unitSkillIds(lesson: LessonPhonics, lexicon: SkillLexicon): string[] {
  if (isReviewUnit(lesson.unit)) return [];
  const { blend_words, elkonin_words, tricky_words } = lesson.phonics_steps;
  const words = [...blend_words, ...elkonin_words].flatMap(
    word => findWord(lexicon.words, word) ?? [],
  );
  return [
    ...new Set([
      ...lesson.new_phonemes.map(phonemeSkillId),
      ...words.flatMap(word => blendSkillIds(word, lexicon)),
      ...tricky_words.map(trickySkillId),
    ]),
  ];
}

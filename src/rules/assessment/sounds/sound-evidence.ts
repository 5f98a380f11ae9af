import { compareCodeUnits } from '../../../base/compare.ts';
import type { Phoneme } from '../../course/words/phonemes.ts';
import { normaliseSoundId } from '../../course/words/phonemes.ts';
import { outcomeAt } from '../marks/marks.ts';
import { resultTime } from '../notes/result-day.ts';
import type { Assessment } from '../placement/assessment-record.ts';
import { finishedAt, isRealAssessment } from '../placement/latest-results.ts';
import { partResult } from '../skill/part-results.ts';
import type { SkillCheck } from '../skill/skill-check.ts';
import { soundOfGrapheme } from './grapheme-sounds.ts';
import { answeredAt, effectiveRating, type QuizAttempt, withoutRemoved } from './quiz-attempt.ts';

export const SOUND_EVIDENCE_SOURCES = [
  'QUIZ',
  'BIG_ASSESSMENT',
  'PLACEMENT',
  'SKILL_CHECK',
] as const;
export type SoundEvidenceSource = (typeof SOUND_EVIDENCE_SOURCES)[number];

/** One time that a child gave a letter sound, right or wrong. */
export interface SoundEvidenceItem {
  student_id: string;
  /** Normalised. */
  sound: string;
  correct: boolean;
  at: string;
  week: number;
  source: SoundEvidenceSource;
  /** The quiz attempt, assessment or skill check. */
  ref: string;
}

/** The letters of a form, in the order of its items; null for a form that isn't here. */
export type GraphemesOfForm = (formId: string) => readonly string[] | null;

export interface SoundEvidenceInput {
  readonly quizAttempts: readonly QuizAttempt[];
  readonly assessments: readonly Assessment[];
  readonly diagnostics: readonly SkillCheck[];
  readonly phonemes: readonly Phoneme[];
  readonly placementLetters: GraphemesOfForm;
  readonly waveLetters: GraphemesOfForm;
  readonly skillCheckSounds: GraphemesOfForm;
}

/** A child who stopped early was asked this many letters of a placement. */
const EARLY_STOP_LETTERS = 5;

/** What a record says about one letter or sound. */
type Answer = readonly [sound: string | null, isCorrect: boolean];
type SoundOf = (grapheme: string) => string | null;

/** Everything on record about children's letter sounds: one item for each record and sound. */
export function soundEvidence(input: SoundEvidenceInput): SoundEvidenceItem[] {
  const soundOf = rememberingSounds(input.phonemes);
  return [
    ...withoutRemoved(input.quizAttempts).flatMap(quizItems),
    ...input.assessments
      .filter(isRealAssessment)
      .flatMap(record => assessmentItems(record, input, soundOf)),
    ...input.diagnostics.flatMap(check => skillCheckItems(check, input, soundOf)),
  ];
}

function rememberingSounds(phonemes: readonly Phoneme[]): SoundOf {
  const known = new Map<string, string | null>();
  return grapheme => {
    const sound = known.get(grapheme);
    if (sound !== undefined) return sound;
    const found = soundOfGrapheme(phonemes, grapheme);
    known.set(grapheme, found);
    return found;
  };
}

/** The sound that a quiz skill is about; null for other skills. */
export function soundOfSkill(skillId: string): string | null {
  const [, phonemeId] = /^PHONEME_(.+)$/.exec(skillId) ?? [];
  return phonemeId ? normaliseSoundId(phonemeId) : null;
}

function quizItems(attempt: QuizAttempt): SoundEvidenceItem[] {
  const { student_id, week_number: week, attempt_id: ref } = attempt;
  const at = answeredAt(attempt);
  const isCorrect = effectiveRating(attempt) === 'INDEPENDENT';
  const source = 'QUIZ';
  return itemsOf([[soundOfSkill(attempt.skill_id), isCorrect]], {
    student_id,
    at,
    week,
    ref,
    source,
  });
}

function assessmentItems(
  record: Assessment,
  forms: SoundEvidenceInput,
  soundOf: SoundOf,
): SoundEvidenceItem[] {
  const { student_id, assessment_id: ref, week_number: week } = record;
  const at = resultTime(record.assessed_on, finishedAt(record));
  const common = { student_id, at, week, ref };
  const grid = gridAnswers(record, forms.waveLetters, soundOf);
  const letters = letterAnswers(record, forms.placementLetters, soundOf);
  return oncePerSound([
    ...itemsOf(grid, { ...common, source: 'BIG_ASSESSMENT' }),
    ...itemsOf(letters, { ...common, source: 'PLACEMENT' }),
  ]);
}

/** The timed letter grid of a big assessment, as far as the child came. */
function gridAnswers({ wave }: Assessment, lettersOf: GraphemesOfForm, soundOf: SoundOf): Answer[] {
  if (!wave || wave.letter.skipped_by_rule) return [];
  const { last_item_index, incorrect_indices } = wave.letter;
  const read = (lettersOf(wave.form_id) ?? []).slice(0, last_item_index);
  return read.map((letter, i) => [soundOf(letter), !incorrect_indices.includes(i + 1)]);
}

function letterAnswers(
  { has_marks, subtasks: { letter_sounds }, form_id }: Assessment,
  lettersOf: GraphemesOfForm,
  soundOf: SoundOf,
): Answer[] {
  if (!has_marks || !letter_sounds) return [];
  const letters = lettersOf(form_id) ?? [];
  const asked = letter_sounds.early_stop_triggered ? letters.slice(0, EARLY_STOP_LETTERS) : letters;
  return asked.map((letter, i) => {
    const outcome = outcomeAt(letter_sounds.marks, i);
    return [soundOf(letter), outcome === 'CORRECT' || outcome === 'SELF_CORRECTED'];
  });
}

function skillCheckItems(
  check: SkillCheck,
  { skillCheckSounds }: SoundEvidenceInput,
  soundOf: SoundOf,
): SoundEvidenceItem[] {
  if (check.status !== 'COMPLETED' || !check.computed) return [];
  const responses = partResult(check.subtests, 'subtest2_sounds')?.responses ?? [];
  const answers = (skillCheckSounds(check.form_id) ?? []).flatMap((grapheme, i): Answer[] => {
    const response = responses[i];
    return typeof response === 'boolean' ? [[soundOf(grapheme), response]] : [];
  });
  const weak = check.computed.weakness_profile.weak_phonemes.map(
    ({ phoneme }): Answer => [soundOf(phoneme), false],
  );
  const { id: ref, student_id, week_number: week } = check;
  const at = resultTime(check.assessed_on, check.updated_at);
  const common = { student_id, at, week, ref, source: 'SKILL_CHECK' } as const;
  return oncePerSound(itemsOf([...answers, ...weak], common));
}

function itemsOf(
  answers: readonly Answer[],
  common: Omit<SoundEvidenceItem, 'sound' | 'correct'>,
): SoundEvidenceItem[] {
  return answers.flatMap(([sound, correct]) =>
    sound === null ? [] : [{ ...common, sound, correct }],
  );
}

/** The items of one record, each sound right only when every answer was. */
function oncePerSound(items: readonly SoundEvidenceItem[]): SoundEvidenceItem[] {
  const bySound = new Map<string, SoundEvidenceItem>();
  for (const item of items) {
    const first = bySound.get(item.sound);
    if (!first) bySound.set(item.sound, item);
    else if (first.correct && !item.correct) bySound.set(item.sound, { ...first, correct: false });
  }
  return [...bySound.values()];
}

/** Oldest first; of two answers at one time the wrong one counts as the later. */
export function compareEvidence(a: SoundEvidenceItem, b: SoundEvidenceItem): number {
  return (
    compareCodeUnits(a.at, b.at) ||
    Number(b.correct) - Number(a.correct) ||
    compareCodeUnits(a.ref, b.ref)
  );
}

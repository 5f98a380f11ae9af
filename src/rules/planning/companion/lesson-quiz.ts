import { knownUpTo, lessonOutline } from '../../course/calendar/course-outline.ts';
import type { OutlineEntry } from '../../course/calendar/outline-content.ts';
import { reviewUnitOf, unitOfSound } from '../../course/weekly/lesson-phonics.ts';
import { PHONICS_LEXICON } from '../../course/words/lists/phonics-lexicon.ts';
import { phonemeOf } from '../../course/words/phonemes.ts';
import { type BankWord, findWord } from '../../course/words/week-words.ts';
import type { LessonRecord } from '../../lessons/records/lesson-record.ts';
import type { QuizItem } from '../../lessons/records/quiz-items.ts';
import { lessonNumber } from '../../model/lesson-ids.ts';
import type { ClassQuizBank } from './class-quiz.ts';
import type { LevelLesson } from './level-lessons.ts';

/**
 * The questions for what a level was taught in its own lessons. The weekly lessons share out the sounds
 * in another way, so they come from all their banks; none asks for a sound, or for consonants side by
 * side, that the level has yet to meet. Single sounds and the first short words are for the youngest.
 */
export function quizBankOfLevel(
  { level, lesson }: Pick<LevelLesson, 'level' | 'lesson'>,
  records: readonly Pick<LessonRecord, 'unit' | 'quiz_bank'>[],
): ClassQuizBank {
  const outline = lessonOutline(level, lesson);
  const known = knownUpTo(level, lesson);
  const newParts = partsTaught(outline);
  const knownParts = partsTaught(known);
  const partsBefore = partsTaught(knownUpTo(level, null));
  const firstParts = partsTaught(knownUpTo('B2', null));
  const isOlder = level === 'INT' || level === 'ADV';
  const items = records
    .flatMap(({ unit, quiz_bank }) => quiz_bank.filter(item => item.source_unit === unit))
    .filter(item => partsOf(item).length > 0 && isMadeOf(item, knownParts))
    .filter(
      item => !isOlder || !(item.skill_id.startsWith('PHONEME_') || isMadeOf(item, firstParts)),
    );
  const today = items.filter(item => partsOf(item).some(part => newParts.has(part)));

  const taught = unitOfSound(outline.sounds?.[0] ?? known.sounds.at(-1)!);
  const unit = today.length > 0 ? taught : reviewUnitOf(taught);
  // The draw begins alike for every bank: lessons in a row without new sounds would ask the same.
  const start = (5 * lessonNumber(lesson)) % items.length;
  return {
    unit,
    quiz_bank: [...items.slice(start), ...items.slice(0, start)].map(item => ({
      ...item,
      source_unit: today.includes(item) ? unit : 'INTRO',
    })),
    known_before: items.filter(item => isMadeOf(item, partsBefore)).map(item => item.quiz_item_id),
  };
}

function partsTaught({
  sounds = [],
  patterns = [],
  tricky = [],
}: Omit<OutlineEntry, 'focus'>): ReadonlySet<string> {
  return new Set([...sounds, ...patterns, ...tricky]);
}

function isMadeOf(item: QuizItem, parts: ReadonlySet<string>): boolean {
  return partsOf(item).every(part => parts.has(part));
}

/** What a child must know to answer. Nothing for a story, which the children may not have heard. */
function partsOf({ kind, target }: QuizItem): readonly string[] {
  if (kind === 'STORY_QUESTION') return [];
  if (kind !== 'BLEND_WORD' && kind !== 'SEGMENT_WORD') return [target];
  const word = findWord(PHONICS_LEXICON.words, target);
  return word ? [...word.phoneme_ids, ...blendsOf(word)] : [];
}

/** Consonants side by side at the start or the end of a word, written like the outline's patterns. */
function blendsOf({ phoneme_boxes, phoneme_ids }: BankWord): string[] {
  const isVowel = (id: string) => phonemeOf(id)?.sound_type === 'VOWEL';
  const start = phoneme_boxes.slice(0, phoneme_ids.findIndex(isVowel));
  const end = phoneme_boxes.slice(phoneme_ids.findLastIndex(isVowel) + 1);
  return [
    ...(start.length > 1 ? [`${start.join('')}-`] : []),
    ...(end.length > 1 ? [`-${end.join('')}`] : []),
  ];
}

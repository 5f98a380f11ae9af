import { type KnownSet, knownUpTo, lessonOutline } from '../../course/calendar/course-outline.ts';
import { reviewUnitOf, unitOfSound } from '../../course/weekly/lesson-phonics.ts';
import { PHONICS_LEXICON } from '../../course/words/lists/phonics-lexicon.ts';
import { findWord } from '../../course/words/week-words.ts';
import type { LessonRecord } from '../../lessons/records/lesson-record.ts';
import type { QuizItem } from '../../lessons/records/quiz-items.ts';
import type { QuizBank } from '../../lessons/records/quiz-sets.ts';
import { lessonNumber } from '../../model/lesson-ids.ts';
import type { LevelLesson } from './level-lessons.ts';

/**
 * The questions for what a level was taught in its own lesson. The weekly lessons share out the sounds
 * in another way, so they come from all their banks; none asks for a sound that the level has yet to meet.
 * The older levels are asked only for words with consonants side by side: single sounds are for the youngest.
 */
export function quizBankOfLevel(
  { level, lesson }: Pick<LevelLesson, 'level' | 'lesson'>,
  records: readonly Pick<LessonRecord, 'unit' | 'quiz_bank'>[],
): QuizBank {
  const { sounds = [], tricky = [] } = lessonOutline(level, lesson);
  const known = knownUpTo(level, lesson);
  const isOlder = level === 'INT' || level === 'ADV';
  const items = records
    .flatMap(({ unit, quiz_bank }) => quiz_bank.filter(item => item.source_unit === unit))
    .filter(item => isAbout(item, known, 'every'))
    .filter(({ skill_id }) => !isOlder || /^(BLEND_CCVC|CODA_)/.test(skill_id));
  const isNew = (item: QuizItem) => isAbout(item, { sounds, tricky }, 'some');

  const taught = unitOfSound(sounds[0] ?? known.sounds.at(-1)!);
  const unit = items.some(isNew) ? taught : reviewUnitOf(taught);
  // The draw begins alike for every bank: lessons in a row without new sounds would ask the same.
  const start = (5 * lessonNumber(lesson)) % items.length;
  return {
    unit,
    quiz_bank: [...items.slice(start), ...items.slice(0, start)].map(item => ({
      ...item,
      source_unit: isNew(item) ? unit : 'INTRO',
    })),
  };
}

/** Questions about a story are about none: the children may not have heard it. */
function isAbout(
  { kind, target }: QuizItem,
  { sounds, tricky }: Pick<KnownSet, 'sounds' | 'tricky'>,
  how: 'some' | 'every',
): boolean {
  switch (kind) {
    case 'SAY_SOUND':
    case 'PICK_PICTURE':
      return sounds.includes(target);
    case 'READ_TRICKY':
      return tricky.includes(target);
    case 'STORY_QUESTION':
      return false;
    default: {
      const own = findWord(PHONICS_LEXICON.words, target)?.phoneme_ids ?? [];
      return own.length > 0 && own[how](sound => sounds.includes(sound));
    }
  }
}

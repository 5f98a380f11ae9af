/*
 * Finds what a plan loses without anyone noticing when a part is hidden or deleted, and words it
 * for the adult. One half looks at classes that get no turn at the big screen, the other at
 * whole-club game blocks that are all switched off. Both read the plan as it stands and change
 * nothing, so the notes must be asked for again after an edit.
 */
import { isShowDay } from '../../course/lesson/lesson-stages.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import {
  isGroupBlock,
  lessonRefOfBlock,
  nextLessonRef,
  sameLessonRef,
} from '../../course/plan/lessons/block-lessons.ts';
import { isWithoutTurn } from '../../course/plan/screen-turns.ts';
import { shortLevelName } from '../../model/levels.ts';
import type { PlanDay } from './plan-day.ts';

type Day = Pick<PlanDay, 'config' | 'classes' | 'lessonFor' | 'lastPlan'> & {
  readonly options: Pick<PlanDay['options'], 'empty'>;
};

/** A sentence for each thing that goes unnoticed with a hidden or deleted part. */
export function hiddenPartNotes(plan: LessonPlan, day: Day): string[] {
  // Two classes of one level can give the same sentence word for word, and the Set keeps it once.
  // Turn notes come before game notes.
  return [...new Set([...missedTurnNotes(plan, day), ...missedGameNotes(plan)])];
}

function missedTurnNotes(
  plan: LessonPlan,
  { config, classes, options, lessonFor, lastPlan }: Day,
): string[] {
  // The first enabled groups block stands for them all when a class's lesson is looked up. With
  // none enabled, round is undefined and no class gets a note.
  const round = plan.blocks.find(block => isGroupBlock(block) && block.enabled);
  return classes.flatMap(cls => {
    const { key, level } = cls;
    const lesson = round && lessonRefOfBlock(plan, round, key, level);
    // A level in options.empty needs no warning.
    const isEmpty = options.empty.includes(level);
    if (!lesson || isEmpty || !isWithoutTurn(plan, cls, config, lastPlan)) return [];
    // An adult may have picked the new one.
    const isNew = sameLessonRef(lesson, lessonFor?.(cls));
    const repeats = isNew
      ? 'Next time, pick the same lesson for it again.'
      : 'It repeats its last lesson and goes on next time.';
    // A waiting lesson goes before both other endings: with none taught before, there is nothing
    // to repeat.
    const next = lesson.waits ? 'Its first lesson comes again next time.' : repeats;
    return `${shortLevelName(level)} has no turn at the big screen, and new sounds are taught only there. ${next}`;
  });
}

/** The families are invited, and the certificates given out, in the game's tasks. */
function missedGameNotes(plan: LessonPlan): string[] {
  const games = plan.blocks.filter(
    ({ block_type, only }) => block_type === 'learning_game' && !only,
  );
  const [game] = games;
  const lesson = game && lessonRefOfBlock(plan, game, '', 'B1');
  // One enabled game for the whole club is enough to silence both notes, even if another is
  // hidden.
  if (!lesson || games.some(({ enabled }) => enabled)) return [];
  if (isShowDay(lesson.lesson))
    return ['Without the class game, give out the certificates in another part.'];
  // The invitation belongs to the meeting before the show, so this looks one lesson ahead, while
  // the certificates go by the lesson itself.
  return isShowDay(nextLessonRef(lesson).lesson)
    ? ['Without the class game, invite the families to the show in another part.']
    : [];
}

/*
 * Builds a slide card for tests with fixed texts, where number `7` gives the task line `Slide card
 * #7` and the back stays empty.
 */
import type { CardBlock, CardTrack, MissionCard } from '../../rules/course/cards/mission-cards.ts';
import type { LessonId } from '../../rules/model/lesson-ids.ts';

export function aMissionCard(
  track: CardTrack,
  number: string,
  lesson: LessonId,
  front: readonly CardBlock[] = [],
): MissionCard {
  return {
    track,
    number,
    lesson,
    kind: 'SLIDE',
    title: 'Slide card',
    task_line: `Slide card #${number}`,
    minutes: 15,
    materials: [],
    front,
    back: [],
    next: 'Read it again.',
    rule_note: [],
    rule_note_side: 'back',
    igbo_prompt: { igbo: 'Gụọ!', en: 'Read!' },
    needs_review: true,
  };
}

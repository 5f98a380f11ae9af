import { activeMentors } from '../../course/buddies/mentors.ts';
import type { Student } from '../../model/student.ts';
import { type CatchUpGame, catchUpGameFor } from './catch-up-games.ts';
import {
  type CatchUpGroup,
  catchUpGroupKeys,
  clubCatchUpGroups,
  groupLesson,
  type LessonsByTrack,
  mixedTracksText,
} from './catch-up-groups.ts';
import { catchUpWordsFor } from './catch-up-words.ts';
import type { SoundMatrix } from './sound-matrix.ts';
import { lessonsWithSounds } from './sounds-had.ts';

/** A catch-up group with all that it takes to run it. */
export interface PlannedGroup {
  key: string;
  sounds: string[];
  children: Student[];
  words: string[];
  /** Null where the third adult leads. */
  mentor: Student | null;
  game: CatchUpGame;
  /** Names the tracks, where there is more than one. */
  mixed: string | null;
}

export interface CatchUpPlan {
  groups: PlannedGroup[];
  /** How many children need work on a sound and are in no group. */
  ungrouped: number;
  /** Those of them who could be one more group, if somebody were left to lead it. */
  unled: Pick<PlannedGroup, 'sounds' | 'children'> | null;
}

/** This week's groups: the third adult leads the first, the mentors in name order the others. */
export function catchUpPlan(
  matrix: SoundMatrix,
  children: readonly Student[],
  lessons: LessonsByTrack,
  week: number,
): CatchUpPlan {
  const mentors = activeMentors(children);
  const { groups, ungrouped, unled } = clubCatchUpGroups(matrix, children, lessons);
  const membersOf = ({ students }: CatchUpGroup) =>
    children.filter(child => students.includes(child.student_id));
  const keys = catchUpGroupKeys(groups);
  const lessonOf = ({ sounds, tracks }: CatchUpGroup) =>
    groupLesson(tracks, lessonsWithSounds(lessons, sounds));
  return {
    groups: groups.map((group, index) => ({
      key: keys[index]!,
      sounds: group.sounds,
      children: membersOf(group),
      words: catchUpWordsFor(group.sounds, group.tracks, lessonOf(group)),
      mentor: mentors[index - 1] ?? null,
      game: catchUpGameFor(group.sounds, week),
      mixed: mixedTracksText(group.tracks),
    })),
    ungrouped: ungrouped.length,
    unled: unled && { sounds: unled.sounds, children: membersOf(unled) },
  };
}

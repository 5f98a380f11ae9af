import { activeMentors } from '../../course/buddies/mentors.ts';
import type { Student } from '../../model/student.ts';
import { type CatchUpGame, catchUpGameFor } from './catch-up-games.ts';
import {
  catchUpGroupKeys,
  clubCatchUpGroups,
  groupLesson,
  type LessonsByTrack,
  mixedTracksText,
} from './catch-up-groups.ts';
import { catchUpWordsFor } from './catch-up-words.ts';
import type { SoundMatrix } from './sound-matrix.ts';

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
}

/** This week's groups: the third adult leads the first, the mentors in name order the others. */
export function catchUpPlan(
  matrix: SoundMatrix,
  children: readonly Student[],
  lessons: LessonsByTrack,
  week: number,
): CatchUpPlan {
  const mentors = activeMentors(children);
  const { groups, ungrouped } = clubCatchUpGroups(matrix, children, lessons);
  const keys = catchUpGroupKeys(groups);
  return {
    groups: groups.map(({ sounds, students, tracks }, index) => ({
      key: keys[index]!,
      sounds,
      children: children.filter(child => students.includes(child.student_id)),
      words: catchUpWordsFor(sounds, tracks, groupLesson(tracks, lessons)),
      mentor: mentors[index - 1] ?? null,
      game: catchUpGameFor(sounds, week),
      mixed: mixedTracksText(tracks),
    })),
    ungrouped: ungrouped.length,
  };
}

import { furthestLessonsHad } from '../../rules/club/classes/lessons-had.ts';
import { levelSlots } from '../../rules/club/classes/session-lesson-set.ts';
import { lessonHadInWeek } from '../../rules/club/classes/session-lessons.ts';
import { planClassesOf } from '../../rules/club/classes/taught-levels.ts';
import { teamOfStudent } from '../../rules/club/classes/team-members.ts';
import { type LessonSlots, trackSlots } from '../../rules/course/calendar/lesson-sets.ts';
import { classOfTeam, slotOfLesson } from '../../rules/course/plan/lessons/block-lessons.ts';
import type { LessonIdsByTrack } from '../../rules/course/plan/lessons/lessons-by-slot.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { Student } from '../../rules/model/student.ts';
import { loadClasses, loadClub } from '../load-club.ts';

/** The lesson of each track in a week. */
export interface LevelSlots {
  readonly ofTracks: LessonSlots;
  /** With what the child's own class has had by then: another class of its level may be further on. */
  readonly ofChild: (child: Pick<Student, 'team_id'>) => LessonSlots;
  /** What the child had before, in any season. */
  readonly hadBefore: (child: Student) => LessonIdsByTrack;
}

export function calendarLevelSlots(config: Cohort['config'], week: number): LevelSlots {
  const ofTracks = trackSlots(config, week);
  return { ofTracks, ofChild: () => ofTracks, hadBefore: () => ({}) };
}

/** Many screens lean on it: on any failure the calendar answers. */
export async function loadLevelSlots(
  { cohort_id, config }: Pick<Cohort, 'cohort_id' | 'config'>,
  week: number,
  today: string,
): Promise<LevelSlots> {
  try {
    const [{ classSessions }, { students, teams }] = await Promise.all([
      loadClub(cohort_id, ['classSessions']),
      loadClasses(cohort_id),
    ]);
    const facts = { config, sessions: classSessions };
    const ofTracks = levelSlots(config, week, classSessions, planClassesOf({ students, teams }));
    const had = new Map<string, LessonIdsByTrack>();
    return {
      ofTracks,
      ofChild(child) {
        const own = teamOfStudent(child, teams);
        if (!own) return ofTracks;
        const lesson = lessonHadInWeek(facts, classOfTeam(own), week);
        return { ...ofTracks, [own.level]: slotOfLesson(lesson, ofTracks[own.level]) };
      },
      hadBefore(child) {
        const known =
          had.get(child.student_id) ?? furthestLessonsHad(child, { ...facts, teams }, today);
        had.set(child.student_id, known);
        return known;
      },
    };
  } catch {
    return calendarLevelSlots(config, week);
  }
}

import { levelSlots } from '../../rules/club/classes/session-lesson-set.ts';
import { teamOfStudent } from '../../rules/club/classes/team-members.ts';
import { type LessonSlots, trackSlots } from '../../rules/course/calendar/lesson-sets.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { Student } from '../../rules/model/student.ts';
import { loadClub } from '../load-club.ts';

/** The lesson of each track in a week. */
export interface LevelSlots {
  readonly ofTracks: LessonSlots;
  /** With the lesson of the child's own class: another class of its level may be further on. */
  readonly ofChild: (child: Pick<Student, 'team_id'>) => LessonSlots;
}

export function calendarLevelSlots(config: Cohort['config'], week: number): LevelSlots {
  const ofTracks = trackSlots(config, week);
  return { ofTracks, ofChild: () => ofTracks };
}

/** Many screens lean on it: on any failure the calendar answers. */
export async function loadLevelSlots(
  { cohort_id, config }: Pick<Cohort, 'cohort_id' | 'config'>,
  week: number,
): Promise<LevelSlots> {
  try {
    const { classSessions, teams } = await loadClub(cohort_id, ['classSessions', 'teams']);
    const ofTracks = levelSlots(config, week, classSessions, teams);
    return {
      ofTracks,
      ofChild(child) {
        const own = teamOfStudent(child, teams);
        if (!own) return ofTracks;
        const withoutOthers = teams.filter(team => team === own || team.level !== own.level);
        return levelSlots(config, week, classSessions, withoutOthers);
      },
    };
  } catch {
    return calendarLevelSlots(config, week);
  }
}

import type { ClassSession } from '../../model/class-session.ts';
import type { Cohort } from '../../model/club-config.ts';
import { type LessonId, lessonNumber } from '../../model/lesson-ids.ts';
import { forEachTrack, type Track } from '../../model/tracks.ts';
import { lessonHadBy } from './session-lessons.ts';
import { type ClubChildren, planClassesOf } from './taught-levels.ts';

/**
 * How far each track has come by today; null before its first lesson. Of several classes the one that is behind counts:
 * what it has had, all children of the track have had.
 */
export function lessonsHad(
  { config }: Pick<Cohort, 'config'>,
  records: ClubChildren & { readonly sessions: readonly ClassSession[] },
  today: string,
): Record<Track, LessonId | null> {
  const { sessions } = records;
  const classes = planClassesOf(records);
  const lessonOf = (track: Track) => {
    const ofTrack = classes.filter(({ level }) => level === track);
    const taken = ofTrack.filter(({ is_empty }) => !is_empty);
    return (taken.length > 0 ? taken : ofTrack)
      .map(cls => lessonHadBy({ config, sessions }, cls, today)?.lesson ?? null)
      .reduce((a, b) => (lessonNumber(b) < lessonNumber(a) ? b : a));
  };
  return forEachTrack(lessonOf);
}

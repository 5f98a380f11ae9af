import { compareCodeUnits } from '../../../base/compare.ts';
import {
  type GroupOfChild,
  lastFinishedGroup,
  soundsOfGroup,
} from '../../assessment/sounds/mastery-watch.ts';
import { levelSince, trackOfStudent } from '../../club/classes/team-members.ts';
import { knownUpTo } from '../../course/calendar/course-outline.ts';
import { isOnLessonScreen } from '../../course/plan/session-templates.ts';
import { JOLLY_GROUPS } from '../../course/words/phonemes.ts';
import { phonicsPlanOf, WEEKS_PER_GROUP } from '../../course/words/phonics-weeks.ts';
import type { Cohort } from '../../model/club-config.ts';
import { phonicsTeamOf } from '../../model/club-constants.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';
import { GROUP_CODE_OF_TRACK, type Track } from '../../model/tracks.ts';
import type { DaysOfChildren, ScoredClub } from './score-timings.ts';

/**
 * The last group of sounds that each child was taught in its level before today, on the days when it came. Intermediate
 * knows them all, and goes through them again by the club's plan. Nothing for a club that follows the lesson screen,
 * and with it the plan.
 */
export function taughtGroups(
  { config, start_date }: Pick<Cohort, 'config' | 'start_date'>,
  { teams, sessions }: ScoredClub,
  daysOf: DaysOfChildren,
  today: string,
): GroupOfChild | undefined {
  const run = sessions.filter(each => each.timeline_run && each.session_date <= today);
  run.sort((a, b) => compareCodeUnits(a.session_date, b.session_date));
  // One such day alone may have been an exception.
  const last = run.slice(-2);
  if (last.length > 0 && last.every(isOnLessonScreen)) return undefined;

  const taughtGroup = (level: Track, id: string, joined: string) => {
    const days = daysOf.get(id)?.filter(({ date }) => date >= joined && date < today) ?? [];
    const had = new Set(
      days.flatMap(({ skills }) =>
        skills ? [...skills.taught, ...skills.reviewed, ...(skills.known ?? [])] : [],
      ),
    );
    return NEW_GROUPS[level].findLast(group => soundsOfGroup(group).every(skill => had.has(skill)));
  };
  const reviewedGroup = (level: Track, joined: string) => {
    const start = phonicsPlanOf(config)[phonicsTeamOf(GROUP_CODE_OF_TRACK[level])];
    const week = weekNumberOf(today, start_date);
    const firstWeek = weekNumberOf(joined, start_date);
    return start && week >= firstWeek + WEEKS_PER_GROUP ? lastFinishedGroup(start, week) : null;
  };
  return child => {
    const level = trackOfStudent(child, teams);
    if (!level) return null;
    const joined = levelSince(child) || start_date;
    const group =
      NEW_GROUPS[level].length > 0
        ? taughtGroup(level, child.student_id, joined)
        : reviewedGroup(level, joined);
    return group ? { group, since: child.group_assigned_at ?? '' } : null;
  };
}

/** The groups with sounds that a level is yet to learn before its first lesson. */
const NEW_GROUPS: Readonly<Record<Track, readonly number[]>> = {
  B1: newGroupsOf('B1'),
  B2: newGroupsOf('B2'),
  INT: newGroupsOf('INT'),
  ADV: newGroupsOf('ADV'),
};

function newGroupsOf(level: Track): number[] {
  const { sounds: known } = knownUpTo(level, null);
  return JOLLY_GROUPS.flatMap((sounds, i) =>
    sounds.every(sound => known.includes(sound)) ? [] : [i + 1],
  );
}

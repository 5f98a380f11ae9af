import { groupedBy } from '../../../base/grouped-by.ts';
import { phonemeSkillId } from '../../course/weekly/lesson-skills.ts';
import { JOLLY_GROUPS } from '../../course/words/phonemes.ts';
import {
  type PhonicsPlan,
  type PhonicsStart,
  phonicsPlanOf,
  phonicsWeek,
} from '../../course/words/phonics-weeks.ts';
import type { Cohort } from '../../model/club-config.ts';
import {
  LEARNER_FLAGS,
  type LearnerFlag,
  type PhonicsTeam,
  phonicsTeamOf,
} from '../../model/club-constants.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';
import type { Student } from '../../model/student.ts';
import { masteryLadder } from './mastery.ts';
import { answeredAt, type QuizAttempt, withoutRemoved } from './quiz-attempt.ts';
import { lessonSkillsFor, type WeekSkillsOf } from './week-skills.ts';

export interface WatchUpdate {
  active_flags: LearnerFlag[];
  mastery_watch: NonNullable<Student['mastery_watch']>;
}

/** The last group of sounds that a team finished, and what the team learned with it. */
interface FinishedGroup {
  readonly group: number;
  readonly skills: readonly string[];
  /** Since when a child's scores and its last watch count. */
  readonly since?: string;
}

/**
 * The last group that a child finished with its own class, whose lessons don't follow the plan, and since when it is in
 * its level: what it held before that has brought it there.
 */
export type GroupOfChild = (child: Student) => { group: number; since: string } | null;

const MIN_DURABLE_SHARE = 0.75;

/** The children who hold what their team last finished well enough to move up soon. */
export function masteryWatchUpdates(input: {
  readonly students: readonly Student[];
  readonly attempts: readonly QuizAttempt[];
  readonly plan: PhonicsPlan;
  readonly week: number;
  readonly skillsFor: WeekSkillsOf;
  readonly at: string;
  readonly groupOf?: GroupOfChild | undefined;
}): Map<string, WatchUpdate> {
  const { students, attempts, plan, week, skillsFor, at, groupOf } = input;
  // Going through a team's weeks takes longer than all the rest, and every merge asks.
  const finished = new Map<PhonicsTeam, FinishedGroup | null>();
  const finishedBy = (team: PhonicsTeam) => {
    if (!finished.has(team)) finished.set(team, finishedGroup(team, plan[team], week, skillsFor));
    return finished.get(team);
  };
  const attemptsByChild = groupedBy(attempts, attempt => attempt.student_id);
  const updates = new Map<string, WatchUpdate>();
  for (const child of students) {
    const { student_id, active, active_flags, mastery_watch } = child;
    const own = attemptsByChild.get(student_id);
    if (!active || !own) continue;
    const judged = groupOf
      ? withSounds(groupOf(child))
      : finishedBy(phonicsTeamOf(child.current_group));
    if (!judged) continue;
    const { since = '' } = judged;
    const watched = mastery_watch && mastery_watch.set_at >= since ? mastery_watch.jolly_group : 0;
    // A device that lacks some lessons takes an earlier group for the last.
    if (groupOf ? watched >= judged.group : watched === judged.group) continue;
    if (durableShare(judged.skills, own, since) < MIN_DURABLE_SHARE) continue;
    updates.set(student_id, {
      active_flags: LEARNER_FLAGS.filter(
        flag => flag === 'FLAG_PROMOTION_WATCH' || active_flags.includes(flag),
      ),
      mastery_watch: { jolly_group: judged.group, set_at: at },
    });
  }
  return updates;
}

/**
 * The sounds alone: such a class is called on for tricky words and endings only in their lesson and the next, too soon
 * to show that they stay.
 */
function withSounds(own: ReturnType<GroupOfChild>): FinishedGroup | null {
  return own && { ...own, skills: soundsOfGroup(own.group) };
}

export function soundsOfGroup(group: number): string[] {
  return (JOLLY_GROUPS[group - 1] ?? []).map(phonemeSkillId);
}

function finishedGroup(
  team: PhonicsTeam,
  start: PhonicsStart | null,
  week: number,
  skillsFor: WeekSkillsOf,
): FinishedGroup | null {
  const group = start && lastFinishedGroup(start, week);
  if (!group) return null;
  const learned = new Set<string>();
  for (let past = start.start_week; past <= week; past++) {
    if (phonicsWeek(start, past).jolly_group !== group) continue;
    for (const skill of skillsFor(team, past)?.taught ?? []) {
      if (/^(CODA|TRICKY)_/.test(skill)) learned.add(skill);
    }
  }
  return { group, skills: [...soundsOfGroup(group), ...[...learned].sort()] };
}

export function lastFinishedGroup(start: PhonicsStart, week: number): number | null {
  const { status, jolly_group } = phonicsWeek(start, week);
  if (status === 'COMPLETE') return JOLLY_GROUPS.length;
  if (status === 'REVIEW') return jolly_group;
  if (status !== 'TEACHING' || jolly_group === null) return null;
  return jolly_group > start.start_jolly_group ? jolly_group - 1 : null;
}

function durableShare(
  skills: readonly string[],
  attempts: readonly QuizAttempt[],
  since: string,
): number {
  const isDurable = (skill: string) => {
    // The time last: to work it out for every score of a club takes long.
    const counted = attempts.filter(
      attempt => attempt.skill_id === skill && (!since || answeredAt(attempt) >= since),
    );
    return masteryLadder(counted).status === 'DURABLE_MASTERY';
  };
  return skills.filter(isDurable).length / skills.length;
}

/** The children whom the watch changes, as they are to be stored. */
export function masteryWatchPuts(
  club: Pick<Cohort, 'config' | 'start_date'>,
  students: readonly Student[],
  attempts: readonly QuizAttempt[],
  today: string,
  at: string,
  groupOf?: GroupOfChild,
): Student[] {
  const updates = masteryWatchUpdates({
    students,
    attempts: withoutRemoved(attempts),
    plan: phonicsPlanOf(club.config),
    week: weekNumberOf(today, club.start_date),
    skillsFor: lessonSkillsFor(club),
    at,
    groupOf,
  });
  return students.flatMap(child => {
    const update = updates.get(child.student_id);
    return update ? [{ ...child, ...update }] : [];
  });
}

/*
 * Finds the children who durably hold most of what their team learned with its last finished sound
 * group, and prepares their records with a watch flag. The entry point for storing drops removed
 * attempts, works out the week and the plan, and merges the updates into the students. The update
 * step finds each team's finished group once, then measures each child's attempts against its
 * skills. A child is marked once for each group, because the stored group number is compared
 * before anything is written.
 */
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
import { type QuizAttempt, withoutRemoved } from './quiz-attempt.ts';
import { lessonSkillsFor, type WeekSkillsOf } from './week-skills.ts';

/**
 * Both fields replace those of the student, so the flags must be the full list and not just the
 * new one.
 */
export interface WatchUpdate {
  active_flags: LearnerFlag[];
  mastery_watch: NonNullable<Student['mastery_watch']>;
}

/** The last group of sounds that a team finished, and what the team learned with it. */
interface FinishedGroup {
  /**
   * Counts from 1, so the sounds are at JOLLY_GROUPS[group - 1].
   */
  readonly group: number;
  readonly skills: readonly string[];
}

/**
 * Exactly this share is enough: 6 of 8 skills pass, 5 of 8 do not.
 */
const MIN_DURABLE_SHARE = 0.75;

/** The children who hold what their team last finished well enough to move up soon. */
export function masteryWatchUpdates(input: {
  readonly students: readonly Student[];
  readonly attempts: readonly QuizAttempt[];
  readonly plan: PhonicsPlan;
  readonly week: number;
  readonly skillsFor: WeekSkillsOf;
  readonly at: string;
}): Map<string, WatchUpdate> {
  const { students, attempts, plan, week, skillsFor, at } = input;
  // Going through a team's weeks takes longer than all the rest, and every merge asks.
  const finished = new Map<PhonicsTeam, FinishedGroup | null>();
  const finishedBy = (team: PhonicsTeam) => {
    // Asks has() and not the value, because null is a stored answer too: the team has finished no
    // group.
    if (!finished.has(team)) finished.set(team, finishedGroup(team, plan[team], week, skillsFor));
    return finished.get(team);
  };
  const attemptsByChild = groupedBy(attempts, attempt => attempt.student_id);
  const updates = new Map<string, WatchUpdate>();
  for (const { student_id, active, current_group, active_flags, mastery_watch } of students) {
    const own = attemptsByChild.get(student_id);
    // Falsy for an inactive child, a child without attempts, or a team that has finished no group.
    const judged = active && own && finishedBy(phonicsTeamOf(current_group));
    // The stored group number outlasts the flag, so a child whose flag was taken off is not
    // flagged again for the same group.
    if (!judged || mastery_watch?.jolly_group === judged.group) continue;
    if (durableShare(judged.skills, own) < MIN_DURABLE_SHARE) continue;
    // Filtering LEARNER_FLAGS keeps the flags in its order and adds the watch flag without a
    // duplicate.
    updates.set(student_id, {
      active_flags: LEARNER_FLAGS.filter(
        flag => flag === 'FLAG_PROMOTION_WATCH' || active_flags.includes(flag),
      ),
      mastery_watch: { jolly_group: judged.group, set_at: at },
    });
  }
  return updates;
}

function finishedGroup(
  team: PhonicsTeam,
  start: PhonicsStart | null,
  week: number,
  skillsFor: WeekSkillsOf,
): FinishedGroup | null {
  // A team without a start in the plan has no finished group.
  const group = start && lastFinishedGroup(start, week);
  if (!group) return null;
  const learned = new Set<string>();
  // Goes through the weeks from the team's start to now and gathers skills from those that belong
  // to the finished group. Later weeks, in which the next group is taught, are passed over.
  for (let past = start.start_week; past <= week; past++) {
    if (phonicsWeek(start, past).jolly_group !== group) continue;
    for (const skill of skillsFor(team, past)?.taught ?? []) {
      // Endings and tricky words count; other taught skills, such as BLEND_CVC, do not. The set
      // keeps a skill taught in two weeks from counting twice.
      if (/^(CODA|TRICKY)_/.test(skill)) learned.add(skill);
    }
  }
  const sounds = JOLLY_GROUPS[group - 1] ?? [];
  return { group, skills: [...sounds.map(phonemeSkillId), ...[...learned].sort()] };
}

/**
 * A group counts as finished from its review week on. While a group is being taught, the one
 * before it is the last finished, unless the team began with the current one: a team that started
 * at 4 gives null during 4 and 4 during 5.
 */
function lastFinishedGroup(start: PhonicsStart, week: number): number | null {
  const { status, jolly_group } = phonicsWeek(start, week);
  if (status === 'COMPLETE') return JOLLY_GROUPS.length;
  if (status === 'REVIEW') return jolly_group;
  if (status !== 'TEACHING' || jolly_group === null) return null;
  return jolly_group > start.start_jolly_group ? jolly_group - 1 : null;
}

/**
 * A skill without attempts stays at EXPOSED and so counts against the child. The current status
 * decides, so a skill forgotten after mastery no longer counts as durable.
 */
function durableShare(skills: readonly string[], attempts: readonly QuizAttempt[]): number {
  const durable = skills.filter(
    skill =>
      masteryLadder(attempts.filter(({ skill_id }) => skill_id === skill)).status ===
      'DURABLE_MASTERY',
  );
  return durable.length / skills.length;
}

/** The children whom the watch changes, as they are to be stored. */
export function masteryWatchPuts(
  club: Pick<Cohort, 'config' | 'start_date'>,
  students: readonly Student[],
  attempts: readonly QuizAttempt[],
  today: string,
  at: string,
): Student[] {
  const updates = masteryWatchUpdates({
    students,
    attempts: withoutRemoved(attempts),
    plan: phonicsPlanOf(club.config),
    week: weekNumberOf(today, club.start_date),
    skillsFor: lessonSkillsFor(club),
    at,
  });
  return students.flatMap(child => {
    const update = updates.get(child.student_id);
    return update ? [{ ...child, ...update }] : [];
  });
}

/*
 * Turns one child's records into a single timeline. The child's own notes, sessions, assessments,
 * ended skill checks, scores and plans each go through a builder for their kind, which returns
 * finished entries, and the joined list is sorted once at the end. The move-up state and the list
 * of ended checks are worked out first because several entries depend on them. Builders may hand
 * over false or empty lines, since `recordEntry` drops those.
 */
import { groupedBy } from '../../../base/grouped-by.ts';
import { heldWaveLabel } from '../../assessment/big/assessment-windows.ts';
import { RTI_PROFILE_LABELS } from '../../assessment/big/wave-texts.ts';
import type { LiveObservation } from '../../assessment/notes/observations.ts';
import { withChecksDone } from '../../assessment/notes/triggers.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { finishedAt } from '../../assessment/placement/latest-results.ts';
import {
  DECISION_LABELS,
  focusSkillLabel,
  type NextStepPlan,
} from '../../assessment/skill/next-step-plans.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import {
  effectiveRating,
  type QuizAttempt,
  RATING_LABELS,
  withoutRemoved,
} from '../../assessment/sounds/quiz-attempt.ts';
import { skillLabel } from '../../assessment/sounds/week-skills.ts';
import {
  type MoveUpAdvice,
  type RealResult,
  realPlacements,
} from '../../club/move-up/move-up-advice.ts';
import { moveUpStateLabel } from '../../club/move-up/move-up-advice-card.ts';
import { type MoveUpState, moveUpState } from '../../club/move-up/move-up-state.ts';
import { clubDays } from '../../club/sessions/club-days.ts';
import { isNewcomer } from '../../club/sessions/first-time.ts';
import { isHomePractised } from '../../club/sessions/home-ticks.ts';
import { FIRST_TIME_LABEL, returneeStatus } from '../../course/buddies/returnees.ts';
import { HOME_PACKS } from '../../course/cards/home-packs.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { LEVEL_LABELS, type Student } from '../../model/student.ts';
import { type NoteWords, noteEntry } from './note-entry.ts';
import { compareEntries, type RecordEntry, recordEntry, timeOnDay } from './record-entry.ts';
import { skillCheckEntry } from './skill-check-entry.ts';

/** The lists may hold other children's records too. */
export interface RecordSource extends NoteWords {
  student: Student;
  /**
   * Other sessions are needed to judge one: `returneeStatus` and `isNewcomer` get the whole list
   * of club days beside the session itself.
   */
  sessions: readonly ClassSession[];
  assessments: readonly Assessment[];
  /**
   * Checks still in progress may be in here; `recordEntries` leaves them out of the timeline but
   * passes the full list on for the notes and the move-up state.
   */
  diagnostics: readonly SkillCheck[];
  plans: readonly NextStepPlan[];
  observations: readonly LiveObservation[];
  /**
   * Left out, it counts as an empty list.
   */
  scores?: readonly QuizAttempt[];
  advice: MoveUpAdvice | null;
}

/** Everything recorded about a child, newest first. */
export function recordEntries(source: RecordSource): RecordEntry[] {
  const { student_id } = source.student;
  const isOwn = (record: { student_id: string }) => record.student_id === student_id;
  // Abandoned checks stay in, because just `IN_PROGRESS` is excluded. The same list later decides
  // whether a plan gets a link.
  const ended = source.diagnostics.filter(check => isOwn(check) && check.status !== 'IN_PROGRESS');
  const days = clubDays(source.sessions);
  const notes = withChecksDone(
    source.observations.filter(isOwn),
    source.assessments,
    source.diagnostics,
    [source.student],
  );
  const state = moveUpState(source.student, source.assessments, source.diagnostics);
  // The array is new, so sorting it in place leaves the lists of the source as they were. The
  // order of the spreads doesn't show in the result: `compareEntries` goes by `at` and then by
  // key.
  return [
    ...notes.map(note => noteEntry(note, source)),
    ...days.flatMap(session => sessionEntries(source.student, session, days)),
    ...realPlacements(student_id, source.assessments).map(result =>
      resultEntry(result, source, state),
    ),
    ...ended.map(skillCheckEntry),
    ...scoreEntries((source.scores ?? []).filter(isOwn)),
    ...source.plans.filter(isOwn).map(plan => planEntry(plan, ended)),
  ].sort(compareEntries);
}

/**
 * Gives no entry, one for attendance, or two when home practice was ticked as well.
 */
function sessionEntries(
  student: Student,
  session: ClassSession,
  sessions: readonly ClassSession[],
): RecordEntry[] {
  const mark = session.attendance_records.find(record => record.student_id === student.student_id);
  // A child without a mark in this session gets no entry at all, which is different from being
  // marked away.
  if (!mark) return [];
  const { class_session_id: id, session_date: at, week_number: week } = session;
  // `P` alone counts as here; whatever else the mark says is shown as Away.
  const isHere = mark.status === 'P';
  const { returnee } = returneeStatus(student.student_id, session, sessions);
  // The first-time label replaces the returnee wording, so it is asked for just when `returnee` is
  // already true.
  const isFirst = returnee && isNewcomer(student, session, sessions);
  const news = isFirst ? FIRST_TIME_LABEL : 'Returnee (back after a week away)';
  const back = returnee ? ` · ${news}` : '';
  // A returnee who is here in week 5 reads `Here · week 5 · Returnee (back after a week away)`.
  // The line about the little book needs both presence and the tick, and is dropped otherwise.
  const attendance = recordEntry({
    key: `att:${id}`,
    kind: 'ATTENDANCE',
    at,
    title: `${isHere ? 'Here' : 'Away'} · week ${week}${back}`,
    lines: [isHere && mark.read_to_three && 'Brought the little book back: read it to 3 people'],
    tone: returnee ? 'alert' : 'plain',
  });
  if (!isHomePractised(mark)) return [attendance];
  // Both entries share the session's id and day, so the prefix keeps their keys apart. It also
  // settles their order: `att:` sorts before `home:`, which puts attendance first.
  const home = recordEntry({
    key: `home:${id}`,
    kind: 'HOME',
    at,
    title: `Practised at home · week ${week}`,
    lines: ['Home ticked at check-in'],
    tone: 'good',
  });
  return [attendance, home];
}

/**
 * One result becomes either a big assessment or a placement, depending on whether it has a `wave`.
 */
function resultEntry(
  result: RealResult,
  { advice }: RecordSource,
  state: MoveUpState,
): RecordEntry {
  const { assessment_id: id, assessed_on: date, wave } = result;
  // A result assessed on the 7th and finished on the 9th gets the 7th without a time, so it stays
  // among the entries of the day it belongs to.
  const at = timeOnDay(finishedAt(result), date);
  const level = LEVEL_LABELS[result.computed_result.assigned_level];
  if (wave) {
    // `wave` is spread in again so that the type of the argument carries the narrowing from the
    // check above.
    return recordEntry({
      key: `wave:${id}`,
      kind: 'WAVE',
      at,
      date,
      title: `Big assessment · ${heldWaveLabel({ ...result, wave })}`,
      lines: [level, RTI_PROFILE_LABELS[wave.rti_profile]],
      // There an adult can say that it was another child.
      link: linkToResult(result),
    });
  }
  // Advice belongs to one assessment, so older placements don't show it. Without advice, or with
  // another id, this is false, the line falls away and the tone stays plain.
  const advised = advice?.assessment_id === id && moveUpStateLabel(state);
  return recordEntry({
    key: `asm:${id}`,
    kind: 'PLACEMENT',
    at,
    date,
    title: `Placement · ${level}`,
    lines: [`Week ${result.week_number}`, advised && `Move-up advice: ${advised}`],
    tone: advised ? 'good' : 'plain',
    link: linkToResult(result),
  });
}

/**
 * `back` tells the opened page that the reader came from the record.
 */
function linkToResult({ assessment_id: id, wave }: Assessment) {
  return { path: wave ? '/assess/wave' : '/assess', query: { id, back: 'record' } };
}

/** One for each session. */
function scoreEntries(scores: readonly QuizAttempt[]): RecordEntry[] {
  // `withoutRemoved` runs before the grouping, so a session of which it leaves nothing gets no
  // entry.
  const bySession = groupedBy(withoutRemoved(scores), score => score.class_session_id);
  return [...bySession].map(([session, given]) => {
    // A group exists because an attempt was put in it, hence the `!`. That first attempt supplies
    // the time, day and week for the whole session.
    const { created_at, answered_on, week_number } = given[0]!;
    return recordEntry({
      key: `score:${session}`,
      kind: 'SCORE',
      at: timeOnDay(created_at, answered_on),
      date: answered_on,
      title: `Class scores · week ${week_number}`,
      lines: given.map(
        score => `${skillLabel(score.skill_id)}: ${RATING_LABELS[effectiveRating(score)]}`,
      ),
    });
  });
}

function planEntry(plan: NextStepPlan, checks: readonly SkillCheck[]): RecordEntry {
  const { home_pack, override_note, student_id: id, source_assessment_id: diag } = plan;
  // A children's list brings a plan without its check, and the page would begin a new one.
  const hasCheck = checks.some(check => check.id === diag);
  // A plan stands at the time it was decided, or at its creation while there is no decision time,
  // so deciding it can move it up the list. `checks` holds ended checks, so a plan whose check is
  // still in progress has no link either.
  return recordEntry({
    key: `plan:${plan.id}`,
    kind: 'PLAN',
    at: plan.decided_at ?? plan.created_at,
    title: `Suggested plan · ${DECISION_LABELS[plan.decision]}`,
    lines: [
      `Focus: ${focusSkillLabel(plan.primary_focus_skill)}`,
      plan.classroom_next_step,
      `Home: ${HOME_PACKS[home_pack.id].title} · ${home_pack.minutes} min`,
      override_note && `Note: ${override_note}`,
    ],
    tone: plan.decision === 'PENDING_REVIEW' ? 'alert' : 'plain',
    link: hasCheck ? { path: '/student/assess', query: { id, diag } } : null,
  });
}

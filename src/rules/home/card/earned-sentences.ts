import { dayNumberOf } from '../../../base/dates.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import {
  compareAssessments,
  isRealAssessment,
  lastOfEachDay,
} from '../../assessment/placement/latest-results.ts';
import { attendanceByWeek } from '../../model/attendance-weeks.ts';
import { isCheckedIn } from '../../model/check-in.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';
import type { GroupCode } from '../../model/levels.ts';
import { CARD_SENTENCES, type CardSentence } from './card-sentences.ts';

const RECENT_DAYS = 28;
const WEEKS_IN_A_ROW = 4;
/** With one week of holidays, on a day before the club meets. */
const LONGEST_MONTH_WEEKS = 5;
const ENOUGH_ANSWERS = 2;

export interface CardEvidence {
  studentId: string;
  /** The child's group now. */
  group: GroupCode | null;
  assessments: readonly Assessment[];
  sessions: readonly ClassSession[];
  startDate: string;
  today: string;
  /** The length of each form's story, by `form_id`. */
  storyWordCounts: ReadonlyMap<string, number>;
}

type Count = (record: Assessment) => number | undefined;

/** Only what the child's own records support, and the two that an adult may always choose. */
export function cardSentencesFor(evidence: CardEvidence): CardSentence[] {
  const { studentId, assessments, today, storyWordCounts } = evidence;
  const isRecent = (date: string) => dayNumberOf(today) - dayNumberOf(date) < RECENT_DAYS;
  const newestFirst = assessments
    .filter(record => record.student_id === studentId)
    .filter(record => isRealAssessment(record) && record.computed_result)
    .sort(compareAssessments);

  /** The records that have the count; none when the newest of them is too old to celebrate. */
  function lately(countOf: Count): { record: Assessment; count: number }[] {
    const counted = lastOfEachDay(newestFirst.filter(record => countOf(record) !== undefined)).map(
      record => ({ record, count: countOf(record)! }),
    );
    return counted[0] && isRecent(counted[0].record.assessed_on) ? counted : [];
  }

  function hasGrown(part: 'letter_sounds' | 'real_words' | 'nonwords'): boolean {
    const [last, before] = lately(({ subtasks }) => subtasks[part]?.correct_count);
    return !!last && !!before && last.count > before.count;
  }

  const [reading] = lately(wordsRead);
  const storyLength = (reading && storyWordCounts.get(reading.record.form_id)) ?? 0;
  const [answers] = lately(rightAnswers);
  const isEarned: Record<CardSentence['id'], boolean> = {
    MOVED_UP_TEAM: moveUpDates(evidence).some(isRecent),
    LEARNED_LETTER_SOUNDS: hasGrown('letter_sounds'),
    READS_NEW_WORDS: hasGrown('real_words') || hasGrown('nonwords'),
    READ_WHOLE_STORY: !!reading && storyLength > 0 && reading.count >= storyLength,
    ANSWERED_STORY_QUESTIONS: !!answers && answers.count >= ENOUGH_ANSWERS,
    CAME_EVERY_WEEK: cameEveryWeek(evidence),
    WORKED_HARD: true,
    HELPED_A_FRIEND: true,
  };
  return CARD_SENTENCES.filter(({ id }) => isEarned[id]);
}

const wordsRead: Count = ({ subtasks: { story_orf } }) =>
  story_orf?.attempted ? story_orf.last_word_read_index + 1 : undefined;

/** A big assessment keeps the answers in its own result, whichever part asked the questions. */
const rightAnswers: Count = ({ wave, subtasks }) =>
  wave?.comprehension.asked ? wave.comprehension.correct : subtasks.comprehension?.correct_count;

/** Without a move that was a mistake: the child was put back since. */
function moveUpDates({ studentId, group, sessions }: CardEvidence): string[] {
  return sessions
    .flatMap(session => session.huddle_summary?.promotion_decisions ?? [])
    .filter(move => move.student_id === studentId && move.decision === 'APPROVED')
    .filter(move => move.to_group && move.to_group !== move.from_group)
    .filter(move => !group || move.from_group !== group)
    .map(move => move.decided_at.slice(0, 10));
}

/**
 * A week without a check-in was no club week. With long holidays among them or since, the last four are not
 * "this month".
 */
function cameEveryWeek({ studentId, sessions, startDate, today }: CardEvidence): boolean {
  const thisWeek = weekNumberOf(today, startDate);
  const latest = [...attendanceByWeek(sessions.filter(isCheckedIn))]
    .filter(([week]) => week <= thisWeek)
    .sort(([a], [b]) => b - a)
    .slice(0, WEEKS_IN_A_ROW);
  return (
    latest.length === WEEKS_IN_A_ROW &&
    thisWeek - latest.at(-1)![0] <= LONGEST_MONTH_WEEKS &&
    latest.every(([, statuses]) => statuses.get(studentId) === 'P')
  );
}

/*
 * Gathers what the record page shows of one child into a single object: facts, class, home line,
 * nudges, the source of the growth chart and the timeline entries. It reads nothing itself: the
 * records, scores, club and day are handed in, so a test can fix them all. The one rule worked out
 * here is which pack a note belongs to; the rest is passed to the rule modules.
 */
import type { LearningRecords } from '../../data/records/learning-record.ts';
import { patternNudges } from '../../rules/assessment/notes/nudges.ts';
import { tagLabel } from '../../rules/assessment/notes/observation-tags.ts';
import type { LiveObservation } from '../../rules/assessment/notes/observations.ts';
import type { QuizAttempt } from '../../rules/assessment/sounds/quiz-attempt.ts';
import { lessonOfChild } from '../../rules/club/classes/child-lesson.ts';
import { packOfWeek } from '../../rules/club/classes/session-lessons.ts';
import { teamInfoOfStudent } from '../../rules/club/classes/team-members.ts';
import { moveUpAdvice } from '../../rules/club/move-up/move-up-advice.ts';
import { homeTickSentence, homeTickSummary } from '../../rules/club/sessions/home-ticks.ts';
import type { ClubConfig, Cohort } from '../../rules/model/club-config.ts';
import { weekNumberOf } from '../../rules/model/club-weeks.ts';
import type { Student } from '../../rules/model/student.ts';
import { lessonTrackOf } from '../../rules/model/tiers.ts';
import { recordFacts } from '../../rules/records/record-facts.ts';
import { recordEntries } from '../../rules/records/timeline/record-entries.ts';

/** All that the page shows of a child, worked out once for each read. */
export function childStory(
  student: Student,
  records: LearningRecords,
  scores: readonly QuizAttempt[],
  club: Cohort | null,
  today: string,
) {
  const { sessions, assessments, diagnostics, observations, teams } = records;
  const id = student.student_id;
  // The child's class may have been behind, and so still in the season before.
  const packOf = ({ session_id, week_number }: LiveObservation, config: ClubConfig) => {
    const held = sessions.find(({ class_session_id }) => class_session_id === session_id);
    // The session the note was taken in decides first, through the lesson this child's class had
    // there. If the session is not found, or gives no lesson, the pack planned for the note's week
    // is used. Two notes of week 7 can thus fall in different packs.
    const lesson =
      held && lessonOfChild({ config, sessions }, student, { students: [student], teams }, held);
    return lesson?.pack ?? packOfWeek(config, week_number);
  };
  // Without a club or a start date the nudges are worked out as for week 1.
  const week = club?.start_date ? weekNumberOf(today, club.start_date) : 1;
  return {
    facts: recordFacts(student, sessions),
    classInfo: teamInfoOfStudent(student, teams),
    homeLine: homeTickSentence(homeTickSummary(sessions, id, today)),
    nudges: patternNudges(id, observations, week, {
      child: student,
      diagnostics,
      placements: assessments,
    }),
    source: { student, sessions, assessments, diagnostics, today },
    entries: recordEntries({
      ...records,
      scores,
      student,
      advice: moveUpAdvice(student, assessments),
      tagLabel,
      // The check on club comes first because packOf needs its config; with no club the result is
      // null.
      packOf: note => club && packOf(note, club.config),
      level: lessonTrackOf(student),
    }),
  };
}

/**
 * Derived from the function, so a field added to the returned object reaches the users of the type
 * by itself.
 */
export type ChildStory = ReturnType<typeof childStory>;

import type { LearningRecords } from '../../data/records/learning-record.ts';
import { patternNudges } from '../../rules/assessment/notes/nudges.ts';
import { tagLabel } from '../../rules/assessment/notes/observation-tags.ts';
import { teamInfoOfStudent } from '../../rules/club/classes/team-members.ts';
import { moveUpAdvice } from '../../rules/club/move-up/move-up-advice.ts';
import { homeTickSentence, homeTickSummary } from '../../rules/club/sessions/home-ticks.ts';
import { clubSkinForWeek } from '../../rules/course/calendar/club-cycles.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { THEME_PACK_IDS } from '../../rules/model/club-constants.ts';
import { weekNumberOf } from '../../rules/model/club-weeks.ts';
import type { Student } from '../../rules/model/student.ts';
import { lessonTrackOf } from '../../rules/model/tiers.ts';
import { recordFacts } from '../../rules/records/record-facts.ts';
import { recordEntries } from '../../rules/records/timeline/record-entries.ts';

/** All that the page shows of a child, worked out once for each read. */
export function childStory(
  student: Student,
  records: LearningRecords,
  club: Cohort | null,
  today: string,
) {
  const { sessions, assessments, diagnostics, observations, teams } = records;
  const id = student.student_id;
  const week = club?.start_date ? weekNumberOf(today, club.start_date) : 1;
  return {
    facts: recordFacts(student, sessions),
    classInfo: teamInfoOfStudent(student, teams),
    homeLine: homeTickSentence(homeTickSummary(sessions, id, today)),
    nudges: patternNudges(id, observations, week, { diagnostics, placements: assessments }),
    source: { student, sessions, assessments, diagnostics, today },
    entries: recordEntries({
      ...records,
      student,
      advice: moveUpAdvice(student, assessments),
      tagLabel,
      packOf: ofWeek => club && clubSkinForWeek(club.config, ofWeek, THEME_PACK_IDS),
      level: lessonTrackOf(student),
    }),
  };
}

export type ChildStory = ReturnType<typeof childStory>;

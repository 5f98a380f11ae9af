import { useMemo } from 'preact/hooks';
import { localDate } from '../../base/dates.ts';
import { SAMPLE_LESSON } from '../../content/sample-lesson.ts';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import type { PlannerRecords } from '../../data/planning/planner-records.ts';
import type { LessonPlan } from '../../rules/course/plan/lesson-plan.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { scriptDayOf } from '../../rules/print/script-day.ts';
import type { ClubDay } from '../../rules/screen/club/club-day.ts';

/** The session as its screen, phones and papers know it, with the plan as it is now; null for a template. */
export function usePlannedDay(
  cohort: Cohort | null,
  records: PlannerRecords | null,
  sessionId: string | null,
  club_plan: LessonPlan | null | undefined,
): ClubDay | null {
  const { students, teams, teachers } = records ?? {};
  // Minutes change no texts, and somebody who sets them must not wait for this.
  const plan = JSON.stringify(club_plan, (name, value) =>
    name === 'duration_min' ? undefined : value,
  );
  return useMemo(() => {
    if (!cohort || !records || !sessionId) return null;
    const classSessions = records.sessions.map(each =>
      each.class_session_id === sessionId && club_plan ? { ...each, club_plan } : each,
    );
    const read = { ...records, classSessions, teachers: records.teachers ?? [] };
    const asked = { session: sessionId, week: null };
    return scriptDayOf(cohort, read, asked, localDate(), seasonRegistry, SAMPLE_LESSON).club;
  }, [cohort, students, teams, teachers, sessionId, plan]);
}

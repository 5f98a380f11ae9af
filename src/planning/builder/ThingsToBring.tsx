import { useMemo } from 'preact/hooks';
import { localDate } from '../../base/dates.ts';
import { SAMPLE_LESSON } from '../../content/sample-lesson.ts';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import type { PlannerRecords } from '../../data/planning/planner-records.ts';
import { scriptDayOf } from '../../rules/print/script-day.ts';
import { sessionThings } from '../../rules/print/session-things.ts';
import { session } from '../../shell/session/session.ts';

interface ThingsToBringProps {
  sessionId: string;
  records: PlannerRecords;
}

/** What the adults of the session bring, besides what is printed. */
export function ThingsToBring({ sessionId, records }: ThingsToBringProps) {
  const { cohort } = session;
  const { sessions, students, teams } = records;
  const own = sessions.find(({ class_session_id }) => class_session_id === sessionId);
  // Minutes change nothing here, and somebody who sets them must not wait for this.
  const plan = JSON.stringify(own?.club_plan, (name, value) =>
    name === 'duration_min' ? undefined : value,
  );
  const things = useMemo(() => {
    if (!cohort) return [];
    const { staffMode, teachers } = records;
    const read = {
      ...{ classSessions: sessions, students, teams, staffMode },
      teachers: teachers ?? [],
    };
    const asked = { session: sessionId, week: null };
    const { club } = scriptDayOf(cohort, read, asked, localDate(), seasonRegistry, SAMPLE_LESSON);
    return club ? sessionThings(club) : [];
  }, [cohort, students, teams, sessionId, plan]);
  if (things.length === 0) return null;
  return <p data-testid="things-to-bring">Bring: {things.join(' · ')}</p>;
}

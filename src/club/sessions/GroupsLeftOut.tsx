/*
 * Warns that some classes got no turn in a session. It takes the classes that the students and
 * teams make up, keeps those that were passed over as of today and lists their names in one alert.
 */
import { localDate } from '../../base/dates.ts';
import { listText } from '../../base/figure-text.ts';
import { planClassesOf } from '../../rules/club/classes/taught-levels.ts';
import { isPassedOver } from '../../rules/club/run/passed-over.ts';
import { planClassName } from '../../rules/course/plan/classes/plan-classes.ts';
import { isTakenClass } from '../../rules/course/plan/lessons/block-lessons.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { ClubConfig } from '../../rules/model/club-config.ts';
import type { Student } from '../../rules/model/student.ts';
import type { Team } from '../../rules/model/team.ts';
import { Alert } from '../../ui/status/Alert.tsx';

interface Props {
  session: ClassSession;
  sessions: readonly ClassSession[];
  students: readonly Student[];
  teams: readonly Team[];
  config: ClubConfig;
}

/** Rain or a power cut ends a session before every class has had its turn. */
export function GroupsLeftOut({ session, sessions, students, teams, config }: Props) {
  const today = localDate();
  // Classes that aren't taken drop out first, so they are never reported as missed. Of three taken
  // classes with one passed over, just that one is named.
  const names = planClassesOf({ students, teams })
    .filter(isTakenClass)
    .filter(cls => isPassedOver(session, cls, { config, sessions }, today))
    .map(planClassName);
  // Without a name the sentence would have a gap, so nothing is drawn.
  if (names.length === 0) return null;
  return (
    <Alert tone="careful" data-testid="groups-left-out">
      No time for the groups of {listText(names)}? Their lesson counts as taught. “Session review”
      says how to teach it again.
    </Alert>
  );
}

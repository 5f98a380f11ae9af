import { localDate } from '../../../base/dates.ts';
import { versionHash } from '../../../base/precache-version.ts';
import { teamOfStudent, trackOfStudent } from '../../club/classes/team-members.ts';
import { todaysSession, wayToRun } from '../../club/sessions/session-days.ts';
import { presentIds } from '../../model/attendance-weeks.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import { sortLiveTeams, type Team } from '../../model/team.ts';

/** What adults work by on a phone. */
export interface ListedClub {
  readonly students: readonly Student[];
  readonly teams: readonly Team[];
  readonly sessions: readonly ClassSession[];
}

/** Hashes of what a children's list says. */
export interface ListDigest {
  /** The children, their levels and classes. */
  readonly classes: string;
  /** Who is at the day's session; empty while nobody is. */
  readonly here: string;
}

export interface SentList {
  /** When the last list was sent; empty if none ever was. */
  readonly at: string;
  /** Missing for a list that an older version of the app has sent. */
  readonly digest?: ListDigest;
}

export function listDigest({ students, teams, sessions }: ListedClub, date: string): ListDigest {
  const classes = sortLiveTeams(teams).map(({ team_id, level, name }) => [team_id, level, name]);
  const children = students
    .filter(child => child.active)
    .map(child => [
      child.student_id,
      trackOfStudent(child, teams),
      teamOfStudent(child, teams)?.team_id,
    ]);
  const session = todaysSession(sessions, date);
  const here = session ? [...presentIds(session)] : [];
  return {
    classes: versionHash([...classes, ...children].map(String).sort().join('\n')),
    here: here.length > 0 ? versionHash(here.sort().join('\n')) : '',
  };
}

/**
 * Whether phones that know only the last list lack something of today's session. The stamps of the records can't
 * tell: those of a merge are from other clocks, and a class that no adult has made has none of its own.
 */
export function lacksNews(sent: SentList, club: ListedClub, now: Date): boolean {
  const date = localDate(now);
  const session = todaysSession(club.sessions, date);
  if (!session || !wayToRun(session, now, true)) return false;
  if (sent.digest) {
    const { classes, here } = listDigest(club, date);
    return classes !== sent.digest.classes || (here !== '' && here !== sent.digest.here);
  }
  const stamps = [session, ...club.students, ...club.teams].map(({ updated_at }) => updated_at);
  const placed = club.students.map(({ last_assessed_at }) => last_assessed_at ?? '');
  return [...stamps, ...placed].some(stamp => stamp >= sent.at);
}

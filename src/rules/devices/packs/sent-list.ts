import { localDate } from '../../../base/dates.ts';
import { versionHash } from '../../../base/precache-version.ts';
import { teamOfStudent, trackOfStudent } from '../../club/classes/team-members.ts';
import { todaysSession, wayToRun } from '../../club/sessions/session-days.ts';
import { resolveAdults } from '../../course/plan/classes/plan-classes.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import { presentIds } from '../../model/attendance-weeks.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { SEATS } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';
import { sortLiveTeams, type Team } from '../../model/team.ts';

/** What adults work by on a phone. */
export interface ListedClub {
  readonly students: readonly Student[];
  readonly teams: readonly Team[];
  readonly sessions: readonly ClassSession[];
}

/** Of what a children's list says. */
export interface ListDigest {
  /** A hash of the children, their levels and classes. */
  readonly classes: string;
  /** A hash of who is at the day's session; empty while nobody is. */
  readonly here: string;
  /** That day, and the same children by their ids. Missing for a list that an older version of the app has sent. */
  readonly date?: string;
  readonly present?: readonly string[];
  /** A hash of the parts, adults and lessons of the day's plan. Missing while none is stored. */
  readonly plan?: string;
}

export interface SentList {
  /** When the last list was sent; empty if none ever was. */
  readonly at: string;
  /** Missing for a list that an older version of the app has sent. */
  readonly digest?: ListDigest;
  /** What each phone knows whose records were merged since. */
  readonly ofPhones?: readonly ListDigest[];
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
  const present = session ? [...presentIds(session)].sort() : [];
  return {
    classes: versionHash([...classes, ...children].map(String).sort().join('\n')),
    // With the day: mostly the same children come again a week later.
    here: present.length > 0 ? versionHash([date, ...present].join('\n')) : '',
    date,
    present,
    ...(session?.club_plan && { plan: planHash(session, session.club_plan) }),
  };
}

function planHash(
  { teacher_roles }: Pick<ClassSession, 'teacher_roles'>,
  plan: LessonPlan,
): string {
  const { blocks, staff_mode, who = {}, lessons = {} } = plan;
  const parts = blocks.filter(({ enabled }) => enabled);
  const shown = parts.map(({ instance_id, duration_min }) => [instance_id, duration_min]);
  // Each phone shows its adult's own tasks. Whoever was away and is back is stored by name.
  const usual = SEATS.flatMap(seat => {
    const { teacher_id } = teacher_roles[seat];
    return teacher_id ? [{ teacher_id, seat }] : [];
  });
  const leading = [...Object.entries(resolveAdults(plan, usual)), ...Object.entries(who)];
  const taught = Object.entries(lessons).map(([key, ref]) => [key, ref?.pack, ref?.lesson]);
  const told = [staff_mode, ...shown, ...leading.sort(), ...taught.sort()];
  return versionHash(told.map(String).join('\n'));
}

export interface PhonesLack {
  /** Phones whose check-in has been merged may know who is here. */
  readonly phones: 'ALL' | 'OTHERS';
  /** How many children came since the list. Zero where phones lack more than those, and need a new one. */
  readonly late: number;
  /** They know all but a change of the plan. */
  readonly isPlanAlone?: true;
}

/** More children are sooner sent than checked in on a phone once more. */
const MOST_LATE = 3;

/** What phones lack of today's session. */
export function phonesLacking(
  { ofPhones = [], ...sent }: SentList,
  club: ListedClub,
  now: Date,
): PhonesLack | null {
  const isPlanOld = hasOldPlan(sent, club, now);
  const planAlone = isPlanOld ? ({ phones: 'ALL', late: 0, isPlanAlone: true } as const) : null;
  if (!lacksNews(sent, club, now)) return planAlone;
  // Checking a late child in on a phone doesn't bring it the plan.
  const late = isPlanOld ? 0 : lateSince(sent.digest, listDigest(club, localDate(now)));
  const knowing = ofPhones.filter(digest => !lacksNews({ ...sent, digest }, club, now)).length;
  if (knowing === 0) return { phones: 'ALL', late };
  const plan = todaysSession(club.sessions, localDate(now))?.club_plan;
  // The adult at the laptop needs none.
  const phones = plan?.staff_mode === '2_ADULTS' ? 1 : 2;
  return knowing < phones ? { phones: 'OTHERS', late } : planAlone;
}

/** Once the class has begun, the adults hear of a change from each other. */
function hasOldPlan({ digest }: SentList, club: ListedClub, now: Date): boolean {
  const date = localDate(now);
  const session = todaysSession(club.sessions, date);
  if (!session || wayToRun(session, now, true) !== 'Run the session') return false;
  if (digest?.date !== date) return false;
  // Without a stored plan the phones have the ready-made one, until an adult plans the day.
  if (!digest.plan) return session.planned_at !== undefined;
  return !session.club_plan || planHash(session, session.club_plan) !== digest.plan;
}

function lateSince(sent: ListDigest | undefined, { classes, date, present = [] }: ListDigest) {
  const known = sent?.date === date ? (sent?.present ?? []) : [];
  const lacksMore = known.length === 0 || sent?.classes !== classes;
  if (lacksMore || !known.every(id => present.includes(id))) return 0;
  const late = present.length - known.length;
  return late <= MOST_LATE ? late : 0;
}

/**
 * Whether phones that know only the last list lack something of today's session. The stamps of the records can't
 * tell: those of a merge are from other clocks, and a class that no adult has made has none of its own.
 */
function lacksNews(sent: SentList, club: ListedClub, now: Date): boolean {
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

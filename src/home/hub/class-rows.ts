import { compareCodeUnits } from '../../base/compare.ts';
import { dateOfDay, dayNumberOf, localDateOf } from '../../base/dates.ts';
import { missionCardsOf, tierLessonMaterials } from '../../content/seasons/lesson-materials.ts';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import type { HubRecords } from '../../data/home/hub-records.ts';
import type { DeviceFacts } from '../../data/this-device.ts';
import {
  hadNoLessonOnDay,
  lessonHadInWeek,
  lessonOfClassOnDay,
  withComingLessons,
} from '../../rules/club/classes/session-lessons.ts';
import { planClassesOf } from '../../rules/club/classes/taught-levels.ts';
import { teamMembers } from '../../rules/club/classes/team-members.ts';
import { groupSince } from '../../rules/club/move-up/promotions.ts';
import {
  currentSession,
  nextClubDay,
  nextOpenSession,
} from '../../rules/club/sessions/session-days.ts';
import { missionCardKey } from '../../rules/course/cards/mission-cards.ts';
import type { BookmarkId } from '../../rules/course/cards/reading-bookmarks.ts';
import { classOfTeam } from '../../rules/course/plan/lessons/block-lessons.ts';
import { encodeClassLink } from '../../rules/home/codes/class-link.ts';
import { classLinkRecord } from '../../rules/home/codes/class-practice.ts';
import { classLinkUrl } from '../../rules/home/home-codes.ts';
import { homeWhatText, whatsAppMessage } from '../../rules/home/hub/weekly-message.ts';
import { type VoiceNote, voiceNotesFor } from '../../rules/home/voice-notes.ts';
import { hasFallenOut } from '../../rules/model/check-in.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { ThemePackId } from '../../rules/model/club-constants.ts';
import { weekNumberOf } from '../../rules/model/club-weeks.ts';
import { lessonCode } from '../../rules/model/lesson-codes.ts';
import type { LessonId } from '../../rules/model/lesson-ids.ts';
import type { Student } from '../../rules/model/student.ts';
import { type Team, teamInSession } from '../../rules/model/team.ts';
import { countsAsHeld, endOf } from '../../rules/model/used-session.ts';
import { papersWithCard } from '../../rules/print/lesson-cards.ts';

export interface PracticeRow {
  team: Team;
  memberCount: number;
  /** Who joined it since the message of the week before. */
  newcomers: readonly Student[];
  /** Null without a lesson this week. */
  practice: ClassPractice | null;
  /** The club's first week is still to come, so the calendar has no lesson either. */
  isTooEarly: boolean;
}

export interface ClassPractice {
  pack: ThemePackId;
  code: string;
  what: string;
  /** What the children can take home on paper, and the page that prints it. */
  paper: { name: string; path: string; query: Record<string, string> } | null;
  /** What the card asks for is printed from the same page. */
  withCard: ReturnType<typeof papersWithCard>;
  /** Null when the week or today's date does not fit into a link. */
  sending: { link: string; message: string } | null;
  voice: VoiceNote[];
}

interface HubDay {
  week: number;
  today: string;
  /** The address that links begin with. */
  base: string;
}

/** The session whose lessons families practise. */
export function practisedSession(
  { sessions }: Pick<HubRecords, 'sessions'>,
  today: string,
): ClassSession | null {
  const held = sessions.filter(day =>
    day.session_date === today ? !hasFallenOut(day) : day.session_date < today && countsAsHeld(day),
  );
  return currentSession(held, today) ?? currentSession(sessions, today);
}

export function hubWeek(club: Cohort, records: HubRecords, today: string): number {
  return practisedSession(records, today)?.week_number ?? weekNumberOf(today, club.start_date);
}

/**
 * Paper goes home from a session, so it is printed before: then the page still has the lessons of the one
 * before, and the next session's plan the right ones. Null when both are the same, as after a first day without one.
 */
export function nextToPrint(
  { config, start_date }: Cohort,
  { sessions, ...children }: Pick<HubRecords, 'sessions' | 'students' | 'teams'>,
  rows: readonly PracticeRow[],
  today: string,
): { shown: ClassSession; next: ClassSession | null } | null {
  const shown = practisedSession({ sessions }, today);
  const next = nextOpenSession(sessions, today);
  const day = nextClubDay(sessions, today, start_date);
  if (!shown || day.session_date <= shown.session_date) return null;
  // On the day itself its own papers go home. Who has made the next session already prepares that one.
  if (!next && shown.session_date === today) return null;
  const facts = withComingLessons(
    { config, sessions },
    planClassesOf(children),
    shown.session_date,
  );
  const isSame = rows.every(({ team, memberCount, practice }) => {
    if (memberCount === 0) return true;
    const lesson = lessonOfClassOnDay(facts, classOfTeam(team), day);
    const code = lesson && lessonCode(lesson.pack, team.level, lesson.lesson);
    return (practice?.code ?? null) === code;
  });
  return isSame ? null : { shown, next };
}

export function practiceRows(
  { config }: Cohort,
  records: Omit<HubRecords, keyof DeviceFacts>,
  day: HubDay,
): PracticeRow[] {
  const { sessions, students, teams, cap } = records;
  const { week } = day;
  const session = practisedSession(records, day.today);
  // On a Friday, what is planned for Saturday was not taught yet.
  const held = sessions.filter(other => !session || other.session_date <= session.session_date);
  const date = session?.session_date ?? day.today;
  // A day that was only checked in has no plan, though it is not the week's first.
  const facts = withComingLessons({ config, sessions: held }, planClassesOf(records), date);
  const newestFirst = facts.sessions
    .filter(countsAsHeld)
    .sort((a, b) => compareCodeUnits(b.session_date, a.session_date));
  const earlier = newestFirst.filter(other => other.session_date < date);
  // A club with two weekdays sends one message a week, too.
  const weekBefore = dateOfDay(dayNumberOf(date) - 7);
  const firstDay = earlier.at(-1);
  const before = earlier.find(other => other.session_date <= weekBefore) ?? firstDay;
  // Its message may have been sent before an adult arranged the classes. But a new club makes classes and groups on the
  // evening of its first day.
  const isAfterFirst = before && before.session_date === firstDay?.session_date;
  const since = before && endOf(isAfterFirst ? { session_date: before.session_date } : before);
  return teams.map(team => {
    const members = teamMembers(team, students);
    // A level that changed since counts from the next lesson on: families practise what was taught.
    const hadLesson = (day: ClassSession) =>
      !hadNoLessonOnDay(facts, classOfTeam(teamInSession(team, day)), day);
    const taught = teamInSession(team, newestFirst.find(hadLesson) ?? session);
    const lesson = lessonHadInWeek(facts, classOfTeam(taught), week);
    return {
      team,
      memberCount: members.length,
      newcomers: since
        ? members.filter(child => hasJoinedSince(child, team, since, day.today))
        : [],
      isTooEarly: week < 1,
      practice: lesson && practiceOf(taught, lesson, { ...day, cap }),
    };
  });
}

/** Families are in the WhatsApp group of the class before, or in none. */
function hasJoinedSince(
  child: Student,
  { team_id, earlier_levels = [] }: Team,
  since: string,
  today: string,
): boolean {
  // A child approved for a move up is dated ahead: it leaves this class on Monday.
  const isSince = (time: string) => time > since && (localDateOf(time) ?? '') <= today;
  const cameAlong = earlier_levels.some(({ until }) => until === child.group_assigned_at);
  if (!cameAlong && isSince(groupSince(child))) return true;
  // The first of them: an adult may have taken the child back since.
  const former = child.earlier_teams?.find(({ until }) => isSince(until));
  return former !== undefined && former.team_id !== team_id;
}

function practiceOf(
  { level, name }: Team,
  lessonRef: { pack: ThemePackId; lesson: LessonId },
  { base, ...day }: HubDay & { cap: number },
): ClassPractice {
  const { pack, lesson } = lessonRef;
  const { sounds, patterns, tricky, minibook } = tierLessonMaterials(pack, level, lesson);
  const script = seasonRegistry.lessonOf(pack, lesson);
  const card = missionCardsOf(pack, level, lesson)[0];
  const code = lessonCode(pack, level, lesson);
  const linkCode = linkCodeOf({ ...day, level, lesson: lessonRef });
  const link = linkCode && classLinkUrl(base, linkCode);
  return {
    pack,
    code,
    what: homeWhatText({
      level,
      sounds,
      patterns,
      tricky,
      bookTitle: minibook?.title,
      cardTitle: card?.title,
    }),
    paper: minibook
      ? { name: 'little book', path: '/print/mini-books', query: { pack, level, lesson } }
      : card
        ? {
            name: 'card',
            path: '/print/club-cards',
            query: { card: missionCardKey(card.track, card.number) },
          }
        : level === 'ADV'
          ? // Made for every time they read, so it fits a lesson without a card.
            {
              name: 'reading bookmark',
              path: '/print/club-cards',
              query: { bookmark: 'FOUR_SQUARE' satisfies BookmarkId },
            }
          : null,
    withCard: minibook ? [] : papersWithCard(card ?? null),
    sending: link
      ? { link, message: whatsAppMessage({ className: name, lessonCode: code, link }) }
      : null,
    voice: script && (level === 'B1' || level === 'B2') ? voiceNotesFor(script, level) : [],
  };
}

function linkCodeOf(week: Parameters<typeof classLinkRecord>[0]): string | null {
  try {
    return encodeClassLink(classLinkRecord(week));
  } catch (error) {
    if (error instanceof RangeError) return null;
    throw error;
  }
}

/*
 * Turns the club's records into one row per team, holding what its families practise in a week and
 * what is sent to them. `hubWeek` finds a week number, and `practiceRows` takes one in its `day`
 * argument, looks up each team's lesson and leaves the texts, link and voice notes to
 * `practiceOf`. A missing lesson empties the whole practice, while a link that can't be made
 * empties only `sending`.
 */
import { missionCardsOf, tierLessonMaterials } from '../../content/seasons/lesson-materials.ts';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import type { HubRecords } from '../../data/home/hub-records.ts';
import {
  lessonOfClassInWeek,
  withComingLessons,
} from '../../rules/club/classes/session-lessons.ts';
import { planClassesOf } from '../../rules/club/classes/taught-levels.ts';
import { teamMembers } from '../../rules/club/classes/team-members.ts';
import { currentSession } from '../../rules/club/sessions/session-days.ts';
import { classOfTeam, type LessonRef } from '../../rules/course/plan/lessons/block-lessons.ts';
import { encodeClassLink } from '../../rules/home/codes/class-link.ts';
import { classLinkRecord } from '../../rules/home/codes/class-practice.ts';
import { classLinkUrl } from '../../rules/home/home-codes.ts';
import { homeWhatText, whatsAppMessage } from '../../rules/home/hub/weekly-message.ts';
import { type VoiceNote, voiceNotesFor } from '../../rules/home/voice-notes.ts';
import { hasBegun } from '../../rules/model/begun.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { ThemePackId } from '../../rules/model/club-constants.ts';
import { weekNumberOf } from '../../rules/model/club-weeks.ts';
import { lessonCode } from '../../rules/model/lesson-codes.ts';
import type { Team } from '../../rules/model/team.ts';

export interface PracticeRow {
  team: Team;
  memberCount: number;
  /** Null without a lesson this week. */
  practice: ClassPractice | null;
  /** The club's first week is still to come, so the calendar has no lesson either. */
  isTooEarly: boolean;
}

export interface ClassPractice {
  pack: ThemePackId;
  code: string;
  what: string;
  /** Null when the week or today's date does not fit into a link. */
  sending: { link: string; message: string } | null;
  /**
   * Empty for levels other than B1 and B2, and when the season has no script for the lesson.
   */
  voice: VoiceNote[];
}

interface HubDay {
  /**
   * Below 1 before the club's first week, which is what `isTooEarly` tests.
   */
  week: number;
  today: string;
  /** The address that links begin with. */
  base: string;
}

/** Families practise what was taught, so a day that has not begun is not the newest one. */
export function hubWeek(club: Cohort, { sessions }: HubRecords, today: string): number {
  // A session that has begun is preferred; without one, any current session will do. Only when
  // there is none at all does the calendar count the week from the club's start date.
  const session =
    currentSession(sessions.filter(hasBegun), today) ?? currentSession(sessions, today);
  return session?.week_number ?? weekNumberOf(today, club.start_date);
}

export function practiceRows({ config }: Cohort, records: HubRecords, day: HubDay): PracticeRow[] {
  const { sessions, students, teams, cap } = records;
  // Worked out once for all teams, since it depends on the club and the date and not on the team.
  const facts = withComingLessons({ config, sessions }, planClassesOf(records), day.today);
  return teams.map(team => {
    const lesson = lessonOfClassInWeek(facts, classOfTeam(team), day.week);
    return {
      team,
      memberCount: teamMembers(team, students).length,
      isTooEarly: day.week < 1,
      practice: lesson && practiceOf(team, lesson, { ...day, cap }),
    };
  });
}

/**
 * `base` is split off because only the finished address needs it; the week, date and cap go on
 * into the link's code.
 */
function practiceOf(
  { level, name }: Team,
  lessonRef: LessonRef,
  { base, ...day }: HubDay & { cap: number },
): ClassPractice {
  const { pack, lesson } = lessonRef;
  const { sounds, patterns, tricky, minibook } = tierLessonMaterials(pack, level, lesson);
  const script = seasonRegistry.lessonOf(pack, lesson);
  // Only the first mission card counts. Without cards the title is undefined.
  const cardTitle = missionCardsOf(pack, level, lesson)[0]?.title;
  const code = lessonCode(pack, level, lesson);
  // A null here passes through `link` to `sending`, and the row keeps its code, text and voice
  // notes.
  const linkCode = linkCodeOf({ ...day, level, lesson: lessonRef });
  const link = linkCode && classLinkUrl(base, linkCode);
  return {
    pack,
    code,
    what: homeWhatText({ level, sounds, patterns, tricky, bookTitle: minibook?.title, cardTitle }),
    sending: link
      ? { link, message: whatsAppMessage({ className: name, lessonCode: code, link }) }
      : null,
    voice: script && (level === 'B1' || level === 'B2') ? voiceNotesFor(script, level) : [],
  };
}

/**
 * Building the record and encoding it both stand in the `try`, so a RangeError from either means
 * that there is no link. Other errors are thrown on, or a programming mistake would look like a
 * week that doesn't fit.
 */
function linkCodeOf(week: Parameters<typeof classLinkRecord>[0]): string | null {
  try {
    return encodeClassLink(classLinkRecord(week));
  } catch (error) {
    if (error instanceof RangeError) return null;
    throw error;
  }
}

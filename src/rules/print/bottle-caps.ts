import { dayNumberOf, localDateOf } from '../../base/dates.ts';
import { packOfWeek } from '../club/classes/session-lessons.ts';
import { teamMembers } from '../club/classes/team-members.ts';
import { groupSince } from '../club/move-up/promotions.ts';
import { capLabels } from '../course/board/sound-cards.ts';
import { lessonSoundLabels } from '../course/buddies/returnee-helpers.ts';
import { lessonOutline } from '../course/calendar/course-outline.ts';
import { seasonStartWeek } from '../course/calendar/lesson-slots.ts';
import type { LessonScript } from '../course/lesson/lesson-script.ts';
import type { LeftGroup } from '../course/plan/block-types/block-catalogue.ts';
import { isPlanLevel, planClassName } from '../course/plan/classes/plan-classes.ts';
import { endsWithFirstLesson, isGroupBlock } from '../course/plan/lessons/block-lessons.ts';
import { BOTTLE_CAPS } from '../course/run/script-bring-list.ts';
import { PHONEMES } from '../course/words/phonemes.ts';
import { hasFallenOut } from '../model/check-in.ts';
import type { ClassSession } from '../model/class-session.ts';
import { LESSON_COUNT, type LessonId } from '../model/lesson-ids.ts';
import { shortLevelName } from '../model/levels.ts';
import type { Student } from '../model/student.ts';
import { type Team, teamInSession } from '../model/team.ts';
import type { ClubDay } from '../screen/club/club-day.ts';

/**
 * A class's bags need every sound that it knows. Where no plan tells what is in them, it is all but the lesson's own.
 * While the lesson waits for group rounds, they stay as they are.
 */
export function capsToWriteOn(
  day: ClubDay,
  taught: readonly (readonly [LeftGroup, LessonScript])[],
  isWaiting: boolean,
): string {
  const added = taught.flatMap(([level, ofLevel]) => {
    const needs = classesWithBags(day, level, ofLevel).map(({ key, name, lesson }) => {
      const { lesson_id } = lesson;
      const inBags = capsInBags(day, level, key, lesson);
      if (isWaiting && inBags && lesson_id !== 'L01') return { name, missing: '' };
      const caps =
        inBags && !knowsBags(day, inBags) && lesson_id !== 'L01'
          ? capLabels(lessonOutline(level, lesson_id).sounds ?? [], PHONEMES)
          : lessonSoundLabels(level, lesson_id, PHONEMES);
      return { name, missing: caps.filter(cap => !inBags?.has(cap)).join(', ') };
    });
    const isSame = needs.every(({ missing }) => missing === needs[0]?.missing);
    const named = isSame ? [{ ...needs[0]!, name: shortLevelName(level) }] : needs;
    return named.flatMap(({ name, missing }) => (missing ? [`${name} ${missing}`] : []));
  });
  const bags = `${BOTTLE_CAPS}, a bag for each pair`;
  return added.length > 0 ? `${bags}; write new caps for ${added.join('; ')}` : bags;
}

/** A session without a plan has a list of its own, with the caps of its lesson. */
function knowsBags({ records, session }: ClubDay, inBags: ReadonlySet<string>): boolean {
  const earlier = records.sessions.filter(held => held.session_date < session.session_date);
  const firstDays = earlier.filter(held => held.club_plan && endsWithFirstLesson(held.club_plan));
  // A second one in the first week ended with the second lesson.
  if (inBags.size === 0 || firstDays.length > 1) return false;
  return earlier.every(held => held.club_plan || hasFallenOut(held));
}

/** Each class has its own bags, though one speaks for its level elsewhere. */
function classesWithBags({ taught, seasons }: ClubDay, level: LeftGroup, ofLevel: LessonScript) {
  const name = shortLevelName(level);
  const classes = taught.readableByClass.flatMap(({ cls, ref }) => {
    const lesson = cls.level === level && seasons.lessonOf(ref.pack, ref.lesson);
    return lesson ? [{ key: cls.key, name: `${name} ${planClassName(cls)}`, lesson }] : [];
  });
  const first = taught.classes.find(cls => cls.level === level);
  return classes.length > 0 ? classes : [{ key: first?.key, name, lesson: ofLevel }];
}

/**
 * A later season begins again with the first sounds, and the class still has its bags. Null for a class that was made
 * while others were being taught: it has none, whatever was planned for its level before, unless its children bring
 * theirs along.
 */
function capsInBags(day: ClubDay, level: LeftGroup, key: string | undefined, lesson: LessonScript) {
  const { teams, students } = day.records;
  const team = teams.find(({ team_id }) => team_id === key);
  const taken = lessonsTakenBefore(day);
  const own = team ? lessonsOfTeam(team, taken) : [];
  const startsAfresh = [lesson.lesson_id, ...own.map(each => each.lesson)].includes('L01');
  const inBags = team && !startsAfresh ? [...own, ...broughtAlong(team, taken, students)] : own;
  // A class that was in a higher level for a while had no caps written there.
  const had = inBags
    .map(each => ({ of: teamInSession(each.team!, each.held).level, lesson: each.lesson }))
    .filter(({ of }) => of === 'B1' || of === 'B2');
  if (team && taken.length > 0 && had.length === 0) return null;
  if (team && hasHadSeason(day, team, lesson)) had.push({ of: level, lesson: 'L12' });
  return new Set(had.flatMap(({ of, lesson }) => lessonSoundLabels(of, lesson, PHONEMES)));
}

interface TakenLesson {
  readonly held: ClassSession;
  readonly team: Team | undefined;
  /** Who took it on a day before the club had any class. */
  readonly level: string | null;
  readonly lesson: LessonId;
}

/** What was planned for groups until the session, for each class. */
function lessonsTakenBefore({ records: { sessions, teams }, session }: ClubDay): TakenLesson[] {
  const earlier = sessions.filter(held => held.session_date < session.session_date);
  return earlier.flatMap((held): TakenLesson[] => {
    const { blocks = [], lessons = {} } = held.club_plan ?? {};
    const isFirst = !earlier.some(other => other.session_date < held.session_date);
    if (isFirst && held.club_plan && endsWithFirstLesson(held.club_plan)) {
      return ['B1', 'B2'].map(level => ({ held, team: undefined, level, lesson: 'L01' }));
    }
    const rounds = blocks.filter(isGroupBlock).map(({ instance_id }) => `${instance_id}@`);
    const taken = Object.entries(lessons).flatMap(([key, ref]) => {
      const round = rounds.find(id => key.startsWith(id));
      // A lesson that waited had its caps written only where the bags were new.
      const isInBags = ref && (!ref.waits || ref.lesson === 'L01');
      return isInBags && round ? [{ key: key.slice(round.length), lesson: ref.lesson }] : [];
    });
    const isByLevel = taken.every(({ key }) => isPlanLevel(key));
    return taken.map(({ key, lesson }) => {
      const team = teams.find(({ team_id }) => team_id === key);
      return { held, team, level: isByLevel ? key : null, lesson };
    });
  });
}

/**
 * The first classes also have what their levels took before any class was taught. One that got its first children later
 * has no bags yet, though it may have been made with the others.
 */
function lessonsOfTeam(team: Team, taken: readonly TakenLesson[]): TakenLesson[] {
  const ofClasses = taken.filter(each => each.team);
  const [firstDay] = ofClasses.map(({ held }) => held.session_date).sort();
  const first = ofClasses.filter(({ held }) => held.session_date === firstDay);
  // One that had "No lesson" on that day was there, too.
  const isFirst =
    first.length === 0 ||
    first.some(({ held }) =>
      Object.keys(held.club_plan?.lessons ?? {}).some(key => key.endsWith(`@${team.team_id}`)),
    );
  return taken.flatMap(each => {
    const isOfLevel = isFirst && each.level === teamInSession(team, each.held).level;
    return each.team === team || isOfLevel ? [{ ...each, team }] : [];
  });
}

/** What most children of a new class were taught in the one from which it was split off. */
function broughtAlong(
  team: Team,
  taken: readonly TakenLesson[],
  students: readonly Student[],
): TakenLesson[] {
  const madeOn = localDateOf(team.created_at);
  const members = teamMembers(team, students);
  return taken.filter(({ held: { session_date }, team: from }) => {
    const isBefore = from && team.goes_on_from?.includes(from.team_id);
    if (!isBefore || !madeOn || session_date > madeOn) return false;
    const there = members.filter(child => groupSince(child) < session_date);
    return there.length > members.length / 2;
  });
}

const WEEKS_OF_TWO_SEASONS = 2 * LESSON_COUNT;

/** A device that joined later has only the last sessions. There the age of a class tells that it has had all sounds. */
function hasHadSeason(
  { config, records, seasons, session }: ClubDay,
  { earlier_levels = [], created_at }: Team,
  lesson: LessonScript,
): boolean {
  const since = localDateOf(earlier_levels.at(-1)?.until ?? created_at);
  if (!since) return false;
  const { session_date, week_number: week } = session;
  const age = Math.floor((dayNumberOf(session_date) - dayNumberOf(since)) / 7);
  const firstWeek = Math.max(seasonStartWeek(config), week - age);
  if (records.sessions.some(({ week_number }) => week_number <= firstWeek)) return false;
  const isInLaterSeason = seasons.seasonOfLesson(lesson)?.pack !== packOfWeek(config, firstWeek);
  return isInLaterSeason || week - firstWeek >= WEEKS_OF_TWO_SEASONS;
}

import { clubSkinForWeek } from '../../course/calendar/club-cycles.ts';
import { type LessonSlot, lessonSlot } from '../../course/calendar/lesson-slots.ts';
import {
  type ClassTimelineRow,
  classTimelines,
} from '../../course/plan/classes/class-timelines.ts';
import type { PlanClass } from '../../course/plan/classes/plan-classes.ts';
import {
  classLessonForSession,
  classOfTeam,
  planLessonsOfClass,
  slotOfLesson,
} from '../../course/plan/lessons/block-lessons.ts';
import type { LessonsBySlot } from '../../course/plan/lessons/lessons-by-slot.ts';
import { parseStoredPlan } from '../../course/plan/plan-file.ts';
import { doneKeyOfRow, isBlockDoneForClass } from '../../course/run/finished-blocks.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { type Seat, THEME_PACK_IDS, type ThemePackId } from '../../model/club-constants.ts';
import { lessonCode, storyLessonCode } from '../../model/lesson-codes.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import { seatLabel } from '../../model/seats.ts';
import type { Team } from '../../model/team.ts';
import type { Track } from '../../model/tracks.ts';

/** The lesson of a class in a week. */
export interface ClassSlot {
  slot: LessonSlot | null;
  week1: boolean;
  /** Of the lesson that a session gave the class. */
  pack?: ThemePackId;
  /** Chosen by hand, not the course's lesson. */
  picked?: true;
}

export function packOfWeek(config: ClubConfig, week: number): ThemePackId {
  return clubSkinForWeek(config, week, THEME_PACK_IDS);
}

/** The lesson of a class, in a session the one that its plans lead to. */
export function classSlotFor(
  context: { config: ClubConfig; data: { sessions: readonly ClassSession[] } },
  team: Team,
  week: number,
  session: ClassSession | null,
): ClassSlot {
  const { config, data } = context;
  const course = lessonSlot(config, week, team.level);
  const week1 = week === 1;
  if (!session) return { slot: course, week1 };

  const pack = packOfWeek(config, week);
  const cls = classOfTeam(team);
  const lesson = classLessonForSession({ config, session, cls, pack, sessions: data.sessions });
  const plan = session.club_plan;
  const isInPlan = plan && planLessonsOfClass(plan, cls.key, cls.level).lessons.length > 0;
  const isOther = lesson?.lesson !== course?.lesson || (lesson && lesson.pack !== pack);
  return {
    slot: slotOfLesson(lesson, course),
    week1,
    ...(lesson && { pack: lesson.pack }),
    ...((isInPlan || isOther) && { picked: true }),
  };
}

/** `SA-F1-L03`; week 1 is for first assessments until somebody picks a lesson. */
export function slotLessonCode(
  config: ClubConfig,
  { slot, week1, pack, picked }: ClassSlot,
  week: number,
  track: Track,
): string {
  if (week1 && !picked) return 'Wk 1';
  return slot ? lessonCode(pack ?? packOfWeek(config, week), track, slot.lesson) : '—';
}

export interface PlanRow {
  key: string;
  label: string;
  place: string;
  what: string;
  where: 'WHOLE' | 'SCREEN' | 'AWAY';
  who: ClassTimelineRow['who'];
  who_text: string;
  minutes: number;
  start_clock: string | null;
  half: 1 | 2 | null;
  from_lesson: LessonId | null;
  comment: string | null;
  done: boolean;
}

export interface PlanRows {
  rows: PlanRow[];
  done: number;
  total: number;
}

/** What a class does in a session's stored plan; null without a plan that can be read. */
export function sessionPlanRows(
  config: ClubConfig,
  session: ClassSession,
  cls: PlanClass,
  lessons: LessonsBySlot,
): PlanRows | null {
  const parsed = session.club_plan && parseStoredPlan(session.club_plan, config);
  if (!parsed?.ok) return null;
  const plan = parsed.schedule;
  const timelines = classTimelines(plan, lessons, { classes: [cls], blockTypes: config });
  const pack = packOfWeek(config, session.week_number);
  const rows = (timelines.get(cls.key) ?? [])
    .filter(row => row.enabled)
    .map((row): PlanRow => {
      const block = row.block_index === null ? undefined : plan.blocks[row.block_index];
      const isStory = block?.block_type === 'storytelling' && row.from_lesson !== null;
      const done = doneKeyOfRow(plan.blocks, row, cls.key);
      return {
        key: row.key,
        label: row.label,
        place: row.where,
        what: isStory ? `Story: ${storyLessonCode(pack, row.from_lesson!)}` : row.what,
        where: row.whole ? 'WHOLE' : row.on_screen ? 'SCREEN' : 'AWAY',
        who: row.who,
        who_text: whoText(row.who),
        minutes: row.minutes,
        start_clock: row.start_clock,
        half: row.half,
        from_lesson: row.from_lesson,
        comment: block?.comment ?? null,
        done: isBlockDoneForClass(session, done.id, done.track, cls.level),
      };
    });
  return { rows, done: rows.filter(row => row.done).length, total: rows.length };
}

function whoText(who: Seat | 'MENTOR' | 'SELF'): string {
  if (who === 'MENTOR') return 'Mentor';
  return who === 'SELF' ? 'On their own' : seatLabel(who);
}

/*
 * Works out in which sessions of a cycle children are assessed and turns them into marks for a
 * lesson. cycleAssessmentSessions picks the cycle, walks the session range of each wave and
 * resolves every session to its week, lesson and pack; lessonMarks then matches that list against
 * one lesson of one pack.
 */
import { hasWaveWindows, waveWindowsOf } from '../../assessment/big/assessment-windows.ts';
import {
  clubSkinForWeek,
  cycleForWeek,
  cyclePartOf,
  cyclesOf,
  SESSIONS_PER_CYCLE,
  sessionNoForWeek,
} from '../../course/calendar/club-cycles.ts';
import { wholeClassSlot } from '../../course/calendar/lesson-slots.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { type ThemePackId, WAVES, type Wave } from '../../model/club-constants.ts';
import type { LessonId } from '../../model/lesson-ids.ts';

/** A session of a cycle in which children are assessed. */
export interface CycleSession {
  readonly kind: 'WEEK1' | 'BIG';
  /** The whole-class lesson of its week. */
  readonly lesson: LessonId;
  readonly part: 1 | 2;
  readonly pack: ThemePackId;
  /** Counted from the start of the course. */
  readonly session_no: number;
  readonly week: number;
  readonly wave: Wave | null;
}

export interface LessonMark {
  readonly kind: CycleSession['kind'];
  readonly text: string;
}

const MARKS: readonly LessonMark[] = [
  { kind: 'WEEK1', text: 'Week 1: first assessments' },
  { kind: 'BIG', text: 'Big assessment' },
];

/** Of the cycle that holds the week; of the first cycle before the course has started. */
export function cycleAssessmentSessions(
  config: ClubConfig | null,
  clubWeek: number,
  written: readonly ThemePackId[],
): CycleSession[] {
  const { cycle_no, start_week } = cycleForWeek(config, clubWeek)?.cycle ?? cyclesOf(config)[0]!;
  const entry = (session: number, wave: Wave | null): CycleSession[] => {
    // Sessions count from 1 within the cycle, so with a start in week 25 session 2 falls in week
    // 26.
    const week = start_week + session - 1;
    const lesson = wholeClassSlot(config, week)?.lesson;
    const session_no = sessionNoForWeek(config, week);
    // A week without a lesson or a session number adds nothing, since the caller spreads the
    // result.
    if (!lesson || session_no === null) return [];
    const part = cyclePartOf({ session });
    const pack = clubSkinForWeek(config, week, written);
    return [{ kind: wave ? 'BIG' : 'WEEK1', lesson, part, pack, session_no, week, wave }];
  };

  // Without a wave the entry becomes WEEK1; the same week can appear again as BIG when a wave
  // covers it.
  const sessions = cycle_no === 1 && start_week === 1 ? entry(1, null) : [];
  if (!config || !hasWaveWindows(config)) return sessions;
  for (const wave of WAVES) {
    const { from_week, to_week } = waveWindowsOf(config)[wave];
    // The windows count sessions of the cycle, and one that runs past its end is cut there.
    const last = Math.min(to_week, SESSIONS_PER_CYCLE);
    for (let session = from_week; session <= last; session++) {
      sessions.push(...entry(session, wave));
    }
  }
  return sessions;
}

export function lessonMarks(
  sessions: readonly CycleSession[],
  lesson: LessonId,
  pack: ThemePackId,
): LessonMark[] {
  // Lesson ids return in each pack, so L02 of one pack must not take the mark of L02 of another.
  const own = sessions.filter(session => session.lesson === lesson && session.pack === pack);
  // Filtering MARKS and not the sessions gives each kind once and in a fixed order, however many
  // weeks match.
  return MARKS.filter(mark => own.some(({ kind }) => kind === mark.kind));
}

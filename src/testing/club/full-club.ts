/*
 * Generates a whole club and writes it to a store: classes, children, sessions, placements, skill
 * checks, next-step plans and notes. Most traits follow from a child's index by remainders, so
 * that each kind of child turns up at a steady rate; names, ages and attendance come from one
 * seeded generator. Children are made before the rest, which needs their ids, and are stored only
 * once their latest placement has set their level.
 */
import { dateOfDay, dayNumberOf } from '../../base/dates.ts';
import { type RandomSource, seededRandom } from '../../base/seeded-random.ts';
import type { LiveObservation } from '../../rules/assessment/notes/observations.ts';
import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import { newNextStepPlan } from '../../rules/assessment/skill/next-step-plans.ts';
import { suggestNextStep } from '../../rules/assessment/skill/next-step-suggestion.ts';
import type { SkillCheck } from '../../rules/assessment/skill/skill-check.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { PLACEMENT_LEVELS } from '../../rules/model/club-constants.ts';
import { weekNumberOf } from '../../rules/model/club-weeks.ts';
import type { Student } from '../../rules/model/student.ts';
import { TEAM_LOGO_COLORS, TEAM_LOGO_ICONS, type Team } from '../../rules/model/team.ts';
import { GROUP_CODE_OF_TRACK, TRACKS } from '../../rules/model/tracks.ts';
import type { Store } from '../../store/store.ts';
import { aNote } from '../assessment/class-notes.ts';
import { aPlacementRun } from '../assessment/placement-runs.ts';
import { aSkillCheck } from '../assessment/skill-checks.ts';
import { aChild, aClass, aClub, aSession, marks } from './club.ts';

/**
 * The number of names counts in each pick, so adding one changes who the same seed makes. With 24
 * first and 14 last names there are 336 pairs, and a bigger club must repeat some.
 */
const FIRST_NAMES =
  'Adaeze Chidi Ngọzi Emeka Ifeọma Obinna Chiamaka Kelechi Ụzọma Amara Tobenna Nkechi Ebuka Ọlụchi Somto Chinedu Zikọra Munachi Ikenna Adanna Bassey Fatima Yusuf Temi';
const LAST_NAMES = 'Okafor Eze Nwosu Obi Umeh Ani Ibe Okoro Agu Mba Udeh Nnadi Bello Ojo';
/**
 * Twelve names, so a club gets twelve classes at most, even if `classes` asks for more.
 */
const CLASS_NAMES =
  'Sunrise Comets Drummers Bookworms Rivers Kites Turtles Moonlight Sparrows Palmtrees Boats Stars';

export interface ClubSize {
  children: number;
  /** Classes, spread over the four tracks. */
  classes: number;
  /** Saturdays, the last one on or before `today`. */
  sessions: number;
  /** Placements of each child. */
  placements: number;
  /**
   * Given by the caller and not read from the clock, as the records would otherwise differ from
   * day to day.
   */
  today: string;
}

/** Fills a store with a club that has been at work for a while; the same records each time. */
export async function fillClub(store: Store, size: ClubSize): Promise<void> {
  // One generator serves the children first and the sessions after them. Another draw in
  // `childOf`, or one more child, shifts all the attendance that follows.
  const random = seededRandom(7);
  const saturdays = lastSaturdays(size.today, size.sessions);
  const teams = words(CLASS_NAMES).slice(0, size.classes).map(classOf);
  const children = Array.from({ length: size.children }, (_, i) => childOf(i, teams, random));
  const placements = children.map((child, i) => placementsOf(child, i, saturdays, size));
  // A child's level is copied from the last of its placements, so the two agree in the store. A
  // child without placements stays as it was made.
  const placed = children.map((child, i) => afterPlacement(child, placements[i]!.at(-1)));
  await store.teams.putMany(teams);
  await putInParts(placed, part => store.students.putMany(part));
  await store.classSessions.putMany(saturdays.map(date => sessionOn(date, children, random)));
  await putInParts(placements.flat(), part => store.assessments.putMany(part));

  const lastDate = saturdays.at(-1);
  // Checks and notes are dated on the last Saturday, so a club without sessions ends here.
  if (!lastDate) return;
  const checked = children.filter((_, i) => i % 3 === 0);
  // Here `i` counts the checked children and not all of them: child 3 is checked second and has
  // `i` 1.
  const checks = checked.map((child, i) => checkOf(child, i, lastDate));
  await putInParts(checks, part => store.diagnostics.putMany(part));
  // Every fourth check leads to a plan: 30 children give 10 checks, and plans for checks 0, 4 and
  // 8.
  await store.nextStepPlans.putMany(checks.filter((_, i) => i % 4 === 0).map(planOf));
  const noted = children.filter((_, i) => i % 25 === 7);
  await store.liveObservations.putMany(noted.flatMap(child => notesOn(child, lastDate)));
}

const words = (text: string): string[] => text.split(' ');
/**
 * Weeks count from the start date of the default `aClub`, so a store whose club starts on another
 * day wouldn't match them.
 */
const weekOf = (date: string): number => weekNumberOf(date, aClub().start_date);

/** One transaction for all would hold every encrypted record in memory at once. */
async function putInParts<T>(records: T[], put: (part: T[]) => Promise<unknown>): Promise<void> {
  // The parts go one after another: 1200 records make puts of 500, 500 and 200. An empty list
  // makes none.
  for (let i = 0; i < records.length; i += 500) await put(records.slice(i, i + 500));
}

function lastSaturdays(today: string, count: number): string[] {
  const day = dayNumberOf(today);
  // Day 2 was a Saturday.
  const last = day - ((day - 2) % 7);
  // Oldest first, which the callers rely on when they take the last one as the latest: three
  // Saturdays up to 17 January are the 3rd, the 10th and the 17th.
  return Array.from({ length: count }, (_, i) => dateOfDay(last - 7 * (count - 1 - i)));
}

/**
 * Tracks, icons and colours each start again when their list runs out, so with four tracks the
 * fifth class is on the same track as the first.
 */
function classOf(name: string, i: number): Team {
  return aClass({
    team_id: `class-${i + 1}`,
    name,
    level: TRACKS[i % TRACKS.length]!,
    logo: {
      icon: TEAM_LOGO_ICONS[i % TEAM_LOGO_ICONS.length]!,
      color: TEAM_LOGO_COLORS[i % TEAM_LOGO_COLORS.length]!,
    },
  });
}

function childOf(i: number, teams: readonly Team[], random: RandomSource): Student {
  const number = String(i + 1).padStart(3, '0');
  const pick = (names: string[]) => names[Math.floor(random() * names.length)]!;
  // Children 13, 33, 53 and so on have no class; `placementsOf` leaves out the same ones, so they
  // are both unplaced and unassessed. If there are no classes at all, the index is 0 and finds
  // nothing.
  const team = i % 20 === 13 ? undefined : teams[i % Math.max(1, teams.length)];
  const isAway = i % 17 === 16;
  return aChild({
    student_id: `child-${number}`,
    learner_code: `ZLM-${number}`,
    display_name: `${pick(words(FIRST_NAMES))} ${pick(words(LAST_NAMES))}`,
    age_years: 5 + Math.floor(random() * 8),
    active: !isAway,
    enrollment_status: isAway ? (i % 2 ? 'PAUSED' : 'ALUMNI') : 'ACTIVE',
    is_table_captain: i % 30 === 4,
    ...(team && {
      team_id: team.team_id,
      current_group: GROUP_CODE_OF_TRACK[team.level],
      group_assigned_at: '2026-01-10T10:00:00.000Z',
    }),
  });
}

/**
 * Each child is there with a chance of 85 in 100, and of those present about 60 in 100 practised
 * at home. An absent child takes no second draw, so the attendance also decides how many numbers
 * are used up.
 */
function sessionOn(date: string, children: readonly Student[], random: RandomSource): ClassSession {
  const statuses = children.map(child => [child.student_id, random() < 0.85 ? 'P' : 'A'] as const);
  const records = marks(Object.fromEntries(statuses));
  return aSession({
    class_session_id: `session-${date}`,
    session_date: date,
    week_number: weekOf(date),
    attendance_records: records.map(record =>
      record.status === 'P' && random() < 0.6 ? { ...record, home_practised: true } : record,
    ),
  });
}

/**
 * Made once and shared by all children, so `placementsOf` has to copy a run, and the result inside
 * it, before it changes anything.
 */
const RUNS = PLACEMENT_LEVELS.map(level => aPlacementRun(level));

/** Spread over the year, each as good as or better than the one before; some end ready to move up. */
function placementsOf(
  child: Student,
  i: number,
  saturdays: readonly string[],
  { placements }: ClubSize,
): Assessment[] {
  if (i % 20 === 13) return [];
  return Array.from({ length: placements }, (_, n) => {
    // The middle of each of `placements` equal stretches: with 40 Saturdays and 2 placements,
    // these are indexes 10 and 30. A placement needs a Saturday for its date, so `sessions` can't
    // be 0 unless `placements` is.
    const at = Math.floor(((n + 0.5) * saturdays.length) / placements);
    const assessed_on = saturdays[at]!;
    // Children 1, 10, 19 and so on are ready, and only in their last placement.
    const isReady = i % 9 === 1 && n === placements - 1;
    // The level goes up by one with every second placement and stops at 4: child 2 starts at 2,
    // has 3 from its third and 4 from its fifth. A ready child jumps to 4, which can't be lower
    // than what it had before.
    const run = RUNS[isReady ? 4 : Math.min(4, (i % 4) + Math.floor(n / 2))]!;
    return {
      ...run,
      computed_result: { ...run.computed_result!, promotion_eligible: isReady },
      assessment_id: `placement-${child.student_id}-${n}`,
      student_id: child.student_id,
      assessed_on,
      week_number: weekOf(assessed_on),
      entered_at: `${assessed_on}T10:00:00.000Z`,
      completed_at: `${assessed_on}T10:05:00.000Z`,
    };
  });
}

function afterPlacement(child: Student, latest: Assessment | undefined): Student {
  if (!latest) return child;
  const { assigned_level } = latest.computed_result!;
  return { ...child, current_level: assigned_level, last_assessed_at: latest.completed_at };
}

/**
 * Odd checks have mistakes in sounds and every fifth has them in blending, so all mixes occur:
 * check 0 has blending only, 1 sounds only, 2 neither and 5 both.
 */
function checkOf(child: Student, i: number, assessed_on: string): SkillCheck {
  return aSkillCheck({
    id: `check-${child.student_id}`,
    student_id: child.student_id,
    assessed_on,
    week_number: weekOf(assessed_on),
    parts: {
      subtest2_sounds: { wrong: i % 2 ? [3, 4, 5, 9, 11] : [] },
      subtest3_blend: { wrong: i % 5 === 0 ? [4, 5, 6, 7, 8, 9] : [] },
    },
  });
}

function planOf(check: SkillCheck) {
  // The suggestion is made for the same name and track whichever child was checked.
  const suggestion = suggestNextStep(check, { first_name: 'Ada', track: 'B1' });
  return newNextStepPlan(check, suggestion, {
    id: `plan-${check.id}`,
    created_at: `${check.assessed_on}T11:00:00.000Z`,
  });
}

/**
 * The two notes differ only in their id, so the same tag comes up twice for the child. The session
 * id is put together just as in `sessionOn`, which ties the notes to a stored session.
 */
function notesOn(child: Student, date: string): LiveObservation[] {
  return ['a', 'b'].map(letter =>
    aNote(
      { id: `note-${child.student_id}-${letter}` },
      { student_ids: [child.student_id], tags: ['th_to_t_d'] },
      {
        session_id: `session-${date}`,
        week_number: weekOf(date),
        now: `${date}T10:00:00.000Z`,
      },
    ),
  );
}

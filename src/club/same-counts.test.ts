/*
 * Checks that the parts of the program which count attendance and levels reach the same numbers
 * for one term. A seeded generator makes up the term and writes down the marks twice: once as
 * plain truth per day, once spread over sessions as devices would store them. The test then
 * compares the bars, reviews, registers, files, charts and reports with that truth. Since the
 * terms depend only on the seed, a failing seed can be run again with the same data.
 */
import { expect, test } from 'vitest';
import { type RandomSource, seededRandom } from '../base/seeded-random.ts';
import { deriveStudentFields } from '../rules/assessment/placement/student-after-run.ts';
import { attendanceBars } from '../rules/club/figures/attendance-figures.ts';
import { missedInARow, sessionMarks } from '../rules/club/figures/classes-overview.ts';
import { levelsStartNow } from '../rules/club/figures/club-figures.ts';
import { splitSessions } from '../rules/club/overview/session-split.ts';
import { groupSessionsByWeek, recomputeAbsenceStreaks } from '../rules/club/sessions/attendance.ts';
import { weekRegister } from '../rules/club/sessions/week-register.ts';
import type { AttendanceStatus } from '../rules/model/attendance-weeks.ts';
import type { ClassSession } from '../rules/model/class-session.ts';
import { PLACEMENT_LEVELS } from '../rules/model/club-constants.ts';
import { withEnrollment } from '../rules/model/enrollment.ts';
import type { Student } from '../rules/model/student.ts';
import { buildChildRecords, presentAbsentCounts } from '../rules/records/child-records-file.ts';
import { attendanceRows } from '../rules/records/csv/attendance-file.ts';
import { studentRows } from '../rules/records/csv/students-file.ts';
import { ALL_DATES } from '../rules/records/date-range.ts';
import { buildGrowthChart } from '../rules/records/growth/growth-chart.ts';
import { recordFacts } from '../rules/records/record-facts.ts';
import { weekCounts } from '../rules/records/report/week-counts.ts';
import { aPlacement } from '../testing/assessment/assessments.ts';
import { aChild, aClass, aClub } from '../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../testing/club/club-weeks.ts';
import { pickFrom } from '../testing/sync/random-edits.ts';
import { sessionReview } from './review/reviewed-session.ts';

const WEEKS = 12;
/**
 * Today is the last Saturday of the term itself, so the session of week 12 lies within the range
 * that is counted.
 */
const TODAY = saturdayOf(WEEKS);
const CLUB = aClub();

interface Child {
  id: string;
  joined: number;
  /** Away from the first week on, back in the second. */
  pause: [number, number] | null;
}

type Marks = Record<string, AttendanceStatus>;

/** A term with late joiners, pauses, Saturdays that fell out, and days for which two devices made a session. */
function aTerm(random: RandomSource) {
  // Gives a whole number from 1 to max, both included, as the random value stays below 1: with max
  // 5, 0.99 gives 1 + 4 = 5.
  const upTo = (max: number) => 1 + Math.floor(random() * max);
  const children = ['ada', 'eze', 'ife', 'obi', 'uzo'].map((id): Child => {
    const joined = random() < 0.7 ? 1 : upTo(5);
    const from = joined + upTo(3);
    // The pause starts one to three weeks after joining. Joined in week 1 with draws of 2 and 4
    // gives [3, 7], away in weeks 3 to 6. The end may lie beyond week 12, and then the child is
    // still away today.
    return { id, joined, pause: random() < 0.3 ? [from, from + upTo(9)] : null };
  });
  /** What is true: who came on each day, and who was away. */
  const days = new Map<string, Marks>();
  const sessions: ClassSession[] = [];
  for (let week = 1; week <= WEEKS; week++) {
    if (random() < 0.15) {
      // The family sent word, and then there was no club.
      const word: Marks = { [pickFrom(children, random)!.id]: 'A' };
      days.set(saturdayOf(week), word);
      // This day has an absence and nobody present, so it must count towards absences without
      // appearing as a day on which the club was held.
      sessions.push(sessionOfWeek(week, word, { ended_at: `${saturdayOf(week)}T12:00:00.000Z` }));
      continue;
    }
    const day: Marks = {};
    // With two devices one may end up without any marks; its session is stored all the same.
    const devices: Marks[] = random() < 0.3 ? [{}, {}] : [{}];
    for (const { id, joined, pause } of children) {
      const isOut = week < joined || (pause && pause[0] <= week && week < pause[1]);
      // Besides children who are out, about one in ten is left unmarked. No mark is neither
      // present nor absent, and the counts must keep it apart from both.
      if (isOut || random() < 0.1) continue;
      const status = random() < 0.75 ? 'P' : 'A';
      // The mark goes to one device only, so adding up the day's sessions can't count a child
      // twice. The truth for the day gets the same mark whichever device was picked.
      pickFrom(devices, random)![id] = status;
      day[id] = status;
    }
    days.set(saturdayOf(week), day);
    devices.forEach((ofDevice, i) => {
      const end = { ended_at: `${saturdayOf(week)}T12:00:00.000Z` };
      // The index keeps the ids of two sessions in the same week apart.
      sessions.push(sessionOfWeek(week, ofDevice, { class_session_id: `w${week} ${i}`, ...end }));
    });
  }
  const assessments = Array.from({ length: 12 }, (_, i) => {
    const week = upTo(WEEKS);
    const assessed_on = saturdayOf(week);
    return aPlacement({
      ...{ assessment_id: `result-${i}`, student_id: pickFrom(children, random)!.id },
      ...{ assessed_on, week_number: week, class_session_id: null },
      status: random() < 0.9 ? 'COMPLETED' : 'ABANDONED',
      result: { assigned_level: pickFrom(PLACEMENT_LEVELS, random)! },
    });
  });
  const listed = children.map(({ id, joined, pause }): Student => {
    const created_at = `${saturdayOf(joined)}T08:00:00.000Z`;
    const team_id = random() < 0.7 ? 'class-1' : null;
    const child = aChild({ student_id: id, learner_code: id, created_at, team_id });
    // The fields are derived from the same results that the reports get later, so a child's level
    // and the history can't contradict each other at the start.
    const known = { ...child, ...deriveStudentFields(child, assessments).derived };
    if (!pause) return known;
    const paused = withEnrollment(known, 'PAUSED');
    // A pause is entered first and ended only if its second week has come: [3, 7] leaves the child
    // active, [10, 15] leaves it paused.
    return pause[1] <= WEEKS ? withEnrollment(paused, 'ACTIVE') : paused;
  });
  // Streaks need all sessions and so come last. A child missing from the answer is kept as listed,
  // so none drops out of the term.
  const counted = recomputeAbsenceStreaks(listed, sessions);
  const students = listed.map(
    child => counted.find(({ student_id }) => student_id === child.student_id) ?? child,
  );
  return { days, sessions, students, assessments };
}

test.each(Array.from({ length: 40 }, (_, i) => i + 1))(
  'dashboard, classes, review, record, report and files count a term alike, seed %i',
  seed => {
    const { days, sessions, students, assessments } = aTerm(seededRandom(seed));
    // A day counts as held once a single child was present, which leaves out the Saturdays with
    // only a family's word.
    const held = [...days].filter(([, day]) => Object.values(day).includes('P'));
    const active = students.filter(child => child.active);
    const others = { teams: [aClass()], diagnostics: [], plans: [], observations: [] };
    const { done } = splitSessions(sessions, TODAY, CLUB.start_date);

    const bars = attendanceBars(sessions, students, TODAY, WEEKS).filter(({ next }) => !next);
    expect(bars.map(bar => bar.session_date)).toEqual(held.map(([date]) => date));
    held.forEach(([date, day], i) => {
      // Only children active today are counted, even for past days: one who came in week 2 and is
      // paused now is missing from that week's bar too.
      const here = active.filter(({ student_id }) => day[student_id] === 'P').length;
      const { present, roll } = bars[i]!;
      expect(present).toBe(here);
      const ofDay = sessions.filter(({ session_date }) => session_date === date);
      const records = { ...others, sessions, students, assessments };
      for (const counts of [
        ofDay.map(session => sessionReview(records, session).totals),
        done
          .filter(session => ofDay.includes(session))
          .map(session => sessionMarks(session, active, sessions)),
      ]) {
        // Of two sessions for one day, each shows those whom its own device has marked.
        expect(counts.reduce((sum, count) => sum + count.here, 0)).toBe(here);
        // The roll can be compared only when the day has one session, as two devices would each
        // have just a part of it.
        if (counts.length === 1) expect(counts[0]!.of).toBe(roll);
      }
    });

    for (const { week, sessions: ofWeek } of groupSessionsByWeek(sessions)) {
      // The register joins the sessions of a week, so it is held against the whole day's marks,
      // with absences compared as well as attendance.
      const day = days.get(saturdayOf(week)) ?? {};
      const marked = (status: AttendanceStatus) =>
        active.filter(({ student_id }) => day[student_id] === status).length;
      const { present, absent } = weekRegister(ofWeek, students).counts;
      expect([present, absent]).toEqual([marked('P'), marked('A')]);
    }

    const byId = new Map(students.map(child => [child.student_id, child]));
    const rows = attendanceRows(sessions, byId, ALL_DATES);
    const profiles = studentRows(students, assessments, sessions).map(({ child }) => child);
    for (const student of students) {
      const { student_id } = student;
      // Days without a mark for this child are dropped, and the rest stay in week order, which the
      // streak below relies on.
      const own = [...days.values()].flatMap(day => day[student_id] ?? []);
      const came = own.filter(status => status === 'P').length;
      const chart = buildGrowthChart({ ...others, student, sessions, assessments, today: TODAY });
      const { attendance } = buildChildRecords(student, { class_sessions: sessions }, '');
      // Comparing by identity works because the map above holds these very student objects; copies
      // in it would leave the list empty.
      const inFile = rows.filter(({ child }) => child === student).map(({ record }) => record);
      expect({
        record: recordFacts(student, sessions).sessions_attended,
        chart: chart.sessions.filter(({ status }) => status === 'P').length,
        family: presentAbsentCounts(attendance),
        file: presentAbsentCounts(inFile),
      }).toEqual({
        record: came,
        chart: came,
        family: { present: came, absent: own.length - came },
        file: { present: came, absent: own.length - came },
      });
      // Counts the marks after the last "P". For P, A, A it is 3 - 1 - 0 = 2. Without any "P" the
      // index is -1, so A, A gives 2 - 1 + 1 = 2, and no marks at all give 0.
      const missed = own.length - 1 - own.lastIndexOf('P');
      const profile = profiles.find(child => child.student_id === student_id)!;
      expect([profile.consecutive_absences, missedInARow(student_id, done)]).toEqual([
        missed,
        missed,
      ]);
    }

    // The report gets completed results only, while the club figures further down are given the
    // abandoned ones too and must still reach the same levels.
    const history = assessments.filter(({ status }) => status === 'COMPLETED');
    const range = { start_date: CLUB.start_date, from: CLUB.start_date, to: TODAY };
    const results = { history, assessments: history, answers: [] };
    const records = { ...range, ...results, students, sessions, every_session: sessions };
    const levels = active.map(child => child.current_level).sort();
    // The last week of the report must match the children's present levels. Both sides are sorted
    // because only how often a level occurs matters, not whose it is.
    expect([...weekCounts(records).at(-1)!.levels].sort()).toEqual(levels);
    const { now } = levelsStartNow({ ...CLUB, students, placements: assessments, week: WEEKS });
    expect(PLACEMENT_LEVELS.map(level => now[level])).toEqual(
      PLACEMENT_LEVELS.map(level => levels.filter(held => held === level).length),
    );
  },
);

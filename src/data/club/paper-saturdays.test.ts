import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { dateOfDay, dayNumberOf, localDate } from '../../base/dates.ts';
import { lessonOfClassOnDay } from '../../rules/club/classes/session-lessons.ts';
import { classOfTeam, isGroupBlock } from '../../rules/course/plan/lessons/block-lessons.ts';
import { planFromPreset } from '../../rules/course/plan/plan-from-preset.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { aChild, aClass, aClub, marks } from '../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { deleteSession } from './delete-session.ts';
import { followTaughtDays, updatePlan } from './run-writes.ts';
import { saveAttendance } from './save-attendance.ts';
import { createSession, finishSession } from './sessions.ts';

const ADA = aChild({ student_id: 'ada', team_id: 'class-1' });

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'] });
});
afterEach(() => {
  vi.useRealTimers();
});

function withoutGroups(session: ClassSession): ClassSession {
  const { blocks, ...plan } = session.club_plan!;
  const hidden = blocks.map(block => ({ ...block, enabled: !isGroupBlock(block) }));
  return { ...session, club_plan: { ...plan, blocks: hidden } };
}

/** What becomes of each Saturday, and the lesson that the class is given on its morning. */
test.each([
  ['only checked in, with holidays', 'came came came - - - - came came', 'L01 L02 L03 L04 L05'],
  ['checked in after the first was ended', 'ended came came came came', 'L01 L02 L03 L04 L05'],
  ['ended in between', 'came ended came ended came', 'L01 L02 L03 L04 L05'],
  ['marked on Monday', 'ended monday monday came', 'L01 L02 L03 L04'],
  ['never marked', 'ended came open open came', 'L01 L02 L03 L03 L03'],
  ['marked, and then everybody absent', 'ended came absent came', 'L01 L02 L03 L03'],
  ['marked, and without time for groups', 'ended came hidden came', 'L01 L02 L03 L03'],
  ['marked, and then deleted', 'ended came deleted came', 'L01 L02 L03 L03'],
])('Saturdays that were %s: the class moves on by each that was held', async (_, days, lessons) => {
  const { store, setNow } = await memoryStore();
  const at = (date: string, hour: string) => {
    vi.setSystemTime(`${date}T${hour}:00`);
    setNow(`${date}T${hour}:00.000Z`);
  };
  const mark = async (id: string, status: 'P' | 'A', day: string) => {
    const sessions = await store.classSessions.list();
    const known = { sessions, students: [ADA], teams: [aClass()] };
    await saveAttendance(id, marks({ ada: status }, day), known, store);
  };
  await store.cohorts.put(aClub());
  await store.teams.put(aClass(), { keepStamp: true });
  await store.students.put(ADA);

  const given: (string | undefined)[] = [];
  for (const [i, what] of days.split(' ').entries()) {
    if (what === '-') continue;
    const date = saturdayOf(i + 1);
    const monday = dateOfDay(dayNumberOf(date) + 2);
    at(date, '08:00');
    await followTaughtDays('club-1', {}, store);
    const { session } = await createSession(aClub(), localDate(), {}, store);
    const { class_session_id: id } = session;
    const facts = { config: aClub().config, sessions: await store.classSessions.list() };
    given.push(lessonOfClassOnDay(facts, classOfTeam(aClass()), session)?.lesson);

    at(what === 'monday' ? monday : date, '10:00');
    if (what !== 'open') await mark(id, 'P', date);
    if (what === 'ended') await finishSession(session, 'teacher-1', store);
    at(monday, '12:00');
    await followTaughtDays('club-1', {}, store);
    if (what === 'absent') await mark(id, 'A', monday);
    if (what === 'hidden') await updatePlan(id, withoutGroups, true, store);
    if (what === 'deleted') await deleteSession(session, store);
  }
  expect(given.join(' ')).toBe(lessons);
});

test('a day that is still going on gets no plan, nor does one before a planned day', async () => {
  const { store } = await memoryStore();
  await store.cohorts.put(aClub());
  await store.teams.put(aClass(), { keepStamp: true });
  const club_plan = planFromPreset('club_standard_120', null);
  const held = [2, 3, 4, 5].map(week => sessionOfWeek(week, { ada: 'P' }));
  const sessions = held.map(day => (day.week_number === 3 ? { ...day, club_plan } : day));
  await store.classSessions.putMany(sessions);
  const before = await store.classSessions.list();
  vi.setSystemTime(`${saturdayOf(5)}T10:00:00`);
  await followTaughtDays('club-1', {}, store);
  const stored = await store.classSessions.list();
  // A copy of the records from that Saturday is still whole.
  expect(stored.map(day => day.updated_at)).toEqual(before.map(day => day.updated_at));
  expect(stored.filter(day => day.club_plan).map(day => day.week_number)).toEqual([3, 4]);
});

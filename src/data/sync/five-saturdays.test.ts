/*
 * Plays five weeks of a club on a laptop and two phones, with seeded chance deciding who plans,
 * syncs, teaches or deletes, and checks that the class gets its lessons in unbroken order. On
 * weekdays plans are stored, devices meet or a Wednesday session is added; then the Saturday is
 * held or falls out. One shared clock runs through it all: on(device) moves it forward and sets it
 * for the store it returns, so it is called right before that store's work. The numbers gathered
 * in `taught` are compared at the end.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { dateOfDay, dayNumberOf, localDate } from '../../base/dates.ts';
import { seededRandom } from '../../base/seeded-random.ts';
import { planClasses } from '../../rules/club/classes/band-rows.ts';
import {
  lessonOfClassOnDay,
  withComingLessons,
  withSessionLessons,
} from '../../rules/club/classes/session-lessons.ts';
import { classOfTeam } from '../../rules/course/plan/lessons/block-lessons.ts';
import { planFromPreset } from '../../rules/course/plan/plan-from-preset.ts';
import { startPlanRunAtSegment } from '../../rules/course/run/plan-run.ts';
import { lessonNumber } from '../../rules/model/lesson-ids.ts';
import type { BundleKind } from '../../rules/sync/bundle/sync-bundle.ts';
import type { Store } from '../../store/store.ts';
import { aChild, aClass, aClub, marks } from '../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { pickFrom } from '../../testing/sync/random-edits.ts';
import { merge } from '../../testing/sync/stored-club.ts';
import { deleteSession } from '../club/delete-session.ts';
import { updatePlan, updateRun } from '../club/run-writes.ts';
import { saveAttendance } from '../club/save-attendance.ts';
import { createSession, finishSession } from '../club/sessions.ts';
import { settlePlans } from '../club/taught-lessons.ts';
import { buildBundle } from './bundles.ts';

const WEEKS = [2, 3, 4, 5, 6];
const PRESET = planFromPreset('club_standard_120', null);
const ADA = aChild({ student_id: 'ada' });
const MINUTE = 60_000;
const DAY = 1440 * MINUTE;

beforeEach(() => {
  // Only Date is faked. Real timers go on, so code that waits for one does not hang.
  vi.useFakeTimers({ toFake: ['Date'] });
});
afterEach(() => {
  vi.useRealTimers();
});

/**
 * All devices plan weeks ahead, some Saturdays fall out, some clubs meet on a Wednesday, too. A phone that ends
 * or deletes a session meets the laptop before the next one. A seed that fails is added here.
 */
test.each([
  [2, 0],
  [9, 0],
  [32, 0],
  [33, 0],
  [9153, 0],
  [30, 1],
  [36, 1],
  [2, 3],
  [15, 3],
])(
  'no class misses or repeats a lesson in five Saturdays, seed %i, with the laptop %i days ahead',
  async (seed, daysAhead) => {
    // Every choice below draws from this one sequence. One draw more or less, or in another order,
    // turns the listed seeds into other histories, and they no longer replay the cases they were
    // kept for.
    const random = seededRandom(seed);
    const devices = await Promise.all([aDevice(), aDevice(), aDevice()]);
    const [laptop, ...phones] = devices as [Device, ...Device[]];
    let time = Date.parse('2026-01-12T08:00:00.000Z');
    const on = (device: Device) => {
      // A minute passes at each call, so two writes in a row never share a time. With 3 days
      // ahead, a laptop used at 10:01 on the 12th believes it is 10:01 on the 15th, while the
      // phones stay on the 12th.
      time += MINUTE;
      const clock = device === laptop ? time + daysAhead * DAY : time;
      vi.setSystemTime(clock);
      device.setNow(new Date(clock).toISOString());
      return device.store;
    };
    const send = async (kind: BundleKind, from: Device, to: Device) => {
      const bundle = await buildBundle(aClub(), kind, null, on(from));
      await merge(on(to), bundle, undefined, to === laptop);
      await settlePlans('club-1', to.store);
    };
    const sync = async (phone: Device) => {
      await send('RESULTS_SUMMARY', phone, laptop);
      await send('ROSTER', laptop, phone);
    };
    const taught: number[] = [];
    const hold = async (id: string) => {
      const [isShown, ender] = [random() < 0.7, pickFrom(devices, random)!];
      // A phone that is to end a session the laptop didn't show meets the laptop first.
      if (!isShown && ender !== laptop) await sync(ender);
      const store = on(laptop);
      const known = { sessions: await store.classSessions.list(), students: [ADA] };
      await saveAttendance(id, marks({ ada: 'P' }), known, store);
      const timeline_run = startPlanRunAtSegment(PRESET, null, store.nowIso(), null);
      if (isShown) await updateRun(id, session => ({ ...session, timeline_run }), store);
      const sessions = await store.classSessions.list();
      const facts = { config: aClub().config, sessions };
      const session = sessions.find(({ class_session_id }) => class_session_id === id)!;
      // Worked out before the session is finished, from the laptop's sessions with the attendance
      // and any run just stored.
      const lesson = lessonOfClassOnDay(facts, classOfTeam(aClass()), session);
      taught.push(lessonNumber(lesson!.lesson));
      await finishSession(session, 'teacher-1', on(ender));
      if (ender !== laptop) await sync(ender);
    };
    const fallOut = async (id: string) => {
      const picked = pickFrom(devices, random)!;
      // A phone may not have heard of the session yet, for example of a new Wednesday one. Then
      // the laptop deletes it.
      const device = (await picked.store.classSessions.get(id)) ? picked : laptop;
      await deleteSession({ class_session_id: id, cohort_id: 'club-1' }, on(device));
      if (device !== laptop) await sync(device);
    };

    await on(laptop).classSessions.putMany(WEEKS.map(week => sessionOfWeek(week)));
    for (const phone of phones) await send('ROSTER', laptop, phone);
    for (const week of WEEKS) {
      const saturday = dayNumberOf(saturdayOf(week));
      const wednesday = dateOfDay(saturday - 3);
      // Monday to Friday: the Saturday itself is left to the end of the loop.
      for (let day = saturday - 5; day < saturday; day += 1) {
        time = Date.parse(`${dateOfDay(day)}T10:00:00.000Z`);
        const [deed, device] = [random(), pickFrom(devices, random)!];
        const held = await laptop.store.classSessions.list();
        const extra = held.find(({ session_date }) => session_date === wednesday);
        if (deed < 0.6) {
          // One of the sessions from this week to three weeks on. In week 5 that is w5 to w8, of
          // which w7 and w8 don't exist; planAhead then does nothing.
          const ahead = `w${week + Math.floor(random() * 4)}`;
          await planAhead(ahead, device === laptop, on(device));
        } else if (deed < 0.8) {
          await sync(pickFrom(phones, random)!);
        } else if (!extra && dateOfDay(day) < wednesday) {
          await createSession(aClub(), wednesday, {}, on(laptop));
        }
        // `extra` was read before today's deed, and a Wednesday session is made on Monday or
        // Tuesday only, so it is always found again on its day.
        if (extra && dateOfDay(day) === wednesday) {
          await (random() < 0.5 ? hold : fallOut)(extra.class_session_id);
        }
      }
      time = Date.parse(`${saturdayOf(week)}T10:00:00.000Z`);
      await (random() < 0.8 ? hold : fallOut)(`w${week}`);
    }
    // Counted from the first lesson taught: a start at 4 with three classes held must give 4, 5,
    // 6. A class that fell out adds no number, so its lesson has to move to the next one held.
    expect(taught).toEqual(taught.map((_, i) => taught[0]! + i));
  },
);

type Device = Awaited<ReturnType<typeof aDevice>>;

/**
 * Club, class and child are the same on all devices from the start. Sessions are put on the laptop
 * alone and reach the phones by sync.
 */
async function aDevice() {
  const device = await memoryStore();
  await device.store.cohorts.put(aClub(), { keepStamp: true });
  await device.store.teams.put(aClass(), { keepStamp: true });
  await device.store.students.put(ADA, { keepStamp: true });
  return device;
}

/** Stores what the Schedule Builder shows on that device. */
async function planAhead(id: string, isLaptop: boolean, store: Store): Promise<void> {
  const sessions = await store.classSessions.list();
  const session = sessions.find(({ class_session_id }) => class_session_id === id);
  if (!session || session.ended_at) return;
  const classes = planClasses([aClass()]);
  // localDate reads the faked clock that the caller's on(device) has just set, so a laptop that
  // runs ahead plans from its own, later day.
  const facts = withComingLessons({ config: aClub().config, sessions }, classes, localDate());
  const shown = withSessionLessons(session.club_plan ?? PRESET, facts, classes, session);
  const club_plan = { ...shown, schedule_name: `Plan of ${store.nowIso()}` };
  await updatePlan(id, stored => ({ ...stored, club_plan }), isLaptop, store);
}

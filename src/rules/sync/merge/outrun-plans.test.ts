/*
 * Checks what outrunPlans tells each of two devices that hold different versions of one session. A
 * plan change can lose to a run that started without it, be replaced by a later plan made without
 * knowing it, or simply arrive as a newer plan. Most cases are tried from both sides, since the
 * wording depends on who is merging. Later tests build their sessions with stampPlan and
 * stampDetails, as the stamps tell which version knew of which.
 */
import { expect, test } from 'vitest';
import { aSession } from '../../../testing/club/club.ts';
import { aPlan } from '../../../testing/course/plans.ts';
import { aBundle, aState, at } from '../../../testing/sync/states.ts';
import { stampDetails, stampPlan } from '../../club/sessions/session-changes.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { mergeSession } from './merge-session.ts';
import { outrunPlans } from './outrun-plans.ts';

/**
 * The run starts at 10:00 and the plan is stamped 10:40, so a change at 10:20 falls after the
 * start and one at 09:50 before it.
 */
const running = aSession({
  club_plan: aPlan([]),
  timeline_run: { template: 'CLUB_120', started_at: at('10:00'), events: [] },
  plan_at: at('10:40'),
});
/**
 * Sets plan_at by hand and leaves no other trace of the edit, so in the tests that use it this
 * time alone says when the plan changed.
 */
const changedAt = (time: string, fields: Partial<ClassSession> = {}) =>
  aSession({ club_plan: aPlan([], { schedule_name: 'Market day' }), plan_at: at(time), ...fields });

const on = (device_id: string, time: string) => ({ now: at(time), device_id });

/**
 * The first session is what the merging device holds, the second is what the bundle brings.
 * Swapping them shows the same merge from the other device.
 */
const texts = (here: ClassSession, there: ClassSession, isFollowing = false) =>
  outrunPlans({
    local: aState({ class_sessions: [here] }),
    bundle: aBundle({ class_sessions: [there] }),
    isFollowing,
  });

test.each([
  ['runs', running],
  ['is over', { ...running, ended_at: at('12:00') }],
])('a plan that a phone changed while the session %s is told of on both devices', (_, laptops) => {
  const changed = changedAt('10:20');
  // The device that made the losing change is the one merging, so the text speaks of its own
  // change; with the sides swapped it becomes the other device's.
  expect(texts(changed, laptops)).toEqual([
    'This device’s change to the plan of Sat 17 Jan 2026 is not kept: the session started without it.',
  ]);
  expect(texts(laptops, changed)).toEqual([
    'The other device’s change to the plan of Sat 17 Jan 2026 is not taken over: the session started without it.',
  ]);
});

// Three ways out of the notice: a change at 09:50 came before the start at 10:00, an equal plan
// loses nothing, and a cleared_run equal to the run's started_at means that this run no longer
// stands in the way.
test.each([
  ['is only older than the run', changedAt('09:50'), running],
  ['says the same', changedAt('10:20', { club_plan: aPlan([]) }), running],
  ['wins, as the run was cleared', changedAt('10:20', { cleared_run: at('10:00') }), running],
])('nothing is said of a plan that %s', (_, changed, laptops) => {
  expect([...texts(changed, laptops), ...texts(laptops, changed)]).toEqual([]);
});

test('so is a change from before the start that comes after it, unless the laptop knew it or made a later one', () => {
  const listed = aSession({ club_plan: aPlan([]) });
  // Stamps the plan first and then the details, both against the same earlier session, so that the
  // edit carries the marks of a change made on the phone at that time.
  const edited = (schedule_name: string, time: string) => {
    const changed = { ...listed, club_plan: aPlan([], { schedule_name }) };
    return stampDetails(listed, stampPlan(listed, changed, on('phone', time)), at(time));
  };
  const started = (session: ClassSession) =>
    stampDetails(session, { ...session, timeline_run: running.timeline_run! }, at('10:00'));
  // The phone's change is from 09:50, but the run that begins at 10:00 was started from the listed
  // plan, so the laptop had not heard of it.
  const phones = edited('Market day', '09:50');
  expect(texts(phones, started(listed))).toEqual([expect.stringContaining('is not kept')]);
  expect(texts(started(listed), phones)).toEqual([expect.stringContaining('is not taken over')]);
  const merged = mergeSession(phones, started(listed));
  // Silent in turn: the phone has merged already, the run was started from the phone's own plan, a
  // later change of 09:55 was in the run, and the device held no change of its own.
  for (const [here, there] of [
    [merged, started(listed)],
    [phones, started(phones)],
    [phones, started(edited('Rainy day', '09:55'))],
    [listed, started(phones)],
  ] as const) {
    expect([...texts(here, there), ...texts(there, here)]).toEqual([]);
  }
});

test("so is a change on a phone that looks ahead in the laptop's run, but no page that it turns", () => {
  const planned = aSession({ club_plan: aPlan([]) });
  const { timeline_run } = running;
  const laptops = stampDetails(planned, { ...planned, timeline_run: timeline_run! }, at('10:00'));
  // Both kinds of change start from the running session at 10:20. The last argument of the two
  // stamp functions tells the laptop's edit from one on a phone.
  const changed = (schedule_name: string, isLaptop: boolean) => {
    const after = { ...laptops, club_plan: aPlan([], { schedule_name }) };
    const stamped = stampPlan(laptops, after, on('phone', '10:20'), isLaptop);
    return stampDetails(laptops, stamped, at('10:20'), isLaptop);
  };
  const phones = changed('Market day', false);
  expect(texts(phones, laptops)).toEqual([expect.stringContaining('is not kept')]);
  expect(texts(laptops, phones)).toEqual([expect.stringContaining('is not taken over')]);

  // Replaces the run and leaves the plan as it was, so there is no change to a plan that could be
  // lost, even against the laptop's new one.
  const turned = { ...laptops, timeline_run: { ...laptops.timeline_run!, events: [] } };
  const ahead = stampDetails(laptops, turned, at('10:30'), false);
  for (const [here, there] of [
    [ahead, changed('Rainy day', true)],
    [mergeSession(phones, laptops), laptops],
  ] as const) {
    expect([...texts(here, there), ...texts(there, here)]).toEqual([]);
  }
});

test('so is a change on a phone that ran the session itself while the laptop could not be reached', () => {
  const planned = aSession({ club_plan: aPlan([]) });
  const started = (time: string, isLaptop: boolean) => {
    const timeline_run = { ...running.timeline_run!, started_at: at(time) };
    return stampDetails(planned, { ...planned, timeline_run }, at(time), isLaptop);
  };
  // Each device starts its own run from the same plan, the laptop at 10:00 and the phone at 10:10,
  // without either knowing of the other's.
  const [laptops, phones] = [started('10:00', true), started('10:10', false)];
  const after = { ...phones, club_plan: aPlan([], { schedule_name: 'Market day' }) };
  const changed = stampDetails(
    phones,
    stampPlan(phones, after, on('phone', '10:20'), false),
    at('10:20'),
    false,
  );
  // The laptop's plan stays although the phone's change of 10:20 is later than both starts, which
  // is why both sides must be told.
  expect(mergeSession(laptops, changed).club_plan).toEqual(laptops.club_plan);
  expect(texts(changed, laptops)).toEqual([expect.stringContaining('is not kept')]);
  expect(texts(laptops, changed)).toEqual([expect.stringContaining('is not taken over')]);
  const replanned = { ...laptops, club_plan: aPlan([], { schedule_name: 'Rainy day' }) };
  // The phone ran the session but left the plan alone, so nothing of its own is lost, whether or
  // not the laptop's plan differs.
  for (const here of [laptops, replanned]) {
    expect([...texts(here, phones), ...texts(phones, here)]).toEqual([]);
  }
});

/**
 * The session passed as before decides what the editor knew. A plan built on the other device's
 * version replaces it knowingly; two plans built on the same older session were made without each
 * other.
 */
const edited = (before: ClassSession, device: string, schedule_name: string, time: string) => {
  const changed = { ...before, club_plan: aPlan([], { schedule_name }) };
  return stampDetails(before, stampPlan(before, changed, on(device, time)), at(time));
};

test('a preset that a helper tapped on a phone is told of on the laptop, whose plan it replaces', () => {
  const laptops = edited(aSession(), 'laptop', 'With bingo', '07:00');
  const phones = edited(laptops, 'phone', 'Short', '07:10');
  expect(texts(laptops, phones)).toEqual([
    'The plan of Sat 17 Jan 2026 was changed on another device. That plan counts, as it was changed last: look at it.',
  ]);

  // An earlier day than the bundle's own is no longer to come, so a changed plan for it needs no
  // look.
  const dayBefore = { session_date: '2026-01-16' };
  for (const [here, there, isFollowing] of [
    // The phone gets the laptop's plans with each list, and only sends them back.
    [laptops, phones, true],
    [laptops, laptops],
    [phones, laptops],
    [mergeSession(laptops, phones), phones],
    [
      { ...laptops, ...dayBefore },
      { ...phones, ...dayBefore },
    ],
  ] as const) {
    expect(texts(here, there, isFollowing)).toEqual([]);
  }
});

test('of two plans for one day, the adult whose plan is replaced hears of it once', () => {
  const listed = aSession({ club_plan: aPlan([]) });
  const phones = edited(listed, 'phone', 'Market day', '07:00');
  // Two edits in a row on the laptop, at 07:10 and 07:20, still give the phone a single notice
  // about its plan of 07:00.
  const laptops = edited(edited(listed, 'laptop', 'Rain', '07:10'), 'laptop', 'Rainy day', '07:20');
  expect(texts(phones, laptops)).toEqual([
    'The plan of Sat 17 Jan 2026 was changed on two devices. The other device’s plan counts, as it was changed last: look at it and add what is missing.',
  ]);

  // Made on top of the merged session, so this plan knows the laptop's. The tablet's plan of 07:40
  // starts from the listed session and knows neither.
  const onward = edited(mergeSession(phones, laptops), 'phone', 'Market and rain', '07:30');
  const third = edited(listed, 'tablet', 'Sports day', '07:40');
  for (const [here, there] of [
    // The device whose plan counts has nothing to look at.
    [laptops, phones],
    [mergeSession(phones, laptops), laptops],
    [phones, edited(listed, 'laptop', 'Market day', '07:20')],
    [phones, stampDetails(laptops, { ...laptops, ended_at: at('12:00') }, at('12:00'))],
  ] as const) {
    expect(texts(here, there)).toEqual([]);
  }
  // The later plan of 07:40 replaces the one of 07:30 without having seen it, so the phone is
  // asked to add what is missing.
  expect(texts(onward, third)).toEqual([expect.stringContaining('on two devices')]);
  // Whoever made that plan knew this one.
  expect(texts(laptops, onward)).toEqual([expect.stringContaining('on another device')]);
});

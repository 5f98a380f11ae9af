/*
 * Checks from which traces a device concludes that another one leads the club: stamps on the club
 * and its sessions, runs, seats, stored addresses and received lists. Tests spread the shared
 * `phone` fixture, add the sessions of their case and ask the rules in the neighbouring modules.
 * Addresses and list times are not part of that device object, so they are written before the
 * question, and several tests ask again after changing one trace.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { localDate } from '../../base/dates.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { LoginEntry } from '../../store/profiles.ts';
import { aClub, aSession, marks } from '../../testing/club/club.ts';
import { onPhoneOf } from '../../testing/devices/phone.ts';
import {
  keepCodeAddress,
  keepTypedAddress,
  laptopListTime,
  noteAnswer,
  storedHelperAddress,
} from './helper-address.ts';
import { onlyLooksAhead } from './looks-ahead.ts';
import { dayBehind, followsAnotherDevice, isPhoneForLaptop, noteList } from './other-device.ts';

/**
 * Seven days of 86,400,000 ms, counted back from now, so the fixtures keep their distance from
 * today whenever the tests run.
 */
const weekAgo = localDate(new Date(Date.now() - 7 * 86_400_000));
const laptops = aSession({ session_date: weekAgo, updated_by_device: 'laptop' });
/**
 * Stamped with the id that `phone` has. Tests copy it with `ended_at` for a day that was held, or
 * with `timeline_run` for one under way.
 */
const own = aSession({
  class_session_id: 'own',
  session_date: localDate(),
  updated_by_device: 'phone',
  attendance_records: marks({ ada: 'P' }),
});
/**
 * Has no `sessions`, because these are what the tests vary; each device built from it must add
 * them.
 */
const phone = {
  club: aClub({ updated_by_device: 'laptop' }),
  deviceId: 'phone',
  teachers: [],
};

test('a phone that made a session for its marks still looks to the laptop, and lacks its last club day', () => {
  const device = { ...phone, sessions: [laptops, own] };
  expect(followsAnotherDevice(device)).toBe(true);
  // `toBe` compares identity: the very session object from the list is expected, not a copy.
  expect(dayBehind(device)).toBe(laptops);
});

test('a device that has held the last session itself looks to no other', () => {
  // Setting `ended_at` is the only difference from the test above, and it turns the answer from
  // true to false.
  const held = { ...own, ended_at: own.created_at };
  const device = { ...phone, sessions: [laptops, held] };
  expect(followsAnotherDevice(device)).toBe(false);
  expect(dayBehind(device)).toBeNull();
});

test('a phone that stood in for one day gets the next session from the laptop, after a second one it makes it', () => {
  onPhoneOf('');
  const timeline_run = { template: 'x', started_at: own.created_at, events: [] };
  const goesOn = { ...own, timeline_run };
  const held = { ...own, ended_at: own.created_at };
  // Needs its own id and date to count as a second day beside `held`.
  const heldBefore = { ...held, class_session_id: 'before', session_date: weekAgo };
  const follows = (...sessions: ClassSession[]) => followsAnotherDevice({ ...phone, sessions });
  // A run under way here ends the following at once, while a single ended day does not. The next
  // line shows that two ended days do, a week ago and today.
  expect([follows(laptops, goesOn), follows(laptops, held)]).toEqual([false, true]);
  expect([follows(held), follows(heldBefore, held)]).toEqual([true, false]);
});

test('a phone that knows the laptop’s address looks to it, but not the laptop itself', () => {
  // The club's stamp is the phone's own and there are no sessions, so the address alone can
  // decide. The same stored address counts only after `onPhoneOf`.
  const device = { ...phone, club: aClub({ updated_by_device: 'phone' }), sessions: [] };
  storedHelperAddress.write('192.168.1.20:8765');
  expect(followsAnotherDevice(device)).toBe(false);
  onPhoneOf('192.168.1.20:8765');
  expect(followsAnotherDevice(device)).toBe(true);
});

// Each row is a way to confirm a typed address; both are called without arguments as `findLaptop`.
test.each([
  ['one has answered', noteAnswer],
  ['its code has the same one', () => keepCodeAddress('192.168.43.1')],
])('an address that was only typed tells of no laptop until %s', (_, findLaptop) => {
  const device = { ...phone, club: aClub({ updated_by_device: 'phone' }), sessions: [] };
  onPhoneOf('');
  keepTypedAddress('192.168.43.1');
  expect(followsAnotherDevice(device)).toBe(false);
  findLaptop();
  expect(followsAnotherDevice(device)).toBe(true);
  // Typing a different address afterwards doesn't undo what was found.
  keepTypedAddress('192.168.43.2');
  expect(followsAnotherDevice(device)).toBe(true);
});

test('a phone that knows the laptop’s address makes the sessions after two days alone, until it finds the laptop again', () => {
  onPhoneOf('192.168.1.20:8765');
  const held = { ...own, ended_at: own.created_at };
  const heldBefore = { ...held, class_session_id: 'before', session_date: weekAgo };
  const follows = (...sessions: ClassSession[]) => followsAnotherDevice({ ...phone, sessions });
  expect([follows(laptops, held), follows(heldBefore, held)]).toEqual([true, false]);
  // Its check-ins leave its stamp on the laptop's sessions.
  const { teacher_roles: roles } = own;
  // Puts a teacher into T1 whom the empty `phone.teachers` doesn't hold. The stamps stay the
  // phone's, so this seat alone turns the answer for the two held days from false back to true.
  const T1 = { ...roles.T1, teacher_id: 'on-the-laptop' };
  const helped = [heldBefore, held].map(day => ({ ...day, teacher_roles: { ...roles, T1 } }));
  expect(follows(...helped)).toBe(true);
  // A list time as old as the earlier of the two held days is already enough, as is today's.
  for (const day of [weekAgo, localDate()]) {
    laptopListTime.write(day);
    expect(follows(heldBefore, held)).toBe(true);
  }
});

// The number is the age of the list in days. The held days are 7 and 0 days old, so a laptop's
// list from 14 days ago is older than both and changes nothing, while one from today does.
test.each([
  ['the laptop', 'laptop', 0, true],
  ['another phone', 'second phone', 0, false],
  ['the laptop before it broke', 'laptop', 14, false],
])(
  'with a list from %s, a phone that has held two days alone looks to the laptop again or not',
  (_, from_device, daysAgo, follows) => {
    onPhoneOf('');
    const held = { ...own, ended_at: own.created_at };
    const sessions = [{ ...held, class_session_id: 'before', session_date: weekAgo }, held];
    // Makes sure that the phone follows nobody before the list is noted, so that a later true
    // comes from `noteList`.
    expect(followsAnotherDevice({ ...phone, sessions })).toBe(false);
    const created_at = new Date(Date.now() - daysAgo * 86_400_000).toISOString();
    noteList({ from_device, created_at }, phone.club);
    expect(followsAnotherDevice({ ...phone, sessions })).toBe(follows);
  },
);

test('a phone that has changed a setting looks to the laptop on which the club began, and never the other way', () => {
  const club = aClub({ created_by_device: 'laptop', updated_by_device: 'phone' });
  expect(followsAnotherDevice({ ...phone, club, sessions: [laptops] })).toBe(true);
  expect(followsAnotherDevice({ ...phone, club, deviceId: 'laptop', sessions: [own] })).toBe(false);
});

test('the phone on which the club began makes its sessions, until a laptop has run one', () => {
  // Taken before the spy replaces it, as the mock would otherwise call itself without end. The
  // coarse pointer query becomes 'all', which matches, so the test sees a touch device; other
  // queries pass through unchanged.
  const { matchMedia } = window;
  vi.spyOn(window, 'matchMedia').mockImplementation(query =>
    matchMedia(query === '(pointer: coarse)' ? 'all' : query),
  );
  // Runs after a failure, too, so that the mocked screen doesn't leak into later tests.
  onTestFinished(() => void vi.restoreAllMocks());
  const first = { ...phone, club: aClub({ updated_by_device: 'phone' }) };
  const ended = { ...own, session_date: weekAgo, ended_at: own.created_at };
  // The other phone of the club was the last to check children in.
  const shared = { ...ended, updated_by_device: 'second phone' };
  expect(followsAnotherDevice({ ...first, sessions: [shared] })).toBe(false);
  expect(isPhoneForLaptop({ ...first, sessions: [shared] })).toBe(true);
  // Same session, same stamp: being the last to mark a child doesn't make the second phone the one
  // in the laptop's place.
  expect(isPhoneForLaptop({ ...first, deviceId: 'second phone', sessions: [shared] })).toBe(false);
  const template = 'CLUB_LESSON_120';
  const timeline_run = { template, started_at: own.created_at, events: [], from_laptop: true };
  const byLaptop = { ...laptops, timeline_run };
  expect(followsAnotherDevice({ ...first, sessions: [byLaptop] })).toBe(true);
  expect(isPhoneForLaptop({ ...first, sessions: [byLaptop] })).toBe(false);
  // It only took the check-in, without the big screen.
  const checkedIn = { ...laptops, on_laptop: true as const };
  expect(followsAnotherDevice({ ...first, sessions: [checkedIn] })).toBe(true);
  // Nor does a look at the plan here change that.
  const { from_laptop: _, ...run } = timeline_run;
  const seen = { ...checkedIn, timeline_run: { ...run, looks_ahead: true } as const };
  expect(followsAnotherDevice({ ...first, sessions: [seen] })).toBe(true);
  // The laptop has broken since, and the phone has held a day alone.
  const since = { ...own, ended_at: own.created_at };
  expect(followsAnotherDevice({ ...first, sessions: [byLaptop, since] })).toBe(false);
});

test('a phone onto which the club was brought back takes the lost one’s place once it has held a session', () => {
  onPhoneOf('');
  const { teacher_roles: roles } = own;
  // Seats a teacher who is in this device's own list, which marks the session as made here.
  const here = { ...own, teacher_roles: { ...roles, T1: { ...roles.T1, teacher_id: 'ada' } } };
  const club = aClub({ created_by_device: 'lost phone' });
  const teachers = [{ teacher_id: 'ada', display_name: 'Ada', seat: 'T1' } as LoginEntry];
  const restored = { ...phone, club, teachers, restoredClub: club.cohort_id };
  const before = { ...laptops, updated_by_device: 'lost phone' };
  const isForLaptop = (...sessions: ClassSession[]) => isPhoneForLaptop({ ...restored, sessions });
  expect([isForLaptop(before), isForLaptop(before, here)]).toEqual([false, true]);
  // The backup was a laptop's, which is still in use.
  expect(isForLaptop({ ...before, on_laptop: true }, here)).toBe(false);
  // Same sessions as in the case that gave true; without `restoredClub` the phone is a mere
  // helper.
  const helper = { ...restored, restoredClub: null, sessions: [before, here] };
  expect(isPhoneForLaptop(helper)).toBe(false);
});

test('a laptop that came to a club of phones leads from its first session on, also with results of the phones', () => {
  const ended = { ...own, session_date: weekAgo, ended_at: own.created_at };
  const { teacher_roles: roles } = own;
  const made = { ...own, teacher_roles: { ...roles, T1: { ...roles.T1, teacher_id: 'ada' } } };
  const teachers = [{ teacher_id: 'ada', display_name: 'Ada', seat: 'T1' } as LoginEntry];
  const laptop = {
    ...{ club: aClub({ created_by_device: 'phone' }), deviceId: 'laptop', teachers },
    sessions: [ended],
  };
  expect(followsAnotherDevice(laptop)).toBe(true);
  // Whichever device stamped the new session last, the answer stays the same, because its T1 is a
  // teacher of this laptop.
  for (const updated_by_device of ['laptop', 'phone']) {
    const sessions = [ended, { ...made, updated_by_device }];
    expect(followsAnotherDevice({ ...laptop, sessions })).toBe(false);
    // `ended` is recognised by identity and keeps no laptop mark, so only the newer day carries
    // `on_laptop`.
    const checkedIn = sessions.map(day =>
      day === ended ? day : { ...day, on_laptop: true as const },
    );
    expect(followsAnotherDevice({ ...laptop, sessions: checkedIn })).toBe(false);
  }
});

test('a phone that follows none still only looks ahead in the run that another one leads, whoever marked a child last', () => {
  onPhoneOf('');
  const run = {
    template: 'CLUB_LESSON_120',
    started_at: own.created_at,
    events: [{ kind: 'GOTO', at: own.created_at, by_seat: null, block: 1 } as const],
  };
  const club = aClub({ created_by_device: 'phone' });
  const isAhead = (led_by: string) => {
    // Both copies keep the phone's stamp and differ only in `led_by`: 'first phone' is not this
    // device's id, so it only looks ahead, while 'phone' is.
    const held = { ...own, timeline_run: { ...run, led_by } };
    return onlyLooksAhead({ ...phone, club, sessions: [held] }, held);
  };
  expect([isAhead('first phone'), isAhead('phone')]).toEqual([true, false]);
});

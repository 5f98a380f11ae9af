import { expect, onTestFinished, test, vi } from 'vitest';
import { localDate } from '../../base/dates.ts';
import { aClub, aSession, marks } from '../../testing/club/club.ts';
import { onPhoneOf } from '../../testing/devices/phone.ts';
import { storedHelperAddress } from './helper-address.ts';
import { dayBehind, followsAnotherDevice } from './other-device.ts';

const weekAgo = localDate(new Date(Date.now() - 7 * 86_400_000));
const laptops = aSession({ session_date: weekAgo, updated_by_device: 'laptop' });
const own = aSession({
  class_session_id: 'own',
  session_date: localDate(),
  updated_by_device: 'phone',
  attendance_records: marks({ ada: 'P' }),
});
const phone = {
  club: aClub({ updated_by_device: 'laptop' }),
  deviceId: 'phone',
  teachers: [],
};

test('a phone that made a session for its marks still looks to the laptop, and lacks its last club day', () => {
  const device = { ...phone, sessions: [laptops, own] };
  expect(followsAnotherDevice(device)).toBe(true);
  expect(dayBehind(device)).toBe(laptops);
});

test('a device that has held the last session itself looks to no other', () => {
  const held = { ...own, ended_at: own.created_at };
  const device = { ...phone, sessions: [laptops, held] };
  expect(followsAnotherDevice(device)).toBe(false);
  expect(dayBehind(device)).toBeNull();
});

test('a phone that knows the laptop’s address looks to it, but not the laptop itself', () => {
  const device = { ...phone, club: aClub({ updated_by_device: 'phone' }), sessions: [] };
  storedHelperAddress.write('192.168.1.20:8765');
  expect(followsAnotherDevice(device)).toBe(false);
  onPhoneOf('192.168.1.20:8765');
  expect(followsAnotherDevice(device)).toBe(true);
});

test('a phone that has changed a setting looks to the laptop on which the club began, and never the other way', () => {
  const club = aClub({ created_by_device: 'laptop', updated_by_device: 'phone' });
  expect(followsAnotherDevice({ ...phone, club, sessions: [laptops] })).toBe(true);
  expect(followsAnotherDevice({ ...phone, club, deviceId: 'laptop', sessions: [own] })).toBe(false);
});

test('the phone on which the club began makes its sessions, until a laptop has run one', () => {
  const { matchMedia } = window;
  vi.spyOn(window, 'matchMedia').mockImplementation(query =>
    matchMedia(query === '(pointer: coarse)' ? 'all' : query),
  );
  onTestFinished(() => void vi.restoreAllMocks());
  const first = { ...phone, club: aClub({ updated_by_device: 'phone' }) };
  const ended = { ...own, session_date: weekAgo, ended_at: own.created_at };
  // The other phone of the club was the last to check children in.
  const shared = { ...ended, updated_by_device: 'second phone' };
  expect(followsAnotherDevice({ ...first, sessions: [shared] })).toBe(false);
  const template = 'CLUB_LESSON_120';
  const timeline_run = { template, started_at: own.created_at, events: [], from_laptop: true };
  const byLaptop = { ...laptops, timeline_run };
  expect(followsAnotherDevice({ ...first, sessions: [byLaptop] })).toBe(true);
  // The laptop has broken since, and the phone has held a day alone.
  const since = { ...own, ended_at: own.created_at };
  expect(followsAnotherDevice({ ...first, sessions: [byLaptop, since] })).toBe(false);
});

import { expect, test } from 'vitest';
import { localDate } from '../../base/dates.ts';
import { aClub, aSession, marks } from '../../testing/club/club.ts';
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

import { localDate, localDateOf } from '../../base/dates.ts';
import type { DeviceFacts } from '../../data/this-device.ts';
import { awayOf, unmarkedActiveChildren } from '../../rules/club/sessions/attendance.ts';
import { hasCheckIn, isDayUnmarked, unheardDay } from '../../rules/club/sessions/club-days.ts';
import { isHeldHere, isOwnSession } from '../../rules/club/sessions/session-adults.ts';
import { currentSession } from '../../rules/club/sessions/session-days.ts';
import { deviceBehind, type TodoAction } from '../../rules/dashboard/todo.ts';
import { hasBegun } from '../../rules/model/begun.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { Student } from '../../rules/model/student.ts';
import { isUsed } from '../../rules/model/used-session.ts';
import type { SyncBundle } from '../../rules/sync/bundle/sync-bundle.ts';
import type { LoginEntry } from '../../store/profiles.ts';
import { isTouchDevice } from '../device.ts';
import { mayOpenPath } from '../session/permissions.ts';
import { laptopAddress, laptopListTime } from './helper-address.ts';

export interface DeviceInClub {
  club: Cohort;
  sessions: readonly ClassSession[];
  deviceId: string;
  restoredClub?: string | null;
  teachers: readonly LoginEntry[];
}

export function deviceInClub(
  club: Cohort,
  { sessions, device_id, restored_club, teachers }: DeviceFacts & Pick<DeviceInClub, 'sessions'>,
): DeviceInClub {
  return { club, sessions, deviceId: device_id, restoredClub: restored_club, teachers };
}

/**
 * Whether this device as a rule gets its sessions from another one. A second session for one day would
 * split the day's marks.
 */
export function followsAnotherDevice(device: DeviceInClub): boolean {
  const isKnown = followsByClubAlone(device);
  if (isKnown !== null) return isKnown;
  if (isOwnClub(device) && !knowsLaptop()) return isHeldOnLaptop(device.sessions);
  return isTouchDevice() ? !isPhoneInCharge(device) : !isLaptopInCharge(device);
}

/** Whether this is a helper’s phone: how the day goes is settled at the other device, for everybody. */
export function isPhoneBeside(device: DeviceInClub): boolean {
  return isTouchDevice() && followsAnotherDevice(device);
}

/**
 * Whether all records of the club come together on this phone, as on the laptop of others: the club began here or was
 * brought back here, and no laptop runs it.
 */
export function isPhoneForLaptop(device: DeviceInClub): boolean {
  if (!mayBePhoneForLaptop(device) || isHeldOnLaptop(device.sessions)) return false;
  return isOwnClub(device) || isLastHeldHere(device);
}

/** The same without a look at the sessions. */
export function mayBePhoneForLaptop(device: ClubOnDevice): boolean {
  const isAlone = isTouchDevice() && !knowsLaptop();
  return isAlone && (isOwnClub(device) || isRestoredHere(device));
}

/** Until an adult of this phone has held a session, the device that the backup came from may be still in use. */
function isLastHeldHere({ sessions, teachers }: DeviceInClub): boolean {
  const last = currentSession(sessions, localDate());
  return last !== null && isHeldHere(last, teachers);
}

/**
 * A phone stands in for one day without the laptop. After a second one in a row it makes the next session, too, until
 * the laptop's list comes again.
 */
function isPhoneInCharge(device: DeviceInClub): boolean {
  const today = localDate();
  const sessions = tellingSessions(device);
  const isOwn = (held: ClassSession) => isOwnSession(held, device.deviceId, device.teachers);
  const last = currentSession(sessions, today);
  if (!last || !isOwn(last)) return false;
  const isOver = last.ended_at || last.session_date < today;
  if (!isOver && !knowsLaptop()) return true;
  const earlier = sessions.filter(({ session_date }) => session_date < last.session_date);
  const before = currentSession(earlier, today);
  return before !== null && isOwn(before) && hasBegun(before) && !hasListOf(before);
}

/** Only a phone is sure to have found another device there: on the club's laptop it is the laptop itself. */
const knowsLaptop = () => isTouchDevice() && laptopAddress() !== '';

/** A laptop that came to a club of phones takes over with the first session it makes, whoever marks in it later. */
function isLaptopInCharge(device: DeviceInClub): boolean {
  const { sessions, deviceId, teachers } = device;
  const today = localDate();
  const last = currentSession(tellingSessions(device), today);
  // Beside a big screen, a session that was only checked in here is for this laptop's own marks.
  const held = lastHeld(sessions);
  const made = held && isLedByLaptop(held) ? last : currentSession(sessions, today);
  return Boolean(
    (last && isOwnSession(last, deviceId, teachers)) || (made && isHeldHere(made, teachers)),
  );
}

/** One that was only made here, for a day without the other device's, doesn't tell who makes them. */
function tellingSessions({ sessions, deviceId }: DeviceInClub): readonly ClassSession[] {
  const telling = sessions.filter(held => held.updated_by_device !== deviceId || isUsed(held));
  return telling.length > 0 ? telling : sessions;
}

type ClubOnDevice = Omit<DeviceInClub, 'sessions' | 'teachers'>;

/** The same without a look at the sessions, which take long to read; null where only they can tell. */
export function followsByClubAlone(device: ClubOnDevice): boolean | null {
  if (knowsLaptop()) return null;
  if (isRestoredHere(device)) return false;
  return isOwnClub(device) && !isTouchDevice() ? false : null;
}

/** Whether the club began on the device. */
function isOwnClub({ club, deviceId }: Pick<DeviceInClub, 'club' | 'deviceId'>): boolean {
  // Any device may change a setting. A club of an older version tells no more than who did so last.
  return (club.created_by_device ?? club.updated_by_device) === deviceId;
}

export function isRestoredHere({
  club,
  restoredClub,
}: Pick<DeviceInClub, 'club' | 'restoredClub'>) {
  return restoredClub === club.cohort_id;
}

/** Once a phone has taken in a children's list: from the device on which the club began, it is the laptop's. */
export function noteList(
  { from_device, created_at }: Pick<SyncBundle, 'from_device' | 'created_at'>,
  club: Cohort,
): void {
  if (!isTouchDevice()) return;
  if (!isOwnClub({ club, deviceId: from_device })) return;
  // An old file says nothing of a laptop that has broken since.
  const madeOn = localDateOf(created_at);
  const isPast = madeOn !== null && madeOn <= localDate();
  if (isPast && created_at > laptopListTime.read()) laptopListTime.write(created_at);
}

/** Whether the laptop's list has come on the session's day or later. */
const hasListOf = ({ session_date }: ClassSession) => laptopListTime.read() >= session_date;

/** A club that began on a phone may get a laptop later, which then makes the sessions. */
const isHeldOnLaptop = (sessions: readonly ClassSession[]) => lastDayOnLaptop(sessions) !== null;

/** The last club day, if a laptop has held it. */
export function lastDayOnLaptop(sessions: readonly ClassSession[]): string | null {
  const last = lastHeld(sessions, ({ on_laptop }) => on_laptop === true);
  if (!last) return null;
  const isLaptops = runOfClass(last) ? isLedByLaptop(last) : last.on_laptop === true;
  return isLaptops ? last.session_date : null;
}

function lastHeld(
  sessions: readonly ClassSession[],
  isHeldToo: (session: ClassSession) => boolean = () => false,
): ClassSession | null {
  const held = sessions.filter(day => day.ended_at || runOfClass(day) || isHeldToo(day));
  return currentSession(held, localDate());
}

function runOfClass({ timeline_run: run }: ClassSession) {
  return run?.looks_ahead ? undefined : run;
}

function isLedByLaptop({ timeline_run: run }: ClassSession): boolean {
  return run?.from_laptop !== undefined && !run.led_by;
}

/** The last club day of which only the laptop knows how it went. */
export function dayBehind(device: DeviceInClub): ClassSession | null {
  if (!followsAnotherDevice(device)) return null;
  return unheardDay(device.sessions, localDate(), device);
}

/** Whether only the laptop can know of today's check-in, and of what follows from it. */
export function lacksCheckIn(
  device: DeviceInClub,
  today: ClassSession,
  children: readonly Student[],
): boolean {
  return followsAnotherDevice(device) && !hasCheckIn(today, children, device.deviceId);
}

/** How the children of `unmarkedHere` are headed. */
export const UNMARKED_HERE = 'Not marked on this device';

/** Who may be here for all that a helper’s phone knows: it may hold no more than a few marks of the day. */
export function unmarkedHere(
  device: DeviceInClub,
  session: ClassSession,
  children: readonly Student[],
): ReadonlySet<string> {
  if (!followsAnotherDevice(device)) return new Set();
  const unmarked = awayOf(session, unmarkedActiveChildren(session, children), localDate());
  return new Set(unmarked.map(child => child.student_id));
}

/** Whether the session's check-in was forgotten. Only a device that follows no other can tell. */
export function isCheckInForgotten(device: DeviceInClub, session: ClassSession): boolean {
  return isDayUnmarked(session, device.sessions) && !followsAnotherDevice(device);
}

/** By which way the laptop's newer list comes onto this device. */
export function wayToNewerList(): TodoAction {
  return wayOverWifi() ?? { label: 'Import the children’s list', path: '/import' };
}

export const otherDeviceName = () => deviceBehind(wayToNewerList());

/** By which way the results of this device reach the laptop. */
export function wayToSendResults(): TodoAction {
  return (
    wayOverWifi() ?? {
      label: 'Send to another device',
      path: '/export',
      query: { kind: 'results' },
    }
  );
}

/** An admin alone has no Sync tab. */
function wayOverWifi(): TodoAction | null {
  return laptopAddress() && mayOpenPath('/teacher/sync')
    ? { label: 'Sync with the laptop', path: '/teacher/sync' }
    : null;
}

/*
 * Gathers the to-dos about the last session, the due forms and the safety of the records. Each
 * helper or alert yields nothing when there is no work, and recordsTodos filters those gaps out
 * while keeping the order. The last session leads either to ending it or to reviewing it, never to
 * both. Ages are counted by daysSince, which the dashboard model also uses for the oldest
 * unexported change.
 */
import { dayNumberOf, isCalendarDate } from '../../base/dates.ts';
import { countText } from '../../base/figure-text.ts';
import { promotionRows } from '../club/move-up/promotions.ts';
import { childrenToHearAgain } from '../club/move-up/to-hear-again.ts';
import { sessionsOfWeek } from '../club/sessions/records-of-week.ts';
import { SPLIT_BASE_4_TRACKS } from '../club/sessions/seat-layouts.ts';
import { phonesWaitingAlert } from '../devices/packs/pack-words.ts';
import type { ClassSession } from '../model/class-session.ts';
import { sessionLabel } from '../model/session-label.ts';
import { vrnhFormDueText, vrnhFormsDue } from '../records/vrnh/time-points.ts';
import { cloudBackupWarning } from '../sync/backup/cloud-backup-warning.ts';
import { backupFolderAlert } from '../sync/backup/folder-status.ts';
import { EXPORT_DUE_COUNT } from './dashboard-data.ts';
import { type DashboardTodo, makeTodo } from './todo.ts';
import type { TodoInput } from './todo-input.ts';

const EXPORT_DUE_DAYS = 7;
/**
 * Compared with <=, so a backup made exactly 14 days ago still counts and one of 15 days does not.
 */
const BACKUP_COUNTS_DAYS = 14;

const TO_BACKUP = { where: 'Data › Backup', action: { label: 'Backup', path: '/data/backup' } };
const TO_PHONES = {
  where: 'Data › Import',
  action: { label: 'Merge', path: '/import', query: { via: 'phones' } },
};

/** What is left of the last session, and what keeps the records safe. */
export function recordsTodos(last: ClassSession | null, input: TodoInput): DashboardTodo[] {
  const phones = phonesWaitingAlert(input.phonePacks ?? 0);
  const folder = backupFolderAlert(input.backup ?? null);
  const cloud = cloudBackupWarning(input.cloud ?? null, input.today);
  // Without a last session the first two entries are null, while the export and backup entries do
  // not depend on one.
  return [
    last && (last.ended_at ? reviewTodo(last, input) : endSessionTodo(last)),
    // Before the first session nobody has read anything that could go into a form.
    last && formsTodo(input),
    exportTodo(input),
    phones && makeTodo('PHONE_PACKS', { ...phones, ...TO_PHONES }),
    folder && makeTodo('BACKUP', { ...folder, ...TO_BACKUP }),
    cloud && makeTodo('CLOUD_BACKUP_STALE', { ...cloud, ...TO_BACKUP }),
  ].filter(todo => todo !== null);
}

function endSessionTodo(last: ClassSession) {
  return makeTodo('END_SESSION', {
    title: `Last session ${sessionLabel(last)}: End session not pressed`,
    detail:
      'Press End session on the session page when the session is over. Nobody came? Press Delete.',
    where: 'Teach › Sessions',
    action: { label: 'Open', path: '/sessions', query: { id: last.class_session_id } },
  });
}

function reviewTodo(last: ClassSession, { students, placements, sessions }: TodoInput) {
  // Takes the sessions of the whole week, not just the last one, so promotionRows sees all that
  // belongs to that week.
  const ofWeek = sessionsOfWeek(sessions, last.week_number);
  // Until they have read again there is nothing new to decide on.
  const toHearAgain = childrenToHearAgain(students, sessions);
  // A row is open only if it has a target and no decision yet; a child without a target needs no
  // decision.
  const open = promotionRows(students, placements, ofWeek, SPLIT_BASE_4_TRACKS).filter(
    ({ decision, target, student_id }) => !decision && target && !toHearAgain.has(student_id),
  );
  if (open.length === 0) return null;
  const decisions = countText(open.length, 'move-up decision');
  return makeTodo('HUDDLE', {
    title: `Last session ${sessionLabel(last)}: session review not done`,
    detail: `End session was pressed. The session review has ${decisions}.`,
    where: 'Teach › Sessions',
    action: { label: 'Session review', path: '/huddle', query: { session: last.class_session_id } },
    studentIds: open.map(row => row.student_id),
  });
}

function formsTodo({ students, vrnhForms, sessions, today }: TodoInput) {
  const children = vrnhFormsDue(students, vrnhForms, today, sessions);
  // The button can open one child's form only, so it takes the first due child, while studentIds
  // lists them all. An empty list has no first child and ends here.
  const first = children[0]?.student;
  if (!first) return null;
  return makeTodo('VRNH', {
    title: `VRNH forms due: ${children.length}`,
    detail: 'Forms are due 0, 13 and 26 weeks after the child was added, give or take 2 weeks.',
    where: 'Students › the child’s VRNH form',
    action: { label: 'Forms', path: '/vrnh', query: { student: first.student_id } },
    studentIds: children.map(({ student }) => student.student_id),
    notes: new Map(children.map(({ student, due }) => [student.student_id, vrnhFormDueText(due)])),
  });
}

/** A backup is a copy, too: nobody is asked for another one while it is recent. */
function exportTodo({ unexported: { count, oldestDays }, backup, cloud, today }: TodoInput) {
  // Many records are due at once, a few only with age: below the count limit, one record is due
  // when its oldest change is 7 days old but not at 6. An unknown age counts as 0 days, so then
  // only the count can make it due.
  const isDue = count >= EXPORT_DUE_COUNT || (count > 0 && (oldestDays ?? 0) >= EXPORT_DUE_DAYS);
  // One recent backup of either kind is enough. A missing state or unreadable stamp becomes
  // Infinity and so never counts as recent, whereas ?? keeps a real 0 for a backup made today.
  const isBackedUp = [backup, cloud].some(
    state => (daysSince(state?.last_ok_at ?? null, today) ?? Infinity) <= BACKUP_COUNTS_DAYS,
  );
  if (!isDue || isBackedUp) return null;
  // The age can be unknown although the export is due by count, and then the sentence is left out.
  const age =
    oldestDays === null ? '' : `The oldest change is ${countText(oldestDays, 'day')} old. `;
  return makeTodo('EXPORT', {
    title: `${countText(count, 'record')} only on this device`,
    detail: `${age}Save a data pack or sync.`,
    where: 'Data › Export',
    // The children's list, which the page offers first, leaves the results on this device.
    action: { label: 'Export', path: '/export', query: { kind: 'full' } },
  });
}

/** Whole days from the UTC date of a stamp; null without a stamp that can be read. */
export function daysSince(stamp: string | null, today: string): number | null {
  const date = stamp?.slice(0, 10) ?? '';
  // A stamp later than today, as from a clock that runs ahead, gives 0 instead of a negative age.
  return isCalendarDate(date) ? Math.max(0, dayNumberOf(today) - dayNumberOf(date)) : null;
}

import { dayNumberOf, isCalendarDate } from '../../base/dates.ts';
import { countText } from '../../base/figure-text.ts';
import { promotionRows } from '../club/move-up/promotions.ts';
import { childrenToHearAgain } from '../club/move-up/to-hear-again.ts';
import { earlySession } from '../club/sessions/early-sessions.ts';
import { sessionsOfWeek } from '../club/sessions/records-of-week.ts';
import { SPLIT_BASE_4_TRACKS } from '../club/sessions/seat-layouts.ts';
import { phonesWaitingAlert } from '../devices/packs/pack-words.ts';
import { hasAnybodyCome } from '../model/check-in.ts';
import type { ClassSession } from '../model/class-session.ts';
import { sessionLabel } from '../model/session-label.ts';
import { vrnhFormDueText, vrnhFormsDue } from '../records/vrnh/time-points.ts';
import { cloudBackupWarning } from '../sync/backup/cloud-backup-warning.ts';
import { backupFolderAlert } from '../sync/backup/folder-status.ts';
import { EXPORT_DUE_COUNT } from './dashboard-data.ts';
import { lacksLead, leadTodo } from './lead-todo.ts';
import { type DashboardTodo, makeTodo } from './todo.ts';
import type { TodoInput } from './todo-input.ts';

const EXPORT_DUE_DAYS = 7;
const BACKUP_COUNTS_DAYS = 14;

const TO_BACKUP = { where: 'Data › Backup', action: { label: 'Backup', path: '/data/backup' } };
const TO_PHONES = {
  where: 'Data › Import',
  action: { label: 'Merge', path: '/import', query: { via: 'phones' } },
};

/** What is left of the last session, and what keeps the records safe. */
export function recordsTodos(last: ClassSession | null, input: TodoInput): DashboardTodo[] {
  const phones = phonesWaitingAlert(input.phonePacks ?? 0);
  const review = last?.ended_at ? reviewTodo(last, input) : null;
  const folder = backupFolderAlert(input.backup ?? null);
  const cloud = cloudBackupWarning(input.cloud ?? null, input.today);
  return [
    review,
    last && !last.ended_at ? endSessionTodo(last, input) : null,
    exportTodo(input),
    phones && makeTodo('PHONE_PACKS', { ...phones, ...TO_PHONES }),
    review && leadTodo(input),
    folder && makeTodo('BACKUP', { ...folder, ...TO_BACKUP }),
    cloud && makeTodo('CLOUD_BACKUP_STALE', { ...cloud, ...TO_BACKUP }),
    // Before the first session nobody has read anything that could go into a form.
    last && formsTodo(input),
  ].filter(todo => todo !== null);
}

function endSessionTodo(last: ClassSession, input: TodoInput) {
  const { sessions, today, listFrom } = input;
  const hasMet = hasAnybodyCome(last);
  // The laptop asks. The class may also have been taken in next week's.
  if (!hasMet && (listFrom || earlySession(sessions, today))) return null;
  const id = last.class_session_id;
  return makeTodo('END_SESSION', {
    title: `Last session ${sessionLabel(last)}: End session not pressed`,
    detail: `If it is over, open it and press End session.${hasMet ? '' : ' Nobody came? Press Delete.'}`,
    where: 'Teach › Sessions',
    action: { label: 'Open', path: '/sessions', query: hasMet ? { id, end: '1' } : { id } },
  });
}

function reviewTodo(last: ClassSession, input: TodoInput) {
  const { students, placements, sessions, mayApproveMoves } = input;
  const ofWeek = sessionsOfWeek(sessions, last.week_number);
  // Until they have read again there is nothing new to decide on.
  const toHearAgain = childrenToHearAgain(students, sessions);
  const open = promotionRows(students, placements, ofWeek, SPLIT_BASE_4_TRACKS).filter(
    ({ decision, target, student_id }) => !decision && target && !toHearAgain.has(student_id),
  );
  if (open.length === 0) return null;
  const decisions = countText(open.length, 'move-up decision');
  const whoDecides = lacksLead(input)
    ? ' Only a lead teacher approves moves. None here? An admin can tick “Lead teacher” for somebody in Settings › Teachers.'
    : ' The lead teacher approves moves.';
  return makeTodo('HUDDLE', {
    title: `Last session ${sessionLabel(last)}: session review not done`,
    detail: `End session was pressed. The session review has ${decisions}.${mayApproveMoves ? '' : whoDecides}`,
    where: 'Teach › Sessions',
    action: { label: 'Session review', path: '/huddle', query: { session: last.class_session_id } },
    studentIds: open.map(row => row.student_id),
  });
}

const WHEN_FORMS_ARE_DUE =
  'Forms are due 0, 13 and 26 weeks after the child was added, give or take 2 weeks.';

function formsTodo({ students, vrnhForms, sessions, today, listFrom }: TodoInput) {
  // The other device may have them: no list brings them.
  if (listFrom) return null;
  const children = vrnhFormsDue(students, vrnhForms, today, sessions);
  const first = children[0]?.student;
  if (!first) return null;
  const todo = {
    title: `VRNH forms due: ${children.length}`,
    where: 'Students › the child’s VRNH form',
    action: { label: 'Forms', path: '/vrnh', query: { student: first.student_id } },
  };
  // Most clubs have no such clinic, and nothing but a first form tells which one has.
  if (vrnhForms.length === 0) {
    const detail = `Only for clubs that work with the VRNH reading clinic: any other club leaves this. ${WHEN_FORMS_ARE_DUE}`;
    return makeTodo('VRNH', { ...todo, detail });
  }
  return makeTodo('VRNH', {
    ...todo,
    detail: WHEN_FORMS_ARE_DUE,
    studentIds: children.map(({ student }) => student.student_id),
    notes: new Map(children.map(({ student, due }) => [student.student_id, vrnhFormDueText(due)])),
  });
}

/** A backup is a copy, too: nobody is asked for another one while it is recent. */
function exportTodo({ unexported: { count, oldestDays }, backup, cloud, today }: TodoInput) {
  const isDue = count >= EXPORT_DUE_COUNT || (count > 0 && (oldestDays ?? 0) >= EXPORT_DUE_DAYS);
  const isBackedUp = [backup, cloud].some(
    state => (daysSince(state?.last_ok_at ?? null, today) ?? Infinity) <= BACKUP_COUNTS_DAYS,
  );
  if (!isDue || isBackedUp) return null;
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
  return isCalendarDate(date) ? Math.max(0, dayNumberOf(today) - dayNumberOf(date)) : null;
}

import { dayNumberOf, isCalendarDate, localDateOf } from '../../base/dates.ts';
import { countText } from '../../base/figure-text.ts';
import { lastAssessedOn } from '../assessment/placement/newest-result.ts';
import { latestPromotionDecisions, promotionRows } from '../club/move-up/promotions.ts';
import { childrenToHearAgain } from '../club/move-up/to-hear-again.ts';
import { hasLessonsInTurn, passesLessonsOn } from '../club/run/days-without-check-in.ts';
import { hasRunOnItsDay } from '../club/run/rehearsal.ts';
import { childrenOnRoll } from '../club/sessions/attendance.ts';
import { dayOfUnknownEnd, isDayUnmarked, wholeDayOf } from '../club/sessions/club-days.ts';
import { earlySession } from '../club/sessions/early-sessions.ts';
import { assessmentsOfWeek, sessionsOfWeek } from '../club/sessions/records-of-week.ts';
import { SPLIT_BASE_4_TRACKS } from '../club/sessions/seat-layouts.ts';
import { isOwnSession } from '../club/sessions/session-adults.ts';
import { currentSession } from '../club/sessions/session-days.ts';
import { CORRECT_START_DATE, isFirstDay } from '../club/sessions/start-date.ts';
import { phonesWaitingAlert } from '../devices/packs/pack-words.ts';
import { hasAnybodyCome, hasDayFallenOut, isCheckedIn, isMarkedLater } from '../model/check-in.ts';
import type { ClassSession } from '../model/class-session.ts';
import { paperDaysSince } from '../model/paper-days.ts';
import { sessionLabel } from '../model/session-label.ts';
import type { Student } from '../model/student.ts';
import { countsAsHeld } from '../model/used-session.ts';
import { vrnhFormDueText, vrnhFormsDue } from '../records/vrnh/time-points.ts';
import { cloudBackupWarning } from '../sync/backup/cloud-backup-warning.ts';
import { backupFolderAlert } from '../sync/backup/folder-status.ts';
import { placeOfList } from './before-todos.ts';
import { EXPORT_DUE_COUNT } from './dashboard-data.ts';
import { lacksLead, leadTodo } from './lead-todo.ts';
import { type DashboardTodo, deviceBehind, makeTodo, mergeResultsText, sendText } from './todo.ts';
import type { TodoInput } from './todo-input.ts';

const EXPORT_DUE_DAYS = 7;
const DAYS_PER_YEAR = 365;

/** Deleted here, the session would take a phone's check-in with it. */
const checkedInOnPhone = (input: TodoInput) =>
  `Checked in on a phone? ${mergeResultsText(input)} first.`;

const TO_BACKUP = { where: 'Data › Backup', action: { label: 'Backup', path: '/data/backup' } };
const TO_PHONES = {
  where: 'Data › Import',
  action: { label: 'Merge', path: '/import', query: { via: 'phones' } },
};

/** What is left of the last session, and what keeps the records safe. */
export function recordsTodos(last: ClassSession | null, input: TodoInput): DashboardTodo[] {
  const phones = phonesWaitingAlert(input.phonePacks ?? 0);
  const review = last?.ended_at ? reviewTodo(last, input) : null;
  const open = last?.ended_at ? openDayBefore(last, input) : last;
  const folder = backupFolderAlert(input.backup ?? null);
  const cloud = cloudBackupWarning(input.cloud ?? null, input.today);
  return [
    last && missingCheckInTodo(last, input),
    review,
    open && endSessionTodo(open, input),
    sendTodo(input) ?? exportTodo(last, input),
    phones && makeTodo('PHONE_PACKS', { ...phones, ...TO_PHONES }),
    review && leadTodo(input),
    folder && makeTodo('BACKUP', { ...folder, ...TO_BACKUP }),
    cloud && makeTodo('CLOUD_BACKUP_STALE', { ...cloud, ...TO_BACKUP }),
    // Before the first session nobody has read anything that could go into a form.
    last && formsTodo(input),
  ].filter(todo => todo !== null);
}

/** Whether nobody came that day. Another session of it may have the marks. */
const hasFallenOutOn = (date: string, sessions: readonly ClassSession[]) =>
  hasDayFallenOut(sessions.filter(({ session_date }) => session_date === date));

/** The last day that was taught came before one that fell out. Its own end may have been forgotten, too. */
function openDayBefore(
  last: ClassSession,
  { sessions, today, listFrom }: TodoInput,
): ClassSession | null {
  if (listFrom || !hasFallenOutOn(last.session_date, sessions)) return null;
  const before = sessions.filter(
    day => day.session_date < last.session_date && !hasFallenOutOn(day.session_date, sessions),
  );
  const held = currentSession(before, today);
  return held && !held.ended_at ? held : null;
}

function endSessionTodo(last: ClassSession, input: TodoInput) {
  const { sessions, today, listFrom, deviceId, teachers } = input;
  // The laptop has ended it, as a rule.
  if (listFrom && dayOfUnknownEnd(sessions, today, input) === last) {
    const device = deviceBehind(listFrom);
    return makeTodo('END_SESSION', {
      title: `Get ${device}’s list from after ${sessionLabel(last)}`,
      detail: `The one on this device is from before that session was over. Levels and classes may have changed since, and new children may be missing. Still asked after that? Press “End session” on ${device}.`,
      where: placeOfList(listFrom),
      action: listFrom,
    });
  }
  // Ended or left as it is, a day that fell out may count as taught.
  const isNobodyHere = hasFallenOutOn(last.session_date, sessions);
  const isAnyoneMarked = hasAnybodyCome(wholeDayOf(last, sessions).session);
  const hasTakenPlace = isAnyoneMarked || (hasRunOnItsDay(last) && !isNobodyHere);
  // Deleted here alone, the two devices would go on with different lessons: the other one asks, too.
  if (!hasTakenPlace && listFrom && !isOwnSession(last, deviceId, teachers)) return null;
  // The class of that day may have been taken in the other session: this one still needs its check-in.
  if (!hasTakenPlace && earlySession(sessions, today)) return null;
  const id = last.class_session_id;
  const comesAgain = passesLessonsOn(last, sessions);
  const later = sessions.filter(other => other.session_date > last.session_date);
  // A session that runs by now keeps its lessons, whatever is marked.
  const mayStillFollow = comesAgain && !later.some(hasRunOnItsDay);
  const whyNow = mayStillFollow
    ? ' Until then the same lessons come again, so print papers after that.'
    : '';
  const onPaper = comesAgain
    ? `Open it, mark who came and press End session.${whyNow}`
    : 'Open it and mark who came.';
  const whatHappened = isNobodyHere
    ? `Everybody was marked absent. ${checkedInOnPhone(input)}`
    : `Nobody was checked in. ${checkedInOnPhone(input)} Marked on paper? ${onPaper}`;
  const isInTurn = hasLessonsInTurn(last);
  let itsLessons = isInTurn
    ? ': its lessons then come next, so print their papers after that'
    : ': the next lessons then change, so print papers after that';
  if (isNobodyHere || comesAgain) {
    // They wait, deleted or not.
    itsLessons = '';
  } else if (later.some(hasRunOnItsDay)) {
    itsLessons =
      '. Today’s lessons stay as they are: pick those left out in the next session’s plan';
  } else if (later.some(isCheckedIn)) {
    // Without the big screen nothing tells whether today's lessons have begun.
    itsLessons = isInTurn
      ? ' before you teach: its lessons then come today'
      : ' before you teach: today’s lessons then change';
  }
  const whatThen = isFirstDay(last, sessions) ? `. ${CORRECT_START_DATE}` : itsLessons;
  const mayBeTryOut = !isAnyoneMarked && last.session_date < today;
  return makeTodo('END_SESSION', {
    title: `Last session ${sessionLabel(last)}: End session not pressed`,
    detail: hasTakenPlace
      ? `If it is over, open it and press End session.${whyNow}${mayBeTryOut ? ' Nobody came, or only tried out? Press Delete instead.' : ''}`
      : `${whatHappened} If the club didn’t meet, open it and press Delete${whatThen}.`,
    where: 'Teach › Sessions',
    action: { label: 'Open', path: '/sessions', query: hasTakenPlace ? { id, end: '1' } : { id } },
  });
}

function missingCheckInTodo(last: ClassSession, input: TodoInput): DashboardTodo | null {
  const ofLast = last.ended_at ? checkInTodo(last, input) : null;
  // Who came last may be known from a phone, on which nobody pressed "End session".
  const isOver = last.ended_at || (last.session_date < input.today && isCheckedIn(last));
  return ofLast ?? (isOver ? checkInTodoBefore(last, input) : null);
}

/** Of registers that were kept on paper, the newer ones may have been typed in first. */
function checkInTodoBefore(last: ClassSession, input: TodoInput): DashboardTodo | null {
  const { sessions } = input;
  const day = currentSession(
    sessions.filter(({ session_date }) => session_date < last.session_date),
    input.today,
  );
  if (!day) return null;
  const { attendance_records: marks } = wholeDayOf(day, sessions).session;
  if (marks.some(mark => isMarkedLater(mark, day))) return checkInTodoBefore(day, input);
  const isOver = day.ended_at || hasFallenOutOn(day.session_date, sessions);
  return isOver ? null : checkInTodo(day, input, sessionLabel(day));
}

/** A check-in that was forgotten can still be taken. */
function checkInTodo(
  last: ClassSession,
  input: TodoInput,
  label = `Last session ${sessionLabel(last)}`,
) {
  const { sessions, students, listFrom, today, afterLeftovers } = input;
  // The other device may have it.
  if (listFrom || !isDayUnmarked(last, sessions)) return null;
  if (childrenOnRoll([last], students).length === 0) return null;
  const isNobodyHere = hasFallenOutOn(last.session_date, sessions);
  const movesLessons =
    countsAsHeld(last) &&
    paperDaysSince(last.session_date, sessions, today, afterLeftovers).length > 0;
  const whatThen = movesLessons ? ': the next lessons then change, so print papers after that' : '';
  return makeTodo('CHECK_IN', {
    title: `${label}: ${isNobodyHere ? 'everybody marked absent' : 'check-in not taken'}`,
    detail:
      hasRunOnItsDay(last) && !isNobodyHere
        ? `Mark who came. ${checkedInOnPhone(input)} Until then this session is missing from the attendance. Nobody came, or only tried out? Press Edit session, Delete.`
        : `Mark who came. ${checkedInOnPhone(input)} If the club didn’t meet, press Edit session, Delete${whatThen}.`,
    where: 'Teach › Sessions',
    action: { label: 'Check in', path: '/checkin', query: { id: last.class_session_id } },
  });
}

function reviewTodo(last: ClassSession, input: TodoInput) {
  const { students, placements, sessions, today, mayApproveMoves } = input;
  // Once the next session has come, the review keeps its decisions there. Who is sent from then on, by an adult or for
  // its sounds, or reads again as the lead teacher asked, is for that one's.
  const current = currentSession(sessions, today) ?? last;
  const decided = latestPromotionDecisions(sessions);
  const openedOn = (child: Student) => {
    const decision = decided.get(child.student_id);
    const checkedAgain = decision?.asks_word_check && child.word_check;
    return [
      localDateOf(child.last_edits?.watch?.updated_at ?? ''),
      localDateOf(child.mastery_watch?.set_at ?? ''),
      decision?.decision === 'REASSESS' ? lastAssessedOn(child) : null,
      checkedAgain ? localDateOf(checkedAgain.checked_at) : null,
    ];
  };
  const sent = students.filter(
    child =>
      current.session_date === last.session_date ||
      openedOn(child).every(day => (day ?? '') < current.session_date),
  );
  const openIn = (week: number) =>
    promotionRows(
      sent,
      assessmentsOfWeek(placements, week),
      sessionsOfWeek(sessions, week),
      SPLIT_BASE_4_TRACKS,
    ).filter(({ decision, target }) => !decision && target);
  const undecided = new Set(openIn(current.week_number).map(row => row.student_id));
  // Until they have read again there is nothing new to decide on.
  const toHearAgain = childrenToHearAgain(students, sessions, null, decided);
  const open = openIn(last.week_number).filter(
    ({ student_id }) => undecided.has(student_id) && !toHearAgain.has(student_id),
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

/**
 * From the first one on: a phone isn't told when the laptop ends the session, and the session review there opens
 * without them.
 */
function sendTodo({ resultsToSend, listFrom }: TodoInput) {
  if (!listFrom || !resultsToSend) return null;
  const isByFile = listFrom.path === '/import';
  const it = resultsToSend === 1 ? 'it' : 'them';
  return makeTodo('EXPORT', {
    title: sendText(resultsToSend, listFrom),
    detail: `Only this device has ${it}. The session review there needs ${it}, too.`,
    where: isByFile ? 'Data › Export' : placeOfList(listFrom),
    action: isByFile ? { label: 'Export', path: '/export', query: { kind: 'results' } } : listFrom,
  });
}

function exportTodo(last: ClassSession | null, input: TodoInput) {
  const { count, saved, oldestDays } = input.unexported;
  const { backup, listFrom } = input;
  const isDue =
    count >= EXPORT_DUE_COUNT ||
    (count > 0 && ((oldestDays ?? 0) >= EXPORT_DUE_DAYS || isClubDayUnsaved(last, input)));
  if (!isDue) return null;
  // So few changes in so long a time: the clock was wrong when one was made.
  const isKnown = !!oldestDays && oldestDays <= DAYS_PER_YEAR;
  const age = !isKnown ? '' : `The oldest change is ${countText(oldestDays, 'day')} old. `;
  const title = `${countText(count, 'record')} only on this device`;
  if (backup?.last_ok_at) {
    const detail = `${age}The last backup doesn’t have them. Press Back up now.`;
    return makeTodo('EXPORT', { title, detail, ...TO_BACKUP });
  }
  // A phone whose results are sent has nothing left that its Sync takes along.
  const howToSave = listFrom
    ? 'Sync doesn’t take everything: save a data pack.'
    : 'Save a data pack or sync.';
  return makeTodo('EXPORT', {
    title,
    detail:
      saved === count
        ? 'The saved file is on this device, too. Save it again, copy it to a USB stick or another device and press “It is copied”.'
        : `${age}${howToSave}`,
    where: 'Data › Export',
    // The children's list, which the page offers first, leaves the results on this device.
    action: { label: 'Export', path: '/export', query: { kind: 'full' } },
  });
}

/**
 * Whether the last club day is only on this device, where nothing saves it by itself. A children's list that was
 * sent leaves few other records behind, and yet among them are all results of that day.
 */
function isClubDayUnsaved(last: ClassSession | null, { unexported, backup, cloud }: TodoInput) {
  if (!last || backup?.last_ok_at || cloud?.auto) return false;
  return unexported.results?.includes(last.class_session_id) ?? false;
}

/** Whole days from the UTC date of a stamp; null without a stamp that can be read. */
export function daysSince(stamp: string | null, today: string): number | null {
  const date = stamp?.slice(0, 10) ?? '';
  return isCalendarDate(date) ? Math.max(0, dayNumberOf(today) - dayNumberOf(date)) : null;
}

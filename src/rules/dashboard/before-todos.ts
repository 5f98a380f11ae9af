/*
 * Builds the to-dos that stand before the next session, in a fixed order. With no next session the
 * list holds a single to-do that asks for one. Otherwise each builder works from the dashboard's
 * input, most of them with the session too, and returns one to-do or null; the nulls are dropped
 * at the end. The builders share no state, so moving one changes only the order of the list.
 */
import { childrenText, countText } from '../../base/figure-text.ts';
import { currentWave } from '../assessment/big/assessment-windows.ts';
import { pendingPlanOf } from '../assessment/skill/next-step-plans.ts';
import { pendingPlanChildren } from '../club/children/next-action.ts';
import { lessonsOfTracks } from '../club/classes/session-lessons.ts';
import { planClassesOf } from '../club/classes/taught-levels.ts';
import { planStatusOf } from '../club/sessions/session-days.ts';
import { seatAdults, unsetSeats } from '../club/sessions/session-strip.ts';
import type { ClassSession } from '../model/class-session.ts';
import { lessonCode } from '../model/lesson-codes.ts';
import { sessionLabel } from '../model/session-label.ts';
import { lessonTrackOf } from '../model/tiers.ts';
import { TRACK_NAMES, TRACKS } from '../model/tracks.ts';
import { type DashboardTodo, makeTodo } from './todo.ts';
import type { TodoInput } from './todo-input.ts';

const IN_THE_PLANNER = 'Teach › Schedule Builder';

/** What must be ready before the next session. */
export function beforeTodos(next: ClassSession | null, input: TodoInput): DashboardTodo[] {
  // Plans that wait for approval are held back here too, although their to-do needs no session.
  if (!next) return [createSessionTodo()];
  return [
    planTodo(next, input),
    adultsTodo(next, input),
    reviewPlansTodo(input),
    placementListTodo(next, input),
    printTodo(next, input),
  ].filter(todo => todo !== null);
}

function createSessionTodo() {
  return makeTodo('CREATE_SESSION', {
    title: 'Create the next session',
    detail: 'There is no next session yet.',
    where: 'Teach › Sessions',
    action: { label: 'Create', path: '/sessions/new' },
  });
}

/**
 * The detail names lessons only when there are some; an empty list leaves the bare "No plan yet."
 */
function planTodo(next: ClassSession, input: TodoInput) {
  if (planStatusOf(next) !== 'NOT_PLANNED') return null;
  const lessons = lessonList(next, input);
  return makeTodo('PLAN', {
    title: `Plan ${sessionLabel(next)}`,
    detail: lessons ? `No plan yet. ${lessons}.` : 'No plan yet.',
    where: IN_THE_PLANNER,
    action: { label: 'Plan', path: '/schedule', query: { session: next.class_session_id } },
  });
}

function lessonList(next: ClassSession, input: TodoInput): string {
  // Only active children count, so a track whose children are all paused is not named.
  const taught = new Set(input.students.filter(child => child.active).map(lessonTrackOf));
  const lessons = lessonsOfTracks(input, planClassesOf(input), next);
  // Going through TRACKS keeps the names in that order, whatever the order of the children. A
  // track without a child or without a lesson adds nothing, so the result can be an empty string.
  return TRACKS.flatMap(track => {
    const taken = taught.has(track) ? lessons[track] : null;
    return taken ? `${TRACK_NAMES[track]} ${lessonCode(taken.pack, track, taken.lesson)}` : [];
  }).join(', ');
}

function adultsTodo(next: ClassSession, { teachers, staffMode }: TodoInput) {
  const seats = seatAdults(next, teachers, staffMode);
  const unset = unsetSeats(seats).map(({ seat }) => seat);
  if (unset.length === 0) return null;
  // A seat without a name is passed over. With A1 held by Ngozi and two seats unset, the title
  // asks for A2 and A3 and the detail says "Set so far: A1 (Ngozi)."
  const set = seats.flatMap(({ seat, name }) => (name ? `${seat} (${name})` : []));
  return makeTodo('ADULTS', {
    title: `Choose ${unset.join(' and ')} for ${sessionLabel(next)}`,
    detail:
      set.length > 0 ? `Set so far: ${set.join(', ')}.` : 'Nobody is set for this session yet.',
    where: IN_THE_PLANNER,
    action: {
      label: 'Adults',
      path: '/schedule',
      query: { session: next.class_session_id, open: 'adults' },
    },
  });
}

function reviewPlansTodo({ students, plans }: TodoInput) {
  const waiting = pendingPlanChildren(students, id => pendingPlanOf(plans, id));
  if (waiting.length === 0) return null;
  return makeTodo('REVIEW_PLANS', {
    title: `Review ${countText(waiting.length, 'skill-check plan')}`,
    detail: 'Approve each plan, or change it, before it is used in class.',
    where: 'Assessment › Skill check',
    action: { label: 'Review', path: '/assessment/skill' },
    studentIds: waiting.map(({ student }) => student.student_id),
  });
}

function placementListTodo(next: ClassSession, { assessmentList }: TodoInput) {
  // No list and an empty list are treated alike.
  if (!assessmentList?.length) return null;
  return makeTodo('PLACEMENT_LIST', {
    title: `Placement list for ${sessionLabel(next)}: ${childrenText(assessmentList.length)}`,
    where: 'Assessment › To assess',
    action: { label: 'Open list', path: '/assessment', query: { session: next.class_session_id } },
    studentIds: assessmentList,
  });
}

/**
 * Without print figures there is no to-do at all, rather than one that names part of the papers.
 * The dates are compared as text, which holds while both are written year first, as in 2026-01-31.
 */
function printTodo(next: ClassSession, { config, print, today }: TodoInput) {
  // On the day itself it is too late to print.
  if (!print || next.session_date <= today) return null;
  const { missionCards, catchUpGroups } = print;
  const placesAll =
    next.mode === 'WEEK1_BASELINE' && currentWave(config, next.week_number) === null;
  // The plan has a button for each paper of the day, and for no other.
  const inPlan = {
    where: 'Teach › Schedule Builder',
    action: {
      label: 'Print',
      path: '/schedule',
      query: { session: next.class_session_id, section: 'papers' },
    },
  };
  // The order counts, because the first paper due gives the to-do its place and link. One mission
  // card and two catch-up groups lead to the planner; a catch-up group alone leads to Students ›
  // Sounds.
  const due = [
    placesAll && { text: 'Placement cards', ...inPlan },
    missionCards > 0 && { text: `Mission cards ×${missionCards}`, ...inPlan },
    catchUpGroups > 0 && {
      text: countText(catchUpGroups, 'catch-up group card'),
      where: 'Students › Sounds',
      action: { label: 'Print', path: '/sounds' },
    },
  ].filter(papers => papers !== false);
  if (!due[0]) return null;
  const { where, action } = due[0];
  return makeTodo('PRINT', {
    title: `Print for ${sessionLabel(next)}`,
    detail: due.map(({ text }) => text).join(' · '),
    where,
    action,
  });
}

/*
 * Works out where a child stands on the club roster: counts and filters by enrolment, whether the
 * child is new, the status menu, the effect of a chosen action, and the placement text. Counts,
 * filter and menu all read the status through `enrollmentOf`, so they agree about a child.
 * `statusActionsFor` gives the choices and `applyStatusAction` turns one into a changed record
 * with a notice, or into a message when a promotion is refused.
 */
import { dayNumberOf, localDateOf } from '../../../base/dates.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { ENROLLMENT_STATUSES, type EnrollmentStatus } from '../../model/club-constants.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';
import { enrollmentOf, withEnrollment } from '../../model/enrollment.ts';
import { type ChildLevel, LEVEL_LABELS, type Student } from '../../model/student.ts';
import { isMentor, promoteToMentor, stepBackFromMentor, tierOf } from '../../model/tiers.ts';

/**
 * Days 0 to 27 after joining count as new; day 28 no longer does.
 */
const NEW_FOR_DAYS = 28;

export const STATUS_FILTERS = [...ENROLLMENT_STATUSES, 'ALL'] as const;
export type StatusFilter = (typeof STATUS_FILTERS)[number];

export const STATUS_FILTER_LABELS: Readonly<Record<StatusFilter, string>> = {
  ACTIVE: 'Active',
  PAUSED: 'Paused',
  ALUMNI: 'Alumni',
  ALL: 'All',
};

export const STATUS_ACTION_LABELS = {
  PROMOTE: 'Promote to MENTOR',
  STEP_BACK: 'Step back to ADV',
  PAUSE: 'Pause',
  ALUMNI: 'Mark as alumni',
  ACTIVATE: 'Make active',
} as const;
/**
 * Taken from the labels, so an action can't be added without a text for the menu.
 */
export type StatusAction = keyof typeof STATUS_ACTION_LABELS;

/**
 * A refusal carries no student, so a caller has to check `ok` before it can reach a record to
 * save.
 */
export type StatusActionResult =
  { ok: true; student: Student; notice: string } | { ok: false; message: string };

export function statusCounts(children: readonly Student[]): Record<StatusFilter, number> {
  // Counting through the filter itself keeps each number equal to the length of the list that the
  // filter shows.
  const countOf = (status: EnrollmentStatus) => filterByStatus(children, status).length;
  return {
    ACTIVE: countOf('ACTIVE'),
    PAUSED: countOf('PAUSED'),
    ALUMNI: countOf('ALUMNI'),
    ALL: children.length,
  };
}

export function filterByStatus(children: readonly Student[], filter: StatusFilter): Student[] {
  return children.filter(child => filter === 'ALL' || enrollmentOf(child) === filter);
}

/** New for four weeks; nobody is new in the week in which the whole club starts. */
export function isNewChild(
  child: Pick<Student, 'created_at'>,
  today: string,
  clubStart: string,
): boolean {
  const addedOn = localDateOf(child.created_at);
  // Without a date of joining a child can't be shown as new.
  if (!addedOn) return false;
  const days = dayNumberOf(today) - dayNumberOf(addedOn);
  // A date after today gives a negative number and isn't new. Without the week test the whole
  // first intake would be marked: with a start on 2026-01-05, a child added on 2026-01-10 is in
  // week 1 and never counts.
  return days >= 0 && days < NEW_FOR_DAYS && weekNumberOf(addedOn, clubStart) > 1;
}

/** What an adult with these rights may do to a child's status, in menu order. */
export function statusActionsFor(
  child: Student,
  rights: { promote: boolean; edit: boolean },
): StatusAction[] {
  const enrollment = enrollmentOf(child);
  const actions: StatusAction[] = [];
  if (rights.promote) {
    // A mentor is offered the way back whatever the enrolment. A paused ADV child can still be
    // promoted, but one marked as alumni has to be made active first.
    if (isMentor(child)) actions.push('STEP_BACK');
    else if (tierOf(child) === 'ADV' && enrollment !== 'ALUMNI') actions.push('PROMOTE');
  }
  if (rights.edit) {
    // These tests overlap on purpose of the menu: an active child gets PAUSE and ALUMNI, a paused
    // one ALUMNI and ACTIVATE, and one marked as alumni just ACTIVATE.
    if (enrollment === 'ACTIVE') actions.push('PAUSE');
    if (enrollment !== 'ALUMNI') actions.push('ALUMNI');
    if (enrollment !== 'ACTIVE') actions.push('ACTIVATE');
  }
  return actions;
}

/**
 * Rights are settled in `statusActionsFor`, not here. Only PROMOTE can be refused, and only
 * PROMOTE uses `today`; `name` goes into the texts alone.
 */
export function applyStatusAction(
  child: Student,
  action: StatusAction,
  today: string,
  name: string,
): StatusActionResult {
  const done = (student: Student, notice: string) => ({ ok: true as const, student, notice });
  switch (action) {
    case 'PROMOTE': {
      const promoted = promoteToMentor(child, today);
      if (promoted.ok) {
        return done(
          promoted.student,
          `${name} is a MENTOR from today: Book Circle and F1 helper. Their level stays Advanced.`,
        );
      }
      return {
        ok: false,
        message:
          promoted.reason === 'ALREADY_MENTOR'
            ? `${name} is already a MENTOR.`
            : 'Only an ADV child can become a MENTOR.',
      };
    }
    case 'STEP_BACK':
      return done(stepBackFromMentor(child), `${name} is back in ADV.`);
    case 'PAUSE':
      return done(
        withEnrollment(child, 'PAUSED'),
        `${name} is paused: off the check-in sheet, the queue, the groups and the buddies. All records stay.`,
      );
    case 'ALUMNI':
      return done(
        withEnrollment(child, 'ALUMNI'),
        `${name} is marked as alumni. All records stay; you can make them active again.`,
      );
    case 'ACTIVATE':
      return done(
        withEnrollment(child, 'ACTIVE'),
        `${name} is active again. At their next check-in they count as a returnee.`,
      );
  }
}

export interface PlacementLine {
  week: number;
  level: ChildLevel;
}

/** Of a child's latest real assessment; null when it has no result. */
export function placementLineOf(assessment: Assessment | null | undefined): PlacementLine | null {
  if (!assessment?.computed_result) return null;
  return { week: assessment.week_number, level: assessment.computed_result.assigned_level };
}

/** Without a result here the child's own record tells what another device found. */
export function placementText(
  line: PlacementLine | null,
  child?: Pick<Student, 'current_level' | 'last_assessed_at'>,
): string {
  // A result at hand wins over the child's record. The record's level counts only with a
  // `last_assessed_at`, since otherwise the starting level of a child who was never assessed would
  // be shown as a placement.
  const level = line?.level ?? (child?.last_assessed_at && child.current_level);
  return level ? `Placement: ${LEVEL_LABELS[level]}` : 'No placement yet';
}

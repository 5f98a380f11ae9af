/*
 * Builds the sample students from a fixed list and keeps them in list order, because a child's
 * number is its array index plus one. demoChildren makes the new profiles. demoEnrolmentChanges
 * looks children up in such an array and gives back only the changed copies, not the whole club.
 */
import { newId } from '../../base/ids.ts';
import { newStudentProfile } from '../../rules/club/children/student-draft.ts';
import { withEnrollment } from '../../rules/model/enrollment.ts';
import type { Student } from '../../rules/model/student.ts';
import { promoteToMentor } from '../../rules/model/tiers.ts';
import { DEMO_DEVICE_ID } from './demo-club.ts';

/** The other tables name a child by its number: its place in this list, from 1. */
export const DEMO_CHILDREN: readonly (readonly [name: string, age: number])[] = [
  ['Adaeze O.', 7],
  ['Chidi N.', 9],
  ['Ifeoma E.', 10],
  ['Obinna A.', 6],
  ['Ngozi U.', 11],
  ['Emeka I.', 8],
  ['Amara C.', 12],
  ['Somto M.', 5],
  ['Nneka O.', 9],
  ['Kelechi D.', 8],
  ['Uchenna N.', 13],
  ['Oluchi E.', 4],
  ['Ikenna O.', 10],
  ['Chioma A.', 7],
  ['Tobenna U.', 6],
  ['Ebere K.', 9],
  ['Chinedu M.', 11],
  ['Nkechi I.', 14],
  ['Ugonna E.', 8],
  ['Kamsi N.', 6],
  ['Ifeanyi C.', 10],
  ['Chiamaka O.', 12],
  ['Zikora A.', 3],
  ['Ekene U.', 7],
  ['Adanna M.', 7],
  ['Nnamdi E.', 8],
  ['Munachi I.', 6],
  ['Ijeoma N.', 9],
  ['Chuka O.', 7],
  ['Ogechi A.', 8],
  ['Arinze K.', 9],
  ['Uloma C.', 10],
  ['Chibuike D.', 11],
  ['Nkiruka E.', 12],
  ['Ebuka M.', 11],
  ['Obiageli U.', 13],
  ['Lotanna I.', 5],
];

const ADDED_AT = '2026-10-26T08:30:00.000Z';
/**
 * Child 23 gets a later created_at than the others, and demoPlacements skips its runs in sessions
 * created before then.
 */
const JOINED_LATER: Readonly<Record<number, string>> = { 23: '2026-11-20T07:30:00.000Z' };
/**
 * Dealt out by index modulo five, so children 1, 6 and 11 share the first entry.
 */
const DIALECTS = ['ONITSHA', 'STANDARD_IGBO', '', '', ''] as const;
const MENTORS = [5, 22];

/**
 * Number 1 reads index 0. A number past the end would give undefined behind the type's back, so
 * pass the full list in its first order.
 */
export function childNo(children: readonly Student[], number: number): Student {
  return children[number - 1]!;
}

export function demoChildren(cohort_id: string): Student[] {
  return DEMO_CHILDREN.map(([display_name, age_years], index) => {
    const number = index + 1;
    // Child 7 becomes 007, in both the learner code and the consent reference.
    const digits = String(number).padStart(3, '0');
    const child = newStudentProfile(
      {
        display_name,
        age_years,
        igbo_dialect_note: DIALECTS[index % DIALECTS.length]!,
        learner_code: `ZLM-${digits}`,
        consent_checked: true,
        consent_ref: `TEST-${digits}`,
        consent_date: '2026-10-24',
      },
      {
        student_id: newId(),
        cohort_id,
        now: JOINED_LATER[number] ?? ADDED_AT,
        device_id: DEMO_DEVICE_ID,
      },
    );
    // Numbers 1 to 8 get 2026-Q2 and 9 to 16 get 2026-Q3; from 17 on the profile stays as
    // newStudentProfile made it.
    if (number > 16) return child;
    return { ...child, entry_cohort: number <= 8 ? '2026-Q2' : '2026-Q3' };
  });
}

/** The children whose place in the club has changed: two mentors, one paused, one who has left. */
export function demoEnrolmentChanges(children: readonly Student[]): Student[] {
  const mentors = MENTORS.map(number => {
    const promotion = promoteToMentor(childNo(children, number), '2026-11-21');
    // A refused promotion stops the whole build, so a change to the promotion rules or to MENTORS
    // shows up at once.
    if (!promotion.ok) throw new Error(`sample MENTOR ${number}: ${promotion.reason}`);
    return promotion.student;
  });
  return [
    ...mentors,
    withEnrollment(childNo(children, 21), 'PAUSED'),
    withEnrollment(childNo(children, 18), 'ALUMNI'),
  ];
}

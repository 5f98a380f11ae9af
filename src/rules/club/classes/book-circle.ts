import { capitalised } from '../../../base/capitalised.ts';
import { sentencesOf } from '../../../base/sentences.ts';
import { mentorIds } from '../../course/buddies/buddy-pairing.ts';
import { type AttendanceSession, checkedInOrAll } from '../../model/attendance-weeks.ts';
import type { Student } from '../../model/student.ts';

/*
 * The mentors read in the Book Circle. The lessons of the later seasons have tasks for it, but many clubs have no
 * mentor yet.
 */

/** One of those checked in is a mentor, or before the check-in anybody who may come. */
export function mayHaveBookCircle(
  students: readonly Student[],
  session: Pick<AttendanceSession, 'attendance_records'> | null,
): boolean {
  return mentorIds(checkedInOrAll(students, session)).size > 0;
}

/** Here A3 can do what the mentors would. */
const TAKEN_OVER = [
  ['let the Book Circle play stuck readers', 'play a stuck reader'],
  ['Book Circle plays stuck', 'you play stuck'],
] as const;

/** What A3 does in a group round without mentors. */
export function withoutBookCircle(task: string): string {
  if (!task.includes('Book Circle')) return task;
  const own = TAKEN_OVER.reduce((text, [theirs, yours]) => text.replace(theirs, yours), task);
  const left = sentencesOf(own).flatMap(sentence => {
    const clauses = sentence.trim().split('; ');
    if (isForMentors(clauses[0]!)) return [];
    const others = clauses.filter(clause => !isForMentors(clause)).join('; ');
    return /[.!?][”)]*$/.test(others) ? others : `${others}.`;
  });
  return capitalised(left.join(' ').replace(/^Then /, ''));
}

const isForMentors = (clause: string) => /Book Circle|\bits readers\b/.test(clause);

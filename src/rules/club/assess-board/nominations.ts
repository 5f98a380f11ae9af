import { compareCodeUnits } from '../../../base/compare.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import type { LiveObservation } from '../../assessment/notes/observations.ts';
import { waitingTriggers } from '../../assessment/notes/triggers.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import { childrenToHearAgain, TO_HEAR_AGAIN_TEXT } from '../move-up/to-hear-again.ts';

export interface Nomination {
  note: LiveObservation;
  /** What the note says, and who wrote it. */
  detail: string;
}

/** By child, in the order of each child's first note of either kind. */
export interface Nominations {
  skill: ReadonlyMap<string, Nomination>;
  placement: ReadonlyMap<string, Nomination>;
}

export interface NotedClub {
  students: readonly Student[];
  observations: readonly LiveObservation[];
  assessments: readonly Assessment[];
  diagnostics: readonly SkillCheck[];
  teacherNames?: ReadonlyMap<string, string>;
}

/** By child, why an adult asks for its placement: in a class note, or before a move up. */
export function askedPlacements(
  club: NotedClub & { readonly sessions: readonly ClassSession[] },
  { placement }: Nominations = nominationsOf(club),
): Map<string, string> {
  const toHearAgain = childrenToHearAgain(club.students, club.sessions);
  return new Map([
    ...[...toHearAgain].map(id => [id, TO_HEAR_AGAIN_TEXT] as const),
    ...[...placement].map(([id, { detail }]) => [id, detail] as const),
  ]);
}

/** Of the class notes that still wait for their check, each child's first of each kind. */
export function nominationsOf(club: NotedClub): Nominations {
  const { students, observations, assessments, diagnostics, teacherNames } = club;
  const queued = waitingTriggers(observations, assessments, diagnostics, students).sort((a, b) =>
    compareCodeUnits(`${a.recorded_at} ${a.id}`, `${b.recorded_at} ${b.id}`),
  );
  const skill = new Map<string, Nomination>();
  const placement = new Map<string, Nomination>();
  for (const [studentId, notes] of groupedBy(queued, note => note.student_id)) {
    for (const note of notes) {
      const ofKind = note.trigger.type === 'TYPE2_EGRA' ? skill : placement;
      if (ofKind.has(studentId)) continue;
      const text = note.note || 'Suggested in class';
      const adult = teacherNames?.get(note.observer_teacher_id);
      ofKind.set(studentId, { note, detail: adult ? `${text} (${adult})` : text });
    }
  }
  return { skill, placement };
}

import { compareCodeUnits } from '../../../base/compare.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import type { LiveObservation } from '../../assessment/notes/observations.ts';
import { waitingTriggers } from '../../assessment/notes/triggers.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import type { Student } from '../../model/student.ts';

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

/** When each child was asked for whose placement is still to come. */
export function askedAtOf({ placement }: Nominations): Map<string, string> {
  return new Map([...placement].map(([studentId, { note }]) => [studentId, note.recorded_at]));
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

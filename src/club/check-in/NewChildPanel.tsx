/*
 * Shows the form for a child who is not on the list yet, stores the child and adds it to the
 * club's held records. The codes already in use go both into the suggested new code and to the
 * form. The records must have been read before this is drawn, as `days.value!` is used without a
 * check.
 */
import { useEffect, useRef } from 'preact/hooks';
import { addStudent } from '../../data/club/new-student.ts';
import { newLearnerCode } from '../../rules/club/children/learner-codes.ts';
import { emptyStudentDraft, type StudentDraft } from '../../rules/club/children/student-draft.ts';
import type { Student } from '../../rules/model/student.ts';
import { session } from '../../shell/session/session.ts';
import { focusIfLost } from '../../ui/focus-if-lost.ts';
import { Card } from '../../ui/layout/Card.tsx';
import { ChildForm } from '../child/ChildForm.tsx';
import type { ClubDays } from './use-club-days.ts';

interface NewChildPanelProps {
  clubId: string;
  days: ClubDays;
  onAdded: (child: Student) => void;
  onClose: () => void;
}

/** For a child who turns up for the first time. */
export function NewChildPanel({ clubId, days, onAdded, onClose }: NewChildPanelProps) {
  const codes = days.value!.students.map(child => child.learner_code);
  const card = useRef<HTMLElement>(null);
  useEffect(() => focusIfLost(card.current), []);

  async function add(typed: StudentDraft): Promise<void> {
    // Filled inside the callback below, so it may be read only after `days.change` has been
    // awaited.
    let child!: Student;
    await days.change(async known => {
      child = await addStudent(clubId, typed);
      // Builds on the `known` that the change is given, not on the list from the last drawing,
      // which may be older by now.
      return { ...known, students: [...known.students, child] };
    });
    // Reached only when the change has gone through; if it rejects, the panel is not closed and no
    // child is handed on.
    onClose();
    onAdded(child);
  }

  return (
    <Card ref={card} tabIndex={-1} title="Add a new child">
      <ChildForm
        initial={emptyStudentDraft(newLearnerCode(session.cohort ?? {}, codes))}
        isNew
        otherCodes={codes}
        known={days.value!.students}
        submitLabel="Add and mark present"
        onSubmit={add}
        onCancel={onClose}
      />
    </Card>
  );
}

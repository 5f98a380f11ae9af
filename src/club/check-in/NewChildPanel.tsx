import { useEffect, useRef, useState } from 'preact/hooks';
import { addStudent } from '../../data/club/new-student.ts';
import { emptyStudentDraft, nextLearnerCode } from '../../rules/club/children/student-draft.ts';
import type { Student } from '../../rules/model/student.ts';
import { Card } from '../../ui/Card.tsx';
import { focusIfLost } from '../../ui/focus-if-lost.ts';
import { ChildForm } from '../child/ChildForm.tsx';
import type { ClubDays } from './club-days.ts';

interface NewChildPanelProps {
  club: ClubDays;
  students: readonly Student[];
  onAdded: (child: Student) => void;
  onClose: () => void;
}

/** For a child who turns up for the first time. */
export function NewChildPanel({ club, students, onAdded, onClose }: NewChildPanelProps) {
  const codes = students.map(child => child.learner_code);
  const [draft] = useState(() => emptyStudentDraft(nextLearnerCode(codes)));
  const card = useRef<HTMLElement>(null);
  useEffect(() => focusIfLost(card.current), []);
  return (
    <Card ref={card} tabIndex={-1} title="Add a new child">
      <ChildForm
        initial={draft}
        isNew
        otherCodes={codes}
        submitLabel="Add and mark present"
        onSubmit={async typed => {
          const child = await club.addStudent(() => addStudent(club.clubId, typed));
          onClose();
          onAdded(child);
        }}
        onCancel={onClose}
      />
    </Card>
  );
}

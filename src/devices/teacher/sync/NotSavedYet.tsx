import type { TeacherPhoneData } from '../../../data/devices/teacher-phone-data.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';
import { ChildName } from '../../../ui/ChildName.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';

/** A result that nobody has saved is not sent: on the laptop the child would still have to be tested. */
export function NotSavedYet({ unsaved, students }: TeacherPhoneData) {
  if (unsaved.length === 0) return null;
  return (
    <Alert tone="careful" data-testid="sync-not-saved">
      Read to the end, not saved yet. Save these first, or they are not sent:
      <ul>
        {unsaved.map(({ student_id, kind, target }) => (
          <li key={`${student_id} ${kind}`}>
            <ChildName
              child={students.find(child => child.student_id === student_id)!}
              among={students}
            />{' '}
            · {kind} · <Link href={href(target.path, target.query)}>Resume</Link>
          </li>
        ))}
      </ul>
    </Alert>
  );
}

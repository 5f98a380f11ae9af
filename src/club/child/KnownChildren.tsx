import { mayBeOneName, mayBeShortName, namePartsOf } from '../../rules/model/child-names.ts';
import { enrollmentOf } from '../../rules/model/enrollment.ts';
import type { Student } from '../../rules/model/student.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import { ChildName } from '../../ui/ChildName.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import styles from './ChildForm.module.css';

const STATES = { ACTIVE: '', PAUSED: ' as paused', ALUMNI: ' as alumni' } as const;

/**
 * Who comes back after a season stands in no check-in, and would begin a second record without the old results. There
 * the first name is enough to ask: nobody sees that the list has the child with its family name. Among those who come,
 * it is enough once a family name was typed: the list may have the child without. A letter alone tells two apart.
 */
export function KnownChildren({ name, students }: { name: string; students: readonly Student[] }) {
  const [, familyName = ''] = namePartsOf(name);
  const known = students.filter(child => {
    const mayBeSame = child.active && familyName.length < 2 ? mayBeOneName : mayBeShortName;
    return mayBeSame(child.display_name, name);
  });
  return (
    <div role="status" class={styles.known}>
      {known.map(child => {
        const state = STATES[enrollmentOf(child)];
        return (
          <Alert key={child.student_id} data-testid="known-child">
            <Link href={href('/student', { id: child.student_id })}>
              <ChildName child={child} />
            </Link>{' '}
            is on the list already{state}.{' '}
            {!child.active
              ? 'If the child is back, press “Make active” there.'
              : familyName
                ? 'Is this the same child? Then don’t add the child again.'
                : `If this is another child, add a letter of the family name, such as “${name.trim()} O.”`}
          </Alert>
        );
      })}
    </div>
  );
}

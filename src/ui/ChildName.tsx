import type { Student } from '../rules/model/student.ts';
import styles from './ChildName.module.css';

/** A child's name with the code that tells two of one name apart. */
export function ChildName({ child }: { child: Pick<Student, 'display_name' | 'learner_code'> }) {
  return (
    <span class={styles.child}>
      <b>{child.display_name}</b> <span class={styles.code}>{child.learner_code}</span>
    </span>
  );
}

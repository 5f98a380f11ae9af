import { type NamedChild, namesakeMark } from '../rules/model/child-names.ts';
import styles from './ChildName.module.css';
import { classNames } from './class-names.ts';

interface ChildNameProps {
  child: NamedChild;
  /**
   * The children of the list in which it stands; all of the club where a child is called or named alone.
   * Beside a name that two of them have stands the age, or else the code. Without them the code always stands there.
   */
  among?: readonly NamedChild[];
  /** The code stands there, too. */
  withCode?: boolean;
  /** Keeps to one line: a long name is cut, its code never. */
  oneLine?: boolean;
}

/** A child's name as adults read it, with what tells two of one name apart. */
export function ChildName({ child, among, withCode = !among, oneLine }: ChildNameProps) {
  const code = withCode ? child.learner_code : null;
  const mark = among && namesakeMark(child, among);
  const marks = [...new Set([code, mark])].filter(Boolean).join(', ');
  return (
    <span class={classNames(styles.child, oneLine && styles.oneLine)}>
      <span>{child.display_name}</span>
      {marks && (
        <>
          {' '}
          <span class={styles.code}>{marks}</span>
        </>
      )}
    </span>
  );
}

import { hasNamesake, type NamedChild } from '../rules/model/child-names.ts';
import styles from './ChildName.module.css';
import { classNames } from './class-names.ts';

interface ChildNameProps {
  child: NamedChild;
  /**
   * The children it could be taken for, as a rule all of the club: the code stands beside a name that
   * two of them have. Without them it always does.
   */
  among?: readonly NamedChild[];
  /** Keeps to one line: a long name is cut, its code never. */
  oneLine?: boolean;
}

/** A child's name as adults read it, with the learner code that tells two of one name apart. */
export function ChildName({ child, among, oneLine }: ChildNameProps) {
  const hasCode = !among || hasNamesake(child, among);
  return (
    <span class={classNames(styles.child, oneLine && styles.oneLine)}>
      <span>{child.display_name}</span>
      {hasCode && (
        <>
          {' '}
          <span class={styles.code}>{child.learner_code}</span>
        </>
      )}
    </span>
  );
}

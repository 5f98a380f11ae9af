import { type NamedChild, namesakeMark } from '../rules/model/child-names.ts';
import styles from './ChildName.module.css';
import { classNames } from './class-names.ts';

interface ChildNameProps {
  child: NamedChild;
  /**
   * The children it could be taken for, as a rule all of the club: the code stands beside a name that
   * two of them have, with the age where it differs. Without them the code always stands there.
   */
  among?: readonly NamedChild[];
  /** The code stands there anyway. */
  withCode?: boolean;
  /** Keeps to one line: a long name is cut, its code never. */
  oneLine?: boolean;
}

/** A child's name as adults read it, with the learner code that tells two of one name apart. */
export function ChildName({ child, among, withCode = !among, oneLine }: ChildNameProps) {
  const mark = (among && namesakeMark(child, among)) ?? (withCode ? child.learner_code : null);
  return (
    <span class={classNames(styles.child, oneLine && styles.oneLine)}>
      <span>{child.display_name}</span>
      {mark && (
        <>
          {' '}
          <span class={styles.code}>{mark}</span>
        </>
      )}
    </span>
  );
}

import type { ButtonHTMLAttributes } from 'preact';
import styles from './ClassCard.module.css';

interface AllClassesCardProps extends Omit<ButtonHTMLAttributes, 'class' | 'onClick' | 'children'> {
  selected: boolean;
  onpick: () => void;
  /** A small second line, such as the number of children. */
  sub?: string;
  subTestid?: string;
}

/** Stands before the class cards and takes the choice back. */
export function AllClassesCard(props: AllClassesCardProps) {
  const { selected, onpick, sub, subTestid, ...rest } = props;
  return (
    <button type="button" {...rest} class={styles.all} aria-pressed={selected} onClick={onpick}>
      <b>All classes</b>
      {sub && (
        <span class={styles.sub} data-testid={subTestid}>
          {sub}
        </span>
      )}
    </button>
  );
}

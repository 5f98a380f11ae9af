import { classNames } from '../../../ui/class-names.ts';
import styles from './SayLine.module.css';

interface SayLineProps {
  igbo?: boolean;
  children: string;
}

/** A line that the adult reads out to the child. */
export function SayLine({ igbo = false, children }: SayLineProps) {
  return (
    <p class={classNames(styles.line, igbo && 'igbo-dots')} lang={igbo ? 'ig' : undefined}>
      {children}
    </p>
  );
}

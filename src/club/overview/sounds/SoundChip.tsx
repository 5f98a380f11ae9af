import type { ClassSoundCell } from '../../../rules/club/overview/class-sounds.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import styles from './SoundChip.module.css';

interface SoundChipProps {
  cell: ClassSoundCell;
  href: string;
  'data-testid'?: string;
}

/** A sound with the number of children who need work on it. */
export function SoundChip({ cell: { sound, needsWork }, ...link }: SoundChipProps) {
  return (
    <Link {...link} class={styles.link} title={`${sound}: ${needsWork} need work`}>
      <span class={styles.chip}>
        {sound} <b>{needsWork}</b>
      </span>
    </Link>
  );
}

import { BandMark } from './BandMark.tsx';
import styles from './BuddyShape.module.css';
import { type BuddyTeam, bandShapeName } from './band-names.ts';

interface BuddyShapeProps {
  team: BuddyTeam;
  label?: string;
  /** Hidden from screen readers, where the words beside it say the same. */
  decorative?: boolean;
}

/** The shape of a group of reading buddies on the big screen; mentors meet at the open book. */
export function BuddyShape({ team, label, decorative = false }: BuddyShapeProps) {
  const name = label ?? (team === 'CIRCLE' ? 'Book Circle' : bandShapeName(team));
  return (
    <span
      class={styles.shape}
      data-testid="buddy-shape"
      data-team={bandShapeName(team)}
      {...(decorative ? { 'aria-hidden': true } : { role: 'img', 'aria-label': name })}
    >
      {team === 'CIRCLE' ? <OpenBook /> : <BandMark band={team} testid="buddy-band-mark" />}
    </span>
  );
}

function OpenBook() {
  return (
    <svg viewBox="0 0 22 22" aria-hidden="true" stroke-linecap="round" stroke-linejoin="round">
      <path
        d="M11 5.6C8.3 3.5 4.7 3 1.2 3.8v13.4c3.5-.8 7.1-.3 9.8 1.8 2.7-2.1 6.3-2.6 9.8-1.8V3.8c-3.5-.8-7.1-.3-9.8 1.8Z"
        fill="var(--mentor)"
        stroke="var(--ink)"
        stroke-width="1.2"
      />
      <path d="M11 7v10" fill="none" stroke="var(--card)" stroke-width="1.6" />
    </svg>
  );
}

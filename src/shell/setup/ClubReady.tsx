/*
 * Shows the name and transfer code of a club that already exists and passes that club to onDone
 * when the button is pressed. It stores nothing itself: ClubForm shows it after a successful save,
 * and the wizard shows it when it opens on a device that has a club.
 */
import { useEffect, useRef } from 'preact/hooks';
import type { Cohort } from '../../rules/model/club-config.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { focusIfLost } from '../../ui/focus-if-lost.ts';
import styles from './setup.module.css';

interface Props {
  club: Cohort;
  doneLabel: string;
  onDone: (club: Cohort) => void;
}

/** Shows a new club's transfer code: the one moment to write it down. */
export function ClubReady({ club, doneLabel, onDone }: Props) {
  const place = useRef<HTMLDivElement>(null);
  // The button that was pressed to get here may be gone, and the focus with it. The tabIndex of -1
  // lets the container take focus from code without becoming a Tab stop.
  useEffect(() => focusIfLost(place.current), []);
  return (
    <div ref={place} class={styles.form} tabIndex={-1}>
      <p role="status">
        Club <strong>{club.name}</strong> is ready. Its transfer code is:
      </p>
      <p class={styles.code} data-testid="transfer-secret">
        {club.transfer_secret}
      </p>
      <p>
        Write this code down and keep it apart from the phones. You need it to open data files from
        this club on another device. Admins can see it again in Settings.
      </p>
      <div class={styles.actions}>
        <Button variant="primary" onClick={() => onDone(club)}>
          {doneLabel}
        </Button>
      </div>
    </div>
  );
}

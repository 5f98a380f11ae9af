/*
 * Lays out the bar from three sources: props from the frame, the signed-in adult from session, and
 * topBarState, which the shown page fills with its content and start action. Without a teacher,
 * both the name and the Lock button are left out. A missing title or slot content leaves no empty
 * element.
 */
import type { ComponentChildren } from 'preact';
import { isSampleClub } from '../../rules/model/sample-club.ts';
import { seatLabel } from '../../rules/model/seats.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { LinkButton } from '../routing/LinkButton.tsx';
import { session } from '../session/session.ts';
import styles from './TopBar.module.css';
import { topBarState } from './top-bar-state.ts';

interface TopBarProps {
  title: string | null;
  /** The menu button, where the navigation is a drawer. */
  menu: ComponentChildren;
  /**
   * Only allows the start button; it still needs a start in topBarState that leads somewhere.
   */
  hasStart: boolean;
}

/** Where the adult is, who is signed in, the way to lock, and the page's main action. */
export function TopBar({ title, menu, hasStart }: TopBarProps) {
  const { teacher, cohort } = session;
  return (
    <div class={styles.bar}>
      {menu}
      {title && (
        <p class={styles.title} data-testid="shell-title">
          {title}
        </p>
      )}
      {topBarState.current && <div class={styles.slot}>{topBarState.current}</div>}
      {teacher && (
        <>
          <p class={styles.teacher} data-testid="current-teacher">
            <span>{teacher.display_name}</span>
            {teacher.seat && ` · ${seatLabel(teacher.seat)}`}
            {isSampleClub(cohort?.cohort_id) && ' · Sample data'}
          </p>
          <Button class={styles.lock} onClick={() => void session.lock()}>
            Lock
          </Button>
        </>
      )}
      {hasStart && <StartButton />}
    </div>
  );
}

function StartButton() {
  const { start } = topBarState;
  // A start with neither a handler nor an address would be a dead button, so nothing is drawn.
  if (!start || !(start.onclick || start.href)) return null;
  const { label, title, testid = 'open-big-screen' } = start;
  // The const assertion keeps 'primary' as a literal type, so the same props fit both the link and
  // the button.
  const look = { variant: 'primary', title, 'data-testid': testid, class: styles.start } as const;
  // An address wins over a handler if a page gives both.
  if (start.href) {
    return (
      <LinkButton {...look} href={start.href}>
        {label}
      </LinkButton>
    );
  }
  return (
    <Button {...look} disabled={start.disabled} onClick={start.onclick}>
      {label}
    </Button>
  );
}

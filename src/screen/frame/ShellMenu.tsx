/*
 * Opens a menu with links to the other screens, the full-screen switch and the way back to the
 * teacher view. The caller owns the open state, so it can close the menu by a key or in the dark.
 * The way back does not lead off at once: it raises a question, whose state is kept outside the
 * menu and so survives its closing.
 */
import { type Signal, useSignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { useEffect, useRef } from 'preact/hooks';
import { Link } from '../../shell/routing/Link.tsx';
import { href, type QueryInit } from '../../shell/routing/router.ts';
import { toggleFullscreen, useIsFullscreen } from './fullscreen.ts';
import { KeyCap } from './KeyLine.tsx';
import { LeaveQuestion } from './LeaveQuestion.tsx';
import styles from './ScreenShell.module.css';

/**
 * The first of each pair is the last part of the address `/screen/…` and the second the link's
 * text; they show in this order.
 */
const SCREENS = [
  ['timer', 'Timer'],
  ['groups', 'Groups'],
  ['story', 'Story'],
  ['lesson', 'Lesson'],
  ['club', 'Lumbrel lesson'],
] as const;

/**
 * Derived from the list, so a new row there widens the type by itself.
 */
export type ScreenKey = (typeof SCREENS)[number][0];

export interface ShellMenuProps {
  screen: ScreenKey;
  /** Where "Back to teacher view" leads. */
  exit: string;
  /** The query of a screen's link. */
  links?: Partial<Record<ScreenKey, QueryInit>>;
  /** The page's own part of the menu. */
  menu?: ComponentChildren;
}

export function ShellMenu(props: ShellMenuProps & { isOpen: Signal<boolean> }) {
  // With `links` of `{ timer: { session: 'w3' } }` the timer's link is
  // `#/screen/timer?session=w3`; a screen without an entry gets no query.
  const { screen, exit, links = {}, menu, isOpen } = props;
  const root = useRef<HTMLDivElement>(null);
  const isFullscreen = useIsFullscreen();
  const isLeaving = useSignal(false);

  useEffect(() => {
    const closeFromOutside = ({ target }: PointerEvent) => {
      // The Menu button lies inside `root` too. Were its press taken as outside, the menu would
      // close on the press and the click after it would open it again.
      if (!root.current?.contains(target as Node)) isOpen.value = false;
    };
    window.addEventListener('pointerdown', closeFromOutside);
    return () => window.removeEventListener('pointerdown', closeFromOutside);
  }, []);

  // After the click has run its course: a link that has left the page leads nowhere.
  const closeSoon = () =>
    setTimeout(() => {
      isOpen.value = false;
    });

  return (
    <div ref={root}>
      <button
        type="button"
        class={styles.control}
        aria-expanded={isOpen.value}
        data-testid="shell-menu-button"
        onClick={() => {
          isOpen.value = !isOpen.value;
        }}
      >
        Menu
      </button>
      {isOpen.value && (
        // biome-ignore lint/a11y/noStaticElementInteractions lint/a11y/useKeyWithClickEvents: Escape closes it for the keyboard.
        <div class={styles.menu} data-testid="shell-menu" onClick={closeSoon}>
          {menu}
          <nav aria-label="Big screen">
            <ul class={styles.menuRow}>
              {SCREENS.map(([key, label]) => (
                <li key={key}>
                  <Link
                    class={styles.control}
                    href={href(`/screen/${key}`, links[key])}
                    aria-current={key === screen ? 'page' : undefined}
                    data-testid={`screen-link-${key}`}
                  >
                    {label}
                  </Link>
                </li>
              ))}
            </ul>
          </nav>
          <div class={styles.menuRow}>
            <button type="button" class={styles.control} onClick={() => toggleFullscreen()}>
              {isFullscreen ? 'Leave full screen' : 'Full screen'} <KeyCap>F</KeyCap>
            </button>
            <Link
              class={styles.control}
              href={exit}
              data-testid="shell-exit"
              onClick={event => {
                // Keeps the link from leading to `exit` before the question is answered. The click
                // still bubbles up to the menu, which then closes.
                event.preventDefault();
                isLeaving.value = true;
              }}
            >
              Back to teacher view
            </Link>
          </div>
        </div>
      )}
      {isLeaving.value && (
        <LeaveQuestion
          exit={exit}
          onClose={() => {
            isLeaving.value = false;
          }}
        />
      )}
    </div>
  );
}

/*
 * Draws the header and the body that surround a family page's content. On mounting it goes to the
 * top and offers the body the focus; the track reaches the styles only as a data attribute.
 */
import type { ComponentChildren } from 'preact';
import { useEffect, useMemo, useRef } from 'preact/hooks';
import type { Track } from '../../rules/model/tracks.ts';
import { isKeptOffline } from '../../shell/device.ts';
import { BrandLogo } from '../../shell/frame/BrandLogo.tsx';
import { focusIfLost } from '../../ui/focus-if-lost.ts';
import styles from './HomeShell.module.css';

interface HomeShellProps {
  actions?: ComponentChildren;
  /** Colours the page. */
  track?: Track;
  children: ComponentChildren;
}

/** The frame of every family page. */
export function HomeShell({ actions, track, children }: HomeShellProps) {
  const body = useRef<HTMLDivElement>(null);
  const isKept = useMemo(isKeptOffline, []);
  // The window keeps its scroll position when only the content is swapped, so a new page could
  // otherwise open halfway down. The empty list keeps later renders from moving a reader.
  useEffect(() => {
    scrollTo(0, 0);
    focusIfLost(body.current);
  }, []);
  return (
    <div class={styles.shell} data-testid="home-shell" data-track={track}>
      <header class={styles.header}>
        <BrandLogo size={44} />
        <span class={styles.safe} data-testid="home-safe">
          {isKept && <span>Offline ·</span>} <span>Child-safe</span>
        </span>
        {actions && <div class={styles.actions}>{actions}</div>}
      </header>
      <div ref={body} tabIndex={-1} class={styles.body}>
        {children}
      </div>
    </div>
  );
}

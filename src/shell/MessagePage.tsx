import type { ComponentChildren } from 'preact';
import { LinkButton } from '../ui/LinkButton.tsx';
import styles from './MessagePage.module.css';
import { href } from './router.ts';

interface MessagePageProps {
  title: string;
  /** Where the button leads, and what it says. */
  way?: { path: string; label: string };
  children?: ComponentChildren;
}

const TO_DASHBOARD = { path: '/', label: 'Go to Dashboard' };

/** A page that only says why there is nothing to see, with the way back. */
export function MessagePage({ title, way = TO_DASHBOARD, children }: MessagePageProps) {
  return (
    <div class={styles.message}>
      <h1>{title}</h1>
      {children && <p>{children}</p>}
      <LinkButton href={href(way.path)} variant="primary">
        {way.label}
      </LinkButton>
    </div>
  );
}

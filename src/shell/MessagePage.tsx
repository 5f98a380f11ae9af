import type { ComponentChildren } from 'preact';
import { LinkButton } from '../ui/LinkButton.tsx';
import styles from './MessagePage.module.css';
import { href } from './router.ts';

/** A page that only says why there is nothing to see, with the way back. */
export function MessagePage({ title, children }: { title: string; children?: ComponentChildren }) {
  return (
    <div class={styles.message}>
      <h1>{title}</h1>
      {children && <p>{children}</p>}
      <LinkButton href={href('/')} variant="primary">
        Go to Dashboard
      </LinkButton>
    </div>
  );
}

import type { ComponentChildren } from 'preact';
import styles from './BackLink.module.css';
import { Link } from './Link.tsx';

/** Above a page's heading: the way back to the page that it belongs to. */
export function BackLink({ href, children }: { href: string; children: ComponentChildren }) {
  return (
    <Link alone href={href} class={`no-print ${styles.back}`}>
      <span>← {children}</span>
    </Link>
  );
}

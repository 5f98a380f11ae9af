/*
 * Draws a titled alert that holds its question and buttons inside the page, and a plain list of
 * text lines for such notices.
 */
import type { ComponentChildren } from 'preact';
import { Alert } from '../../../ui/status/Alert.tsx';
import styles from './PageNotice.module.css';

interface PageNoticeProps {
  title: string;
  actions: ComponentChildren;
  testid: string;
  children?: ComponentChildren;
}

/** Waits for an answer in the page, where the plan stays in sight. */
export function PageNotice({ title, actions, testid, children }: PageNoticeProps) {
  return (
    <Alert
      role="alertdialog"
      aria-label={title}
      tone="careful"
      title={title}
      actions={actions}
      data-testid={testid}
    >
      {children}
    </Alert>
  );
}

/**
 * Lines are keyed by position, so the same text may stand in the list twice.
 */
export function LineList({ lines }: { lines: readonly string[] }) {
  return (
    <ul class={styles.lines}>
      {lines.map((line, i) => (
        <li key={i}>{line}</li>
      ))}
    </ul>
  );
}

import type { ComponentChildren } from 'preact';
import { Button } from '../../ui/buttons/Button.tsx';
import { classNames } from '../../ui/class-names.ts';
import { Alert } from '../../ui/status/Alert.tsx';
import styles from './ScoreNews.module.css';
import type { Scoring } from './use-scoring.ts';

interface ScoreNewsProps {
  scoring: Scoring;
  class?: string | undefined;
  /** Below the news, at the very foot of the window. */
  children?: ComponentChildren;
}

/** What came of the last tap, over the foot of the page: it stays in sight wherever that tap was. */
export function ScoreNews({ scoring, class: className, children }: ScoreNewsProps) {
  const { savedText, message, failure } = scoring;
  // A message is newer than the saved score: "Saved" alone would seem to answer the last tap.
  const saved = savedText && `${message ? 'Last saved' : 'Saved'}: ${savedText}.`;
  const text = [message, saved].filter(Boolean).join(' ');
  return (
    <div class={classNames(styles.foot, className)}>
      {failure && (
        <Alert tone="alert" data-testid="score-error">
          {failure}
        </Alert>
      )}
      <div class={styles.line} data-news={message ? 'message' : savedText && 'saved'}>
        <p role="status" data-testid="score-status">
          {text}
        </p>
        {savedText && (
          <Button
            size="small"
            icon="undo"
            disabled={scoring.isBusy}
            data-testid="score-undo"
            onClick={scoring.undo}
          >
            Undo
          </Button>
        )}
      </div>
      {children}
    </div>
  );
}

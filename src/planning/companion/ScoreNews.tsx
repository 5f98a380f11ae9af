import { Button } from '../../ui/buttons/Button.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import styles from './ScoreNews.module.css';
import type { Scoring } from './use-scoring.ts';

/** What came of the last tap. It stays in sight however far down that tap was. */
export function ScoreNews({ scoring }: { scoring: Scoring }) {
  const { savedText, message, failure } = scoring;
  // A message is newer than the saved score: "Saved" alone would seem to answer the last tap.
  const saved = savedText && `${message ? 'Last saved' : 'Saved'}: ${savedText}.`;
  const text = [message, saved].filter(Boolean).join(' ');
  return (
    <div class={styles.news}>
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
      {failure && (
        <Alert tone="alert" data-testid="score-error">
          {failure}
        </Alert>
      )}
    </div>
  );
}

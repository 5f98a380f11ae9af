import { useEffect, useRef } from 'preact/hooks';
import { IconButton } from '../buttons/IconButton.tsx';
import { focusIfLost } from '../focus-if-lost.ts';
import { Alert } from './Alert.tsx';
import styles from './Notice.module.css';

interface NoticeProps {
  /** What has just happened; null keeps only the place for it. */
  text: string | null;
  tone?: 'good' | 'info';
  onClose?: () => void;
  'data-testid'?: string;
}

/** Says what came of an action. Its place stays in the page, so that the news is read out. */
export function Notice({ text, tone = 'good', onClose, ...rest }: NoticeProps) {
  const place = useRef<HTMLDivElement>(null);
  // What was pressed may be gone with the action: the keyboard goes on from what happened.
  useEffect(() => {
    if (text) focusIfLost(place.current);
  }, [text]);
  return (
    <div ref={place} role="status" tabIndex={-1} class={text ? undefined : styles.silent}>
      {text && (
        <Alert
          {...rest}
          tone={tone}
          class={styles.notice}
          actions={onClose && <IconButton icon="close" label="Close the note" onClick={onClose} />}
        >
          {text}
        </Alert>
      )}
    </div>
  );
}

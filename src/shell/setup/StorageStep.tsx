/*
 * Asks the browser once, when the step appears, to protect this app's storage, and shows how that
 * went. One signal holds the state: it starts at 'asking', turns to 'open' after three seconds of
 * silence, and takes the result of protectStorage whenever that comes. Next is disabled only while
 * the state is 'asking', so a refusal or a silent browser does not block the setup.
 */
import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { protectStorage } from '../../data/this-device.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Loading } from '../../ui/status/Loading.tsx';
import styles from './setup.module.css';

type Answer = 'asking' | 'open' | 'granted' | 'refused' | 'unable';

/** Most browsers answer at once. Firefox asks the adult, whose answer may never come. */
const ANSWER_MS = 3000;

/**
 * 'asking' has no entry because the render shows the loading line for it, and that same check
 * narrows the type before the lookup.
 */
const ANSWERS: Record<Exclude<Answer, 'asking'>, { title: string; text: string }> = {
  open: {
    title: 'The browser has not answered yet.',
    text: 'If it asks whether this app may store data here, choose “Allow”.',
  },
  granted: {
    title: '✓ Storage is protected.',
    text: "The browser will not delete this app's data to free up space.",
  },
  refused: {
    title: '✗ The browser did not protect storage yet.',
    text: "If this device runs low on space, the browser may delete this app's data. Save a backup after every session (Data › Backup).",
  },
  unable: {
    title: 'This browser cannot protect storage.',
    text: 'Save a backup after every session (Data › Backup).',
  },
};

export function StorageStep({ onNext }: { onNext: () => void }) {
  const answer = useSignal<Answer>('asking');

  useEffect(() => {
    const timer = setTimeout(() => {
      answer.value = 'open';
    }, ANSWER_MS);
    protectStorage().then(given => {
      // Without this, an answer after 1 s would be overwritten by 'open' at 3 s. An answer that
      // comes later still replaces 'open'.
      clearTimeout(timer);
      answer.value = given;
    });
    return () => clearTimeout(timer);
  }, []);

  return (
    <div class={styles.form}>
      <div data-testid="persist-result" aria-live="polite">
        {answer.value === 'asking' ? (
          <Loading>Asking the browser to keep this app's data…</Loading>
        ) : (
          <>
            <p>
              <strong>{ANSWERS[answer.value].title}</strong>
            </p>
            <p>{ANSWERS[answer.value].text}</p>
          </>
        )}
      </div>
      <div class={styles.actions}>
        <Button variant="primary" disabled={answer.value === 'asking'} onClick={onNext}>
          Next
        </Button>
      </div>
    </div>
  );
}

/*
 * Draws the panel from the signals of a `LibraryVisit`, which does the work and can outlive the
 * panel. Pressing the button fills `packs`, and each pack then becomes a row that starts its own
 * download through the same visit.
 */
import { useMemo } from 'preact/hooks';
import { afterPaint } from '../../ui/after-paint.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { focusIfLost } from '../../ui/focus-if-lost.ts';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { useOnline } from '../../ui/use-online.ts';
import { LibraryVisit } from './library-visit.ts';
import styles from './OnlinePack.module.css';
import { OnlinePack } from './OnlinePack.tsx';

interface LibraryOnlineProps {
  /** Ends in a slash. */
  base: string;
  onimported: () => void;
}

export function LibraryOnline({ base, onimported }: LibraryOnlineProps) {
  // A new `onimported` function opens another visit, and the lists are lost unless a download is
  // running; the parent should pass a stable one.
  const visit = useMemo(() => LibraryVisit.open(base, onimported), [base, onimported]);
  const isOnline = useOnline();
  // Null before the first look and after a failed one; an empty array means a readable library
  // without packs.
  const packs = visit.packs.value;

  // Takes the button itself, because the event's `currentTarget` is gone once the handler has
  // waited.
  async function look(button: HTMLButtonElement) {
    await visit.look();
    // It lost the keyboard while it was disabled.
    await afterPaint();
    focusIfLost(button);
  }

  return (
    <Card title="Get books online">
      <p class="muted">
        <b>Uses mobile data</b>; each pack shows its size.
      </p>
      {!isOnline && (
        <Alert tone="careful" data-testid="online-offline">
          Connect to the internet to see the book packs.
        </Alert>
      )}
      <Button
        icon={packs ? 'refresh' : 'search'}
        disabled={!isOnline || visit.isLoading.value || visit.isDownloading}
        data-testid="online-load"
        onClick={event => look(event.currentTarget)}
      >
        {packs ? 'Check again' : 'See the book packs'}
      </Button>
      {visit.isLoading.value && (
        <p role="status" class="muted">
          Looking at the online library…
        </p>
      )}
      {visit.error.value && (
        <Alert tone="alert" data-testid="online-error">
          {visit.error.value}
        </Alert>
      )}
      {packs?.length === 0 && <p class="muted">The library has no book packs yet.</p>}
      {packs && (
        <ul class={styles.packs} data-testid="online-packs">
          {packs.map(pack => (
            <OnlinePack key={pack.name} pack={pack} visit={visit} isOnline={isOnline} />
          ))}
        </ul>
      )}
    </Card>
  );
}

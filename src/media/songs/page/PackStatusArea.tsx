/*
 * Turns one `PackStatus` into what the user sees: a line while the pack is looked at, a progress
 * bar during the run, and an alert for an error, for too little space or for the result. It keeps
 * no state, so what it shows follows from the status it is given. `Result` words the outcome by
 * how the run ended and lists the songs that failed.
 */
import { countText } from '../../../base/figure-text.ts';
import { bytesToMb } from '../../../rules/model/club-config.ts';
import { Alert } from '../../../ui/status/Alert.tsx';
import { ProgressBar } from '../../../ui/status/ProgressBar.tsx';
import styles from './PackPanel.module.css';
import type { PackResult, PackStatus } from './pack-installer.ts';

/** How an installation is going, or how it went. */
export function PackStatusArea({ status }: { status: PackStatus }) {
  // `kind` also tells TypeScript which other fields exist, so `need`, `done` or `error` can be
  // read only inside their own case.
  switch (status.kind) {
    case 'LOOKING':
      return <p role="status">Looking at the song pack…</p>;
    case 'ERROR':
      return (
        <Alert tone="alert" data-testid="songs-error">
          {status.error}
        </Alert>
      );
    case 'NO_SPACE':
      return (
        <Alert tone="alert" data-testid="songs-no-space">
          Not enough space: these songs need about {bytesToMb(status.need)} MB free and this device
          has {bytesToMb(status.free)} MB left. Nothing was installed. Free up space on the device,
          then try again.
        </Alert>
      );
    case 'PROGRESS': {
      const { done, total, bytes } = status;
      // Names the song being worked on, not the number finished: with 3 of 10 done it says `4 of
      // 10…`. `Math.min` keeps it at `10 of 10…` once all are done, while the bar below shows the
      // finished number itself.
      const count = `${Math.min(done + 1, total)} of ${total}…`;
      return (
        <div role="status" class={styles.block} data-testid="songs-progress">
          <p>
            {bytes === undefined
              ? `Installing ${count}`
              : `Downloading ${count} About ${Math.max(0.1, bytesToMb(bytes))} MB in all.`}
          </p>
          <ProgressBar label="Songs done" value={done} max={total} />
        </div>
      );
    }
    case 'RESULT':
      return <Result {...status} />;
  }
}

function Result({ line, failures, end, left, storageError }: PackResult) {
  // Reaching the end is not enough. `DONE` without failures is good and announced as a status;
  // `DONE` with two failures turns careful and is announced as an alert, as are `OFFLINE` and
  // `STOPPED`. Only `STORAGE` takes the alert tone.
  const isWell = end === 'DONE' && failures.length === 0;
  return (
    <Alert
      tone={isWell ? 'good' : end === 'STORAGE' ? 'alert' : 'careful'}
      role={isWell ? 'status' : 'alert'}
      data-testid="songs-result"
    >
      <p>
        <b data-testid="songs-result-line">{line}</b>
      </p>
      {end === 'OFFLINE' && (
        <p data-testid="songs-dropped">
          The internet connection dropped. {countText(left, 'song is', 'songs are')} not downloaded
          yet. Connect again and press Get songs online: it goes on from the next song.
        </p>
      )}
      {end === 'STOPPED' && <p>Cancelled. Press Get songs online to go on from the next song.</p>}
      {end === 'STORAGE' && (
        <p>{storageError} Free up space on the device, then press Get songs online again.</p>
      )}
      {failures.length > 0 && (
        <ul class={styles.failures} data-testid="songs-failures">
          {failures.map(({ sound_id, error }) => (
            <li key={sound_id}>
              <b>{sound_id}</b>: {error}
            </li>
          ))}
        </ul>
      )}
    </Alert>
  );
}

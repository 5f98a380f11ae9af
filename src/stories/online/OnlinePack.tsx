/*
 * Draws one pack of the online library as a row that follows two signals of the visit. Its entry
 * in `states` says whether the book list is still being read, failed, or how many books are here;
 * `download` says what became of the last download. From these the row shows an offer, a cancel
 * button or a finished mark, with news of the download below. Buttons only call the visit or set
 * its cancel flag, and the result comes back through the signals.
 */
import { useEffect, useRef } from 'preact/hooks';
import { isOneOf } from '../../base/fields.ts';
import { countText } from '../../base/figure-text.ts';
import { bytesToMb } from '../../rules/model/club-config.ts';
import { importSummaryLine, waitForReview } from '../../rules/stories/import-summary.ts';
import type {
  LibraryPackEntry,
  LibraryPackSource,
} from '../../rules/stories/library/library-lists.ts';
import { SOURCE_PLATFORM_LABELS, SOURCE_PLATFORMS } from '../../rules/stories/pack/story-pack.ts';
import { session } from '../../shell/session/session.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { focusIfLost } from '../../ui/focus-if-lost.ts';
import { Alert } from '../../ui/status/Alert.tsx';
import { ProgressBar } from '../../ui/status/ProgressBar.tsx';
import { StatusPill } from '../../ui/status/StatusPill.tsx';
import { FileSentences, noSpaceText, WAIT_FOR_REVIEW } from '../adding/ImportNews.tsx';
import type { Download, LibraryVisit } from './library-visit.ts';
import styles from './OnlinePack.module.css';

interface OnlinePackProps {
  pack: LibraryPackEntry;
  visit: LibraryVisit;
  isOnline: boolean;
}

export function OnlinePack(props: OnlinePackProps) {
  // The size shown is at least 0.1 MB, so a very small pack does not read as 0.
  const { name, title, books, bytes, sources } = props.pack;
  // Undefined while the pack's list is being read, which shows as "Checking…".
  const state = props.visit.states.value.get(name);
  const last = props.visit.download.value;
  // The visit keeps one download for all packs; a row takes notice only when it is its own, so the
  // other rows keep their offers.
  const download = last?.pack === name ? last : null;
  const row = useRef<HTMLLIElement>(null);
  // A new step swaps the buttons, and the one that had the keyboard may be gone; the row itself
  // can then take the focus. It depends on the step alone, so progress from book to book does not
  // run it.
  useEffect(() => {
    if (download) focusIfLost(row.current);
  }, [download?.step]);
  return (
    <li ref={row} tabIndex={-1} class={styles.pack} data-testid="online-pack" data-pack={name}>
      <div>
        <h3>{title}</h3>
        <p>
          {countText(books, 'book')} · {Math.max(0.1, bytesToMb(bytes))} MB
        </p>
        <p class="muted small">{sources.map(sourceText).join(' · ')}</p>
      </div>
      {!state && <p class="muted">Checking…</p>}
      {state && 'error' in state && (
        <Alert tone="careful" data-testid="online-pack-error">
          {state.error}
        </Alert>
      )}
      {state && 'index' in state && (
        <div class={styles.state}>
          <p data-testid="online-pack-have">
            {state.have} of {state.index.books.length} on this device
          </p>
          {download?.step === 'RUNNING' ? (
            <WhileDownloading {...props} />
          ) : (
            <Offer {...props} have={state.have} missing={state.todo.length} />
          )}
        </div>
      )}
      {download && <DownloadNews download={download} title={title} />}
    </li>
  );
}

/**
 * A platform that this app does not know is shown by its code, so the pack can still be listed. A
 * known one reads like "Book Dash 1".
 */
function sourceText({ source_platform: code, books }: LibraryPackSource): string {
  return `${isOneOf(SOURCE_PLATFORMS, code) ? SOURCE_PLATFORM_LABELS[code] : code} ${books}`;
}

function Offer({
  pack,
  visit,
  isOnline,
  have,
  missing,
}: OnlinePackProps & { have: number; missing: number }) {
  // Goes by the books still to fetch and not by the pack's size.
  if (missing === 0) {
    return (
      <StatusPill tone="good" data-testid="online-pack-all">
        All on this device
      </StatusPill>
    );
  }
  // With 0 of 4 here it says "Download"; with 1 of 4 it says "Continue" and stands out more. Both
  // call the same `fetchPack`, which fetches only what is missing.
  const verb = have === 0 ? 'Download' : 'Continue';
  return (
    <Button
      variant={have === 0 ? 'plain' : 'primary'}
      aria-label={`${verb} ${pack.title}`}
      disabled={!isOnline || visit.isDownloading}
      onClick={() => visit.fetchPack(pack.name)}
    >
      {verb}
    </Button>
  );
}

/**
 * Cancel only raises a flag that the download reads between its steps, so the button stays at
 * "Cancelling…" until the download ends. The next download lowers the flag again.
 */
function WhileDownloading({ pack, visit: { isCancelling } }: OnlinePackProps) {
  return (
    <div class="row">
      <Button
        aria-label={`Cancel ${pack.title}`}
        disabled={isCancelling.value}
        data-testid="online-cancel"
        onClick={() => (isCancelling.value = true)}
      >
        {isCancelling.value ? 'Cancelling…' : 'Cancel'}
      </Button>
      <Button disabled>Downloading…</Button>
    </div>
  );
}

/**
 * Checks the steps one after another: what is left after NO_SPACE and RUNNING is an ended download
 * with a summary.
 */
function DownloadNews({ download, title }: { download: Download; title: string }) {
  if (download.step === 'NO_SPACE') {
    return (
      <Alert tone="alert" data-testid="online-no-space">
        {noSpaceText(download.shortfall, 'books', 'downloaded')}
      </Alert>
    );
  }
  if (download.step === 'RUNNING') {
    // `done` counts finished books, so the current one is the next: 0 done of 4 reads "1 of 4". At
    // 4 done the minimum keeps it from reading "5 of 4". The title is null before the first book.
    const { done, total, title: book } = download;
    return (
      <div role="status" data-testid="online-progress">
        <p>
          Downloading {Math.min(done + 1, total)} of {total}
          {book !== null && `: “${book}”`}…
        </p>
        <ProgressBar label={`Downloading ${title}`} value={done} max={total} />
      </div>
    );
  }
  const { summary, end, left, storageError } = download;
  // A cancel is the user's own wish and does not count as trouble; it gets the plain tone. One
  // failed book is enough for the careful tone, even if the download ran to its end.
  const wentWrong = summary.failed.length > 0 || end === 'OFFLINE' || end === 'STORAGE';
  const goodOrPlain = end === 'DONE' ? 'good' : 'info';
  return (
    <Alert
      tone={wentWrong ? 'careful' : goodOrPlain}
      role={wentWrong ? 'alert' : 'status'}
      data-testid="online-result"
    >
      <p data-testid="online-result-line">
        {title}: {importSummaryLine(summary)}
      </p>
      {end === 'OFFLINE' && (
        <p data-testid="online-dropped">
          The internet connection dropped. {countText(left, 'book is', 'books are')} not downloaded
          yet. Connect again and press Continue: it goes on from the next book.
        </p>
      )}
      {end === 'STORAGE' && (
        <p data-testid="online-storage">
          {storageError} {countText(left, 'book is', 'books are')} not on this device yet: press
          Continue to go on from the next book.
        </p>
      )}
      {end === 'STOPPED' && <p>Cancelled. Press Continue to go on from the next book.</p>}
      {waitForReview(summary, session.cohort?.config.story_reviews) && <p>{WAIT_FOR_REVIEW}</p>}
      {summary.failed.length > 0 && (
        <>
          <p>Could not add:</p>
          <FileSentences
            files={summary.failed.map(({ file, errors }) => [file, errors])}
            data-testid="online-failures"
          />
        </>
      )}
    </Alert>
  );
}

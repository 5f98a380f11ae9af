/*
 * Sums up a pick once outcomes exist: counts, book packs, files left out, notes and failures. It
 * is drawn from the action alone, so it grows while books are settled in the form. When the work
 * ends it offers itself as the place for the keyboard.
 */
import { useEffect, useRef } from 'preact/hooks';
import { countText } from '../../base/figure-text.ts';
import {
  hasNewStories,
  importSummary,
  importSummaryLine,
  waitForReview,
} from '../../rules/stories/import-summary.ts';
import { session } from '../../shell/session/session.ts';
import { focusIfLost } from '../../ui/focus-if-lost.ts';
import { Alert } from '../../ui/status/Alert.tsx';
import type { AddAction } from './book-adding.ts';
import { FileSentences, WAIT_FOR_REVIEW } from './ImportNews.tsx';

export function AddSummary({ action, isBusy }: { action: AddAction; isBusy: boolean }) {
  const { outcomes, packTitles, leftOut, notes } = action;
  const place = useRef<HTMLDivElement>(null);
  // The picker lost the keyboard when it was disabled, and the form is gone.
  useEffect(() => {
    // Runs on mounting and whenever isBusy changes, so focus is not moved for each new outcome.
    if (isBusy) return;
    focusIfLost(place.current);
    // Scrolls only if the focus really landed here; somebody working elsewhere on the page is not
    // pulled away.
    if (document.activeElement === place.current)
      place.current?.scrollIntoView({ block: 'nearest' });
  }, [isBusy]);
  // A single EPUB that waits for its credits gives an empty list while still busy, and would draw
  // an empty box. Once idle, an empty list is worth showing: it means that the folder held no
  // books.
  if (!outcomes || (outcomes.length === 0 && isBusy && leftOut === 0)) return null;

  const summary = importSummary(outcomes);
  const { failed } = summary;
  // The title is shown for a lone outcome; with more, the counts must do.
  const only = outcomes.length === 1 ? outcomes[0] : undefined;
  // Even an empty packTitles means that the folder was taken by its book lists; null means that
  // names decided.
  const why = packTitles ? 'not in a book list' : 'not EPUB, PDF or .storypack.json';
  // Used only when nothing failed. Two added and two failed is therefore "careful", not "good".
  const goodOrPlain = hasNewStories(summary) ? 'good' : 'info';
  return (
    <div ref={place} tabIndex={-1}>
      <Alert
        tone={failed.length > 0 ? 'careful' : goodOrPlain}
        role={failed.length > 0 ? 'alert' : 'status'}
        data-testid="import-summary"
      >
        {outcomes.length === 0 && !isBusy && (
          <p>
            There are no EPUB, PDF or <code>.storypack.json</code> files in this folder.
          </p>
        )}
        {outcomes.length > 0 && (
          <p data-testid="import-summary-line">
            <b>{importSummaryLine(summary)}</b>
          </p>
        )}
        {only && only.kind !== 'FAILED' && <p>"{only.title}"</p>}
        {waitForReview(summary, session.cohort?.config.story_reviews) && <p>{WAIT_FOR_REVIEW}</p>}
        {packTitles && packTitles.length > 0 && (
          <p data-testid="import-packs">Book packs: {packTitles.join(' · ')}</p>
        )}
        {leftOut > 0 && (
          <p>
            {countText(leftOut, 'other file was', 'other files were')} left out ({why}).
          </p>
        )}
        {notes.length > 0 && (
          <FileSentences
            files={notes.map(note => [note.file, note.notes])}
            data-testid="import-book-notes"
          />
        )}
        {failed.length > 0 && (
          <>
            <p>Could not add:</p>
            <FileSentences
              files={failed.map(({ file, errors }) => [file, errors])}
              data-testid="import-failures"
            />
          </>
        )}
      </Alert>
    </div>
  );
}

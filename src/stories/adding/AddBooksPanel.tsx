/*
 * Draws the pickers, the space left, the progress, the summary and the details form from one
 * BookAdding object, and hands it the adult's actions. That object holds its state in signals, so
 * reading its getters while rendering is what redraws the panel. Both pickers are disabled until
 * the run has ended and no book waits for details.
 */
import { useEffect, useMemo } from 'preact/hooks';
import { bytesToMb } from '../../rules/model/club-config.ts';
import { BOOK_FILE_ACCEPT } from '../../rules/stories/conversion/book-files.ts';
import { Field } from '../../ui/fields/Field.tsx';
import { FilePicker, type FilePickerProps } from '../../ui/fields/FilePicker.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { ProgressBar } from '../../ui/status/ProgressBar.tsx';
import { AddSummary } from './AddSummary.tsx';
import { BookDetailsForm } from './BookDetailsForm.tsx';
import { BookAdding } from './book-adding.ts';
import { noSpaceText } from './ImportNews.tsx';

export function AddBooksPanel({ onimported }: { onimported: () => void }) {
  // Opening takes kept work out of BookAdding's store, so it must not happen on every render. The
  // caller has to pass a stable onimported: a new function would open another object and the
  // current pick would vanish from the panel.
  const adding = useMemo(() => BookAdding.open(onimported), [onimported]);
  useEffect(() => {
    void adding.readSpace();
    // Leaving lets unfinished work be kept for the adult's return.
    return () => adding.leave();
  }, [adding]);
  const { action, isBusy } = adding;
  const { progress, shortfall, failure, queue } = action;
  // Just the first waiting book gets a form. The queued object is also the form's key, so the next
  // book starts with a new form and no errors from the last.
  const [waiting] = queue;
  return (
    <Card title="Add books" data-testid="add-books">
      <p class="muted">EPUB, PDF or story pack files, or a USB book pack folder.</p>
      <p class="muted">No backup holds a book: keep its file.</p>
      <Picker
        id="storypack-files"
        label="Book files (EPUB, PDF or story pack)"
        multiple
        accept={BOOK_FILE_ACCEPT}
        disabled={isBusy}
        onFiles={files => adding.addFiles(files)}
      />
      <Picker
        id="storypack-folder"
        label="A folder of books"
        directory
        disabled={isBusy}
        onFiles={files => adding.addFolder(files)}
      />
      <SpaceLines adding={adding} />
      {shortfall && (
        <Alert tone="alert" data-testid="import-no-space">
          {noSpaceText(shortfall, 'files', 'added')}
        </Alert>
      )}
      {failure && <Alert tone="alert">{failure}</Alert>}
      {progress && (
        <div role="status" data-testid="import-progress">
          <p>
            Adding {progress.done + 1} of {progress.total}…
          </p>
          <ProgressBar label="Adding books" value={progress.done} max={progress.total} />
        </div>
      )}
      <AddSummary action={action} isBusy={isBusy} />
      {waiting && (
        <BookDetailsForm
          key={waiting}
          {...waiting}
          remaining={queue.length - 1}
          onsave={details => adding.confirm(details)}
          onskip={() => adding.skip()}
        />
      )}
    </Card>
  );
}

interface PickerProps extends Omit<FilePickerProps, 'onchange'> {
  label: string;
  /**
   * Not called for an empty choice.
   */
  onFiles: (files: File[]) => void;
}

function Picker({ label, onFiles, ...picker }: PickerProps) {
  return (
    <Field id={picker.id} label={label}>
      <FilePicker
        {...picker}
        testid={picker.id}
        onchange={({ currentTarget: input }) => {
          // Copied into an array first, because emptying the input also empties its selection.
          const files = [...(input.files ?? [])];
          // Emptied, so that the same files can be picked again.
          input.value = '';
          // An empty selection starts no pick, so the summary of the last one stays.
          if (files.length > 0) onFiles(files);
        }}
      />
    </Field>
  );
}

function SpaceLines({ adding: { space, protection } }: { adding: BookAdding }) {
  if (!space) return null;
  const { estimate } = space;
  // A quota of 0 tells nothing, so the part about space left is dropped. Usage above the quota
  // shows 0 MB instead of a negative number.
  const left =
    estimate && estimate.quota > 0
      ? ` · ${bytesToMb(Math.max(0, estimate.quota - estimate.usage))} MB left on this device`
      : '';
  return (
    <div class="muted small">
      <p data-testid="import-storage">
        {estimate
          ? `Used ${bytesToMb(estimate.usage)} MB${left}.`
          : 'This browser does not say how much space is used.'}
      </p>
      <p data-testid="import-persist">{protectionText(space.isProtected, protection)}</p>
    </div>
  );
}

/**
 * Joins two sources: what the browser reported when space was last read, and its answer to a
 * request made since. Either one is enough for "Protected", as the report may be older than the
 * answer.
 */
function protectionText(isProtected: boolean | null, answer: BookAdding['protection']): string {
  if (isProtected || answer === 'granted') {
    return 'Protected: the browser will not delete the stories to free up space.';
  }
  const risk = 'If the device runs low on space, the browser may delete them.';
  if (answer === 'refused') return `The browser said no to keeping the stories safe. ${risk}`;
  // Null means that the browser could not tell. A plain false with no answer yet gives "Not
  // protected yet".
  const isUnable = isProtected === null || answer === 'unable';
  return isUnable ? 'This browser cannot protect stored stories.' : `Not protected yet. ${risk}`;
}

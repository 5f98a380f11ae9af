/*
 * Exports the sound matrix as a spreadsheet file, with codes alone or with the children's names. A
 * click on the button runs `start`, which either calls makeFile at once or swaps the card's
 * content for a PIN check whose acceptance calls makeFile with names. The outcome ends up in one
 * of two places: the note on success, or the failure that useAction holds.
 */
import { useSignal } from '@preact/signals';
import { useEffect, useRef } from 'preact/hooks';
import { childrenText } from '../../../base/figure-text.ts';
import { makeSoundsFile } from '../../../data/assessment/sound-data.ts';
import type { SoundMatrix } from '../../../rules/assessment/sounds/sound-matrix.ts';
import type { Student } from '../../../rules/model/student.ts';
import { SOUNDS_FILE_NAME } from '../../../rules/records/csv/sounds-file.ts';
import { PinCheck } from '../../../shell/lock/PinCheck.tsx';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { CheckboxField } from '../../../ui/fields/CheckboxField.tsx';
import { focusIfLost } from '../../../ui/focus-if-lost.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { saveBlob } from '../../../ui/save-blob.ts';
import { Alert } from '../../../ui/status/Alert.tsx';
import { Notice } from '../../../ui/status/Notice.tsx';
import { useAction } from '../../../ui/use-action.ts';

interface Props {
  matrix: SoundMatrix;
  shown: readonly Student[];
  cycleNo: number | null;
}

/** The table as a file. Names go into it only after the PIN. */
export function SoundsExport({ matrix, shown, cycleNo }: Props) {
  // Stays ticked after a file is made, so the next export asks for the PIN again.
  const wantsNames = useSignal(false);
  const isAskingPin = useSignal(false);
  const note = useSignal<string | null>(null);
  const { run, isBusy, failure, clearFailure } = useAction();
  // The div round the button has tabIndex -1, so code can focus it although the Tab key skips it.
  // The ref is null while the PIN check is shown.
  const buttonPlace = useRef<HTMLDivElement>(null);
  // Holds what isAskingPin was at the previous run of the effect. A ref, because changing it
  // should not cause a render.
  const hasAskedPin = useRef(false);
  // Closing the PIN check removes the element that had the focus, so the focus is brought back to
  // the button's place. On mount the ref is false and nothing moves; opening sets it to true;
  // closing, by PIN or by cancel, finds it true, restores the focus and sets it to false.
  useEffect(() => {
    if (hasAskedPin.current) focusIfLost(buttonPlace.current);
    hasAskedPin.current = isAskingPin.value;
  }, [isAskingPin.value]);

  // The only call with `true` is in the PIN check's onAccepted, and it must stay so for names to
  // need the PIN.
  function makeFile(include_names: boolean): void {
    const { teacher } = session;
    // Closed before the work starts, so that the busy button and a failure message, which are not
    // drawn during the PIN check, can be seen.
    isAskingPin.value = false;
    if (!teacher) return;
    // An error thrown in here reaches the user as "Could not make the file: …". The note is set
    // last, so it appears after saveBlob has returned and not when a step before it throws.
    void run('make the file', async () => {
      const options = { include_names, cycle_no: cycleNo };
      const { table, file } = await makeSoundsFile(matrix, shown, teacher, options);
      saveBlob(file);
      // Counts the rows of the table that was made, not `shown`, so the note tells what is in the
      // file.
      const children = childrenText(table.rows.length);
      const names = include_names ? 'with names' : 'codes only, no names';
      note.value = `Saved ${file.name}: ${children}, ${names}.`;
    });
  }

  // Clears the last outcome first; otherwise an old "Saved …" could stand beside a new failure.
  function start(): void {
    note.value = null;
    clearFailure();
    if (wantsNames.value) isAskingPin.value = true;
    else makeFile(false);
  }

  return (
    <Card title="Spreadsheet file" data-testid="sounds-export">
      {isAskingPin.value ? (
        <PinCheck
          label="Enter your PIN to include names"
          onAccepted={() => makeFile(true)}
          onCancel={() => {
            isAskingPin.value = false;
          }}
        />
      ) : (
        <>
          <p>
            <b>{SOUNDS_FILE_NAME}</b>: one row per child chosen above, one column per sound.
            Children's codes, not names. What each column means is on{' '}
            <Link href={href('/export/csv')}>Spreadsheet files (CSV)</Link>.
          </p>
          <CheckboxField
            label={
              <span>
                <b>Add the names</b> (you will need your PIN)
              </span>
            }
            checked={wantsNames.value}
            data-testid="sounds-export-names"
            onValue={next => {
              wantsNames.value = next;
            }}
          />
          {wantsNames.value && (
            <Alert tone="careful">
              With names, this file is children's personal data. Share it only with people who need
              it.
            </Alert>
          )}
          <div ref={buttonPlace} tabIndex={-1}>
            <Button
              variant="primary"
              icon="save"
              busy={isBusy}
              data-testid="sounds-export-make"
              onClick={start}
            >
              {isBusy ? 'Making the file…' : `Export ${SOUNDS_FILE_NAME}`}
            </Button>
          </div>
          {failure && <Alert tone="alert">{failure}</Alert>}
        </>
      )}
      <Notice text={note.value} data-testid="sounds-export-note" />
    </Card>
  );
}

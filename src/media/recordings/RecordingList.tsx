/*
 * Draws the count of recordings with its download button, the choice of kind, the filter for
 * missing items, and a row for each item that passes both. The chosen kind and the filter belong
 * to this component. What is saved, in progress or to be told comes from the shared `recordings`
 * object, which the rows get as well and act on by themselves.
 */
import { useSignal } from '@preact/signals';
import type { RecordingItem, RecordingKind } from '../../rules/media/recordings/recording-items.ts';
import { isTouchDevice } from '../../shell/device.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { CheckboxField } from '../../ui/fields/CheckboxField.tsx';
import { ToggleChip } from '../../ui/fields/ToggleChip.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { useAction } from '../../ui/use-action.ts';
import { CAPTURE_LIMIT_MS } from './capture.ts';
import type { OpenRecordings } from './open-recordings.ts';
import { RecordingRow } from './RecordingRow.tsx';
import styles from './RecordingsSection.module.css';

/**
 * A kind left out here would still count in the total and in the download, but no chip would lead
 * to its rows.
 */
const GROUPS: readonly { kind: RecordingKind; name: string }[] = [
  { kind: 'SOUND', name: 'Letter sounds' },
  { kind: 'WORD', name: 'Words' },
  { kind: 'IGBO', name: 'Igbo words' },
];

interface RecordingListProps {
  /**
   * Items of all kinds. Each needs a path of its own, since the path is the key of its row and
   * tells whose clip, message or capture it is.
   */
  items: readonly RecordingItem[];
  recordings: OpenRecordings;
}

/** How much is recorded, and the items of one kind. */
export function RecordingList({ items, recordings }: RecordingListProps) {
  const group = useSignal<RecordingKind>('SOUND');
  const onlyMissing = useSignal(false);
  const download = useAction();
  const busy = recordings.busy.value;

  // Looks at the clips saved on this device only, so an item with nothing but a built-in voice
  // counts as not recorded.
  const isRecorded = ({ path }: RecordingItem) => recordings.saved.value.has(path);
  // Counted over all kinds, as the download gets all items too. A saved clip whose path no item
  // has isn't counted.
  const recordedCount = items.filter(isRecorded).length;
  // An item that was just saved stays in view with its message.
  const inHand = [busy?.path, recordings.message.value?.path];
  // The kind is tested first, so an item in hand shows only in its own group. With the filter on,
  // a missing item stays as missing while it is captured and then as the message's item, until the
  // message goes or names another path. With nothing in hand the two entries are undefined and
  // match no path.
  const shown = items
    .filter(item => item.kind === group.value)
    .filter(item => !onlyMissing.value || !isRecorded(item) || inHand.includes(item.path));

  return (
    <>
      <div class={styles.total}>
        <strong data-testid="rec-count">
          {recordedCount} of {items.length} recorded on this {isTouchDevice() ? 'phone' : 'laptop'}
        </strong>
        <Button
          icon="save"
          data-testid="rec-download"
          disabled={recordedCount === 0}
          busy={download.isBusy}
          onClick={() => download.run('download', () => recordings.download(items))}
        >
          Download recordings
        </Button>
      </div>
      <p class={styles.aside}>
        Other devices keep the built-in voice. To put your recordings into the app for everyone,
        send the downloaded zip file to the person who publishes the app. A backup doesn’t hold your
        recordings.
      </p>
      {recordings.error.value && <Alert tone="alert">{recordings.error.value}</Alert>}

      <div class={styles.choices}>
        <fieldset class={styles.groups} aria-label="What to record">
          {GROUPS.map(({ kind, name }) => {
            // Counted before the filter, so ticking it doesn't alter the numbers: with one of 42
            // sounds missing the chip reads 41/42 either way.
            const ofKind = items.filter(item => item.kind === kind);
            return (
              <ToggleChip
                key={kind}
                data-testid={`rec-group-${kind}`}
                pressed={kind === group.value}
                // Another group would take "Stop" out of sight.
                disabled={busy !== null && kind !== group.value}
                onValue={() => {
                  group.value = kind;
                }}
              >
                {name} {ofKind.filter(isRecorded).length}/{ofKind.length}
              </ToggleChip>
            );
          })}
        </fieldset>
        <CheckboxField
          label="Not recorded yet"
          data-testid="rec-only-missing"
          checked={onlyMissing.value}
          onValue={checked => {
            onlyMissing.value = checked;
          }}
        />
      </div>

      {shown.length === 0 ? (
        <Alert tone="good">All of these are recorded.</Alert>
      ) : (
        <ul class={styles.items}>
          {shown.map(item => (
            <RecordingRow key={item.path} item={item} recordings={recordings} />
          ))}
        </ul>
      )}
      <p class="visually-hidden" aria-live="assertive">
        {busy?.phase === 'recording' &&
          `Recording. Stops by itself after ${CAPTURE_LIMIT_MS / 1000} seconds.`}
      </p>
    </>
  );
}

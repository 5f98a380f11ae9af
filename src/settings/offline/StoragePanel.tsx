/*
 * Shows whether the browser protects the app's data, how much space it uses and how many records
 * are not exported. The three facts are loaded together and handed to small components that choose
 * the wording. Asking for protection again repeats the whole read, so the text follows the
 * browser's answer.
 */
import { loadUnexportedCount } from '../../data/club/club-records.ts';
import { loadStorageSpace, type StorageSpace } from '../../data/storage-space.ts';
import { protectStorage } from '../../data/this-device.ts';
import { bytesToMb, isOverStorageWarning, storageWarnMbOf } from '../../rules/model/club-config.ts';
import { isInstalled, isNativeShell, isPassingPage, isTouchDevice } from '../../shell/device.ts';
import { session } from '../../shell/session/session.ts';
import { useRecords } from '../../shell/use-records.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Loaded } from '../../ui/status/Loaded.tsx';
import styles from './storage.module.css';
import { notExportedText } from './unexported-lines.ts';

export function StoragePanel() {
  const records = useRecords(loadStorage, []);
  // Neither a read nor a lock waits for it: the browser may ask the adult, who may never answer.
  const askAgain = () => protectStorage().then(records.read);
  // True until there is a value or a failure. The waiting text carries the same test id as the
  // later status, and from then on Loaded takes over, failures included.
  const isReading = !records.value && !records.failure;
  return (
    <Card title="Storage">
      {isReading ? (
        <p data-testid="persist-status">Checking…</p>
      ) : (
        <Loaded records={records} what="the storage">
          {({ isProtected, estimate, unexported }) => (
            <>
              <Protection isProtected={isProtected} onAsk={askAgain} />
              <Usage estimate={estimate} />
              <p>
                {unexported === 0 ? 'Every record has been exported' : notExportedText(unexported)}.{' '}
                {isTouchDevice()
                  ? 'Export to the laptop after every session: that file is your backup.'
                  : 'Save a backup after every session (Data › Backup).'}
              </p>
            </>
          )}
        </Loaded>
      )}
    </Card>
  );
}

async function loadStorage() {
  // Both reads run at the same time. If either fails the whole load fails, so the panel never
  // shows a count without its storage facts or the reverse.
  const [space, unexported] = await Promise.all([loadStorageSpace(), loadUnexportedCount()]);
  return { ...space, unexported };
}

/**
 * The three values of isProtected differ: true is good news, false brings a hint and the button,
 * and null means that the browser can't protect storage at all. Null looks as careful as false but
 * offers no button, since asking again would not help.
 */
function Protection({ isProtected, onAsk }: { isProtected: boolean | null; onAsk: () => void }) {
  return (
    <>
      <p
        role="status"
        data-testid="persist-status"
        class={isProtected ? styles.good : styles.careful}
      >
        {isProtected === null
          ? 'This browser cannot protect storage.'
          : isProtected
            ? "✓ Protected. The browser will not delete this app's data to free up space."
            : "✗ Not protected. If the device runs low on space, the browser may delete this app's data."}
      </p>
      {isProtected === false && (
        <>
          <p class="muted small" data-testid="persist-hint">
            {protectionHint()}
          </p>
          <div>
            <Button onClick={onAsk}>Ask again</Button>
          </div>
        </>
      )}
    </>
  );
}

/**
 * The order of the cases matters, because the first that applies gives the only hint. A passing
 * page comes before the localhost and installed cases, as its advice is to move to the installed
 * app.
 */
function protectionHint(): string {
  if (isPassingPage()) {
    return 'Safari also deletes this app’s data after seven days without a visit. Save a backup (Data › Export). Then press Share and “Add to Home Screen” (on a Mac “Add to Dock”), open the app from its icon, set it up there and import the backup.';
  }
  // Firefox, which has no vendor, protects "localhost", too.
  if (location.hostname === 'localhost' && navigator.vendor !== '' && !isNativeShell()) {
    return 'Chrome and Edge do not protect a club that began at the address “localhost”. Keep 3 GB of the disk free.';
  }
  // An installed app can only wait and ask again, while one in a browser tab is first told how to
  // install.
  return isInstalled()
    ? 'Press Ask again after a few days of use. Until then, the export file is your backup.'
    : 'The browser usually says yes once the app is installed: in Chrome, open the menu ⋮ and choose Install (on a phone: Add to home screen). Open the app from its icon, come back here and press Ask again.';
}

function Usage({ estimate }: Pick<StorageSpace, 'estimate'>) {
  if (!estimate) {
    return (
      <p data-testid="storage-usage">This browser does not report how much space the app uses.</p>
    );
  }
  // Without a club the config is undefined, and storageWarnMbOf still has to give a limit.
  const warnMb = storageWarnMbOf(session.cohort?.config);
  // A quota of zero says nothing useful, so that half of the sentence is left out. The full stop
  // is added in the line below and fits both forms.
  const allowed =
    estimate.quota > 0 ? `; the browser allows up to ${bytesToMb(estimate.quota)} MB` : '';
  const line = `Using ${bytesToMb(estimate.usage)} MB (warning at ${warnMb} MB)${allowed}.`;
  // The two arguments have different units: the usage is in bytes and the limit in megabytes.
  if (!isOverStorageWarning(estimate.usage, warnMb))
    return <p data-testid="storage-usage">{line}</p>;
  // The same line becomes an alert, which screen readers announce, and keeps its test id.
  return (
    <p role="alert" data-testid="storage-usage" class={styles.over}>
      ⚠ {line} Export the data to another device, then think about removing old clubs.
    </p>
  );
}

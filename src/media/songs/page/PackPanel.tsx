/*
 * Draws the panel where songs are counted, installed and removed. `PackPanel` picks its blocks by
 * the `stories.import` permission and by whether there is a `url`; `OnlineBlock` and `FolderBlock`
 * each start their own kind of installation. They all read the signals of one `PackInstaller`, so
 * a run begun in one block disables the starting controls of the others, and `lastAction` decides
 * which block shows the status.
 */
import { useSignal } from '@preact/signals';
import type { TargetedEvent } from 'preact';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { countText } from '../../../base/figure-text.ts';
import { installedCountLine } from '../../../rules/media/songs/pack-install.ts';
import { SOUND_SONGS } from '../../../rules/media/songs/sound-songs.ts';
import { session } from '../../../shell/session/session.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { InlineQuestion } from '../../../ui/dialogs/InlineQuestion.tsx';
import { FilePicker } from '../../../ui/fields/FilePicker.tsx';
import { focusIfLost } from '../../../ui/focus-if-lost.ts';
import { useOnline } from '../../../ui/use-online.ts';
import styles from './PackPanel.module.css';
import { PackStatusArea } from './PackStatusArea.tsx';
import type { PackInstaller } from './pack-installer.ts';

interface PackPanelProps {
  installer: PackInstaller;
  /** Where the pack lies online; null when this build knows no such place. */
  url: string | null;
}

/** Everyone sees how many songs are installed; an admin installs and removes them. */
export function PackPanel({ installer, url }: PackPanelProps) {
  const mayInstall = session.can('stories.import');
  // Undefined until the installer knows what is there, which reads `Checking…`. Zero is a real
  // count and is shown as one, but like undefined it hides the Remove button and its question.
  const count = installer.have.value?.size;
  const isBusy = installer.isBusy.value;
  const isAsking = useSignal(false);
  const countLine = useRef<HTMLParagraphElement>(null);
  // A ref and not a signal, because remembering the last state must not cause another render.
  const wasBusyOrAsking = useRef(false);
  // Runs once the DOM has changed, so that `focusIfLost` can tell whether the focused button is
  // still there.
  useLayoutEffect(() => {
    // A run closes the question, also when it was begun from another block; otherwise the question
    // would stay open beside it.
    if (isBusy) isAsking.value = false;
    // The pressed button has gone or was disabled meanwhile.
    const isAtRest = !isBusy && !isAsking.value;
    // Only the step from busy or asking back to rest may move the focus. On the first render the
    // ref is false, so opening the page takes no focus. Opening the question sets it to true, and
    // closing the question then brings a lost focus to the count line, which can take it through
    // its `tabIndex` of -1.
    if (isAtRest && wasBusyOrAsking.current) focusIfLost(countLine.current);
    wasBusyOrAsking.current = !isAtRest;
  }, [isBusy, isAsking.value]);

  return (
    <div class={styles.panel}>
      {!mayInstall && (
        <p class="muted" data-testid="songs-admin-only">
          Only an admin can install or remove the songs.
        </p>
      )}
      {mayInstall && url && <OnlineBlock installer={installer} url={url} />}
      {mayInstall && <FolderBlock installer={installer} />}
      <div class={styles.foot}>
        <p ref={countLine} tabIndex={-1}>
          <b data-testid="songs-installed">
            {count === undefined ? 'Checking…' : installedCountLine(count, SOUND_SONGS.length)}
          </b>
        </p>
        {mayInstall && !!count && !isAsking.value && (
          <Button
            icon="delete"
            disabled={isBusy}
            data-testid="songs-remove"
            onClick={() => {
              // Only opens the question; nothing is removed before its `onConfirm`.
              isAsking.value = true;
            }}
          >
            Remove all
          </Button>
        )}
      </div>
      {!!count && isAsking.value && (
        <InlineQuestion
          label="Remove all songs"
          testid="songs-remove-confirm"
          confirm="Remove all"
          confirmTestid="songs-remove-yes"
          danger
          onConfirm={() => void installer.removeAll()}
          onClose={() => {
            isAsking.value = false;
          }}
        >
          Remove all {countText(count, 'song')} from this laptop? You can install them again from
          the folder{url && ' or online'}.
        </InlineQuestion>
      )}
    </div>
  );
}

/**
 * Being offline disables only the button that starts a download. Cancel does not look at the
 * connection, so a run that loses it can still be ended.
 */
function OnlineBlock({ installer, url }: { installer: PackInstaller; url: string }) {
  const isOnline = useOnline();
  // The status belongs to the whole installer, so this block shows it only after an online run.
  // `FolderBlock` shows it for every other value of `lastAction`, so the two never show it twice.
  const isLast = installer.lastAction.value === 'ONLINE';
  // Busy alone is not enough: during a folder installation the button is disabled too, but must
  // not read `Downloading…` or bring up Cancel.
  const isDownloading = isLast && installer.isBusy.value;
  const status = installer.status.value;
  return (
    <div class={styles.block} data-testid="songs-online">
      <h3>Get online</h3>
      <div class="row">
        <Button
          variant="primary"
          disabled={!isOnline || installer.isBusy.value}
          data-testid="songs-online-check"
          onClick={() => void installer.installOnline(url)}
        >
          {isDownloading ? 'Downloading…' : 'Get songs online'}
        </Button>
        {isDownloading && (
          <Button
            disabled={installer.isCancelling.value}
            data-testid="songs-cancel"
            onClick={() => installer.cancel()}
          >
            {installer.isCancelling.value ? 'Cancelling…' : 'Cancel'}
          </Button>
        )}
      </div>
      <p class="muted" data-testid={isOnline ? undefined : 'songs-offline'}>
        {isOnline
          ? 'Uses mobile data: about 1 MB for all.'
          : 'Connect to the internet to get the songs online.'}
      </p>
      {isLast && status && <PackStatusArea status={status} />}
    </div>
  );
}

function FolderBlock({ installer }: { installer: PackInstaller }) {
  const status = installer.status.value;
  function install({ currentTarget: picker }: TargetedEvent<HTMLInputElement>): void {
    // Copied first: clearing the picker, so that it takes the same folder again, empties its list.
    const files = [...(picker.files ?? [])];
    picker.value = '';
    // An empty choice starts no run, so the status of the last one stays in view.
    if (files.length > 0) void installer.installFolder(files);
  }
  return (
    <div class={styles.block}>
      <h3>Add songs</h3>
      <label for="song-folder">Video pack folder</label>
      <FilePicker
        id="song-folder"
        testid="song-folder"
        directory
        disabled={installer.isBusy.value}
        onchange={install}
      />
      {installer.lastAction.value !== 'ONLINE' && status && <PackStatusArea status={status} />}
    </div>
  );
}

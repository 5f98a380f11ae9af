import { effect, type Signal, signal, untracked } from '@preact/signals';
import { useLayoutEffect, useMemo } from 'preact/hooks';
import { messageOf } from '../../base/message-of.ts';
import { serialQueue } from '../../base/serial-queue.ts';
import {
  changeClubSetting,
  type EditedSetting,
  type SettingChange,
} from '../../data/planning/edited-settings.ts';
import type { ClubConfig } from '../../rules/model/club-config.ts';
import { showSaveFailure } from '../../shell/frame/save-failures.ts';
import { session } from '../../shell/session/session.ts';
import { sessionAnchors } from '../../shell/session-anchors.ts';
import { postScreenMessage } from '../../shell/windows/screen-channel.ts';
import { stayOpen } from '../../ui/ask-before-closing.ts';

export type AutosaveStatus = 'idle' | 'pending' | 'invalid' | 'saving' | 'saved' | 'error';

const SUBJECTS: Readonly<Record<EditedSetting, string>> = {
  club_block_types: 'block type',
  club_game_types: 'game',
};

/** Stores the edits of one club setting a moment after the last of them, one write at a time. */
class SettingAutosave<Key extends EditedSetting> {
  readonly #clubId: string;
  readonly #key: Key;
  readonly #waitMs: number;
  readonly #inTurn = serialQueue();
  readonly #status: Signal<AutosaveStatus>;
  #waiting: SettingChange<Key> | null = null;
  #timer: ReturnType<typeof setTimeout> | undefined;
  /** The newest write, until it is over. */
  #writing: Promise<boolean> | null = null;
  /** The edit on the page, when it could not be stored. */
  #failed: { readonly change: SettingChange<Key>; readonly error: unknown } | null = null;
  #isLeft = false;

  constructor(clubId: string, key: Key, waitMs: number, firstStatus: AutosaveStatus) {
    this.#clubId = clubId;
    this.#key = key;
    this.#waitMs = waitMs;
    this.#status = signal(firstStatus);
  }

  get status(): AutosaveStatus {
    return this.#status.value;
  }

  get isUnsaved(): boolean {
    return this.#waiting !== null || this.#writing !== null;
  }

  /** Whether the page shows something else than what is stored. */
  get isAhead(): boolean {
    return this.isUnsaved || this.status === 'invalid' || this.status === 'error';
  }

  /** Takes the place of the change that waits. */
  later(change: SettingChange<Key>): void {
    this.drop('pending');
    this.#waiting = change;
    this.#timer = setTimeout(() => this.flush(), this.#waitMs);
  }

  /** Forgets the change that waits. */
  drop(status: AutosaveStatus = 'idle'): void {
    clearTimeout(this.#timer);
    this.#waiting = null;
    this.#failed = null;
    this.#status.value = status;
  }

  /** Stores what waits and settles when nothing is left to write; false when that failed. */
  async flush(): Promise<boolean> {
    while (this.isUnsaved) {
      const isStored = await (this.#waiting ? this.write(this.#waiting) : this.#writing);
      if (!isStored) return false;
    }
    return true;
  }

  /** Writes in place of the change that waits; false when it failed. */
  write(change: SettingChange<Key>): Promise<boolean> {
    if (!session.can('timeline.edit')) return Promise.resolve(false);
    this.drop('saving');
    const writing = this.#inTurn(() => this.#store(change)).then(isStored => {
      if (this.#writing !== writing) return isStored;
      this.#writing = null;
      // An edit made meanwhile has its own outcome to tell.
      if (this.#status.peek() === 'saving') this.#status.value = isStored ? 'saved' : 'error';
      return isStored;
    });
    this.#writing = writing;
    return writing;
  }

  /** The last failure, and any from now on, is shown above whatever page comes next. */
  leave(): Promise<boolean> {
    this.#isLeft = true;
    // A newer edit has its own outcome to tell, and the older one must not be offered over it.
    if (this.#failed && !this.isUnsaved) this.#offerAgain(this.#failed.change, this.#failed.error);
    return this.flush();
  }

  async #store(change: SettingChange<Key>): Promise<boolean> {
    try {
      await changeClubSetting(this.#clubId, this.#key, change);
      // The big screen is another window, and reads the club again only when it is told to.
      const running = sessionAnchors.id;
      if (running) postScreenMessage({ kind: 'timeline', class_session_id: running });
      await session.refreshCohort();
      this.#failed = null;
      return true;
    } catch (error) {
      console.error(`Could not save the ${SUBJECTS[this.#key]}`, error);
      if (this.#isLeft) this.#offerAgain(change, error);
      else this.#failed = { change, error };
      return false;
    }
  }

  #offerAgain(change: SettingChange<Key>, error: unknown): void {
    const hide = showSaveFailure({
      text: `Could not save the ${SUBJECTS[this.#key]}: ${messageOf(error)}`,
      tryAgain: () => {
        if (!session.can('timeline.edit')) return;
        hide();
        return this.write(change);
      },
    });
  }
}

/**
 * An autosave that stores its waiting edit when the page is left, hidden, locked or closed. `showStored` has
 * the form follow another window or a merge: the next edit stores all that the form shows.
 */
export function useSettingAutosave<Key extends EditedSetting>(
  clubId: string,
  key: Key,
  waitMs: number,
  showStored: (config: ClubConfig) => void,
  firstStatus: AutosaveStatus = 'idle',
): SettingAutosave<Key> {
  const autosave = useMemo(() => new SettingAutosave(clubId, key, waitMs, firstStatus), [clubId]);
  useLayoutEffect(() => {
    const listening = new AbortController();
    // At once, while a write of this page still counts as unsaved.
    const stopFollowing = effect(() => {
      const club = session.cohort;
      untracked(() => club && !autosave.isAhead && showStored(club.config));
    });
    const onVisibility = () => document.hidden && void autosave.flush();
    const onUnload = (event: BeforeUnloadEvent) => {
      finishTyping();
      if (!autosave.isUnsaved) return;
      stayOpen(event);
      void autosave.flush();
    };
    document.addEventListener('visibilitychange', onVisibility, { signal: listening.signal });
    window.addEventListener('beforeunload', onUnload, { signal: listening.signal });
    const forgetSave = session.beforeLock(() => {
      finishTyping();
      return autosave.flush();
    });
    return () => {
      listening.abort();
      stopFollowing();
      finishTyping();
      void autosave.leave().then(forgetSave);
    };
  }, [autosave]);
  return autosave;
}

/** A list typed as text becomes an edit only when its field loses the focus. */
function finishTyping(): void {
  document.querySelector<HTMLElement>('textarea:focus, input:focus')?.blur();
}

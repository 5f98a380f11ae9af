/*
 * Holds the state of the recordings card as signals and runs its actions. `record` marks the
 * object busy, opens the microphone, waits for the take, stores it, reads the store again and
 * plays the new clip. `stop` only ends the capture; the waiting `record` does the rest. `download`
 * takes its clips from `saved`, so `read` must have filled that first. Once `close` has run, no
 * later take is kept, because `#isClosed` never goes back to false.
 */
import { signal } from '@preact/signals';
import { isStorageFull, messageOf } from '../../base/message-of.ts';
import { deleteClip, listClips, putClip, type VoiceClip } from '../../data/media/voice-store.ts';
import type { RecordingItem } from '../../rules/media/recordings/recording-items.ts';
import { lengthWarning } from '../../rules/media/recordings/takes.ts';
import { saveBlob } from '../../ui/save-blob.ts';
import { playClip } from '../audio/playback.ts';
import { type Capture, startCapture } from './capture.ts';
import { recordingsZip } from './recordings-zip.ts';

export type CapturePhase = 'opening' | 'recording' | 'saving';

/** By the name of the browser's error. */
const MICROPHONE_FAILURES: ReadonlyMap<unknown, string> = new Map([
  [
    'NotAllowedError',
    'The microphone is blocked. Allow it for this site in the browser (and on a Mac, System Settings › Privacy & Security › Microphone).',
  ],
  ['NotFoundError', 'No microphone found on this device.'],
]);

/** The recordings of this device while their card is open. One capture runs at a time. */
export class OpenRecordings {
  readonly saved = signal<ReadonlyMap<string, VoiceClip>>(new Map());
  /**
   * Also the lock of `record`: while it is not null, a new recording is refused.
   */
  readonly busy = signal<{ path: string; phase: CapturePhase } | null>(null);
  /** Stands beside one item. */
  readonly message = signal<{ path: string; text: string; bad: boolean } | null>(null);
  readonly error = signal<string | null>(null);
  /** The path whose removal waits for a yes. */
  readonly confirm = signal<string | null>(null);
  #capture: Capture | null = null;
  #isClosed = false;

  async read(): Promise<void> {
    try {
      // A new map each time, since a signal tells its readers of a new value but not of a change
      // inside the old one.
      this.saved.value = new Map((await listClips()).map(clip => [clip.path, clip]));
      this.error.value = null;
    } catch {
      this.error.value = 'Could not read the recordings saved on this laptop.';
    }
  }

  async record(item: RecordingItem): Promise<void> {
    // No `await` stands between this check and the line in `#recordAndKeep` that sets `busy`, so
    // two quick presses cannot both open the microphone.
    if (this.busy.value) return;
    this.message.value = null;
    this.confirm.value = null;
    try {
      await this.#recordAndKeep(item);
    } catch (error) {
      // Full storage comes first, then the browser's error name. A thrown value that is no `Error`
      // looks up `false`, finds nothing and gets the general text.
      const known = isStorageFull(error)
        ? `Could not save it: ${messageOf(error)}`
        : MICROPHONE_FAILURES.get(error instanceof Error && error.name);
      this.#complain(item.path, known ?? 'Could not record. Try again.');
    }
    // Reached after a saved take, a silent one and a failure alike, as the `catch` above lets no
    // error through. If `busy` stayed set, every later recording would be refused.
    this.#capture = null;
    this.busy.value = null;
  }

  stop(): void {
    if (!this.busy.value) return;
    this.busy.value = { ...this.busy.value, phase: 'saving' };
    this.#capture?.stop();
  }

  async play(path: string): Promise<void> {
    if (await playClip(path)) return;
    const text = this.saved.value.has(path)
      ? 'No sound came out. Record it again.'
      : 'Nothing to play yet. Record it first.';
    this.#complain(path, text);
  }

  async remove(path: string): Promise<void> {
    try {
      await deleteClip(path);
      this.message.value = null;
      await this.read();
    } catch (error) {
      this.#complain(path, `Could not remove: ${messageOf(error)}`);
    }
    // Another item's question may have opened while the clip was being deleted; that one stays.
    if (this.confirm.value === path) this.confirm.value = null;
  }

  async download(items: readonly RecordingItem[]): Promise<void> {
    this.error.value = null;
    // An item without a saved clip gives an empty array, which `flatMap` drops: three items of
    // which two are recorded give two clips, in the order of `items`.
    const clips = items.flatMap(({ path }) => this.saved.value.get(path) ?? []);
    try {
      saveBlob(await recordingsZip(clips, new Date()));
    } catch {
      this.error.value = 'Could not make the zip file. Your recordings are still on this laptop.';
    }
  }

  /** Releases the microphone; what it has heard is not kept. */
  close(): void {
    // Covers the time when the microphone is still opening and `#capture` is null:
    // `#recordAndKeep` sees the flag as soon as the capture arrives.
    this.#isClosed = true;
    this.#capture?.stop();
  }

  async #recordAndKeep({ path, kind }: RecordingItem): Promise<void> {
    this.busy.value = { path, phase: 'opening' };
    this.#capture = await startCapture();
    // The browser may ask for the microphone for longer than the card stays open.
    if (this.#isClosed) this.#capture.stop();
    this.busy.value = { path, phase: 'recording' };
    const take = await this.#capture.result;
    // A capture stopped by `close` can still deliver a take; here it is dropped before it reaches
    // the store.
    if (this.#isClosed) return;
    if (!take) return this.#complain(path, 'Heard nothing. Check the microphone and record again.');

    this.busy.value = { path, phase: 'saving' };
    await putClip({ path, ...take, recorded_at: new Date().toISOString() });
    await this.read();
    // The clip is already stored, so a doubtful length only warns and the adult decides whether to
    // record again.
    const warning = lengthWarning(kind, take.seconds);
    this.message.value = { path, text: warning ?? 'Saved.', bad: warning !== null };
    if (!this.#isClosed) await playClip(path);
  }

  #complain(path: string, text: string): void {
    this.message.value = { path, text, bad: true };
  }
}

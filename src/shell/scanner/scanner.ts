/*
 * Scans QR codes from the live camera until a text is taken or a sequence of chunks is complete. A
 * start opens the camera and plays it into the video element; a loop then decodes one picture at a
 * time, hands its texts to the text or the chunk path, and rests before the next. The listener
 * gets a new view object at each change. Every stop raises the generation, and both the start and
 * the loop compare their own number with it after waiting, so that outdated work ends quietly.
 */
import { deflateCodec } from '../../base/deflate.ts';
import { messageOf } from '../../base/message-of.ts';
import {
  addQrChunk,
  finishQrBytes,
  isQrAssemblyComplete,
  newQrAssembly,
  type QrAssembly,
  type QrChunkEvent,
} from '../../base/qr-chunks.ts';
import { sleep } from '../../base/sleep.ts';
import { type CameraError, cameraErrorOf, closeCamera, openCamera } from './camera.ts';
import { chooseQrReader, type QrReader } from './qr-reader.ts';

interface CommonProps {
  /** "qr" leaves the platform's own detector aside. */
  prefer?: string;
  /** What to do without a camera, where the page offers neither a file nor a field. */
  instead?: string;
}

interface TextProps extends CommonProps {
  /** Gets every text read; null takes the code and ends the scan, a message lets it go on. */
  onText: (text: string) => string | null;
  /**
   * Barring the other callback keeps the two kinds of props apart, so the presence of `onText`
   * alone can choose the path in the scan loop.
   */
  onBytes?: never;
}

interface BytesProps extends CommonProps {
  /** Gets the bytes of a complete sequence; null takes them, a message is shown as an error. */
  onBytes: (bytes: Uint8Array) => string | null | Promise<string | null>;
  onText?: never;
}

export type ScanProps = TextProps | BytesProps;

type Status = 'starting' | 'scanning' | 'paused' | 'decoding' | 'error';

interface Message {
  text: string;
  isBad: boolean;
}

export interface ScanView {
  status: Status;
  assembly: QrAssembly;
  message: Message | null;
  error: string | null;
  reader: QrReader | null;
}

/**
 * Also the marker that `#failCamera` looks for and replaces, so the error texts must contain it
 * word for word.
 */
const USE_A_FILE = 'Use a file instead.';

const CAMERA_ERROR_TEXTS: Record<CameraError, string> = {
  DENIED:
    'The camera is blocked. Allow the camera for this app in the browser settings, then try again.',
  NO_CAMERA: `No camera was found on this device. ${USE_A_FILE}`,
  UNAVAILABLE: `The camera cannot be opened in this browser. ${USE_A_FILE}`,
};

const BROKEN_SEQUENCE = 'The codes did not fit together. Start again and scan them all once more.';

export function freshView(): ScanView {
  return {
    status: 'starting',
    assembly: newQrAssembly(),
    message: null,
    error: null,
    reader: null,
  };
}

/**
 * Runs the camera and the reading. Every start and stop begins a new generation; work of an older one
 * that ends late closes what it opened, so that the camera is never left on.
 */
export class Scanner {
  #view = freshView();
  #generation = 0;
  #stream: MediaStream | null = null;
  readonly #video: HTMLVideoElement;
  /**
   * Read through `current` at each use, so a callback exchanged during a scan serves the next text
   * without a restart.
   */
  readonly #props: { current: ScanProps };
  readonly #onChange: (view: ScanView) => void;

  constructor(
    video: HTMLVideoElement,
    props: { current: ScanProps },
    onChange: (view: ScanView) => void,
  ) {
    this.#video = video;
    this.#props = props;
    this.#onChange = onChange;
  }

  #show(change: Partial<ScanView>): void {
    this.#view = { ...this.#view, ...change };
    this.#onChange(this.#view);
  }

  /**
   * Returns the new generation, which a caller that goes on working must keep and compare after
   * each wait.
   */
  #stop(): number {
    closeCamera(this.#stream);
    this.#stream = null;
    this.#video.srcObject = null;
    return ++this.#generation;
  }

  /**
   * Drops the chunks gathered so far. `start` alone keeps them, so a scan resumed after a pause or
   * a lost camera goes on with the same sequence.
   */
  startOver(): Promise<void> {
    this.#show({ assembly: newQrAssembly(), message: null });
    return this.start();
  }

  async start(): Promise<void> {
    const generation = this.#stop();
    this.#show({ status: 'starting', error: null });
    try {
      const reader = this.#view.reader ?? (await chooseQrReader(this.#props.current.prefer));
      if (generation !== this.#generation) return;
      const stream = await openCamera();
      // The stream is not in `#stream` yet, so the stop that outdated this start could not close
      // it.
      if (generation !== this.#generation) {
        closeCamera(stream);
        return;
      }
      // Stored before `play()` is awaited, so that a stop during that wait finds the stream and
      // closes it.
      this.#stream = stream;
      for (const track of stream.getVideoTracks()) {
        // Unplugged or taken away, it leaves its last picture standing. Opening it anew finds another one
        // or says what is wrong.
        track.addEventListener('ended', () => {
          if (generation === this.#generation) void this.start();
        });
      }
      this.#video.srcObject = stream;
      await this.#video.play();
      if (generation !== this.#generation) return;
      this.#show({ status: 'scanning', reader });
    } catch (failure) {
      // A stop clears the video's source, which can make a pending `play()` reject; the comparison
      // keeps that from showing as a camera error. A plain Error from choosing the reader ends
      // here as UNAVAILABLE.
      if (generation === this.#generation) this.#failCamera(cameraErrorOf(failure));
      return;
    }
    // Outside the try, so that an error thrown by `onText` is not reported as a camera failure.
    // The promise of `start` stays pending while the scan runs.
    await this.#scan(generation);
  }

  pause(): void {
    // While the bytes are being handed over, a stop would raise the generation and so swallow the
    // refusal that `#finish` may still have to show.
    if (this.#view.status !== 'starting' && this.#view.status !== 'scanning') return;
    this.#stop();
    this.#show({ status: 'paused' });
  }

  end(): void {
    this.#stop();
  }

  #failCamera(error: CameraError): void {
    this.#stop();
    const { onText, instead = onText ? 'Type the code instead.' : USE_A_FILE } =
      this.#props.current;
    // In a text scan without `instead`, NO_CAMERA becomes "No camera was found on this device.
    // Type the code instead." The text of DENIED lacks the marker and stays as it is.
    this.#show({ status: 'error', error: CAMERA_ERROR_TEXTS[error].replace(USE_A_FILE, instead) });
  }

  async #scan(generation: number): Promise<void> {
    while (generation === this.#generation) {
      const texts = await this.#readPicture();
      if (generation !== this.#generation) return;
      const isDone = this.#props.current.onText ? this.#takeText(texts) : this.#takeChunks(texts);
      if (isDone) return;
      // Looked up after each picture, because a change of reader in `#readPicture` changes the
      // pause too, from 100 to 180 ms.
      await sleep(this.#view.reader?.pauseMs ?? 0);
    }
  }

  async #readPicture(): Promise<string[]> {
    // The cast holds because `start` puts the reader into the view before it calls `#scan`.
    const reader = this.#view.reader as QrReader;
    try {
      return await reader.decode(this.#video);
    } catch {
      // Should our own decoder not load, the next picture tries both again.
      const other = reader.kind === 'native' && (await chooseQrReader('qr').catch(() => null));
      if (other) this.#show({ reader: other });
      // A picture that fails counts as one without codes, so the loop goes on.
      return [];
    }
  }

  /**
   * A refused code that stays in sight is offered again with each picture, so `onText` must bear
   * repeated calls with the same text.
   */
  #takeText(texts: string[]): boolean {
    for (const text of texts) {
      const refusal = this.#props.current.onText?.(text);
      if (refusal === null) {
        this.#stop();
        this.#show({ status: 'decoding', message: null });
        return true;
      }
      this.#show({ message: { text: refusal ?? '', isBad: true } });
    }
    return false;
  }

  #takeChunks(texts: string[]): boolean {
    for (const text of texts) {
      // Starts from the view's assembly, which the previous round has just replaced, so several
      // codes in one picture add up.
      const { assembly, event } = addQrChunk(this.#view.assembly, text);
      if (event.type === 'ACCEPTED') navigator.vibrate?.(40);
      // A DUPLICATE has no note of its own and leaves the earlier message standing.
      this.#show({ assembly, message: noteOn(event) ?? this.#view.message });
      if (isQrAssemblyComplete(assembly)) {
        // Not awaited, but `#finish` stops the camera before its first wait, so it is off by the
        // time the loop ends.
        void this.#finish(assembly);
        return true;
      }
    }
    return false;
  }

  async #finish(assembly: QrAssembly): Promise<void> {
    const generation = this.#stop();
    this.#show({ status: 'decoding' });
    const refusal = await this.#handOver(assembly);
    // Bytes that were taken leave the view at 'decoding'. A refusal that comes after another start
    // or stop is dropped.
    if (refusal && generation === this.#generation) this.#show({ status: 'error', error: refusal });
  }

  async #handOver(assembly: QrAssembly): Promise<string | null | undefined> {
    const result = await finishQrBytes(assembly, deflateCodec);
    if (!result.ok) return BROKEN_SEQUENCE;
    try {
      // Awaited inside the try, as a rejected promise would otherwise pass by the catch.
      return await this.#props.current.onBytes?.(result.bytes);
    } catch (error) {
      return messageOf(error);
    }
  }
}

function noteOn(event: QrChunkEvent): Message | null {
  switch (event.type) {
    case 'ACCEPTED':
      return { text: `Got code ${event.index}.`, isBad: false };
    case 'BAD_CRC':
      return { text: `Code ${event.index} did not read cleanly. Show it again.`, isBad: true };
    case 'OTHER_BATCH':
      return {
        text: 'That code is from a different export. Finish this one first, or start again.',
        isBad: true,
      };
    case 'MALFORMED':
      return { text: 'That is not a Zembri Lumbrel code.', isBad: true };
    case 'DUPLICATE':
      return null;
  }
}

/*
 * Draws the state of a scan while a `Scanner` does the reading. An effect creates the scanner as
 * soon as the video element exists and starts it; the scanner reports through `setView`, and the
 * status in that view decides which texts and buttons appear. The buttons reach the scanner
 * through one ref, and the scanner reaches the caller's callbacks through another. When the
 * component goes away, the effect's cleanup ends the scan.
 */
import { useEffect, useRef, useState } from 'preact/hooks';
import { type QrAssembly, receivedChunkCount } from '../../base/qr-chunks.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import styles from './QrScan.module.css';
import { freshView, Scanner, type ScanProps, type ScanView } from './scanner.ts';

/** Reads one QR code, or a sequence of them in any order, from the camera. */
export function QrScan(props: ScanProps) {
  const video = useRef<HTMLVideoElement>(null);
  const scanner = useRef<Scanner | null>(null);
  const latest = useRef(props);
  // The scanner is created only once, but a parent may pass new callbacks each time it draws.
  // Renewing the ref here gives the scanner the present ones without a restart of the camera.
  latest.current = props;
  const [view, setView] = useState<ScanView>(freshView);

  useEffect(() => {
    // The video element is drawn in every status and merely hidden, so its ref is filled by the
    // time the effect runs; the cast relies on that.
    const running = new Scanner(video.current as HTMLVideoElement, latest, setView);
    scanner.current = running;
    void running.start();
    // Acts only when the page is hidden. Coming back does not start the camera by itself: the
    // adult does so with the button shown while the status is `paused`.
    const onVisibility = () => document.hidden && running.pause();
    document.addEventListener('visibilitychange', onVisibility);
    // Without the removal, the document would keep the listener and go on telling an ended scanner
    // to pause.
    return () => {
      document.removeEventListener('visibilitychange', onVisibility);
      running.end();
    };
  }, []);

  const { status, assembly, message, error, reader } = view;
  // The presence of `onText` alone chooses between one code and a sequence.
  const isSingle = props.onText !== undefined;
  // Stays false until a code has opened a sequence, so the numbered list and “Start again” do not
  // appear before there is something to show or discard.
  const hasBegun = assembly.batch !== null;
  return (
    <section aria-label="Scan QR codes" class={styles.scan}>
      <video
        ref={video}
        data-testid="camera"
        class={styles.camera}
        hidden={status !== 'scanning'}
        muted
        playsInline
      />
      {status === 'starting' && <p>Opening the camera…</p>}
      {status === 'paused' && (
        <>
          <p>The camera is off while the app is in the background.</p>
          <Button variant="primary" onClick={() => scanner.current?.start()}>
            Turn the camera on
          </Button>
        </>
      )}
      {status === 'decoding' && (
        <p>{isSingle ? 'Code received.' : 'All codes received. Reading…'}</p>
      )}
      {status === 'error' && (
        <>
          <Alert tone="alert">{error}</Alert>
          <Button onClick={() => scanner.current?.startOver()}>Try again</Button>
        </>
      )}
      <p data-testid="scan-progress" aria-live="polite">
        {progressText(assembly, isSingle)}
      </p>
      {hasBegun && (
        <ol aria-label="Codes" class={styles.codes}>
          {assembly.payloads.map((payload, index) => (
            <li
              key={index}
              class={payload === null ? styles.missing : styles.received}
              aria-label={`Code ${index + 1}${payload === null ? '' : ' received'}`}
            >
              {index + 1}
            </li>
          ))}
        </ol>
      )}
      {message && (
        <p
          data-testid="scan-message"
          class={message.isBad ? styles.bad : undefined}
          role={message.isBad ? 'alert' : undefined}
        >
          {message.text}
        </p>
      )}
      {status === 'scanning' && hasBegun && (
        <Button onClick={() => scanner.current?.startOver()}>Start again</Button>
      )}
      {reader && (
        <small data-testid="decoder-kind" class={styles.reader}>
          Reader: {reader.kind === 'native' ? 'built-in' : reader.kind}
        </small>
      )}
    </section>
  );
}

/**
 * The single case comes first because it has no progress to count. In a sequence the order of
 * arrival does not matter: with the first and third of three codes in, the text is “Received 2 of
 * 3”.
 */
function progressText(assembly: QrAssembly, isSingle: boolean): string {
  if (isSingle) return 'Point the camera at the code.';
  if (assembly.batch === null) return 'Point the camera at the first code.';
  return `Received ${receivedChunkCount(assembly)} of ${assembly.total}`;
}

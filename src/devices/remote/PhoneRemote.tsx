/*
 * Chooses the phone's view from the phase of the shared link and one local flag: scanner, answer
 * code, or the pad for the paired screen. A scanned code goes to the link, whose change of phase
 * redraws the page. Pairing again merely lays the scanner over the present state, so it can be
 * cancelled until a new code is taken. The session id is copied into the address along the way.
 */
import { useSignal } from '@preact/signals';
import { useLayoutEffect } from 'preact/hooks';
import { LINK_STATE_TEXTS } from '../../rules/devices/remote/link-state.ts';
import type { PairingCode } from '../../rules/devices/remote/pairing-code.ts';
import { replaceRoute, router } from '../../shell/routing/router.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { lazyPart } from '../../ui/lazy-part.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Loading } from '../../ui/status/Loading.tsx';
import { PairCodeDisplay } from '../pairing/PairCodeDisplay.tsx';
import { ClubRemotePad } from './club/ClubRemotePad.tsx';
import { FirstView } from './FirstView.tsx';
import type { LessonRemoteProps } from './lesson/LessonRemote.tsx';
import styles from './RemotePage.module.css';
import { remotePhoneLink as remote } from './remote-phone-link.ts';

const PATH = '/remote';

// It brings the lesson records with it, for the words of the quiz.
const LessonRemote = lazyPart<LessonRemoteProps>(
  async () => (await import('./lesson/LessonRemote.tsx')).LessonRemote,
  { waiting: <Loading /> },
);

/** Pairs this phone by two codes, and then steers either big screen. */
export function PhoneRemote() {
  // Shows the scanner although the link is not idle, until a code is taken or the adult cancels.
  const isRestarting = useSignal(false);
  const isOldWayOpen = useSignal(false);
  // The scanner is gone once a code is taken, and cannot say why it then failed.
  const lateFailure = useSignal<string | null>(null);
  const { phase } = remote.link.value;
  // An idle link gives null, which leaves the address as it is.
  useSessionInAddress(phase === 'IDLE' ? null : remote.sessionId.value);

  // Leaves the link itself untouched, so Cancel can bring back the view that was there before.
  function reconnect(): void {
    isRestarting.value = true;
    isOldWayOpen.value = true;
  }

  function disconnect(): void {
    remote.disconnect();
    reconnect();
  }

  async function scanned(code: PairingCode): Promise<string | null> {
    lateFailure.value = null;
    // Not awaited yet: the part of the call up to its first wait has already run, so the phase
    // read next tells whether the code was accepted.
    const answering = remote.scanned(code);
    // Must be read before the await, as the phase may have moved on by the time the answer is
    // done.
    const isTaken = remote.link.peek().phase === 'CONNECTING';
    if (isTaken) isRestarting.value = false;
    const problem = await answering;
    // A refused code leaves the scanner on the page, and the returned text is enough for it.
    // Storing it here too would show it twice.
    if (isTaken) lateFailure.value = problem;
    return problem;
  }

  function view() {
    // Tested before the restart flag, so the answer code appears as soon as the link starts
    // connecting.
    if (phase === 'CONNECTING') return <CodeView onDisconnect={disconnect} />;
    if (phase === 'IDLE' || isRestarting.value) {
      const cancel = isRestarting.value ? () => (isRestarting.value = false) : null;
      return (
        <FirstView
          isOldWayOpen={isOldWayOpen}
          failure={lateFailure.value}
          onCode={scanned}
          onCancel={cancel}
        />
      );
    }
    // Both views take the same props; a screen other than 'club' gets the lesson remote.
    const View = remote.screen.value === 'club' ? ClubView : LessonRemote;
    return <View onReconnect={reconnect} onDisconnect={disconnect} />;
  }

  return (
    <div class={styles.page} data-testid="phone-remote" data-phase={phase}>
      {view()}
    </div>
  );
}

/** The lesson companion takes its session from the address. */
function useSessionInAddress(session: string | null): void {
  const { path, query } = router;
  useLayoutEffect(() => {
    // Replacing the route changes the query and runs this effect again; the comparison then finds
    // the same session and stops.
    if (path === PATH && session !== null && query.get('session') !== session) {
      replaceRoute(PATH, { session });
    }
  }, [session, query]);
}

/**
 * The chunks are null until the answer code has been made. "Start again" drops the link and leads
 * back to the scanner.
 */
function CodeView({ onDisconnect }: { onDisconnect(): void }) {
  const chunks = remote.chunks.value;
  return (
    <>
      <h1>Show this to the laptop</h1>
      <p>Hold this screen up to the laptop's camera.</p>
      {chunks ? (
        <>
          <PairCodeDisplay chunks={chunks} label="Phone pairing code" />
          <Alert role="status" data-testid="remote-waiting">
            Waiting for the laptop…
          </Alert>
        </>
      ) : (
        <p role="status">Making the code…</p>
      )}
      <Button onClick={onDisconnect}>Start again</Button>
    </>
  );
}

function ClubView({ onReconnect, onDisconnect }: LessonRemoteProps) {
  // When the link is lost the pad stays on the page with its buttons disabled. `sendClub` is
  // handed over as a bare function, so it must work without being called on its object.
  const { isConnected } = remote;
  return (
    <>
      <div class={styles.head}>
        <h1>Phone remote</h1>
        {isConnected ? (
          <Button onClick={onDisconnect}>Disconnect</Button>
        ) : (
          <Button variant="primary" onClick={onReconnect}>
            Reconnect
          </Button>
        )}
      </div>
      {isConnected ? (
        <p class={styles.connected} data-testid="remote-connected">
          {LINK_STATE_TEXTS.CONNECTED}
        </p>
      ) : (
        <Alert tone="alert" data-testid="remote-lost">
          <p>
            <b>Lost the big screen.</b> The laptop keys still work.
          </p>
        </Alert>
      )}
      <ClubRemotePad club={remote.club.value} connected={isConnected} send={remote.sendClub} />
    </>
  );
}

/*
 * Shows the lesson remote on a phone as two tabs, the big screen's controls and the children's
 * scores. Connection, status and session are read from the shared remotePhoneLink, while
 * reconnecting and disconnecting are left to the caller. The scores are loaded on first use and
 * then stay mounted behind the other tab. A lost link disables the controls but leaves both tabs
 * open.
 */
import { useLayoutEffect, useRef, useState } from 'preact/hooks';
import { Button } from '../../../ui/buttons/Button.tsx';
import { type Tab, Tabs } from '../../../ui/layout/Tabs.tsx';
import { lazyPart } from '../../../ui/lazy-part.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { Loading } from '../../../ui/status/Loading.tsx';
import styles from '../RemotePage.module.css';
import { remotePhoneLink as remote } from '../remote-phone-link.ts';
import { LessonRemotePanel } from './LessonRemotePanel.tsx';

type RemoteTab = 'REMOTE' | 'SCORES';

const TABS: readonly Tab<RemoteTab>[] = [
  { value: 'REMOTE', label: 'Remote', testid: 'remote-tab-remote' },
  { value: 'SCORES', label: 'Scores', testid: 'remote-tab-scores' },
];

/**
 * Lives outside the component because the loaded module outlasts it. It turns true only after the
 * import has succeeded, so a failed or unfinished load leaves it false.
 */
let isCompanionLoaded = false;
const LessonCompanion = lazyPart<object>(
  async () => {
    const loaded = await import('../../../planning/companion/LessonCompanion.tsx');
    isCompanionLoaded = true;
    return loaded.LessonCompanion;
  },
  { waiting: <Loading /> },
);

export interface LessonRemoteProps {
  onReconnect(): void;
  onDisconnect(): void;
}

/** The lesson screen's remote, with the children's scores one tap away. */
export function LessonRemote({ onReconnect, onDisconnect }: LessonRemoteProps) {
  const { tab, choose, hasScores } = useRemoteTabs();
  const { isConnected } = remote;
  const sessionId = remote.sessionId.value;
  return (
    <>
      <h1>Phone remote</h1>
      {isConnected ? (
        <p class={styles.connected} data-testid="remote-connected">
          Connected to the big screen.
        </p>
      ) : (
        <Alert
          tone="alert"
          data-testid="remote-lost"
          actions={
            <Button variant="primary" onClick={onReconnect}>
              Reconnect
            </Button>
          }
        >
          <p>
            <b>Lost the big screen.</b> The laptop keys still work, and scores still save on this
            phone.
          </p>
        </Alert>
      )}
      <div class={styles.tabs}>
        <Tabs label="Phone remote" tabs={TABS} value={tab} onValue={choose}>
          {tab === 'REMOTE' && (
            <div class={styles.column}>
              <LessonRemotePanel
                status={remote.status.value}
                connected={isConnected}
                sessionId={sessionId}
                send={remote.send}
              />
              <Button onClick={onDisconnect}>Disconnect</Button>
            </div>
          )}
          {hasScores && (
            <div class={styles.scores} hidden={tab !== 'SCORES'}>
              <Scores sessionId={sessionId} />
            </div>
          )}
        </Tabs>
      </div>
    </>
  );
}

/**
 * A quiz goes back and forth between the tabs for every question. Each comes back where it was
 * left, and the scores stay mounted: their level, chosen child and Undo must not be lost.
 */
function useRemoteTabs() {
  // The controls are what a new mount opens with; the choice of tab is not stored.
  const [tab, setTab] = useState<RemoteTab>('REMOTE');
  // A plain object that is changed in place: noting an offset must not cause a render.
  const scrolledTo = useRef({ REMOTE: 0, SCORES: 0 }).current;
  // False until the first change of tab, so the scores are not loaded for somebody who never opens
  // them.
  const keepsScores = useRef(false);
  // A layout effect runs after the new tab is in the document and before it is painted, so the
  // page is not seen at the wrong offset.
  useLayoutEffect(() => {
    window.scrollTo(0, scrolledTo[tab]);
  }, [tab]);

  function choose(next: RemoteTab): void {
    // Must come before setTab: once the other tab is drawn, the window's offset no longer belongs
    // to this one. Leaving "Remote" at 500 stores REMOTE: 500, and coming back scrolls to 500.
    scrolledTo[tab] = window.scrollY;
    // A load that failed is tried again by mounting anew.
    keepsScores.current = isCompanionLoaded;
    setTab(next);
  }

  // The open scores tab is always mounted. Behind "Remote" it is kept only if the companion had
  // loaded by the last change of tab; otherwise it is unmounted, and opening it again starts over.
  return { tab, choose, hasScores: tab === 'SCORES' || keepsScores.current };
}

/**
 * The session only decides between companion and alert here; LessonCompanion is given no props.
 */
function Scores({ sessionId }: { sessionId: string | null }) {
  if (sessionId !== null) return <LessonCompanion />;
  return (
    <Alert>
      The big screen is not showing a session. Open the big-screen lesson from a session page, then
      pair again.
    </Alert>
  );
}

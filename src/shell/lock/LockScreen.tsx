import { useSignal } from '@preact/signals';
import type { ComponentChild } from 'preact';
import { useEffect, useLayoutEffect, useMemo } from 'preact/hooks';
import { ceilSeconds } from '../../base/dates.ts';
import { countText } from '../../base/figure-text.ts';
import { isDataTooNew, isStorageFull, messageOf } from '../../base/message-of.ts';
import { loadLoginEntries } from '../../data/this-device.ts';
import { seatLabelOrNull } from '../../rules/model/seats.ts';
import { TEACHER_RULE_MESSAGES } from '../../rules/model/teacher-list.ts';
import { DamagedRecordError } from '../../store/errors.ts';
import type { LoginEntry } from '../../store/profiles.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Loading } from '../../ui/status/Loading.tsx';
import { DEMO_PIN } from '../build-settings.ts';
import { BrandLogo } from '../frame/BrandLogo.tsx';
import { isBigScreenRoute } from '../frame/layout.ts';
import { hasHomePractice } from '../routing/home-redirect.ts';
import { loadAhead } from '../routing/pages.ts';
import { href, replaceRoute, router } from '../routing/router.ts';
import { mayOpenPath } from '../session/permissions.ts';
import { session } from '../session/session.ts';
import { updateState } from '../updates/update-offer.ts';
import { useOnReturn } from '../windows/window-return.ts';
import styles from './LockScreen.module.css';
import { takeLoginListAhead } from './login-list-ahead.ts';
import { PinPad } from './PinPad.tsx';
import { usePinWait } from './pin-wait.ts';
import { SampleDataPanel } from './SampleDataPanel.tsx';

const OPEN_FAILED =
  'The data on this device could not be opened. Close the other windows of this app, then try again.';
/** A disk that was cut off in the middle of its work can leave the browser's own files like this. */
const BROWSER_FAILED =
  'The browser can’t open the data on this device. Restart the device, then try again. If that does not help, the club has to come back from its last backup: the end of “Forgot your PIN?” in Help says how.';

export function LockScreen() {
  const ahead = useMemo(takeLoginListAhead, []);
  const profiles = useSignal<LoginEntry[] | 'loading' | 'failed'>(
    ahead.length > 0 ? ahead : 'loading',
  );
  const chosen = useSignal(onlyChoice(ahead));
  const message = useSignal<string | null>(null);
  /** Why the data could not be opened, with or without the right PIN. */
  const failure = useSignal<string | null>(null);
  /** Takes the place of the PIN pad for an admin whose PIN is right, but whose device is damaged. */
  const wayOut = useSignal<ComponentChild>(null);
  const wait = usePinWait();
  const leftOpen = useMemo(() => router.path, []);
  const isForRemote = router.path === '/remote';
  const isFamilysToo = useSignal(false);

  async function loadProfiles(): Promise<void> {
    try {
      const list = await loadLoginEntries();
      profiles.value = list.length > 0 ? list : 'failed';
      chosen.value =
        onlyChoice(list) ??
        list.find(entry => entry.teacher_id === chosen.value?.teacher_id) ??
        null;
    } catch (error) {
      console.error('Could not list the profiles', error);
      failure.value = openFailureText(error);
      updateState.isNeeded = isDataTooNew(error);
      profiles.value = 'failed';
    }
  }

  async function unlock(entry: LoginEntry, pin: string): Promise<void> {
    message.value = null;
    failure.value = null;
    // Once the last digit is drawn: asking for the page's scripts would hold up the display of earlier ones.
    requestAnimationFrame(() => setTimeout(() => loadAhead(leftOpen)));
    try {
      const result = await session.unlock(entry.teacher_id, pin);
      if (result.ok) {
        // Whoever signs in for the remote reads why it stays closed.
        if (router.path === leftOpen && !isForRemote) leaveClosedPage();
        return;
      }
      if (result.waitMs > 0) wait.look();
      else if (result.reason === 'wrong') message.value = wrongPinMessage(result.attemptsLeft);
    } catch (error) {
      console.error('Could not unlock', error);
      await loadProfiles();
      const isGone = chosen.value?.teacher_id !== entry.teacher_id;
      if (isGone) message.value = TEACHER_RULE_MESSAGES.UNKNOWN_TEACHER;
      else failure.value = openFailureText(error);
      if (error instanceof DamagedRecordError) await offerWayOut(entry, pin);
    }
  }

  async function offerWayOut(entry: LoginEntry, pin: string): Promise<void> {
    try {
      const { wayOutOfDamage } = await import('./damaged/way-out.tsx');
      wayOut.value = await wayOutOfDamage(entry.teacher_id, pin, () => {
        wayOut.value = null;
      });
    } catch (error) {
      console.error('Could not offer to erase the damaged device', error);
    }
  }

  function choose(entry: LoginEntry | null): void {
    chosen.value = entry;
    message.value = null;
    failure.value = null;
  }

  // Not a frame later: unless it was read ahead, the pad waits for this list.
  useLayoutEffect(() => {
    void loadProfiles();
  }, []);
  useOnReturn(loadProfiles);
  useEffect(() => {
    hasHomePractice().then(
      has => (isFamilysToo.value = has),
      () => undefined,
    );
  }, []);

  return (
    <div class={styles.card}>
      <BrandLogo size={132} />
      <h1>Zembri Lumbrel is locked</h1>
      {isForRemote && <p data-testid="lock-remote-pending">Sign in to open Phone remote.</p>}
      {profiles.value === 'loading' ? (
        <Loading />
      ) : profiles.value === 'failed' ? (
        <>
          <Alert tone="alert">{failure.value ?? OPEN_FAILED}</Alert>
          {/* Another window may have updated the application: this one's code cannot open its data. */}
          <Button onClick={() => location.reload()}>Try again</Button>
        </>
      ) : wayOut.value ? (
        wayOut.value
      ) : chosen.value ? (
        <PinEntry
          entry={chosen.value}
          waitMs={wait.ms}
          message={message.value ?? failure.value}
          onPin={unlock}
          onLeave={profiles.value.length > 1 ? () => choose(null) : null}
        />
      ) : (
        <ProfileList profiles={profiles.value} message={message.value} onChoose={choose} />
      )}
      <div class={styles.links}>
        {/* The icon on a family's home screen leads here once a club was set up on the phone. */}
        {isFamilysToo.value && <a href={href('/home/play')}>For parents: Home practice</a>}
        <a href={href('/help')}>Help: PINs, safety and forgotten PINs</a>
        {/* Nobody is signed in yet: the page itself asks who may open it. */}
        {!isForRemote && <a href={href('/remote')}>Phone remote</a>}
      </div>
    </div>
  );
}

interface PinEntryProps {
  entry: LoginEntry;
  waitMs: number;
  message: string | null;
  onPin: (entry: LoginEntry, pin: string) => Promise<void>;
  onLeave: (() => void) | null;
}

function PinEntry({ entry, waitMs, message, onPin, onLeave }: PinEntryProps) {
  const isWaiting = waitMs > 0;
  return (
    <>
      <p class={styles.greeting}>{nameWithSeat(entry)}</p>
      {isWaiting && (
        <Alert tone="alert" data-testid="pin-wait">
          Too many wrong PINs. Try again in <span role="timer">{ceilSeconds(waitMs)}</span> seconds.
        </Alert>
      )}
      <PinPad
        label="Enter your PIN"
        disabled={isWaiting}
        message={isWaiting ? null : message}
        onComplete={pin => onPin(entry, pin)}
      />
      {onLeave && (
        <Button variant="quiet" onClick={onLeave}>
          Not {entry.display_name}?
        </Button>
      )}
    </>
  );
}

interface ProfileListProps {
  profiles: LoginEntry[];
  message: string | null;
  onChoose: (entry: LoginEntry) => void;
}

function ProfileList({ profiles, message, onChoose }: ProfileListProps) {
  return (
    <>
      <h2>Who are you?</h2>
      {message && <Alert tone="alert">{message}</Alert>}
      <ul class={styles.profiles}>
        {profiles.map(entry => (
          <li key={entry.teacher_id}>
            <button type="button" class={styles.profile} onClick={() => onChoose(entry)}>
              {nameWithSeat(entry)}
            </button>
          </li>
        ))}
      </ul>
      <SampleDataPanel replace />
    </>
  );
}

/** The adult before may have left a page open that this one may not see. */
function leaveClosedPage(): void {
  if (!isBigScreenRoute(router.path) && !mayOpenPath(router.path)) replaceRoute('/');
}

function onlyChoice(list: readonly LoginEntry[]): LoginEntry | null {
  return list.length === 1 && DEMO_PIN === '' ? list[0]! : null;
}

function nameWithSeat({ display_name, seat }: LoginEntry): string {
  const label = seatLabelOrNull(seat);
  return label ? `${display_name} · ${label}` : display_name;
}

/** The advice about other windows would not help with a damaged record or full storage. */
function openFailureText(error: unknown): string {
  const isCauseKnown =
    error instanceof DamagedRecordError || isStorageFull(error) || isDataTooNew(error);
  if (isCauseKnown) return messageOf(error);
  return error instanceof DOMException && error.name === 'UnknownError'
    ? BROWSER_FAILED
    : OPEN_FAILED;
}

function wrongPinMessage(attemptsLeft: number): string {
  return `Wrong PIN. ${countText(attemptsLeft, 'try', 'tries')} left before a 30-second wait.`;
}

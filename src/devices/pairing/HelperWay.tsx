/*
 * Chooses what the pairing dialog shows for the connection helper from the dialog's mode and the
 * room in use. While probing it shows a waiting text, with a room the code for the phone's camera,
 * and otherwise the demo or the problem with a way to try again. The buttons only call functions
 * of the dialog; the view changes when the signals read here change. Those functions are handed
 * over without their object, so they must work without being called on it.
 */
import { useSignal } from '@preact/signals';
import { useMemo } from 'preact/hooks';
import { qrLinkImageUrl } from '../../base/qr-picture.ts';
import { pickLanAddress } from '../../rules/devices/helper/helper-replies.ts';
import { roomLink } from '../../rules/devices/helper/phone-links.ts';
import { PAIR_TEXTS } from '../../rules/devices/remote/pair-texts.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { SelectField } from '../../ui/fields/SelectField.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { PhoneLine } from './PhoneLine.tsx';
import type { PairDialog, PairMode } from './pair-dialog.ts';
import styles from './ScreenPair.module.css';
import { type RoomInUse, screenLink } from './screen-link.ts';

/**
 * A mode without an entry gets the general text about a failed room. The second text is optional,
 * and VERSION has none.
 */
const PROBLEMS: Partial<Record<PairMode, readonly [lead: string, how?: string]>> = {
  NOT_STARTED: [PAIR_TEXTS.notStarted, PAIR_TEXTS.notStartedHow],
  NO_PERMISSION: [PAIR_TEXTS.noPermission, PAIR_TEXTS.noPermissionHow],
  VERSION: [PAIR_TEXTS.version],
};

interface WayProps {
  dialog: PairDialog;
}

/** The club screen's first choice, and the demo for when the helper cannot be used. */
export function HelperWay({ dialog }: WayProps) {
  const mode = dialog.mode.value;
  const room = screenLink.helper.value;
  if (mode === 'OLD') return null;
  if (mode === 'PROBING') return <Looking dialog={dialog} />;
  if (mode === 'DEMO') return <Demo dialog={dialog} />;
  // The mode HELPER alone is not enough: without a room it falls through to the problem view,
  // where it has no entry and so shows the general text.
  return mode === 'HELPER' && room ? (
    <Room dialog={dialog} room={room} />
  ) : (
    <Problem dialog={dialog} />
  );
}

function Looking({ dialog }: WayProps) {
  return (
    <div class={styles.column} role="status">
      <p data-testid="pair-looking">{PAIR_TEXTS.looking}</p>
      {dialog.expectsQuestion.value && (
        <Alert tone="careful" data-testid="pair-ask-allow">
          {PAIR_TEXTS.askAllow}
        </Alert>
      )}
    </div>
  );
}

function Room({ dialog, room }: WayProps & { room: RoomInUse }) {
  // Null until an adult picks a network; until then pickLanAddress chooses without a wish.
  const picked = useSignal<string | null>(null);
  const lan = pickLanAddress(room.lan, picked.value);
  // Without an address there is no link. The page address is put together from origin and path,
  // which leaves out any query or hash of this window.
  const link =
    lan && roomLink(lan, room.port, room.room, room.phone_key, location.origin + location.pathname);
  // The link is compared by value, so the picture is made again only when the address, the room or
  // another part of the link changes.
  const picture = useMemo(() => link && qrLinkImageUrl(link), [link]);
  const tryAgain = (
    <Button onClick={dialog.probe} data-testid="pair-try-again">
      Try again
    </Button>
  );

  // Read after the hooks, since the early return below must not change how many hooks run. A room
  // that is gone takes precedence over a missing address in the message.
  const isGone = screenLink.roomGone.value;
  if (isGone || !lan || !picture) {
    return (
      <section class={styles.column} data-testid="pair-helper">
        <Alert tone="alert" data-testid={isGone ? 'pair-room-gone' : 'pair-no-lan'}>
          {isGone ? PAIR_TEXTS.roomGone : PAIR_TEXTS.noLan}
        </Alert>
        {tryAgain}
      </section>
    );
  }
  // The picture and the typed address come from the same link, so they cannot differ. The network
  // choice appears only with two or more addresses and shows the one in use, even before anything
  // was picked; picking another renews link and picture.
  return (
    <section class={styles.room} data-testid="pair-helper">
      <img src={picture} alt="Code for the phone camera" data-testid="pair-qr" />
      <div class={styles.column}>
        <h3 class={styles.scan}>{PAIR_TEXTS.scan}</h3>
        <p>{PAIR_TEXTS.sameNetwork}</p>
        {room.lan.length > 1 && (
          <SelectField
            label="Network"
            beside
            value={lan}
            options={room.lan.map(value => ({ value, label: value }))}
            onValue={address => (picked.value = address)}
            data-testid="pair-lan"
          />
        )}
        <PhoneLine />
        <p class="muted">
          Or type on the phone:{' '}
          <code class={styles.address} data-testid="pair-url">
            {link}
          </code>
        </p>
        {tryAgain}
      </div>
    </section>
  );
}

/**
 * The second button calls the same probe as Try again elsewhere, which here is the way from the
 * demo back to the helper.
 */
function Demo({ dialog }: WayProps) {
  return (
    <section class={styles.column} data-testid="pair-demo-on">
      <p>Two-window demo: the small window is the phone.</p>
      <PhoneLine />
      <div class="row">
        <Button icon="open" onClick={dialog.openPhoneWindow}>
          Open the phone window again
        </Button>
        <Button onClick={dialog.probe} data-testid="pair-try-again">
          Use the connection helper
        </Button>
      </div>
    </section>
  );
}

function Problem({ dialog }: WayProps) {
  const mode = dialog.mode.value;
  // For NOT_STARTED this gives a lead and a how; for VERSION the how is undefined and its
  // paragraph is left out.
  const [lead, how] = PROBLEMS[mode] ?? [PAIR_TEXTS.roomFailed];
  // The demo is offered below every problem, so the dialog has a way on even when the helper keeps
  // failing.
  return (
    <>
      <Alert
        tone="careful"
        role="alert"
        title={lead}
        data-testid="pair-problem"
        data-problem={mode}
        actions={
          <Button variant="primary" onClick={dialog.probe} data-testid="pair-try-again">
            Try again
          </Button>
        }
      >
        {how && <p>{how}</p>}
        {mode === 'NOT_STARTED' && <p>{PAIR_TEXTS.withoutStick}</p>}
      </Alert>
      <section class={styles.column} data-testid="pair-demo">
        <p>{PAIR_TEXTS.demoNote}</p>
        <Button icon="phone" onClick={dialog.startDemo} data-testid="pair-demo-start">
          Try a two-window demo
        </Button>
      </section>
    </>
  );
}

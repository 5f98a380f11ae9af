/*
 * Lets a family in from a scanned or typed code, and shows the state of an address that already
 * holds one. useEntry owns that state and the saving; the scan box and the code box only deliver
 * text, which is first read by a rule function and then passed to take. Until isReady is set, the
 * opening line stands in for the whole page. An error from either box, or from the address, ends
 * in the same alert.
 */
import { Mascot } from '../../media/mascots/Mascot.tsx';
import { readChildCode, readPracticeText } from '../../rules/home/codes/read-practice.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href, router } from '../../shell/routing/router.ts';
import { Alert } from '../../ui/status/Alert.tsx';
import { HomeShell } from '../family/HomeShell.tsx';
import { Opening } from '../family/Opening.tsx';
import styles from './HomeEntryPage.module.css';
import { OlderCodeBox } from './OlderCodeBox.tsx';
import { ScanBox } from './ScanBox.tsx';
import { useEntry } from './use-entry.ts';

/** Where a link, a QR code or a typed code becomes a plan on this phone. */
export function HomeEntryPage() {
  const { isReady, isSaving, hasPlan, isChanging, error, take } = useEntry();

  // The return value answers the scanner, not the page: a text that cannot be read gives back its
  // message and sets no error here. A readable one gives null at once, before the save has ended,
  // and a failed save is reported later through error.
  function takeScanned(text: string): string | null {
    const read = readPracticeText(text);
    if (!read.ok) return read.message;
    void take(read, text);
    return null;
  }

  return (
    <HomeShell>
      <div class={styles.title}>
        <h1>Home practice</h1>
        <Mascot id="MASCOT_DEZ" pose="idle_smile" size={72} />
      </div>
      {isReady ? (
        <div class={styles.page}>
          <p>
            10–15 minutes a day of sounds, words and a little story, from your child’s class at
            Zembri Lumbrel.
          </p>
          <p>
            <b>Open the link the teacher sent on WhatsApp, or scan the class QR code.</b>
          </p>
          {error && (
            <Alert
              key={error.count}
              tone="alert"
              id="home-code-error"
              data-testid="home-code-error"
            >
              {error.message}
            </Alert>
          )}
          {isChanging && hasPlan && (
            <Alert data-testid="home-change-note">
              A new link for the same class replaces the old one. The practice days stay on this
              phone.
            </Alert>
          )}
          <ScanBox prefer={router.query.get('decoder') ?? undefined} onText={takeScanned} />
          <OlderCodeBox
            isSaving={isSaving}
            onSubmit={async (code, name) => {
              // take has set any error by the time it resolves, but the alert is drawn afterwards,
              // hence the wait for a frame. After a success there is no such element and nothing
              // scrolls.
              await take(readChildCode(code, name), code);
              // On a small phone the line stands a whole screen above the button.
              requestAnimationFrame(() =>
                document.getElementById('home-code-error')?.scrollIntoView({ block: 'nearest' }),
              );
            }}
          />
          {hasPlan && (
            <div class={styles.keep}>
              <LinkButton href={href('/home/play')} variant="sun" wide>
                Keep what I have
              </LinkButton>
            </div>
          )}
          <p class={styles.foot}>No sign-in. Nothing leaves this phone.</p>
        </div>
      ) : (
        <Opening text={isSaving ? 'Saving…' : 'Opening…'} />
      )}
    </HomeShell>
  );
}

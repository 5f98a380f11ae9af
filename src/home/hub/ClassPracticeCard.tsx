/*
 * Draws one class's practice of the week with its code, the buttons for sending it and its voice
 * notes. The row decides between a practice with a link, a practice without one, a club that has
 * not begun and a week with no lesson. Whether the class was sent and whose QR code is open come
 * from the parent through SendingProps, and the card reports back through onSent and onQr. Only
 * the outcome of the last copy is kept locally.
 */
import { type Signal, useSignal } from '@preact/signals';
import { useMemo } from 'preact/hooks';
import { childrenText } from '../../base/figure-text.ts';
import { qrLinkImageUrl } from '../../base/qr-picture.ts';
import { tellsLevelOrScore } from '../../rules/model/projector-words.ts';
import { useAwakeScreen } from '../../shell/use-awake-screen.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { ClassCard } from '../../ui/teams/ClassCard.tsx';
import styles from './ClassPracticeCard.module.css';
import type { ClassPractice, PracticeRow } from './class-rows.ts';
import { copyText } from './copy-text.ts';
import { type VoiceCopy, VoiceNotes } from './VoiceNotes.tsx';

/**
 * Held above the cards because both reach beyond one of them: sent classes are counted together,
 * and an open code changes what the other cards show.
 */
interface SendingProps {
  isSent: boolean;
  onSent: () => void;
  isQrOpen: boolean;
  onQr: () => void;
}

interface ClassPracticeCardProps extends SendingProps {
  row: PracticeRow;
  /** Parents look at the page, to scan a code of any class. */
  isShownToParents: boolean;
  /**
   * The same signal goes to the voice notes of each card.
   */
  voiceCopy: Signal<VoiceCopy | null>;
}

export function ClassPracticeCard({
  row,
  isShownToParents,
  voiceCopy,
  ...sendingProps
}: ClassPracticeCardProps) {
  const { team, memberCount, practice, isTooEarly } = row;
  // The place stays, so that no button moves under the finger.
  const forAdults = isShownToParents ? styles.covered : undefined;
  // The logo still tells which class it is.
  const isNameCovered = isShownToParents && tellsLevelOrScore(team.name);
  // While parents look on, the level is left out and a telling name is blanked: a class called
  // Slow readers shows no name, while Sunbirds keeps its own.
  return (
    <ClassCard
      level={team.level}
      team={isNameCovered ? { ...team, name: '' } : team}
      noLevel={isShownToParents}
      count={childrenText(memberCount)}
      wide
      data-testid="hp-class"
      data-team={team.team_id}
      data-level={team.level}
    >
      {practice ? (
        <div class={styles.body}>
          <p class={forAdults}>
            <b data-testid="hp-code">{practice.code}</b>
            <br />
            <span data-testid="hp-what">{practice.what}</span>
          </p>
          {practice.sending ? (
            <Sending {...practice.sending} {...sendingProps} teamName={team.name} />
          ) : (
            <NoLink />
          )}
          {practice.voice.length > 0 && (
            <VoiceNotes
              teamId={team.team_id}
              notes={practice.voice}
              pack={practice.pack}
              lastCopy={voiceCopy}
            />
          )}
        </div>
      ) : isTooEarly ? (
        <NoLink />
      ) : (
        <p class="muted" data-testid="hp-no-lesson">
          No lesson this week for this class.
        </p>
      )}
    </ClassCard>
  );
}

/**
 * Serves two cases: a practice that has no sending part, and no practice at all because it is too
 * early.
 */
function NoLink() {
  return (
    <Alert tone="careful" data-testid="hp-no-link">
      No link yet: the club’s first week is still to come.
    </Alert>
  );
}

/**
 * The caller checks that sending is there and spreads it, so link and message arrive as plain
 * props.
 */
function Sending(
  props: SendingProps & NonNullable<ClassPractice['sending']> & { teamName: string },
) {
  const { link, message, teamName, isSent, onSent, isQrOpen, onQr } = props;
  // Null until the first try, then the last result. Only false brings up the text to copy by hand,
  // so a later copy that works takes it away again.
  const isCopied = useSignal<boolean | null>(null);
  // Made only while the code is open, and kept across renders until the link changes.
  const qr = useMemo(() => (isQrOpen ? qrLinkImageUrl(link) : null), [isQrOpen, link]);
  // One parent after the other scans it.
  useAwakeScreen(isQrOpen);

  async function copy(): Promise<void> {
    isCopied.value = await copyText(message);
    // Only a copy that worked is reported, so a refused one leaves the class unsent.
    if (isCopied.value) onSent();
  }

  return (
    <>
      <div class="row">
        <Button variant={isSent ? 'plain' : 'primary'} data-testid="hp-copy" onClick={copy}>
          {isSent ? '✓ Copied · copy again' : 'Copy for WhatsApp'}
        </Button>
        <Button aria-expanded={isQrOpen} data-testid="hp-qr-toggle" onClick={onQr}>
          QR code
        </Button>
        <span role="status" class="visually-hidden">
          {isCopied.value && 'Copied.'}
        </span>
      </div>
      {isCopied.value === false && (
        <>
          <Alert tone="alert">
            Could not copy. Open the QR code, or select the text below and copy it by hand.
          </Alert>
          <TextField
            label="Message for WhatsApp"
            rows={5}
            readOnly
            igbo={false}
            data-testid="hp-message"
            value={message}
            onValue={() => undefined}
          />
        </>
      )}
      {qr && (
        <figure class={styles.qr}>
          <img
            src={qr}
            width={180}
            height={180}
            alt={`QR code for the ${teamName} home practice link`}
            data-testid="hp-qr"
          />
          <figcaption class="muted">Parents scan this with their phone camera.</figcaption>
        </figure>
      )}
    </>
  );
}

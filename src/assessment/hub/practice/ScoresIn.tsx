/*
 * Lists the score cards of a practice, removes them and takes in new ones from the camera. The
 * scanner hands over raw bytes; they are decoded, saved into the run and then put into the page's
 * records, so the list and the results change together. A refusal goes back to the scanner as text
 * and leaves it open, while a success closes it and shows a message.
 */
import { useSignal } from '@preact/signals';
import { useEffect, useRef } from 'preact/hooks';
import { asSentence } from '../../../base/as-sentence.ts';
import { localDateOf, timeOfDay } from '../../../base/dates.ts';
import { dropIrrCard, saveIrrCard } from '../../../data/assessment/scoring-practice-data.ts';
import {
  type IrrScoreCard,
  raterKey,
  raterName,
} from '../../../rules/assessment/practice/agreement.ts';
import { decodeIrrCardBytes } from '../../../rules/assessment/practice/score-card-code.ts';
import type { IrrRun } from '../../../rules/assessment/practice/scoring-practice.ts';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href, router } from '../../../shell/routing/router.ts';
import { QrScan } from '../../../shell/scanner/QrScan.tsx';
import type { PageRecords } from '../../../shell/use-records.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { finishBeforeLock } from '../../../ui/finish-before-lock.ts';
import { focusIfLost } from '../../../ui/focus-if-lost.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { Notice } from '../../../ui/status/Notice.tsx';
import { useAction } from '../../../ui/use-action.ts';
import styles from './Practice.module.css';

const NOT_A_CARD = 'That is not a practice score code. Ask the teacher to tap Done again.';

/**
 * Keyed by the error codes of saveIrrCard, so a new code there needs a text here. The entries are
 * functions because a wrong room has to name both rooms.
 */
const REFUSALS = {
  RUN_GONE: () => 'The practice did not load.',
  WRONG_ROOM: (card: IrrScoreCard, run: IrrRun) =>
    `That code is for room ${card.room_code}, not room ${run.room_code}.`,
  WRONG_SCRIPT: () =>
    'That code comes from a different version of the practice. Update both devices and score again.',
};

/** The score cards of a practice, and the scanner that takes more. */
export function ScoresIn({ run, records }: { run: IrrRun; records: PageRecords<IrrRun | null> }) {
  const buttons = useRef<HTMLDivElement>(null);
  const scanner = useRef<HTMLDivElement>(null);
  const isScanning = useSignal(false);
  // The outcome of the last scan. Removing a card or pressing the scan button clears it, so
  // "Added" does not stay above a list that has changed since.
  const message = useSignal<string | null>(null);
  // An action of its own, so that a failed removal shows in the card and not in the scanner.
  const removal = useAction();
  // Whoever holds a phone into the camera has no hand free to scroll.
  useEffect(() => {
    // By the time the effect runs, the scanner has been drawn and the ref is set. On closing, the
    // ref is empty and nothing scrolls.
    scanner.current?.scrollIntoView({ block: 'nearest' });
  }, [isScanning.value]);

  /** Gives the reason for a refusal, which the scanner shows. */
  async function take(bytes: Uint8Array): Promise<string | null> {
    // The camera may see any QR code, so bytes that make no card are an expected case with an
    // answer of its own.
    const card = decodeIrrCardBytes(bytes);
    if (!card) return NOT_A_CARD;
    const saved = await finishBeforeLock(saveIrrCard(run, card));
    if (!saved.ok) return REFUSALS[saved.error](card, run);
    // The save has already returned the changed run, which is taken over as it is, without another
    // read.
    await records.change(async () => saved.run);
    // Only a saved card gets this far, so after a refusal the scanner is still there for another
    // try.
    isScanning.value = false;
    // A second card from the same rater replaces the first and reads "Updated". The seat alone
    // does not make a rater: Ada and Obi, both on seat T1, keep a card each.
    message.value = asSentence(`${saved.replaced ? 'Updated' : 'Added'}: ${raterName(card)}`);
    return null;
  }

  async function remove(card: IrrScoreCard): Promise<void> {
    message.value = null;
    // The card is found by its rater key, not by its place in the list. The text names the action
    // for a failure message.
    await removal.run('remove the scores', () =>
      records.change(() => dropIrrCard(run, raterKey(card))),
    );
    // The pressed button went away with its row, so the focus moves to the buttons below the list.
    focusIfLost(buttons.current);
  }

  return (
    <Card title="Scores in">
      {run.cards.length === 0 ? (
        <p class="muted">None yet.</p>
      ) : (
        <ul class={styles.list} data-testid="irr-cards">
          {run.cards.map(card => (
            <li key={raterKey(card)}>
              <span>{nameWithTime(card)}</span>
              <Button
                size="small"
                icon="delete"
                aria-label={`Remove ${raterName(card)}`}
                onClick={() => remove(card)}
              >
                Remove
              </Button>
            </li>
          ))}
        </ul>
      )}
      {removal.failure && <Alert tone="alert">{removal.failure}</Alert>}
      <Notice text={message.value} data-testid="irr-scan-message" />
      <div ref={buttons} tabIndex={-1} class="row">
        <LinkButton href={href('/irr/score', { room: run.room_code })} data-testid="irr-score-here">
          Score on this device
        </LinkButton>
        <Button
          variant={isScanning.value ? 'plain' : 'primary'}
          icon={isScanning.value ? 'close' : 'camera'}
          onClick={() => {
            isScanning.value = !isScanning.value;
            message.value = null;
          }}
        >
          {isScanning.value ? 'Stop scanning' : "Scan a teacher's code"}
        </Button>
      </div>
      {isScanning.value && (
        <div ref={scanner} class={styles.scanner}>
          <QrScan
            prefer={router.query.get('decoder') ?? undefined}
            instead="Run the practice on a device with a camera."
            onBytes={take}
          />
        </div>
      )}
    </Card>
  );
}

/** The time comes from another device's code, and may be anything. */
function nameWithTime(card: IrrScoreCard): string {
  // A text that is no time, such as "soon", gives null, and the row then shows the name alone.
  const isTime = localDateOf(card.submitted_at) !== null;
  return isTime ? `${raterName(card)} · ${timeOfDay(card.submitted_at)}` : raterName(card);
}

/*
 * Shows a finished score card in one of two forms. A card that was saved on this device gets a
 * short confirmation; any other gets its QR codes, one at a time, with a form to correct the room.
 * The panel changes nothing itself: new marks and a new room go back to PracticeScoring through
 * the callbacks.
 */
import { useSignal } from '@preact/signals';
import { useEffect, useRef } from 'preact/hooks';
import { type IrrScoreCard, raterName } from '../../../rules/assessment/practice/agreement.ts';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href } from '../../../shell/routing/router.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { EVERY_PRESS_COUNTS } from '../../../ui/buttons/double-press.ts';
import { focusIfLost } from '../../../ui/focus-if-lost.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { Fold } from '../../../ui/layout/Fold.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import styles from './Practice.module.css';
import { RoomForm } from './RoomForm.tsx';

interface Props {
  card: IrrScoreCard;
  /** None when the practice on this device has the card. */
  images: readonly string[];
  /**
   * Comes from the action in PracticeScoring, because a change of room runs there and can fail
   * while this card is still shown.
   */
  failure: string | null;
  onChangeMarks: () => void;
  onRoom: (code: string) => void;
}

/** A score card as QR codes, for the lead teacher's camera. */
export function ScoreCardCodes({ card, images, failure, onChangeMarks, onRoom }: Props) {
  const panel = useRef<HTMLDivElement>(null);
  const index = useSignal(0);
  // Also hides the form for another room, as a card that is already in a run has found its room.
  const isIn = images.length === 0;
  // The index counts from 0 and the text from 1: index 2 of 3 images reads "3 of 3".
  const position = `${index.value + 1} of ${images.length}`;
  // "Done" stood at the foot of a long page.
  useEffect(() => {
    // Runs once, when the card takes the sheet's place. The pressed button is gone by then, so the
    // focus may be lost; tabIndex -1 is what lets the panel receive it.
    scrollTo(0, 0);
    focusIfLost(panel.current);
  }, []);

  return (
    <Card
      title={isIn ? 'Your scores are in' : 'Show this to the lead teacher'}
      class={styles.codes}
    >
      <div ref={panel} tabIndex={-1} class="muted">
        Room {card.room_code} · {raterName(card)}
      </div>
      {images.length > 1 && <p aria-live="polite">Code {position}</p>}
      {isIn ? (
        <p>The practice is on this device. The lead teacher opens the results.</p>
      ) : (
        <img
          class={styles.code}
          src={images[index.value]}
          alt={`Practice score code ${position}`}
          data-testid="irr-qr-image"
          data-index={index.value + 1}
        />
      )}
      {images.length > 1 && (
        <Button
          {...EVERY_PRESS_COUNTS}
          variant="primary"
          onClick={() => {
            // Goes round in a circle, with 3 images 0, 1, 2, 0, so a code that the camera missed
            // comes by again.
            index.value = (index.value + 1) % images.length;
          }}
        >
          Next
        </Button>
      )}
      <div class="row">
        <Button onClick={onChangeMarks}>Change my marks</Button>
        <LinkButton href={href('/')}>Finished</LinkButton>
      </div>
      {!isIn && (
        <Fold title="Wrong room code?" class={styles.otherRoom}>
          <RoomForm asked={card.room_code} label="Change the room" onRoom={onRoom} />
        </Fold>
      )}
      {failure && <Alert tone="alert">{failure}</Alert>}
    </Card>
  );
}

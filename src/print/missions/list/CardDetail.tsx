/*
 * Shows one card to the adults: its facts and the teacher's note, then both sides as on paper,
 * then links to print it or to close. `aboutCard` first brings the two sorts of card to one shape,
 * so the markup need not ask which sort it has. Closing is a link to the list of cards, not a
 * callback, so the parent has nothing to handle.
 */
import type { BandRow } from '../../../rules/club/classes/band-rows.ts';
import { EXTRA_CARD_LABEL } from '../../../rules/course/cards/card-texts.ts';
import {
  CARD_KIND_NAMES,
  cardLabel,
  cardLessonCode,
  type ExtraCard,
  isExtraCard,
  type MissionCard,
  missionCardKey,
} from '../../../rules/course/cards/mission-cards.ts';
import { TRACK_NAMES } from '../../../rules/model/tracks.ts';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { useArrival } from '../../frame/use-arrival.ts';
import { CARD_SIDES, MissionCardFace } from '../face/MissionCardFace.tsx';
import { missionHref } from '../mission-week.ts';
import styles from './CardDetail.module.css';

/**
 * Labels for the two scrolling sections, read out by screen readers. Each entry of CARD_SIDES
 * needs one.
 */
const SIDE_NAMES = { front: 'Front', back: 'Back' };

interface Props {
  card: MissionCard | ExtraCard;
  /**
   * Required here, though the face itself can do without, so the preview names the same classes
   * that the caller knows.
   */
  bands: readonly BandRow[];
}

/** Both sides of a card as they will print, with what only the adults need to know. */
export function CardDetail({ card, bands }: Props) {
  const { name, facts, note, query } = aboutCard(card);
  // For a mission card this joins level, card label, lesson code and the card's own title; for an
  // extra card, the common label and the title.
  const title = `${name}: ${card.title}`;
  // The ref goes to a span with `tabIndex` -1, which code can focus but the Tab key skips.
  const heading = useArrival<HTMLSpanElement>(title);
  return (
    <Card
      title={
        <span ref={heading} tabIndex={-1}>
          {title}
        </span>
      }
      data-testid="mission-detail"
    >
      <p class="muted small">
        {facts}
        {card.materials.length > 0 && ` · needs ${card.materials.join(', ')}`}
      </p>
      {note && (
        <Alert data-testid="mission-teacher-note">
          <p>
            <b>For A3:</b> {note}
          </p>
        </Alert>
      )}
      <div class={styles.sides}>
        {CARD_SIDES.map(side => (
          // biome-ignore lint/a11y/noNoninteractiveTabindex: what scrolls must be within reach of the keys.
          <section key={side} class={styles.paper} aria-label={SIDE_NAMES[side]} tabIndex={0}>
            <div class={styles.printed}>
              <MissionCardFace card={card} side={side} bands={bands} />
            </div>
          </section>
        ))}
      </div>
      <div class="row">
        <LinkButton
          variant="primary"
          icon="print"
          href={missionHref('/print/club-cards', query)}
          data-testid="mission-print"
        >
          Print this card
        </LinkButton>
        <LinkButton href={missionHref('/club/cards')}>Close</LinkButton>
      </div>
    </Card>
  );
}

/**
 * `query` picks out the one card to print: an extra card by `extra` and its id, a mission card by
 * `card` and a key of track and number. It goes into the print link unchanged, so the names must
 * be those that the print page reads.
 */
function aboutCard(card: Props['card']) {
  if (isExtraCard(card)) {
    // No `note` is returned for an extra card, so it is undefined above and the alert is not
    // drawn. The line for the teacher goes into the facts instead.
    return {
      name: EXTRA_CARD_LABEL,
      facts: `${card.teacher_line} About ${card.minutes} minutes`,
      query: { extra: card.id },
    };
  }
  // Here the facts open with the kind of card, and an empty note hides the alert just as a missing
  // one does.
  return {
    name: `${TRACK_NAMES[card.track]} · Card ${cardLabel(card)} · ${cardLessonCode(card)}`,
    facts: `${CARD_KIND_NAMES[card.kind]} · about ${card.minutes} minutes`,
    note: card.teacher_note,
    query: { card: missionCardKey(card.track, card.number) },
  };
}

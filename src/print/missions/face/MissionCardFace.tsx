/*
 * Draws one side of a card from header to footer. The side picks the blocks and the fixed lines
 * around them: the front adds time, materials and what comes next, the back adds the dictation and
 * the sleeve line. Mission cards and extra cards share this layout, and `isExtraCard` parts them
 * only where the key, the name and the dictation differ. The teacher's note is left out here,
 * since children read these faces.
 */
import {
  type BandRow,
  classNamesForBands,
  EMPTY_BAND_ROWS,
} from '../../../rules/club/classes/band-rows.ts';
import {
  CAP_LINES,
  EXTRA_CARD_LABEL,
  PAIR_LINE,
  PARTNER_DICTATION_LINE,
  REMEMBER_LABEL,
  SLEEVE_LINE,
} from '../../../rules/course/cards/card-texts.ts';
import {
  cardFaceCode,
  cardLabel,
  type ExtraCard,
  isExtraCard,
  type MissionCard,
  missionCardKey,
} from '../../../rules/course/cards/mission-cards.ts';
import {
  cardSpellingWords,
  spellingWordLabel,
} from '../../../rules/course/cards/partner-dictation.ts';
import { BandMark } from '../../../ui/teams/BandMark.tsx';
import { FaceBlock, WordChips } from './FaceBlock.tsx';
import styles from './MissionCardFace.module.css';

/**
 * These names are also used as keys, as in `card[side]`, so they must match the fields of a card.
 * Their order is the order in which `CardDetail` shows the sides.
 */
export const CARD_SIDES = ['front', 'back'] as const;

interface Props {
  card: MissionCard | ExtraCard;
  side: (typeof CARD_SIDES)[number];
  /**
   * Left out, the header names no classes.
   */
  bands?: readonly BandRow[];
}

/** One side of a card. It fills the grid cell that it stands in, and takes the type size from there. */
export function MissionCardFace({ card, side, bands = EMPTY_BAND_ROWS }: Props) {
  const isFront = side === 'front';
  // An extra card has an id where a mission card has a track and a number, so each sort builds its
  // key in its own way. The prefix tells them apart in `data-card`.
  const key = isExtraCard(card) ? `EXTRA-${card.id}` : missionCardKey(card.track, card.number);
  return (
    <div class={styles.face} data-testid="mission-face" data-side={side} data-card={key}>
      <div class={styles.header}>
        <p>
          <CardName card={card} bands={bands} />
          {!isFront && ' · Back'}
        </p>
        <p class={styles.call}>
          <b lang="ig">{card.igbo_prompt.igbo}</b> <span lang="en">{card.igbo_prompt.en}</span>
        </p>
      </div>
      {card.rule_note_side === side && (
        <div class={styles.rule} data-testid="mission-rule">
          <b>{REMEMBER_LABEL}</b>
          <div>
            {card.rule_note.map(line => (
              <p key={line}>{line}</p>
            ))}
          </div>
        </div>
      )}
      <div class={styles.title}>
        <h2>{isFront ? card.title : 'Check yourselves'}</h2>
        {isFront && (
          <p>
            {PAIR_LINE} About {card.minutes} minutes.
            {card.materials.length > 0 && ` You need: ${card.materials.join(', ')}.`}
          </p>
        )}
      </div>
      <div class={styles.body}>
        {card[side].map((block, index) => (
          <section key={index} data-kind={block.kind}>
            <FaceBlock block={block} />
          </section>
        ))}
        {!isFront && !isExtraCard(card) && <PartnerDictation card={card} />}
        {isFront && (
          <p class={styles.next}>
            <b>When you finish:</b> {card.next}
          </p>
        )}
      </div>
      <div class={styles.footer}>
        <CapLine colour="green" />
        <CapLine colour="red" />
        {!isFront && <p>{SLEEVE_LINE}</p>}
      </div>
    </div>
  );
}

/** Children see the shape and the names of their classes, never the name of a level. */
function CardName({ card, bands }: Required<Omit<Props, 'side'>>) {
  const band = isExtraCard(card) ? card.for_band : card.track;
  // Asks for a single band, so only classes of the card's own band are named: an INT card with
  // Eagles, Lions and the ADV class Stars gives 'Eagles · Lions'.
  const names = classNamesForBands(bands, [band]);
  const mark = <BandMark band={band} testid="mission-band" />;
  // Names are joined to `for_line` with 'and', as in 'Stars and Book Circle'. Without names
  // `for_line` stands alone, so no loose 'and' is left.
  if (isExtraCard(card)) {
    return (
      <>
        <b>{EXTRA_CARD_LABEL}</b> · {mark} {names ? `${names} and ${card.for_line}` : card.for_line}
      </>
    );
  }
  // The space before the names is part of their condition and goes when they do.
  return (
    <>
      <b>
        {mark}
        {names && ` ${names}`}
      </b>{' '}
      · Card {cardLabel(card)} · <span class={styles.code}>{cardFaceCode(card)}</span>
    </>
  );
}

/**
 * Takes mission cards only; the caller keeps extra cards out and asks for this on the back alone.
 */
function PartnerDictation({ card }: { card: MissionCard }) {
  const words = cardSpellingWords(card).map(spellingWordLabel);
  // Without words the section goes as a whole, or its label would stand over an empty list.
  if (words.length === 0) return null;
  return (
    <section data-kind="PARTNER_DICTATION" data-testid="mission-dictation">
      <WordChips label={PARTNER_DICTATION_LINE} words={words} />
    </section>
  );
}

/**
 * `colour` is used twice: as a key of CAP_LINES and as the end of a CSS variable, so 'green'
 * paints with `--book-green`. A new colour needs both.
 */
function CapLine({ colour }: { colour: keyof typeof CAP_LINES }) {
  return (
    <p>
      <svg viewBox="0 0 20 20" aria-hidden="true">
        <circle cx="10" cy="10" r="9" fill={`var(--book-${colour})`} />
        <circle cx="10" cy="10" r="5.5" fill="none" stroke="#ffffff" stroke-width="1.5" />
      </svg>
      {CAP_LINES[colour]}
    </p>
  );
}

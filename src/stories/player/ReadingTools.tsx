/*
 * Gives the adult the controls for the reading: which read-through the class is at, which grammar
 * words are marked, and the whisper. None of them changes anything by itself. Each press sends an
 * event to the reading, and the pressed look comes back from its state. The chosen anchors also
 * travel to the big screen with the reading's messages.
 */
import { useMemo } from 'preact/hooks';
import { ANCHOR_LABELS, anchorCounts } from '../../rules/stories/reading/grammar-anchors.ts';
import { ANCHOR_CATEGORIES } from '../../rules/stories/reading/story-stages.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { GrammarSwatch } from '../../ui/stories/GrammarMark.tsx';
import type { OpenReading } from './open-reading.ts';
import { WhisperClock } from './ReadingClocks.tsx';
import styles from './ReadingTools.module.css';

/**
 * The position in this list is the read mode that is sent and compared, counted from 0: pressing
 * "2. Echo" sends mode 1. Changing the order changes what a mode means.
 */
const READ_THROUGHS = [
  'Teacher reads, children watch the finger',
  'Echo: children read after the teacher',
  'Pairs read together',
];

/** What the adult works with while the class reads. */
export function ReadingTools({ reading }: { reading: OpenReading }) {
  const { readMode, anchors } = reading.state;
  // The counts depend on the pack alone, and a reading keeps its pack for life. So they are worked
  // out once per reading and not again at every toggle or page.
  const counts = useMemo(() => anchorCounts(reading.pack), [reading]);
  // The toggles stand in the fixed order of the categories, while the hints below follow the list
  // of active anchors and vanish with them.
  return (
    <Card tone="sunk" class={styles.tools}>
      <p>English only now — don't translate sentence by sentence.</p>
      <fieldset class={styles.group}>
        <legend>Read three times</legend>
        {READ_THROUGHS.map((text, mode) => (
          <button
            key={text}
            type="button"
            class={styles.choice}
            aria-pressed={mode === readMode}
            onClick={() => reading.send({ type: 'READ_MODE', mode })}
          >
            {mode + 1}. {text}
          </button>
        ))}
      </fieldset>
      <fieldset class={styles.group}>
        <legend>Show grammar words</legend>
        <div class={styles.toggles}>
          {ANCHOR_CATEGORIES.map(category => (
            <button
              key={category}
              type="button"
              class={styles.choice}
              aria-pressed={anchors.includes(category)}
              data-testid="anchor-toggle"
              data-anchor={category}
              onClick={() => reading.send({ type: 'TOGGLE_ANCHOR', category })}
            >
              <GrammarSwatch category={category} />
              {ANCHOR_LABELS[category].label}&nbsp;({counts[category]})
            </button>
          ))}
        </div>
        {anchors.map(category => (
          <p key={category} class="small" data-testid="anchor-hint" data-anchor={category}>
            <b>{ANCHOR_LABELS[category].label}:</b> {ANCHOR_LABELS[category].hint}
          </p>
        ))}
      </fieldset>
      <Button wide data-testid="whisper" onClick={() => reading.send({ type: 'WHISPER' })}>
        30-second whisper to your partner
      </Button>
      <WhisperClock reading={reading} />
    </Card>
  );
}

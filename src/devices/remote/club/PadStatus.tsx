/*
 * Renders what the big screen last reported to the club remote: the place in the class, and the
 * notes for each adult. Both parts are drawn from their props alone and hold no state, so a new
 * status or prompt is all that changes them. Positions arrive counted from zero for steps, while
 * block numbers are printed as they come.
 */
import type { ScreenLayout } from '../../../rules/course/lesson/lesson-script.ts';
import type { ClubPrompt, ClubStatus } from '../../../rules/screen/club/club-status.ts';
import styles from './PadStatus.module.css';

/**
 * The Record type makes a new ScreenLayout a type error here until it has a name.
 */
const LAYOUT_NAMES: Readonly<Record<ScreenLayout, string>> = {
  WHOLE_CLASS: 'Everyone',
  SPLIT_STATION: 'Groups 70/30',
  BUDDY_ENGINE: 'Pairs',
  GAME_AND_FOLD: 'Game and book',
};

/** Where the class is. */
export function PadStatus({ status }: { status: ClubStatus | null }) {
  // A null status means that nothing has been reported yet. The outer element stays mounted with
  // its status role, so that a screen reader can announce the first report.
  return (
    <div class={styles.status} role="status" data-testid="club-remote-status">
      {status ? <Place status={status} /> : <p>Waiting for the big screen…</p>}
    </div>
  );
}

function Place({ status }: { status: ClubStatus }) {
  // A block_no of 0 hides the block count, and a part with a single step hides the step count.
  // With step 0 and steps 3 the line reads "Step 1 of 3". If quiet and black are both set, black
  // decides the words.
  const { block, block_no, blocks, layout, step, steps, next, quiet, black } = status;
  return (
    <>
      <p>
        <b data-testid="club-remote-block">{block}</b>{' '}
        <span class={styles.place}>
          {block_no > 0 && `Block ${block_no} of ${blocks} · `}
          {LAYOUT_NAMES[layout]}
        </span>
      </p>
      <p>
        {steps > 1 && (
          <>
            <span data-testid="club-remote-step">
              Step {step + 1} of {steps}
            </span>
            {' · '}
          </>
        )}
        {next === null ? (
          <span data-testid="club-remote-last">Last block</span>
        ) : (
          <span data-testid="club-remote-next">Next: {next}</span>
        )}
      </p>
      {(quiet || black) && (
        <p class={styles.off} data-testid="club-remote-off">
          {black ? 'The big screen is dark.' : 'The big screen says “Eyes on teacher”.'} Tap it
          again to go back.
        </p>
      )}
    </>
  );
}

/** What each adult does now. */
export function PadNotes({ prompt }: { prompt: ClubPrompt }) {
  // A cue without an adult is printed with no name in front. The line about two adults is left out
  // as soon as one cue is for A3; with no cues at all it still shows, because every() is true for
  // an empty list.
  const { lines, hidden, two_adults } = prompt;
  return (
    <section
      // Other notes begin at their top, however far the last ones were scrolled.
      key={lines[0]?.text}
      class={styles.notes}
      // biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard must be able to scroll it.
      tabIndex={0}
      aria-label="Teacher notes for this screen"
      data-testid="club-remote-prompt"
    >
      {lines.length === 0 ? (
        <p class={styles.aside}>No notes for this part.</p>
      ) : (
        <ul>
          {lines.map(({ adult, text }, index) => (
            <li key={index} data-testid="club-remote-cue" data-adult={adult ?? ''}>
              {adult && <b>{adult}</b>} {text}
            </li>
          ))}
        </ul>
      )}
      {hidden > 0 && (
        <p class={styles.aside} data-testid="club-remote-hidden">
          {hiddenNotesText(hidden)}
        </p>
      )}
      {two_adults && lines.every(({ adult }) => adult !== 'A3') && (
        <p class={styles.aside}>2 adults today: A3’s jobs go to A2.</p>
      )}
    </section>
  );
}

function hiddenNotesText(count: number): string {
  // Noun and pronoun are chosen as a pair so that they agree: 1 gives "note" and "it", 3 gives
  // "notes" and "them". The caller asks only for counts above 0.
  const [notes, them] = count === 1 ? ['note', 'it'] : ['notes', 'them'];
  return `${count} ${notes} name a child: press T in "Run the session" on the laptop to read ${them}.`;
}

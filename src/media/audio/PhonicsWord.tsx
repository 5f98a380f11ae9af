/*
 * Draws a word as a row of cells, each with its mark, and plays a cell's sound on a tap. The word
 * and its phonemes are merged into one view, from which the cells, the arc, the gloss and the taps
 * all work. `useSoundTaps` holds the light and the result of the latest tap, which come out as
 * data attributes. Whether the gloss is open is held by the word itself or by the caller.
 */
import { useSignal } from '@preact/signals';
import { useLayoutEffect, useMemo, useRef } from 'preact/hooks';
import { CHECKER_LEXICON } from '../../rules/course/words/lists/phonics-lexicon.ts';
import { phonemeAudioPath } from '../../rules/course/words/phoneme-audio.ts';
import {
  cellSound,
  type SoundButtonCell,
  type SoundButtonCells,
  type SoundButtonWord,
  soundButtonCells,
} from '../../rules/course/words/sound-buttons.ts';
import { phonemesForWord } from '../../rules/course/words/word-sounds.ts';
import { EVERY_PRESS_COUNTS } from '../../ui/buttons/double-press.ts';
import { classNames } from '../../ui/class-names.ts';
import { GlossBubble } from './GlossBubble.tsx';
import styles from './PhonicsWord.module.css';
import { playClip } from './playback.ts';

interface PhonicsWordProps {
  word: SoundButtonWord;
  /** The dots and dashes under the letters. Hidden, they keep their room. */
  marks?: boolean;
  /**
   * Without `onGlossOpen` this is a starting value that the user's presses may override until it
   * changes again.
   */
  glossOpen?: boolean;
  /** With it the caller decides whether the gloss is open; without it the word does. */
  onGlossOpen?: (isOpen: boolean) => void;
  /** The cell that a word chain has changed. */
  changed?: number | null;
  /** `sentence` stands in running text: no buttons and no gloss. */
  variant?: 'word' | 'sentence';
}

/**
 * Counted from the tap, whatever the length of the clip.
 */
const LIT_MS = 700;

/** A word with its sound marks, in the font size of its place. A tap on a spelling plays its sound. */
export function PhonicsWord(props: PhonicsWordProps) {
  const { word, marks = true, glossOpen = false, onGlossOpen, changed, variant = 'word' } = props;
  // Keyed on the object, not its text: a caller that builds a new `word` on each render has the
  // cells worked out each time.
  const view = useMemo(
    () => soundButtonCells(word, phonemesForWord(word.word, CHECKER_LEXICON)),
    [word],
  );
  const { lit, played, tap } = useSoundTaps(view);

  const ownGlossOpen = useSignal(glossOpen);
  // Brings the word's own state back to the prop when the prop or the word changes, so a gloss
  // opened on one word of a chain does not stay open on the next.
  useLayoutEffect(() => {
    ownGlossOpen.value = glossOpen;
  }, [glossOpen, word.word]);
  const isGlossOpen = onGlossOpen ? glossOpen : ownGlossOpen.value;
  // Both are told, but with a caller in charge the own value is not read, so the gloss moves only
  // if the caller passes a new `glossOpen`.
  const setGlossOpen = (isOpen: boolean) => {
    ownGlossOpen.value = isOpen;
    onGlossOpen?.(isOpen);
  };
  // Null in a sentence, which removes the toggle and the bubble together, even with `glossOpen`
  // set.
  const gloss = variant === 'word' ? view.gloss : null;
  const glossState = isGlossOpen ? 'open' : 'closed';

  return (
    <span
      class={classNames(styles.phonics, styles[variant])}
      data-testid="phonics-word"
      data-word={view.word}
      data-marks={marks ? 'on' : 'off'}
      data-tricky={view.tricky ? '' : undefined}
      data-gloss={gloss ? glossState : 'none'}
      data-played={played?.sound}
      data-phoneme={played?.phoneme}
    >
      <span class={styles.letters} {...EVERY_PRESS_COUNTS}>
        {view.cells.map(cell => (
          <Cell
            key={cell.index}
            cell={cell}
            arc={placeInArc(view.arc, cell.index)}
            isLit={lit.includes(cell.index)}
            isChanged={cell.index === changed}
            onTap={variant === 'word' ? () => tap(cell.index) : null}
          />
        ))}
        {gloss && isGlossOpen && (
          <GlossBubble
            text={gloss}
            testid="pw-gloss"
            class={styles.gloss}
            onclose={() => setGlossOpen(false)}
          />
        )}
      </span>
      {gloss && (
        <button
          type="button"
          class={styles.glossToggle}
          data-testid="pw-gloss-toggle"
          aria-label={`Igbo meaning of ${view.word}`}
          aria-expanded={isGlossOpen}
          onClick={() => setGlossOpen(!isGlossOpen)}
        >
          ig
        </button>
      )}
    </span>
  );
}

interface CellProps {
  cell: SoundButtonCell;
  arc: ReturnType<typeof placeInArc>;
  isLit: boolean;
  isChanged: boolean;
  onTap: (() => void) | null;
}

/**
 * The same content goes into a button or, without `onTap`, into a plain span, so a sentence has
 * nothing to press.
 */
function Cell({ cell, arc, isLit, isChanged, onTap }: CellProps) {
  const shared = {
    class: styles.cell,
    'data-group': cell.index,
    'data-lit': isLit ? '' : undefined,
  };
  const content = (
    <>
      {isChanged && <span class={styles.changed} data-testid="pw-changed" />}
      {cell.text}
      <span class={styles.mark} data-testid="pw-mark" data-m={cell.mark} data-arc={arc}>
        {arc && <span class={styles.arc} data-testid="pw-arc" />}
      </span>
    </>
  );
  if (!onTap) return <span {...shared}>{content}</span>;
  return (
    <button type="button" {...shared} aria-label={`Sound ${cell.text}`} onClick={onTap}>
      {content}
    </button>
  );
}

/**
 * With an arc from 1 to 3, index 0 gives undefined, 1 "from", 2 "mid" and 3 "to".
 */
function placeInArc(arc: SoundButtonCells['arc'], index: number) {
  if (!arc || index < arc.from || index > arc.to) return undefined;
  if (index === arc.from) return 'from';
  return index === arc.to ? 'to' : 'mid';
}

/** The light and the sound of the latest tap. */
function useSoundTaps(view: SoundButtonCells) {
  const lit = useSignal<readonly number[]>([]);
  const played = useSignal<{ phoneme: string; sound: 'recording' | 'none' } | null>(null);
  // Holds the timer of the latest tap. The object also serves as that tap's identity, which `tap`
  // compares after its wait.
  const latest = useRef<{ unlight: ReturnType<typeof setTimeout> } | null>(null);

  // Runs from the timer, the next tap and the cleanup. The length check avoids a needless render,
  // since a new empty array would count as a change.
  function unlight(): void {
    clearTimeout(latest.current?.unlight);
    if (lit.value.length > 0) lit.value = [];
  }

  // The next word of a chain takes over neither the light nor the sound of this one.
  useLayoutEffect(
    () => () => {
      // Must come before `latest` is cleared, because it finds the timer there. Clearing `latest`
      // then makes a tap that still waits for its clip drop its result.
      unlight();
      latest.current = null;
      played.value = null;
    },
    [view.word],
  );

  async function tap(index: number): Promise<void> {
    const sound = cellSound(view, index);
    // A cell without a sound leaves an earlier tap's light and result as they are.
    if (!sound) return;
    // Stops the previous timer, which would otherwise put out the new light too early.
    unlight();
    lit.value = sound.lit;
    const own = { unlight: setTimeout(unlight, LIT_MS) };
    latest.current = own;
    // The light is already on while the clip loads. A null phoneme skips `playClip` altogether and
    // counts as not started.
    const hasStarted = sound.phoneme !== null && (await playClip(phonemeAudioPath(sound.phoneme)));
    // A later tap or another word has taken over, and an older result must not overwrite theirs.
    if (latest.current !== own) return;
    played.value = { phoneme: sound.phoneme ?? '', sound: hasStarted ? 'recording' : 'none' };
  }

  return { lit: lit.value, played: played.value, tap };
}

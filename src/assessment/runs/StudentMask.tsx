import type { ReadonlySignal } from '@preact/signals';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { Button } from '../../ui/buttons/Button.tsx';
import { focusIfLost } from '../../ui/focus-if-lost.ts';
import type { CardTimer } from './parts/card-timer.ts';
import styles from './StudentMask.module.css';
import { useModal } from './use-modal.ts';

export interface StudentMaskProps {
  /** The part being read; whatever is neither letters nor words is shown as running text. */
  subtask: string;
  lines: readonly (readonly string[])[];
  timer: ReadonlySignal<CardTimer | null>;
  onExit: () => void;
}

/** On a phone held upright a longer line takes two, or its letters would be tiny. */
const UPRIGHT_COLUMNS = 6;

/** The timed cards have more lines. They must fit on the screen: a child can't read and scroll. */
const SHORT_CARD = 3;

/**
 * Turns the device into the child's reading card: nothing but the items, over the whole screen. When the timer stops
 * under the child's eyes, the items go: the adult sees it from across the table, and no word read later can count. The
 * card stays until the adult takes it away, or a child who taps on would move the last word read.
 */
export function StudentMask({ subtask, lines, timer, onExit }: StudentMaskProps) {
  const phase = timer.value?.phase;
  const columns = lines[0]?.length ?? 1;
  // Shown again afterwards, the card lets the child point to the last word.
  const wasOver = useRef(phase === 'over').current;
  const isThanked = phase === 'over' && !wasOver;
  const dialog = useModal(onExit);
  const block = useRef<HTMLDivElement>(null);
  // The button that was pressed has gone.
  useLayoutEffect(() => focusIfLost(dialog.current), [phase]);
  useLayoutEffect(() => {
    const showWhole = () => block.current && fitOnScreen(block.current, dialog.current!);
    showWhole();
    // The letters are wider once their own font is there.
    void document.fonts.ready.then(showWhole);
    addEventListener('resize', showWhole);
    return () => removeEventListener('resize', showWhole);
  }, []);
  return (
    <dialog
      ref={dialog}
      tabIndex={-1}
      class={styles.mask}
      aria-label="Student reading view"
      data-testid="student-mask"
      onCancel={event => {
        event.preventDefault();
        onExit();
      }}
    >
      <div class={styles.exit}>
        {phase === 'before' && (
          <Button size="small" variant="sun" onClick={() => timer.peek()?.start()}>
            Start timer
          </Button>
        )}
        {phase === 'running' && (
          <Button size="small" variant="primary" onClick={() => timer.peek()?.finish()}>
            Finished – stop timer
          </Button>
        )}
        <Button size="small" onClick={onExit}>
          Teacher view
        </Button>
      </div>
      <p role="status" class={styles.thanks}>
        {isThanked && 'Thank you!'}
      </p>
      {!isThanked && (
        <div
          ref={block}
          class={styles.block}
          style={{
            '--columns': columns,
            '--columns-upright': columns > UPRIGHT_COLUMNS ? Math.ceil(columns / 2) : columns,
            '--lines': lines.length,
            '--letters': Math.max(...lines.map(line => line.join('').length)),
          }}
          data-kind={kindOf(subtask)}
          data-full={lines.length > SHORT_CARD || undefined}
          data-testid="student-block"
        >
          {lines.map((line, position) => (
            <p key={position}>
              {line.map((item, place) => (
                <span key={place}>{item} </span>
              ))}
            </p>
          ))}
        </div>
      )}
    </dialog>
  );
}

/** Smaller than this a child can't read it from the table: what is still too long scrolls. */
const SMALLEST_PX = 18;

/** A story has as many lines as the width gives it, so its letters shrink until the last one is in sight. */
function fitOnScreen(block: HTMLElement, screen: HTMLElement): void {
  block.style.fontSize = '';
  let size = Number.parseFloat(getComputedStyle(block).fontSize);
  while (screen.scrollHeight > screen.clientHeight && size > SMALLEST_PX) {
    size = Math.max(SMALLEST_PX, size - 1);
    block.style.fontSize = `${size}px`;
  }
}

function kindOf(subtask: string): 'letters' | 'words' | 'text' {
  if (subtask === 'LETTER') return 'letters';
  return subtask === 'REAL_WORD' || subtask === 'NONWORD' ? 'words' : 'text';
}

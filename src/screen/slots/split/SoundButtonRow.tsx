/*
 * Shows the word in use together with its neighbours, as many as the row has room for. Unseen
 * copies of the words give their widths, `pageChips` makes pages of word places from them, and the
 * page that holds `item` is drawn. A tap on a word goes out through `onpick`; which word is
 * current comes back in as `item`.
 */
import { useSignal } from '@preact/signals';
import { useMemo, useRef } from 'preact/hooks';
import { PhonicsWord } from '../../../media/audio/PhonicsWord.tsx';
import { chipPageOf, pageChips } from '../../../rules/course/board/split-pages.ts';
import type { SplitState } from '../../../rules/course/board/split-reducer.ts';
import type { SoundButtonWord } from '../../../rules/course/words/sound-buttons.ts';
import { classNames } from '../../../ui/class-names.ts';
import { useMeasure } from '../pieces/use-measure.ts';
import styles from './SoundButtonRow.module.css';
import board from './SplitStationBoard.module.css';

interface SoundButtonRowProps {
  words: readonly SoundButtonWord[];
  item: number;
  isActive: boolean;
  state: Pick<SplitState, 'marks' | 'gloss'>;
  onpick(item: number): void;
  ongloss(): void;
}

/** Up to four words side by side: as many as fit, in even pages. */
export function SoundButtonRow({
  words,
  item,
  isActive,
  state,
  onpick,
  ongloss,
}: SoundButtonRowProps) {
  const row = useRef<HTMLDivElement>(null);
  // Its children stand in the order of `words`, so the place of a width is also the place of its
  // word.
  const copies = useRef<HTMLDivElement>(null);
  const pages = useSignal<readonly (readonly number[])[]>([]);
  useMeasure([row, copies], () => {
    const widths = [...copies.current!.children].map(word => word.getBoundingClientRect().width);
    // The gap is read from the visible row, which has the same size classes as the copies.
    const gap = Number.parseFloat(getComputedStyle(row.current!).columnGap);
    pages.value = pageChips(widths, row.current!.clientWidth, gap);
  }, [words, isActive]);
  // Before the first measurement there are no pages, and the word in use stands alone.
  const shown = pages.value[chipPageOf(pages.value, item)] ?? [item];
  const unseen = useMemo(
    () =>
      words.map((word, place) => (
        <div key={place} class={styles.word}>
          <PhonicsWord word={word} />
        </div>
      )),
    [words],
  );
  // One word with an Igbo gloss is enough to change the class, on the row and the copies alike. If
  // they differed, the measured widths could be wrong for the row.
  const size = classNames(styles.row, words.some(word => word.igbo_gloss) && styles.withIgbo);

  return (
    <>
      <div ref={row} class={size}>
        {shown.map(place => {
          // A place past the end has no word and draws nothing. The key below holds `isCurrent`,
          // so a word is built anew when it becomes the current one or stops being it.
          const word = words[place];
          const isCurrent = isActive && place === item;
          return (
            word && (
              // biome-ignore lint/a11y: a short cut for the pointer; the dots above lead to each word, too.
              <div
                key={`${place} ${isCurrent}`}
                class={styles.word}
                data-testid={isCurrent ? 'split-word' : undefined}
                data-current={isCurrent ? '' : undefined}
                onClick={() => onpick(place)}
              >
                <PhonicsWord
                  word={word}
                  marks={state.marks}
                  glossOpen={isCurrent && state.gloss}
                  onGlossOpen={() => {
                    // The word is picked first, since a gloss is open only on the current word.
                    onpick(place);
                    ongloss();
                  }}
                />
              </div>
            )
          );
        })}
      </div>
      <div class={styles.copies} inert>
        <div ref={copies} class={classNames(size, board.unseen)}>
          {unseen}
        </div>
      </div>
    </>
  );
}

/*
 * Shows which part of the session the notes count for and lets the adult pick another. The line on
 * the button comes from the current block, and pressing it opens a list of chips. A chip hands its
 * block's key, or null for the clock, to the hook object passed in, which holds the choice; only
 * the open state lives here.
 */
import { useSignal } from '@preact/signals';
import { useRef } from 'preact/hooks';
import type { SeatFocus } from '../../../rules/assessment/notes/seat-focus.ts';
import { blockKey, type SessionBlock } from '../../../rules/assessment/notes/session-blocks.ts';
import { ownGroupsText } from '../../../rules/devices/teacher/class-place.ts';
import type { Track } from '../../../rules/model/tracks.ts';
import { classNames } from '../../../ui/class-names.ts';
import { ToggleChip } from '../../../ui/fields/ToggleChip.tsx';
import { Icon } from '../../../ui/Icon.tsx';
import styles from './steps.module.css';
import type { CurrentBlock } from './use-current-block.ts';

interface Props {
  current: CurrentBlock;
  focus: SeatFocus;
  focusIn: (block: SessionBlock) => SeatFocus;
  /** Levels without children. */
  empty: readonly Track[];
}

export function BlockChooser({ current, focus, focusIn, empty }: Props) {
  const { blocks, block, clockBlock, isChosen } = current;
  // A left group without children means nobody of it is at the screen, so the words about the big
  // screen are dropped from the button.
  const isScreenFree = empty.some(track => track === block?.left_group);
  const isOpen = useSignal(false);
  const opener = useRef<HTMLButtonElement>(null);

  // Null gives the choice back to the clock, a key pins one block. Closing the list removes the
  // chip that was just pressed, so focus goes back to the button that opened it.
  function choose(key: string | null): void {
    current.choose(key);
    isOpen.value = false;
    opener.current?.focus();
  }

  return (
    <section class={styles.step} aria-label="Where the class is">
      <button
        ref={opener}
        type="button"
        class={styles.place}
        aria-expanded={isOpen.value}
        data-testid="live-context"
        onClick={() => {
          isOpen.value = !isOpen.value;
        }}
      >
        <Icon name="clock" />
        <span>
          <b>{block?.label ?? 'Choose the part of the session'}</b>
          {block && !isScreenFree && ownGroupsText(block, focus) && ' at the big screen'}
        </span>{' '}
        <span class={styles.change}>Change</span>
      </button>
      {isOpen.value && (
        <fieldset class={classNames(styles.group, styles.grid)} aria-label="Part of the class">
          {clockBlock && (
            <ToggleChip
              class={styles.whole}
              pressed={!isChosen}
              data-testid="block-auto"
              onValue={() => choose(null)}
            >
              Follow the clock ({clockBlock.label})
            </ToggleChip>
          )}
          {blocks.map(offered => {
            // The groups are worked out for the offered block, not the current one, as the adult's
            // place can differ from block to block. A chip is pressed by object identity, so the
            // current block has to be one of the listed objects.
            const ownGroups = ownGroupsText(offered, focusIn(offered));
            return (
              <ToggleChip
                key={blockKey(offered)}
                pressed={isChosen && offered === block}
                data-testid="block-choice"
                onValue={() => choose(blockKey(offered))}
              >
                {offered.label} {ownGroups && <span class={styles.own}>{ownGroups}</span>}
              </ToggleChip>
            );
          })}
        </fieldset>
      )}
    </section>
  );
}

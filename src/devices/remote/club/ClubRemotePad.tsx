/*
 * Draws the phone's controls for the club screen from the last status received and turns presses
 * into commands. The pad keeps no state of its own: a press goes out through `send`, and a switch
 * changes its look when a new status comes in. Two flags decide what is disabled, one for having
 * no link or status and one that also covers a quiet or dark screen.
 */
import type { ComponentChildren } from 'preact';
import type { ClubCommand } from '../../../rules/screen/club/club-command.ts';
import { EVERY_PRESS_COUNTS } from '../../../ui/buttons/double-press.ts';
import type { ReceivedClubStatus } from '../phone-remote-link.ts';
import styles from './ClubRemotePad.module.css';
import { PadNotes, PadStatus } from './PadStatus.tsx';

interface ClubRemotePadProps {
  /**
   * Null until a status has come in; the buttons are then drawn but disabled.
   */
  club: ReceivedClubStatus | null;
  connected: boolean;
  send(command: ClubCommand): unknown;
}

interface PadButton {
  id: string;
  command: ClubCommand;
  isOff: boolean;
  /** The laptop's key for the same thing. */
  hint?: string;
  /**
   * Left undefined for plain buttons, so they carry no pressed state for screen readers.
   */
  pressed?: boolean;
  look?: string;
}

/** A few big buttons for the adult who leads the session. They never move: the thumb finds them blind. */
export function ClubRemotePad({ club, connected, send }: ClubRemotePadProps) {
  const status = club?.status ?? null;
  // Without a status the defaults stand in. A block number of 0 turns off both block buttons, and
  // 1 turns off the previous one; a null `next` turns off the next one.
  const { dots = null, mask = null, next = null, block_no = 0 } = status ?? {};
  const { quiet = false, black = false, action = null } = status ?? {};
  const isOff = !connected || !status;
  // Eyes and Dark are tied to `isOff` instead of this, or the adult could not switch a quiet or
  // dark screen back from the phone.
  const isHeld = isOff || quiet || black;

  const button = (words: ComponentChildren, { id, command, hint, ...state }: PadButton) => (
    <button
      type="button"
      class={state.look ?? styles.plain}
      disabled={state.isOff}
      aria-pressed={state.pressed}
      data-testid={`club-remote-${id}`}
      onClick={() => send(command)}
    >
      {words} {hint && <kbd>{hint}</kbd>}
    </button>
  );
  // The command names the wanted state, not a flip: with the dots on it sends `on: false`. A
  // second press before the next status therefore asks for the same thing again. A null value
  // counts as not pressed, and the caller disables that button.
  const toggle = (type: 'DOTS' | 'MASK' | 'QUIET' | 'BLACK', pressed: boolean) => ({
    command: { type, on: !pressed },
    pressed,
    look: styles.toggle,
  });

  // The row for the action is drawn even when there is no action, so the step buttons below keep
  // their place in the order.
  return (
    <section class={styles.remote} aria-label="Lumbrel big-screen remote" data-testid="club-remote">
      <div class={styles.news}>
        <PadStatus status={status} />
        {status && <PadNotes prompt={status.prompt} />}
      </div>
      <div role="group" aria-label="Big screen" class={styles.switches}>
        {button('Dots', {
          id: 'dots',
          hint: 'H',
          isOff: isHeld || dots === null,
          ...toggle('DOTS', dots === true),
        })}
        {button('Cover', {
          id: 'mask',
          hint: 'M',
          isOff: isHeld || mask === null,
          ...toggle('MASK', mask === 'COVERED'),
        })}
        {button('Eyes', { id: 'quiet', hint: 'B', isOff, ...toggle('QUIET', quiet) })}
        {button('Dark', { id: 'black', isOff, ...toggle('BLACK', black) })}
      </div>
      <div role="group" aria-label="Block" class={styles.blocks}>
        {button('‹ Previous block', {
          id: 'prev-block',
          command: { type: 'BLOCK', delta: -1 },
          isOff: isHeld || block_no <= 1,
        })}
        {button('Next block ›', {
          id: 'next-block',
          command: { type: 'BLOCK', delta: 1 },
          isOff: isHeld || next === null || block_no === 0,
        })}
      </div>
      <div class={styles.actionRow}>
        {action !== null &&
          button(action, {
            id: 'action',
            hint: 'Space',
            command: { type: 'ACTION' },
            isOff: isHeld,
            look: styles.action,
          })}
      </div>
      <div {...EVERY_PRESS_COUNTS} role="group" aria-label="Step" class={styles.steps}>
        {button('← Back', {
          id: 'back',
          command: { type: 'STEP', delta: -1 },
          isOff: isHeld,
        })}
        {button('Next →', {
          id: 'nextstep',
          command: { type: 'STEP', delta: 1 },
          isOff: isHeld,
          look: styles.main,
        })}
      </div>
    </section>
  );
}

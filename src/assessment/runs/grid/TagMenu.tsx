/*
 * Shows a modal dialog in which the adult picks the tag that explains how one word was heard,
 * records a missing answer or clears the mark. The mark isn't kept here: it comes in with the
 * props, each choice goes out through onAction, and what looks pressed follows from the props of
 * the next render. A choice doesn't close the dialog by itself; the close button, Escape and a
 * click beside it all go through onClose. Pointer presses in the dialog are noted before any click
 * is let through.
 */
import type { ComponentChildren } from 'preact';
import { useRef } from 'preact/hooks';
import type { ItemMark, MarkAction } from '../../../rules/assessment/marks/marks.ts';
import type { WatchIndex } from '../../../rules/assessment/placement/placement-bundle.ts';
import type { TagEntry } from '../../../rules/assessment/placement/tag-dictionary.ts';
import type { AccentTag, DecodingTag } from '../../../rules/model/club-constants.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { classNames } from '../../../ui/class-names.ts';
import { useModal } from '../use-modal.ts';
import styles from './TagMenu.module.css';
import type { TagColumns } from './tag-menu-columns.ts';

/**
 * The menu has no button for a plain tap, so a caller's onAction need not handle one.
 */
export type TagMenuAction = Exclude<MarkAction, { kind: 'tap' }>;

interface TagMenuProps {
  token: string;
  /** Left out for a plainly right item. */
  mark?: ItemMark;
  columns: TagColumns;
  /** What to listen for in this word. */
  hint?: WatchIndex;
  onAction: (action: TagMenuAction) => void;
  onClose: () => void;
  /** The row for a child who gave no answer; there unless false. */
  hesitation?: boolean;
  closeLabel?: string;
  /** For callers that keep tags without a mark: whether a tag is chosen. */
  pressed?: (tag: AccentTag | DecodingTag) => boolean;
}

/** Says why a word was heard as it was: an accent counts as right, a decoding error as wrong. */
export function TagMenu(props: TagMenuProps) {
  const { token, mark, columns, hint, onAction, onClose } = props;
  const { hesitation = true, closeLabel = 'Close', pressed = tagsOf(mark) } = props;
  const dialog = useModal(onClose);
  // The menu opens under a finger that is still down, and lifting it clicks whatever lies there.
  const hasOwnPress = useRef(false);
  const dropOpeningClick = (click: MouseEvent) => {
    const isByKey = click.detail === 0;
    // Stopped in the capture phase, the click reaches neither a tag button nor the dialog's own
    // handler, which could close the menu at once. A click by keyboard has detail 0 and needs no
    // pointer press before it.
    if (!isByKey && !hasOwnPress.current) click.stopImmediatePropagation();
  };
  const isSkipped = mark?.outcome === 'SKIPPED_LINE';
  const isWrong = mark?.outcome === 'ERROR';
  // Asks props.pressed, as the local pressed is always filled by its default. A caller that keeps
  // tags without a mark can thus clear even when there is no mark, but not in a skipped line.
  const canClear = !isSkipped && (mark !== undefined || props.pressed !== undefined);
  const tagButton = (entry: TagEntry, action: TagMenuAction) => (
    <TagButton
      key={entry.code}
      pressed={pressed(entry.code)}
      expected={entry.code === hint?.tag_hint}
      disabled={isSkipped}
      onClick={() => onAction(action)}
    >
      <b>{entry.code}</b> {entry.label}
    </TagButton>
  );
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: Escape closes it, as it does every dialog.
    <dialog
      ref={dialog}
      class={styles.menu}
      aria-label={`Tags for “${token}”`}
      onCancel={event => {
        // The browser would otherwise close the dialog by itself, whatever the caller still
        // renders.
        event.preventDefault();
        onClose();
      }}
      onPointerDownCapture={() => {
        hasOwnPress.current = true;
      }}
      onClickCapture={dropOpeningClick}
      onClick={event => {
        if (isOutside(event)) onClose();
      }}
      onContextMenu={event => event.preventDefault()}
    >
      <p class={styles.head}>
        <b class="kid-text">{token}</b>
        {hint && <span>Listen for: {hint.note}</span>}
      </p>
      {isSkipped && <p>This word is in a skipped line. Undo the skip first.</p>}
      <div class={styles.columns}>
        <TagColumn title="Accent · right" name="Accent — counts as right">
          {columns.accent.map(entry => tagButton(entry, { kind: 'accent', tag: entry.code }))}
        </TagColumn>
        <TagColumn title="Error · wrong" name="Decoding error — counts as wrong">
          {columns.errors.map(entry => tagButton(entry, { kind: 'error', tag: entry.code }))}
        </TagColumn>
      </div>
      {hesitation && (
        <div class={styles.hesitation}>
          <TagButton
            pressed={isWrong && mark.hesitation_3s === true}
            disabled={isSkipped}
            onClick={() => onAction({ kind: 'hesitation' })}
          >
            <b>3s</b>
          </TagButton>
          <span>No answer in 3 seconds (wrong)</span>
        </div>
      )}
      <div class={styles.actions}>
        <Button disabled={!canClear} onClick={() => onAction({ kind: 'clear' })}>
          Clear
        </Button>
        <Button variant="primary" onClick={onClose}>
          {closeLabel}
        </Button>
      </div>
    </dialog>
  );
}

interface TagColumnProps {
  title: string;
  name: string;
  children: ComponentChildren;
}

function TagColumn({ title, name, children }: TagColumnProps) {
  return (
    <fieldset class={styles.column} aria-label={name}>
      <p class={styles.title} aria-hidden="true">
        {title}
      </p>
      {children}
    </fieldset>
  );
}

interface TagButtonProps {
  pressed: boolean;
  /** The tag that this word is watched for. */
  expected?: boolean;
  disabled: boolean;
  onClick: () => void;
  children: ComponentChildren;
}

function TagButton({ pressed, expected, disabled, onClick, children }: TagButtonProps) {
  return (
    <button
      type="button"
      class={classNames(styles.tag, expected && styles.expected)}
      aria-pressed={pressed}
      disabled={disabled}
      onClick={onClick}
    >
      {children}
    </button>
  );
}

/**
 * Gives the default for pressed. Just the list that fits the outcome counts: an ERROR mark with
 * the error tag E-bd presses E-bd, while exempt_tags on that same mark press nothing. Without a
 * mark, or for another outcome, no tag is pressed.
 */
function tagsOf(mark: ItemMark | undefined) {
  const chosen: readonly string[] =
    (mark?.outcome === 'CORRECT' ? mark.exempt_tags : undefined) ??
    (mark?.outcome === 'ERROR' ? mark.error_tags : undefined) ??
    [];
  return (tag: AccentTag | DecodingTag) => chosen.includes(tag);
}

/** A press beside the open dialog goes to the dialog itself. */
function isOutside({ target, clientX, clientY }: MouseEvent): boolean {
  if (!(target instanceof HTMLDialogElement)) return false;
  const { left, right, top, bottom } = target.getBoundingClientRect();
  // The dialog's own padding has the dialog as its target too, so the place decides: in a box from
  // x 100 to 300, a click at 90 is outside and one at 300 still inside.
  return clientX < left || clientX > right || clientY < top || clientY > bottom;
}

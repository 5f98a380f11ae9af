/*
 * Draws the adult's bar: the block menu with its neighbours on the left, and music, phone and full
 * screen on the right. Whether the menu is open is read from the stage control, so code elsewhere
 * can open or close it and the bar follows. Opening it moves the focus into the schedule and
 * starts listening for presses outside; closing it stops the listening. Steps and block changes
 * are passed to the caller's callbacks.
 */
import type { ComponentChildren } from 'preact';
import { useLayoutEffect } from 'preact/hooks';
import { isTouchDevice } from '../../shell/device.ts';
import { EVERY_PRESS_COUNTS } from '../../ui/buttons/double-press.ts';
import { Icon, type IconName } from '../../ui/Icon.tsx';
import { toggleFullscreen, useIsFullscreen } from '../frame/fullscreen.ts';
import styles from './GhostControls.module.css';
import { BLOCK_BUTTON, closeMenuFocus, focusCurrentItem, JUMP_MENU } from './menu-focus.ts';
import type { StageActions, StageControl } from './stage-control.ts';

export interface GhostControlsProps extends Pick<StageActions, 'onstep'> {
  stage: StageControl;
  /** The name of the block. */
  block: string;
  /** What the block menu holds; drawn only while it is open. */
  schedule: ComponentChildren;
  /**
   * Without it, the buttons for the previous and the next block are left out.
   */
  onblock?: (delta: -1 | 1) => void;
  musicBar?: ComponentChildren;
  phone?: ComponentChildren;
}

/** The adult's controls along the bottom: too faint to distract a class until the pointer comes. */
export function GhostControls({
  stage,
  block,
  schedule,
  onstep,
  onblock,
  musicBar,
  phone,
}: GhostControlsProps) {
  const isOpen = stage.menu.value !== null;
  const isFullscreen = useIsFullscreen();

  // Runs after the menu is in the document, so there is an item to focus, and before the browser
  // paints.
  useLayoutEffect(() => {
    if (!isOpen) return;
    focusCurrentItem();
    const closeOutside = ({ target }: PointerEvent) => {
      // The block button is spared along with the menu. Otherwise the press would close the menu
      // and the click that follows would open it again.
      if (target instanceof Element && target.closest(`${JUMP_MENU}, ${BLOCK_BUTTON}`)) return;
      // Comes before `closeMenu`, while the menu is still in the document.
      closeMenuFocus(false);
      stage.closeMenu();
    };
    // Listens in the capture phase, so a handler further down that stops the event cannot keep the
    // menu open. The removal has to pass the same `true`, or the listener would stay.
    document.addEventListener('pointerdown', closeOutside, true);
    return () => document.removeEventListener('pointerdown', closeOutside, true);
  }, [isOpen]);

  function toggleMenu({ detail }: MouseEvent): void {
    // A click made with Enter or the space bar has a `detail` of 0, while a pointer's click counts
    // from 1. The menu's value therefore also records how it was opened.
    stage.menu.value = isOpen ? null : detail === 0 ? 'KEYBOARD' : 'POINTER';
  }

  return (
    <div
      class={styles.ghost}
      data-testid="live-ghost"
      data-live-chrome
      data-open={isOpen ? '' : undefined}
    >
      <div class={styles.group} data-testid="live-ghost-left">
        {onblock && (
          <GhostButton
            icon="back"
            label="Previous block"
            testid="live-prev"
            onClick={() => onblock(-1)}
          />
        )}
        <button
          type="button"
          class={styles.button}
          data-testid="live-block"
          aria-label={block ? undefined : 'Jump to a block'}
          aria-haspopup="dialog"
          aria-expanded={isOpen}
          onClick={toggleMenu}
        >
          {block}
          <Icon name="up" />
        </button>
        {onblock && (
          <GhostButton
            icon="next"
            label="Next block"
            testid="live-next"
            onClick={() => onblock(1)}
          />
        )}
        {isTouchDevice() && <StepButtons onstep={onstep} />}
      </div>
      {isOpen && (
        <div
          class={styles.menu}
          role="dialog"
          aria-label="Jump to a block"
          data-testid="live-jump"
          data-live-chrome
        >
          {schedule}
        </div>
      )}
      <div class={styles.group} data-testid="live-ghost-right">
        {musicBar}
        {phone}
        <GhostButton
          icon={isFullscreen ? 'screen' : 'fullscreen'}
          label={isFullscreen ? 'Leave full screen (F)' : 'Full screen (F)'}
          testid="live-fullscreen"
          pressed={isFullscreen}
          onClick={() => toggleFullscreen({ keepEscape: true })}
        />
      </div>
    </div>
  );
}

/** A phone that stands in for the projector has no arrow keys. */
function StepButtons({ onstep }: Pick<StageActions, 'onstep'>) {
  // Both buttons let every press count, since quick taps here are meant as several steps.
  return (
    <>
      <button
        type="button"
        {...EVERY_PRESS_COUNTS}
        class={styles.button}
        aria-label="Back"
        onClick={() => onstep(-1)}
      >
        ←
      </button>
      <button
        type="button"
        {...EVERY_PRESS_COUNTS}
        class={styles.button}
        aria-label="Next"
        onClick={() => onstep(1)}
      >
        →
      </button>
    </>
  );
}

interface GhostButtonProps {
  icon: IconName;
  label: string;
  testid: string;
  /**
   * Given only for a button that switches something. When it is undefined the attribute is left
   * off, whereas false is announced as "not pressed".
   */
  pressed?: boolean;
  onClick(): void;
}

export function GhostButton({ icon, label, testid, pressed, onClick }: GhostButtonProps) {
  return (
    <button
      type="button"
      class={styles.button}
      data-testid={testid}
      aria-label={label}
      title={label}
      aria-pressed={pressed}
      onClick={onClick}
    >
      <Icon name={icon} />
    </button>
  );
}

/*
 * Sets a page between a top bar and a foot with its controls, and handles the keys that work on
 * every such screen. Focus mode and darkness each have a signal here, which a prop from the page
 * overrides. A key first passes a capture listener, which takes it whole while the cover is up,
 * and then the shortcuts, which leave it audible to the page.
 */
import { useSignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { useEffect } from 'preact/hooks';
import { DarkCover } from './DarkCover.tsx';
import { leaveFullscreen, toggleFullscreen } from './fullscreen.ts';
import { KeyCap } from './KeyLine.tsx';
import { MoveToProjector } from './MoveToProjector.tsx';
import styles from './ScreenShell.module.css';
import { ShellFoot, type ShellFootProps } from './ShellFoot.tsx';
import { ShellMenu, type ShellMenuProps } from './ShellMenu.tsx';
import { ShellTop, type ShellTopProps } from './ShellTop.tsx';
import { readScreenFocus, saveScreenFocus } from './screen-focus.ts';
import { blurAfterClick, isTyping, swallowKey, useScreenKeys } from './screen-keys.ts';
import { useProjection } from './use-projection.ts';

export interface ScreenShellProps extends ShellTopProps, ShellFootProps, ShellMenuProps {
  /** Focus mode and the dark screen are the frame's own unless the page holds them. */
  focus?: boolean;
  /**
   * Takes over the button and the M key: the frame then ignores M, and the page must listen for
   * it.
   */
  onfocus?: () => void;
  /** A page that holds it draws its own dark view. */
  dark?: boolean;
  /**
   * The same for B and the Dark button.
   */
  ondark?: () => void;
  /**
   * Drawn in the foot before the buttons, so it goes with the foot in the dark.
   */
  status?: ComponentChildren;
  children: ComponentChildren;
}

const IDLE_LOCK_MS = 150 * 60_000;

/** The frame of the lesson, timer, groups and story screens. */
export function ScreenShell({ children, status, onfocus, ondark, ...props }: ScreenShellProps) {
  const ownFocus = useSignal(readScreenFocus());
  const ownDark = useSignal(false);
  const isMenuOpen = useSignal(false);
  const isFocus = props.focus ?? ownFocus.value;
  // With `dark={true}` from the page the bars go, but no cover comes and the body stays usable.
  const isCovered = props.dark === undefined && ownDark.value;
  const isDark = props.dark ?? ownDark.value;

  const flipFocus = () => {
    ownFocus.value = !ownFocus.value;
  };
  const flipDark = () => {
    ownDark.value = !ownDark.value;
  };

  useProjection(IDLE_LOCK_MS);
  // Saves the mode in force, so one that the page sets is remembered too.
  useEffect(() => saveScreenFocus(isFocus), [isFocus]);
  // The menu goes with the foot, but its signal lives here; left true, the menu would be open
  // again on waking.
  useEffect(() => {
    if (isDark) isMenuOpen.value = false;
  }, [isDark]);

  useScreenKeys(
    event => {
      if (!isCovered) return;
      swallowKey(event);
      // The B that darkened the screen may still be held down.
      if (!event.repeat) ownDark.value = false;
    },
    { first: true },
  );

  useScreenKeys(event => {
    if (isTyping(event) || event.repeat) return;
    const key = event.key.toLowerCase();
    // An open menu takes the Escape; only without one does the frame leave full screen.
    if (key === 'escape') {
      if (isMenuOpen.value) isMenuOpen.value = false;
      else void leaveFullscreen();
      return;
    }
    if (key === 'f') void toggleFullscreen();
    else if (key === 'm' && !onfocus) flipFocus();
    else if (key === 'b' && !ondark) ownDark.value = true;
    else return;
    // Reached only by keys used here; the others keep what the browser does with them.
    event.preventDefault();
  });

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions lint/a11y/useKeyWithClickEvents: only tidies up after the clicks of its buttons.
    <div
      class={styles.screen}
      data-testid="screen"
      data-screen={props.screen}
      data-focus-mode={isFocus ? 'on' : 'off'}
      onClick={blurAfterClick}
    >
      {!isDark && <ShellTop {...props} />}
      <div class={styles.body} inert={isCovered}>
        {children}
      </div>
      {!isDark && (
        <ShellFoot {...props} hint={isFocus ? null : props.hint}>
          {status}
          <button
            type="button"
            class={styles.control}
            aria-pressed={isFocus}
            data-testid="shell-focus"
            onClick={onfocus ?? flipFocus}
          >
            Focus <KeyCap>M</KeyCap>
          </button>
          <button
            type="button"
            class={styles.control}
            data-testid="shell-dark"
            onClick={ondark ?? flipDark}
          >
            Dark <KeyCap>B</KeyCap>
          </button>
          <ShellMenu {...props} isOpen={isMenuOpen} />
        </ShellFoot>
      )}
      <MoveToProjector />
      {isCovered && <DarkCover onWake={flipDark} />}
    </div>
  );
}

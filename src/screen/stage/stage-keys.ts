import { type LiveAction, liveKey } from '../../rules/course/run/live-keys.ts';
import { leaveFullscreen, toggleFullscreen } from '../frame/fullscreen.ts';
import { isTyping, swallowKey } from '../frame/screen-keys.ts';
import { closeMenuFocus, JUMP_MENU, menuItems } from './menu-focus.ts';
import type { StageActions, StageControl } from './stage-control.ts';

/** One fixed order for every key: the key that ends what lies over the stage does nothing else. */
export function pressStageKey(
  event: KeyboardEvent,
  stage: StageControl,
  actions: StageActions,
): void {
  const command = liveKey(event.key, event.shiftKey);
  const type = command?.type;
  // Held a moment too long, a switch would flicker on and off.
  const isHeld = event.repeat && command !== null && type !== 'STEP';

  if (stage.black.value) {
    swallowKey(event);
    if (!isHeld) stage.black.value = false;
  } else if (stage.isAsking.value) {
    if (event.key !== 'Tab' && !isPress(event)) swallowKey(event);
    if (event.key === 'Escape' && !isHeld) stage.isAsking.value = false;
  } else if (stage.quiet.value) {
    swallowKey(event);
    if (isHeld) return;
    if (type === 'EXIT') stage.askToLeave();
    else if (type === 'QUIET' || type === 'CLOSE' || type === 'BLACK')
      stage.cover(false, type === 'BLACK');
  } else if (stage.menu.value && isMenuKey(event, stage)) {
    return;
  } else if (isTypingText(event)) {
    return;
  } else if (!command || (type === 'MUSIC' && !actions.onmusic)) {
    const isOfChrome = isPress(event) && isInside(event, '[data-live-chrome]');
    if (!isOfChrome && actions.onkey(event)) swallowKey(event);
  } else {
    swallowKey(event);
    if (!isHeld) runCommand(command, stage, actions);
  }
}

function runCommand(command: LiveAction, stage: StageControl, actions: StageActions): void {
  switch (command.type) {
    case 'STEP':
      actions.onstep(command.delta);
      break;
    case 'QUIET':
    case 'BLACK':
      stage.cover(command.type === 'QUIET', command.type === 'BLACK');
      break;
    case 'EXIT':
      stage.askToLeave();
      break;
    case 'FULLSCREEN':
      void toggleFullscreen({ keepEscape: true });
      break;
    case 'MUSIC':
      actions.onmusic?.();
      break;
    case 'CLOSE':
      if (!actions.onclose()) void leaveFullscreen();
      break;
    case 'PEEK':
      // The adults' notes name children, and this window is what the class sees.
      break;
  }
}

/** Any other key closes the menu and then does its usual work. */
function isMenuKey(event: KeyboardEvent, stage: StageControl): boolean {
  const { key, shiftKey } = event;
  if (key === 'Tab' || (isPress(event) && isInside(event, JUMP_MENU))) return true;
  if (key === 'ArrowDown' || key === 'ArrowUp') {
    swallowKey(event);
    const items = menuItems();
    const at = items.indexOf(document.activeElement as HTMLElement);
    items[at < 0 ? 0 : at + (key === 'ArrowDown' ? 1 : -1)]?.focus();
    return true;
  }
  const returnsFocus = stage.menu.value === 'KEYBOARD';
  const isEscape = key === 'Escape' && !shiftKey;
  closeMenuFocus(isEscape && returnsFocus);
  stage.closeMenu();
  if (isEscape) swallowKey(event);
  return isEscape;
}

function isPress({ key }: KeyboardEvent): boolean {
  return key === 'Enter' || key === ' ';
}

function isInside({ target }: KeyboardEvent, selector: string): boolean {
  return target instanceof Element && target.closest(selector) !== null;
}

/** A slider of a story or song keeps the focus after a drag, and must not keep the keys. */
function isTypingText(event: KeyboardEvent): boolean {
  return isTyping(event) && !isInside(event, 'input[type="range"]');
}

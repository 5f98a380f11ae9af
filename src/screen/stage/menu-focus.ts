export const JUMP_MENU = '[data-testid="live-jump"]';
export const BLOCK_BUTTON = '[data-testid="live-block"]';

/** What can be pressed in the open menu, from the top. */
export function menuItems(): HTMLElement[] {
  const items = document.querySelectorAll<HTMLElement>(`${JUMP_MENU} :is(button:enabled, summary)`);
  return [...items].filter(item => !item.matches('details:not([open]) button'));
}

export function focusCurrentItem(): void {
  const items = menuItems();
  (items.find(item => item.matches('[aria-current="step"]')) ?? items[0])?.focus();
}

/** Left on the block button, the focus would take the space bar from the board. */
export function closeMenuFocus(toButton: boolean): void {
  const button = document.querySelector<HTMLElement>(BLOCK_BUTTON);
  if (toButton) button?.focus();
  else button?.blur();
}

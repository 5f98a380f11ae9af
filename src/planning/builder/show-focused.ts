/** For a strip that scrolls sideways: the browser leaves a half-hidden control where it is. */
export function showFocused({ target }: FocusEvent): void {
  if (target instanceof Element && target.matches(':focus-visible')) {
    target.scrollIntoView({ block: 'nearest', inline: 'nearest' });
  }
}

/** In a row to swipe through, the Tab key and a tap may stop at a part that is half out of sight. */
export function showWhole({ target }: Event): void {
  if (target instanceof Element) target.scrollIntoView({ block: 'nearest', inline: 'nearest' });
}

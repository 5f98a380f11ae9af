/** True only when the text is on the clipboard. */
export async function copyText(text: string): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(text);
    return true;
  } catch {
    return copyFromHiddenBox(text);
  }
}

/** Older phones, and browsers inside other applications, know only the copy command. */
function copyFromHiddenBox(text: string): boolean {
  const focused = document.activeElement;
  const box = document.createElement('textarea');
  Object.assign(box, { value: text, readOnly: true });
  Object.assign(box.style, { position: 'fixed', top: '0', opacity: '0' });
  document.body.append(box);
  try {
    box.select();
    return document.execCommand('copy');
  } catch {
    return false;
  } finally {
    box.remove();
    if (focused instanceof HTMLElement) focused.focus();
  }
}

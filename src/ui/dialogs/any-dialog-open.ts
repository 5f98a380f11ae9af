/** Whether a dialog or an open menu covers the page; keys of the page then rest. */
export function anyDialogOpen(): boolean {
  return document.querySelector('dialog[open], [aria-modal="true"]') !== null;
}

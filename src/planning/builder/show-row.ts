/** Its first line, since an open row can be higher than the window. */
export function showRow(rowKey: string): void {
  const row = document.querySelector(`[data-row-key="${CSS.escape(rowKey)}"]`);
  row?.firstElementChild?.scrollIntoView({ block: 'center' });
  row?.querySelector<HTMLElement>('button:enabled, select')?.focus({ preventScroll: true });
}

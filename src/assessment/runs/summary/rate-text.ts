/** An average with one decimal, or a dash where nobody was tested. */
export function rateText(rate: number | null): string {
  return rate?.toFixed(1) ?? '—';
}

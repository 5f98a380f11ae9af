/** `7 Mar 2026, 14:05` on this device's clock. */
export function whenText(iso: string): string {
  const time = new Date(iso);
  // Formatting an Invalid Date would print `Invalid Date`, so unreadable input gets words instead.
  if (Number.isNaN(time.getTime())) return 'at an unknown time';
  return time.toLocaleString('en-GB', { dateStyle: 'medium', timeStyle: 'short' });
}

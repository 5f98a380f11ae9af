/*
 * Draws an ear with two sound waves as inline SVG, its outline in the page's ink colour and its
 * skin from the shared palette.
 */
import { palette } from '../../rules/media/palette.ts';

/** Silent for screen readers unless it has a label. */
export function EarPicture({ label, testid }: { label?: string; testid?: string }) {
  // An empty label counts as none: an image role without a name would tell a listener nothing.
  return (
    <svg
      viewBox="0 0 100 100"
      fill="none"
      stroke="var(--ink)"
      stroke-width="3.5"
      stroke-linecap="round"
      stroke-linejoin="round"
      data-testid={testid}
      {...(label ? { role: 'img', 'aria-label': label } : { 'aria-hidden': true })}
    >
      <path
        d="M16 38C16 18 29 8 44 8s27 12 27 28c0 15-9 21-14 31-5 11-8 24-22 24-9 0-15-6-15-15 0-9-4-22-4-38Z"
        fill={palette.skin}
      />
      <path d="M29 39c0-12 7-18 15-18s14 7 14 15c0 7-4 11-7 15M29 39c8-2 13 3 12 10-1 6-8 7-8 14" />
      <path d="M79 31q6 12 0 24M88 23q11 20 0 40" stroke="var(--sun-strong)" stroke-width="4.5" />
    </svg>
  );
}

/*
 * Draws a small decorative picture of a hand at a throat with curved lines beside it, in the
 * theme's colours.
 */
import { palette } from '../../../rules/media/palette.ts';

/** A finger on the throat, which buzzes. */
export function ThroatIcon({ size = '9vh' }: { size?: string }) {
  // The size is used for both sides because the view box is square; any CSS length works. Later
  // shapes paint over earlier ones, so the hand must follow the neck.
  return (
    <svg
      viewBox="0 0 64 64"
      style={{ flex: 'none', width: size, height: size }}
      stroke="var(--ink)"
      stroke-width="2"
      stroke-linecap="round"
      stroke-linejoin="round"
      aria-hidden="true"
      data-testid="throat-icon"
    >
      <path
        d="M8 3h34l4 7-4 2c1 7-3 11-11 11l1 7 4 4-4 4 1 8 8 15H3l9-17c2-10 1-20-4-28Z"
        fill={palette.skin}
      />
      <path d="M34 14h8" fill="none" />
      <path d="M32 38a3.6 3.6 0 0 1 6-4l10 14 7 2 3 11H43l-2-10Z" fill={palette.skin} />
      <path
        d="M44 27q3 4 1 8M50 23q5 7 2 15M56 19q7 10 3 22"
        fill="none"
        stroke="var(--sun-strong)"
        stroke-width="2.6"
      />
    </svg>
  );
}

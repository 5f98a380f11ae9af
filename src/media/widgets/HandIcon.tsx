/** A right hand as a child sees her own: from the back, the thumb on the left. */
const HAND =
  'M16 27 V11 a3 3 0 0 1 6 0 V22 V7 a3 3 0 0 1 6 0 V22 V9.5 a3 3 0 0 1 6 0 V23 V15 a2.8 2.8 0 0 1 5.6 0 V31 C39.6 39 35 44 27.5 44 C21 44 18 41.5 15 37 L7.6 26.5 a3.1 3.1 0 0 1 4.9 -3.7 Z';

export function HandIcon({ hand, size = '6vh' }: { hand: 'LEFT' | 'RIGHT'; size?: string }) {
  return (
    <svg
      viewBox="0 0 48 48"
      style={{ width: size, height: size, flex: 'none' }}
      aria-hidden="true"
      data-testid="hand-icon"
      data-hand={hand}
    >
      <path
        d={HAND}
        transform={hand === 'LEFT' ? 'translate(48 0) scale(-1 1)' : undefined}
        fill="none"
        stroke="currentColor"
        stroke-width="2.4"
        stroke-linejoin="round"
      />
    </svg>
  );
}

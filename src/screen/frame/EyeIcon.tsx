/**
 * Draws an eye in the colour and size of the text around it, hidden from screen readers, so its
 * meaning needs words elsewhere.
 */
export function EyeIcon({ testid }: { testid?: string }) {
  return (
    <svg
      viewBox="0 0 24 24"
      style={{ flex: 'none', width: '1.375em', height: '1.375em' }}
      aria-hidden="true"
      data-testid={testid}
    >
      <path
        d="M2 12Q12 0 22 12 12 24 2 12Z"
        fill="none"
        stroke="currentColor"
        stroke-width="1.8"
        stroke-linejoin="round"
      />
      <circle cx="12" cy="12" r="3.4" fill="currentColor" />
    </svg>
  );
}

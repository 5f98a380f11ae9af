/** Tells a child who can't read the tag yet that the word is made up. */
export function Alien() {
  return (
    <svg
      viewBox="0 0 48 48"
      width="48"
      height="48"
      aria-hidden="true"
      stroke="var(--ink)"
      stroke-width="2"
      stroke-linecap="round"
    >
      <path d="M17 16 12 7M31 16l5-9" />
      <circle cx="11" cy="6" r="3.5" fill="var(--sun)" />
      <circle cx="37" cy="6" r="3.5" fill="var(--sun)" />
      <ellipse cx="24" cy="29" rx="19" ry="16" fill="#86e08f" />
      <circle cx="24" cy="25" r="7" fill="var(--card)" />
      <circle cx="25" cy="26" r="2.2" fill="var(--ink)" />
      <path d="M16 36q8 6 16 0" fill="none" />
    </svg>
  );
}

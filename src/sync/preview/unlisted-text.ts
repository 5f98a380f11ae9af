/** How many children have results that came without the children themselves. */
export function unlistedText(count: number): string {
  const have = count === 1 ? 'child has results but is' : 'children have results but are';
  return `${count} ${have} not on this device's list yet.`;
}

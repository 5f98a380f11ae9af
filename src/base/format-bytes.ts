/** A number of bytes for people, in decimal units: "999 B", "1.0 KB", "1.5 MB". */
export function formatBytes(n: number): string {
  if (n < 1000) return `${n} B`;
  const [unit, name] = n < 1_000_000 ? [1000, 'KB'] : [1_000_000, 'MB'];
  return `${(Math.round((n / unit) * 10) / 10).toFixed(1)} ${name}`;
}

/** Files take more room in a database than on a disk. */
const ROOM_PER_BYTE = 1.5;

/** What is needed and what is free when files of this size would not fit; null when they would. */
export function storageShortfall(
  usage: number,
  quota: number,
  bytes: number,
): { need: number; free: number } | null {
  // A browser that names no quota is no reason to refuse.
  if (quota <= 0) return null;
  const need = Math.ceil(bytes * ROOM_PER_BYTE);
  const free = Math.max(0, quota - usage);
  return free >= need ? null : { need, free };
}

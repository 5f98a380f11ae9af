import { loadSeason } from '../../content/seasons/load-season.ts';
import { decodeClassLink } from '../../rules/home/codes/class-link.ts';

/**
 * Asks at once for what a link's first sound will need. Left to the pages, each piece would be asked
 * for only when the one before it has come.
 */
export async function fetchAhead(address: string): Promise<void> {
  const link = decodeClassLink(address);
  if (!link.ok) return;
  // Every clip is first looked for among this device's own recordings.
  await Promise.all([loadSeason(link.theme_pack), import('../../data/media/voice-store.ts')]);
}

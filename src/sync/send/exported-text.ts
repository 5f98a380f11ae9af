import { countText } from '../../base/figure-text.ts';
import type { Unsent } from '../../data/sync/phones/unsent-results.ts';

const ALL = 'Everything on this device has been exported.';

/** For a device none of whose finished records is only there. `all` is said where nothing at all is missing elsewhere. */
export function exportedText(unsent: Unsent, all = ALL): string {
  const text = whatIsExported(unsent) ?? all;
  return unsent.inUncopiedFile > 0 ? `${text} The file may still be only on this device.` : text;
}

function whatIsExported({ open, unexported, hasSentScores }: Unsent): string | null {
  // What a child missed is worth a copy, but nobody has to send the results again for it.
  if (hasSentScores) {
    return 'The results are exported, but not which letters and words a child missed.';
  }
  if (unexported > 0) return 'The results are exported.';
  return open > 0
    ? `Everything has been exported but ${countText(open, 'unfinished assessment')}.`
    : null;
}

import { isTouchDevice } from '../../shell/device.ts';
import { canShareFile, openShareSheet, type ShareOutcome } from '../../ui/share-file.ts';

/** Whether this is a phone whose share sheet takes a bundle file under one of its two names. */
export function canShareBundles(): boolean {
  const sample = new File(['{}'], 'bundle.qvb', { type: 'application/octet-stream' });
  return isTouchDevice() && (canShareFile(sample) || canShareFile(asText(sample)));
}

/**
 * The first try. A share sheet opens only within seconds of a tap, and sealing can take longer: with
 * `needs-tap` the file has to wait for `shareBundleFileNow`.
 */
export async function shareBundleFile(file: File): Promise<ShareOutcome | 'needs-tap'> {
  if (navigator.userActivation?.isActive === false) return 'needs-tap';
  return share(canShareFile(file) ? file : asText(file)).catch(error => {
    if (error instanceof DOMException && error.name === 'NotAllowedError') return 'needs-tap';
    throw error;
  });
}

/**
 * Right after a tap. A browser may pass `.qvb` in its test and still refuse to send it, with the same
 * error as for an old tap; so this try takes the name that all of them send.
 */
export function shareBundleFileNow(file: File): Promise<ShareOutcome> {
  const text = asText(file);
  return share(canShareFile(text) ? text : file);
}

function share(file: File): Promise<ShareOutcome> {
  return openShareSheet([file], file.name);
}

function asText(file: File): File {
  return new File([file], `${file.name}.txt`, { type: 'text/plain' });
}

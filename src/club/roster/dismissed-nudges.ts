import { preference } from '../../shell/preference.ts';

const KEPT = 500;

const dismissed = preference<ReadonlySet<string>>('qv-nudges-dismissed', text => {
  const stored: unknown = JSON.parse(text ?? '[]');
  return new Set(Array.isArray(stored) ? stored.filter(key => typeof key === 'string') : []);
});

/** The suggestions that adults have closed on this device, by `nudgeKey`, the latest last. */
export function readDismissedNudges(): ReadonlySet<string> {
  return dismissed.read();
}

export function storeDismissedNudges(keys: ReadonlySet<string>): void {
  dismissed.write(JSON.stringify([...keys].slice(-KEPT)));
}

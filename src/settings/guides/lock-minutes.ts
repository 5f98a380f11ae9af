import { CONFIG_DEFAULTS } from '../../rules/model/club-constants.ts';
import { session } from '../../shell/session/session.ts';

/** A locked device can't read its club's setting, and names the usual one. */
export function lockMinutes(): number {
  return session.cohort?.config.auto_lock_min ?? CONFIG_DEFAULTS.auto_lock_min;
}

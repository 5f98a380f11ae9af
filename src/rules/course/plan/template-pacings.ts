import type { Pacing } from '../run/pacing.ts';
import { clubPacings } from './club-pacings.ts';
import { fixedPacings } from './fixed-pacings.ts';

/** The pacing of every template that a stored run may name. */
export function sessionTemplates(): Map<string, Pacing> {
  return new Map([...fixedPacings(), ...clubPacings()]);
}

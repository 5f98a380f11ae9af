/*
 * Sets up the shared save queue for skill checks: each is known by its id and goes to the
 * diagnostics table.
 */
import type { SkillCheck } from '../../rules/assessment/skill/skill-check.ts';
import type { Store } from '../../store/store.ts';
import { SaveQueue } from './save-queue.ts';

export class SkillCheckSaveQueue extends SaveQueue<SkillCheck> {
  constructor(pause: () => Promise<void>, store?: () => Store) {
    const idOf = (check: SkillCheck) => check.id;
    super({ name: 'skill check', idOf, of: ({ diagnostics }) => diagnostics }, pause, store);
  }
}

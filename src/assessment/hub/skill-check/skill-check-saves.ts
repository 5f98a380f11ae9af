import type { SkillCheck } from '../../../rules/assessment/skill/skill-check.ts';
import type { Store } from '../../../store/store.ts';
import { SaveQueue } from '../../runs/save-queue.ts';

export class SkillCheckSaveQueue extends SaveQueue<SkillCheck> {
  constructor(store?: () => Store, pause?: () => Promise<void>) {
    const idOf = (check: SkillCheck) => check.id;
    super({ name: 'skill check', idOf, of: ({ diagnostics }) => diagnostics }, store, pause);
  }
}

/** Outlives the page: what it handed in is still written when another one is shown. */
export const skillCheckSaves = new SkillCheckSaveQueue();

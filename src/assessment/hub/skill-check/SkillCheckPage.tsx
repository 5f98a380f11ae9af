import { OpenedRunPage } from '../../runs/OpenedRunPage.tsx';
import { loadSkillCheckPage } from './load-skill-check.ts';
import { SkillCheckScreen } from './SkillCheckScreen.tsx';
import { SkillCheckVisit } from './skill-check-visit.ts';

/** One adult, one child, one skill: a short check between the placements. */
export function SkillCheckPage() {
  return <OpenedRunPage title="Skill check" open={open} Screen={SkillCheckScreen} />;
}

async function open(params: URLSearchParams) {
  const loaded = await loadSkillCheckPage(params);
  return loaded.ok ? { ok: true as const, run: new SkillCheckVisit(loaded.start, params) } : loaded;
}

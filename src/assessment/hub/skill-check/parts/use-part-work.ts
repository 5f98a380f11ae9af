import { type ReadonlySignal, useSignal } from '@preact/signals';
import { useLayoutEffect } from 'preact/hooks';
import type { PartWork } from '../../../../rules/assessment/skill/part-work.ts';
import type { SkillCheckPart } from '../../../../rules/assessment/skill/skill-enums.ts';
import type { SkillCheckVisit } from '../skill-check-visit.ts';

/** What is marked in an open part. It keeps its last state for the moment in which the part closes. */
export function usePartWork(run: SkillCheckVisit, part: SkillCheckPart): ReadonlySignal<PartWork> {
  const work = useSignal(run.record.peek().run!.works[part]!);
  useLayoutEffect(
    () =>
      run.record.subscribe(record => {
        const next = record.run?.works[part];
        if (next) work.value = next;
      }),
    [run, part, work],
  );
  return work;
}

import { phaseKind } from '../../rules/course/plan/block-types/block-names.ts';
import { PHASE_INFO, type Phase } from '../../rules/model/club-constants.ts';

/** Attributes that give an element the colour of a phase as `--phase`; grey without one. */
export function phaseLook(phase: Phase | null) {
  return {
    'data-phase': phaseKind(phase),
    style: { '--phase': phase ? PHASE_INFO[phase].colour : 'var(--line-strong)' },
  };
}

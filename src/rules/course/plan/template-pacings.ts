import { type Pacing, presetPacing } from '../run/pacing.ts';
import { fixedPacings } from './fixed-pacings.ts';
import { CLUB_TEMPLATE_PRESETS, CLUB_TEMPLATES } from './session-templates.ts';

/** The pacing of every template that a stored run may name. */
export function sessionTemplates(): Map<string, Pacing> {
  return new Map([
    ...fixedPacings(),
    ...CLUB_TEMPLATES.map(
      template => [template, presetPacing(CLUB_TEMPLATE_PRESETS[template])] as const,
    ),
  ]);
}

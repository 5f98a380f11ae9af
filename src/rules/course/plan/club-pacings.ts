import { type Pacing, presetPacing } from '../run/pacing.ts';
import { CLUB_TEMPLATE_PRESETS, CLUB_TEMPLATES } from './session-templates.ts';

/** The pacing of every template that a club session runs by. */
export function clubPacings(): Map<string, Pacing> {
  return new Map(
    CLUB_TEMPLATES.map(template => [template, presetPacing(CLUB_TEMPLATE_PRESETS[template])]),
  );
}

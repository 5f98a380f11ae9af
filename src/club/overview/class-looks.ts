import { PLAN_STATUS_LABELS } from '../../rules/assessment/big/assessment-windows.ts';
import { type GridColumn, NOT_CREATED_TEXT } from '../../rules/club/overview/session-split.ts';
import type { Team } from '../../rules/model/team.ts';
import { LOGO_COLOR_EDGES, LOGO_COLOR_TINTS } from '../../ui/teams/logo-colors.ts';

/** The style of whatever is drawn in the colour of a class's logo. */
export function classColors({ logo }: Team) {
  return { '--edge': LOGO_COLOR_EDGES[logo.color], '--tint': LOGO_COLOR_TINTS[logo.color] };
}

export function statusText({ status }: Pick<GridColumn, 'status'>): string {
  return status === 'NOT_CREATED' ? NOT_CREATED_TEXT : PLAN_STATUS_LABELS[status];
}

/** The facts that there are, on one line. */
export function factsLine(...facts: (string | false | null | undefined)[]): string {
  return facts.filter(Boolean).join(' · ');
}

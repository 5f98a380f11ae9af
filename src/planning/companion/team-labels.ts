/*
 * Labels for the phonics teams and 'ALL', whose key order the level chips follow.
 */
import type { PhonicsTeam } from '../../rules/model/club-constants.ts';

export type TeamChoice = PhonicsTeam | 'ALL';

export const TEAM_LABELS: Readonly<Record<TeamChoice, string>> = {
  UGO: 'Fundamental',
  ODUM: 'Intermediate',
  ENYI: 'Advanced',
  ALL: 'All',
};

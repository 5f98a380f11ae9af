import { sortLiveTeams, type Team } from '../../model/team.ts';
import {
  comingColumn,
  doneColumn,
  type GridColumn,
  NOT_CREATED_KEY,
  type SessionSplit,
} from './session-split.ts';

export const ALL_TAB = 'ALL';
export const OVERVIEW_KEY = 'overview';

/** The class in the address, else the one looked at last; a deleted class is passed over. */
export function pickClassTab(
  asked: string | null,
  stored: string | null,
  teams: readonly Team[],
): string {
  const tabs = [ALL_TAB, ...sortLiveTeams(teams).map(team => team.team_id)];
  return [asked, stored].find(tab => tab !== null && tabs.includes(tab)) ?? ALL_TAB;
}

export type SessionPick =
  { kind: 'OVERVIEW' } | { kind: 'NOT_CREATED' } | { kind: 'SESSION'; id: string };

export function parseSessionPick(value: string | null): SessionPick {
  if (!value || value === OVERVIEW_KEY) return { kind: 'OVERVIEW' };
  return value === NOT_CREATED_KEY ? { kind: 'NOT_CREATED' } : { kind: 'SESSION', id: value };
}

/** Null for the overview, which also stands in for a session that the club doesn't have. */
export function pickedColumn(pick: SessionPick, split: SessionSplit): GridColumn | null {
  if (pick.kind === 'OVERVIEW') return null;
  const key = pick.kind === 'SESSION' ? pick.id : NOT_CREATED_KEY;
  const done = split.done.find(session => session.class_session_id === key);
  if (done) return doneColumn(done);
  return split.coming.map(comingColumn).find(column => column.key === key) ?? null;
}

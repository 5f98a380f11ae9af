/*
 * Gives each logo colour its label, edge and tint. Five of them borrow the colours of a track, so
 * changing a track's colours changes those logos too; red takes the alert colours instead.
 */
import type { TeamLogoColor } from '../../rules/model/team.ts';
import { TRACK_EDGES, TRACK_TINTS } from './track-colors.ts';

export const LOGO_COLOR_LABELS: Readonly<Record<TeamLogoColor, string>> = {
  GREEN: 'Green',
  BLUE: 'Blue',
  AMBER: 'Yellow',
  PURPLE: 'Purple',
  TEAL: 'Teal',
  RED: 'Red',
};

export const LOGO_COLOR_EDGES: Readonly<Record<TeamLogoColor, string>> = {
  GREEN: TRACK_EDGES.B1,
  BLUE: TRACK_EDGES.B2,
  AMBER: TRACK_EDGES.INT,
  PURPLE: TRACK_EDGES.ADV,
  TEAL: TRACK_EDGES.MENTOR,
  RED: 'var(--alert)',
};

export const LOGO_COLOR_TINTS: Readonly<Record<TeamLogoColor, string>> = {
  GREEN: TRACK_TINTS.B1,
  BLUE: TRACK_TINTS.B2,
  AMBER: TRACK_TINTS.INT,
  PURPLE: TRACK_TINTS.ADV,
  TEAL: TRACK_TINTS.MENTOR,
  RED: 'var(--alert-soft)',
};

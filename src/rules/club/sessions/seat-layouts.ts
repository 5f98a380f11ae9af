import type { ClassSession } from '../../model/class-session.ts';
import type { Seat } from '../../model/club-constants.ts';
import type { GroupCode } from '../../model/levels.ts';

type SeatGroups = Readonly<Record<Seat, GroupCode>>;

const STANDARD: SeatGroups = { T1: 'UGO_A', T2: 'ODUM_B', T3: 'ENYI_C' };

const SEAT_GROUPS: ReadonlyMap<string, SeatGroups> = new Map([
  ['SPLIT_BASE_4_TRACKS', { T1: 'UGO_A1', T2: 'UGO_A2', T3: 'ODUM_B' }],
  ['SPLIT_BASE_HETERO_BC', { T1: 'UGO_A1', T2: 'UGO_A2', T3: 'MIXED_BC' }],
]);

/** The layout of every new session. */
export const SPLIT_BASE_4_TRACKS = 'SPLIT_BASE_4_TRACKS';

/** The group that a seat leads; an unknown layout is read as the standard one. */
export function coreGroupOf(layout: string, seat: Seat): GroupCode {
  return (SEAT_GROUPS.get(layout) ?? STANDARD)[seat];
}

/** The same session when it has the layout already. */
export function applyGroupingLayout(session: ClassSession, layout: string): ClassSession {
  if (session.grouping_layout === layout) return session;
  const { T1, T2, T3 } = session.teacher_roles;
  return {
    ...session,
    grouping_layout: layout,
    teacher_roles: {
      T1: { ...T1, core_group: coreGroupOf(layout, 'T1') },
      T2: { ...T2, core_group: coreGroupOf(layout, 'T2') },
      T3: { ...T3, core_group: coreGroupOf(layout, 'T3') },
    },
  };
}

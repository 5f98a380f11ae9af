import { useRef } from 'preact/hooks';
import {
  type DezPose,
  type MascotId,
  type MascotState,
  mascotPicture,
} from '../../rules/media/mascots/mascot-def.ts';
import { MASCOT_DEFS } from '../../rules/media/mascots/mascot-table.ts';
import { OUTLINE } from '../../rules/media/mascots/parts.ts';
import { classNames } from '../../ui/class-names.ts';
import styles from './Mascot.module.css';

export interface MascotProps {
  id: MascotId;
  state?: MascotState;
  /** Only the tortoise has poses. */
  pose?: DezPose;
  /** Pixels, or any CSS length. */
  size?: number | string;
}

/** Moves once whenever its state or pose changes, and is still otherwise. */
export function Mascot({ id, state = 'IDLE', pose: wanted, size = 160 }: MascotProps) {
  const mascot = MASCOT_DEFS[id];
  const pose = wanted && mascot.poses?.[wanted] ? wanted : undefined;
  const { cue, changes } = useLastChange(state, pose);
  const side = typeof size === 'number' ? `${size}px` : size;
  return (
    <span
      class={classNames(styles.mascot, changes > 0 && 'armed')}
      style={{ width: side, height: side }}
      aria-hidden="true"
      data-mascot={id}
      data-state={state}
      data-pose={pose}
      data-cue={cue}
    >
      <svg viewBox="0 0 200 200" focusable="false" stroke={OUTLINE}>
        {/* A new group for every change, so that the same motion can play twice running. */}
        <g key={changes} dangerouslySetInnerHTML={{ __html: mascotPicture(mascot, state, pose) }} />
      </svg>
    </span>
  );
}

function useLastChange(state: MascotState, pose: DezPose | undefined) {
  const last = useRef({ state, pose, cue: 'state', changes: 0 });
  const before = last.current;
  if (state !== before.state || pose !== before.pose) {
    const cue = state === before.state ? 'pose' : 'state';
    last.current = { state, pose, cue, changes: before.changes + 1 };
  }
  return last.current;
}

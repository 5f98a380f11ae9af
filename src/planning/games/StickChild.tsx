/**
 * Draws one stick figure in a chosen pose out of shared SVG path pieces. The origin is the point
 * between the feet, so upward is negative.
 */
const BODY = 'M0-52v28';
const LEGS = 'M-9 0 0-24 9 0';
const ARMS_DOWN = 'M-13-28 0-46l13 18';
const ARMS_UP = 'M-22-66-14-50 0-45l14-5 8-16';
/**
 * Shared by the three jumps, which differ only in `move`.
 */
const JUMP = `${BODY}${ARMS_UP}M-8-4l-5-11 13-9 13 9-5 11`;

/** Drawn from between the feet; `move` lifts and tilts the whole child. */
const POSES = {
  stand: { lines: BODY + LEGS + ARMS_DOWN },
  armsUp: { lines: BODY + LEGS + ARMS_UP },
  squat: { lines: 'M0-34v22M-10 0l-7-16 17 4 17-4-7 16M-18-25 0-29l18 4', headY: -43 },
  point: { lines: `${BODY}${LEGS}M-13-28 0-46l25-14` },
  run: { lines: `${BODY}M-22-12l13 1 9-13 14 8-3 16M-16-32l4-10 12-4 9 9 11-7`, move: 'rotate(8)' },
  speak: { lines: `${BODY}${LEGS}${ARMS_DOWN}M16-66q4 5 0 10M23-71q8 10 0 20` },
  jump: { lines: JUMP, move: 'translate(0 -14)' },
  jumpLeft: { lines: JUMP, move: 'translate(-4 -14) rotate(-16)' },
  jumpRight: { lines: JUMP, move: 'translate(4 -14) rotate(16)' },
} as const;
export type Pose = keyof typeof POSES;

export function StickChild({ pose, x, y }: { pose: Pose; x: number; y: number }) {
  // The wider type lets `headY` and `move` be read from poses that lack them.
  const look: { lines: string; headY?: number; move?: string } = POSES[pose];
  // The usual head reaches from -71 to -51 and so meets the body at -52; squatting lowers both.
  const { lines, headY = -61, move = '' } = look;
  return (
    <g transform={`translate(${x} ${y}) ${move}`} data-pose={pose}>
      <circle cy={headY} r="10" fill="currentColor" />
      <path d={lines} fill="none" stroke="currentColor" stroke-width="3.5" />
    </g>
  );
}

export type MascotId = 'MASCOT_UGO' | 'MASCOT_ODUM' | 'MASCOT_ENYI' | 'MASCOT_DEZ';

export const MASCOT_STATES = [
  'IDLE',
  'SPEAK',
  'ACTION_CUE',
  'CELEBRATE',
  'ENCOURAGE_RETRY',
] as const;

export type MascotState = (typeof MASCOT_STATES)[number];

export const DEZ_POSES = [
  'idle_smile',
  'tongue_th',
  'listen_ear',
  'think_chin',
  'celebrate_drum',
] as const;

export type DezPose = (typeof DEZ_POSES)[number];

/** Pieces of SVG, back to front. */
type Layer = readonly string[];

export interface MascotDef {
  readonly id: MascotId;
  readonly name: string;
  readonly animal: string;
  /** Of its fur, skin or feathers. */
  readonly colour: string;
  readonly back: Layer;
  readonly body: Layer;
  readonly states: Readonly<Record<MascotState, Layer>>;
  /** A pose takes the place of the state's layer, */
  readonly poses?: Readonly<Record<DezPose, Layer>>;
  /** and of the state only this goes on top. */
  readonly accents?: Readonly<Partial<Record<MascotState, Layer>>>;
}

export function mascotPicture(mascot: MascotDef, state: MascotState, pose?: DezPose): string {
  const posed = pose && mascot.poses?.[pose];
  const expression = posed ? [...posed, ...(mascot.accents?.[state] ?? [])] : mascot.states[state];
  return [...mascot.back, ...mascot.body, ...(expression ?? [])].join('');
}

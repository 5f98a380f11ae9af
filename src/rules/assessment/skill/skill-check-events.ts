import type { ItemMarkEvent } from './last-item-events.ts';
import type { MisreadItem, TypedMisread } from './misreads.ts';
import type { SkillCheckPart, Subtest } from './skill-enums.ts';

/** What an adult does in a skill check; `at` is the moment of it. */
export type SkillCheckEvent =
  | { type: 'ADD_MISREAD'; misread: TypedMisread }
  | ({ type: 'REMOVE_MISREAD' } & MisreadItem)
  | { type: 'SET_FORM'; form_id: string }
  | { type: 'SET_PLANNED'; subtests: readonly Subtest[] }
  | { type: 'OPEN'; part: SkillCheckPart }
  | OpenPartEvent;

/** What happens to the open part. */
export type OpenPartEvent =
  PartWorkEvent | { type: 'EARLY_STOP'; at: string } | { type: 'FINISH_PART'; at: string };

export type PartWorkEvent =
  | { type: 'START' | 'PAUSE' | 'RESUME' | 'TIME_UP' | 'STOP'; at: string }
  | { type: 'RESTART' }
  | ItemMarkEvent
  | { type: 'SET_SELF_CORRECTIONS'; count: number }
  | { type: 'SET_IGBO_BRIDGE'; used: boolean };

/*
 * Names the steps of the setup and gives each its number and heading, along with the props by
 * which a step moves on.
 */
import type { ComponentChildren } from 'preact';

export type Step =
  'device' | 'teacher' | 'pin' | 'saving' | 'storage' | 'club' | 'new-club' | 'ready';

/**
 * Must match the highest number below. Eight steps share four numbers: 'teacher', 'pin' and
 * 'saving' all count as 2.
 */
export const STEP_COUNT = 4;

export const STEPS: Record<Step, { number: number; heading: string }> = {
  device: { number: 1, heading: 'Name this device' },
  teacher: { number: 2, heading: 'Your teacher profile' },
  pin: { number: 2, heading: 'Choose your PIN' },
  saving: { number: 2, heading: 'Setting up encryption…' },
  storage: { number: 3, heading: 'Keep data on this device' },
  club: { number: 4, heading: "Children's list" },
  'new-club': { number: 4, heading: 'New club' },
  ready: { number: 4, heading: 'New club' },
};

export interface StepProps {
  /** The line that says why the step cannot go on yet. */
  problem: ComponentChildren;
  onStep: (next: Step, problem?: string) => void;
}

import { computed, signal } from '@preact/signals';
import {
  type MotionPlan,
  type MotionSettings,
  motionPlan,
  parseMotionSettings,
} from '../rules/media/motion-plan.ts';
import { deviceSettings } from './device-settings.ts';

const stored = deviceSettings('qv-motion', parseMotionSettings);
const lessMotion = globalThis.matchMedia?.('(prefers-reduced-motion: reduce)');

const settings = signal(stored.read());
const reduced = signal(lessMotion?.matches ?? false);
const plan = computed(() => motionPlan(settings.value, reduced.value));

stored.onSavedElsewhere(next => {
  settings.value = next;
});
lessMotion?.addEventListener('change', ({ matches }) => {
  reduced.value = matches;
});

/** Always current; a component that reads a field is drawn again when it changes. */
export const motionSettings = {
  get settings(): MotionSettings {
    return settings.value;
  },
  /** The system asks for less motion. */
  get reduced(): boolean {
    return reduced.value;
  },
  get plan(): MotionPlan {
    return plan.value;
  },
};

/** When `saved` is false the change holds in this window only. */
export function saveMotionSettings(change: Partial<MotionSettings>) {
  const result = stored.save(change);
  settings.value = result.settings;
  return result;
}

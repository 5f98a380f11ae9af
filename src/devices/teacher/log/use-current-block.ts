import { useSignal } from '@preact/signals';
import { useEffect, useMemo } from 'preact/hooks';
import { nowIso } from '../../../base/dates.ts';
import { findBlock } from '../../../rules/assessment/notes/session-blocks.ts';
import { classPlace } from '../../../rules/devices/teacher/class-place.ts';
import type { ClassSession } from '../../../rules/model/class-session.ts';
import type { ClubConfig } from '../../../rules/model/club-config.ts';
import { preference } from '../../../shell/preference.ts';

const CLOCK_MS = 30_000;

export type CurrentBlock = ReturnType<typeof useCurrentBlock>;

/**
 * The part of the session that notes are stamped with: the adult's choice, else the clock's. Where
 * another device moves the class on, nothing here tells which part it has come to.
 */
export function useCurrentBlock(
  classSession: ClassSession,
  config: ClubConfig,
  isLedElsewhere: boolean,
) {
  const key = `qv-teacher-block:${classSession.class_session_id}`;
  const stored = preference(key, text => text);
  const chosenKey = useSignal(useMemo(stored.read, []));
  const tick = useSignal(0);
  const place = useMemo(() => {
    const found = classPlace(classSession, config, nowIso());
    return isLedElsewhere ? { ...found, clockBlock: null, isRunning: false } : found;
  }, [classSession, config, isLedElsewhere, tick.value]);

  useEffect(() => {
    if (!place.isRunning) return;
    const timer = setTimeout(() => {
      tick.value += 1;
    }, CLOCK_MS);
    return () => clearTimeout(timer);
  }, [place]);

  return {
    ...place,
    block: findBlock(place.blocks, place.clockBlock, chosenKey.value),
    isChosen: chosenKey.value !== null,
    /** Null follows the clock. */
    choose(key: string | null): void {
      chosenKey.value = key;
      stored.write(key);
    },
  };
}

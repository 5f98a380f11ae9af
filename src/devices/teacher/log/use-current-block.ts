import { useSignal } from '@preact/signals';
import { useEffect, useMemo } from 'preact/hooks';
import { nowIso } from '../../../base/dates.ts';
import { findBlock } from '../../../rules/assessment/notes/session-blocks.ts';
import { classPlace } from '../../../rules/devices/teacher/class-place.ts';
import type { ClassSession } from '../../../rules/model/class-session.ts';
import type { ClubConfig } from '../../../rules/model/club-config.ts';
import { chosenPart } from '../../../shell/phones/looks-ahead.ts';

const CLOCK_MS = 30_000;

export type CurrentBlock = ReturnType<typeof useCurrentBlock>;

/**
 * The part of the session that notes are stamped with: the adult's choice, else the clock's. A phone that
 * `isAhead` knows the parts, but not which one is on.
 */
export function useCurrentBlock(classSession: ClassSession, config: ClubConfig, isAhead: boolean) {
  const stored = chosenPart(classSession.class_session_id);
  const chosenKey = useSignal(useMemo(stored.read, []));
  const tick = useSignal(0);
  const place = useMemo(() => {
    const found = classPlace(classSession, config, nowIso());
    return isAhead ? { ...found, clockBlock: null, isRunning: false } : found;
  }, [classSession, config, isAhead, tick.value]);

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

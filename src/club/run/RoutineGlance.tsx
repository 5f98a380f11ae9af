/*
 * Draws a preset session as an ordered list, with one item for each part that presetGlance returns
 * and a last item for the minutes that belong to none of them. Both kinds of item go through Part.
 * The wording of the blocks comes from entryName, either joined into one line or as a list with
 * minutes.
 */
import type { ComponentChildren } from 'preact';
import { type GlanceEntry, presetGlance } from '../../rules/club/run/preset-glance.ts';
import { BLOCK_TYPE_NAMES, phaseKind } from '../../rules/course/plan/block-types/block-names.ts';
import type { PresetId } from '../../rules/course/plan/session-presets.ts';
import { PHASE_INFO, type Phase } from '../../rules/model/club-constants.ts';
import phases from './phases.module.css';
import styles from './RoutineGlance.module.css';

export interface RoutineGlanceProps {
  preset?: PresetId;
  /** A line for each kind of block, with its minutes. */
  detail?: boolean;
}

/** A ready-made session as the club's three parts, for the guides. */
export function RoutineGlance({ preset = 'club_standard_120', detail }: RoutineGlanceProps) {
  // `other` holds the minutes outside the parts; at 0 the extra item is left out.
  const { parts, other } = presetGlance(preset);
  return (
    <ol class={styles.glance} data-testid="routine-glance" data-preset={preset}>
      {parts.map(({ phase, minutes, entries }) => (
        <Part key={phase} phase={phase} minutes={minutes}>
          {detail ? (
            <ul class={styles.entries}>
              {entries.map((entry, index) => (
                <li key={index}>
                  {entryName(entry)} · {entry.minutes} min
                </li>
              ))}
            </ul>
          ) : (
            <span>{entries.map(entryName).join(' + ')}</span>
          )}
        </Part>
      ))}
      {other > 0 && (
        <Part phase={null} minutes={other}>
          <span>Not part of the three parts</span>
        </Part>
      )}
    </ol>
  );
}

/**
 * A null phase marks the leftover time: PHASE_INFO has nothing to look up for it, so the item is
 * headed “Break” and gets a test id of its own.
 */
function Part(props: { phase: Phase | null; minutes: number; children: ComponentChildren }) {
  const { phase, minutes, children } = props;
  return (
    <li
      class={`${phases.phase} ${styles.part}`}
      data-testid={phase ? 'routine-part' : 'routine-other'}
      data-phase={phaseKind(phase)}
    >
      <span class={styles.minutes} data-testid="routine-min">
        {minutes}m
      </span>
      <b>{phase ? PHASE_INFO[phase].name : 'Break'}</b>
      {children}
    </li>
  );
}

/**
 * A count of 1 goes unsaid, while a count of 3 adds “× 3” after the name.
 */
function entryName({ type, count }: GlanceEntry): string {
  return count > 1 ? `${BLOCK_TYPE_NAMES[type]} × ${count}` : BLOCK_TYPE_NAMES[type];
}

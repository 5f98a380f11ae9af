/*
 * Puts the growth chart and the move-up card of one child side by side in code, but feeds them at
 * different times. The chart is built from the source alone and can show at once. The card also
 * needs the child's sounds, which useChildSounds loads afterwards, and is told whether that load
 * has ended or failed.
 */
import { useSignal } from '@preact/signals';
import { useEffect, useMemo } from 'preact/hooks';
import { messageOf } from '../../../base/message-of.ts';
import { loadChildSounds } from '../../../data/records/child-sounds.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import { buildGrowthChart } from '../../../rules/records/growth/growth-chart.ts';
import type { ChildSound, GrowthSource } from '../../../rules/records/growth/growth-source.ts';
import { buildMoveUpGates } from '../../../rules/records/growth/move-up-gates.ts';
import { buildPractiseNext } from '../../../rules/records/growth/practise-next.ts';
import { GrowthChart } from './GrowthChart.tsx';
import styles from './GrowthPanel.module.css';
import { MoveUpCard } from './MoveUpCard.tsx';

export interface GrowthPanelProps {
  source: GrowthSource;
  club: Cohort | null;
  childName: string;
}

/** How a child has grown, and what comes next. */
export function GrowthPanel({ source, club, childName }: GrowthPanelProps) {
  const childId = source.student.student_id;
  const { sounds, failure, hasEnded } = useChildSounds(club, source);
  const chart = useMemo(() => buildGrowthChart(source), [source]);
  // sounds is null until a load succeeds, so the gates and the practice list are first built
  // without them and again when they come.
  const withSounds = { ...source, sounds };
  return (
    <div class={`no-print ${styles.panel}`} data-testid="record-growth">
      <GrowthChart chart={chart} childId={childId} childName={childName} />
      <MoveUpCard
        gates={buildMoveUpGates(withSounds)}
        practise={buildPractiseNext(withSounds)}
        childId={childId}
        hasSoundLoadEnded={hasEnded}
        soundFailure={failure}
      />
    </div>
  );
}

/**
 * The outcome of a load with the child it belongs to, so that it can be told apart from another
 * child's.
 */
interface SoundLoad {
  childId: string;
  sounds: ChildSound[] | null;
  failure: string | null;
}

/** While the same child's sounds are read again, those from before stay in sight. */
function useChildSounds(club: Cohort | null, source: GrowthSource) {
  const childId = source.student.student_id;
  const loaded = useSignal<SoundLoad | null>(null);
  useEffect(() => {
    if (!club) return;
    let isNewest = true;
    // Both handlers sit in one then, so a failed load also becomes an outcome and the next step
    // runs either way. A failure replaces earlier sounds with null.
    void loadChildSounds(club, source)
      .then(
        sounds => ({ sounds, failure: null }),
        (error: unknown) => ({ sounds: null, failure: messageOf(error) }),
      )
      .then(outcome => {
        if (isNewest) loaded.value = { childId, ...outcome };
      });
    // Runs before the next load starts and on unmount, so a slow older answer cannot overwrite a
    // newer one.
    return () => {
      isNewest = false;
    };
  }, [club, source]);
  // A result counts only while there is a club and the id still matches; otherwise the child is
  // treated as not loaded. Without a club nothing is read, so hasEnded is true from the start.
  const own = club && loaded.value?.childId === childId ? loaded.value : null;
  return {
    sounds: own?.sounds ?? null,
    failure: own?.failure ?? null,
    hasEnded: !club || own !== null,
  };
}

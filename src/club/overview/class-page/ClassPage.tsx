/*
 * Lays out one class as a session chooser beside a detail area. A given column shows its
 * SessionCard; null shows the class overview, with TeachAgain above it when there is sound data.
 * The page does not store the choice: a pick goes up through onPick, and the caller answers with a
 * new column.
 */
import type { ClassesContext, ClassModel } from '../../../rules/club/overview/class-model.ts';
import { OVERVIEW_KEY } from '../../../rules/club/overview/class-picks.ts';
import type { ClassSoundMatrix } from '../../../rules/club/overview/class-sounds.ts';
import type { GridColumn } from '../../../rules/club/overview/session-split.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import { isWideWindow } from '../../../shell/frame/wide-window.ts';
import { classColors } from '../class-looks.ts';
import { TeachAgain } from '../sounds/TeachAgain.tsx';
import { ClassOverviewCard } from './ClassOverviewCard.tsx';
import styles from './ClassPage.module.css';
import { ClassSessionList, ClassSessionSelect } from './ClassSessionList.tsx';
import { SessionCard } from './SessionCard.tsx';

interface ClassPageProps {
  club: Cohort;
  context: ClassesContext;
  model: ClassModel;
  /** The club day that is looked at; null for the overview. */
  column: GridColumn | null;
  /**
   * Null leaves out TeachAgain and nothing else; while a column is picked it is not used.
   */
  sounds: ClassSoundMatrix | null;
  onPick: (key: string) => void;
  onCreated: (sessionId: string) => void;
}

/** One class: its sessions beside its overview or one of those sessions. */
export function ClassPage(props: ClassPageProps) {
  const { club, context, model, column, sounds, onPick, onCreated } = props;
  // Both choosers take the same props, so the rest of the page does not depend on the width.
  const SessionChoice = isWideWindow() ? ClassSessionList : ClassSessionSelect;
  // Also used as the key of SessionCard, so that moving to another session mounts a new card and
  // no local state of the former one carries over.
  const current = column?.key ?? OVERVIEW_KEY;
  return (
    <div class={styles.page} style={classColors(model.team)} data-testid="class-page">
      <SessionChoice context={context} model={model} current={current} onPick={onPick} />
      <div class={styles.detail}>
        {column ? (
          <SessionCard key={current} {...{ club, context, model, column, onCreated }} />
        ) : (
          <>
            {sounds && <TeachAgain model={model} known={sounds} />}
            <ClassOverviewCard context={context} model={model} onPick={onPick} />
          </>
        )}
      </div>
    </div>
  );
}

import { useComputed, useSignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { useLayoutEffect, useMemo, useRef } from 'preact/hooks';
import { useAwakeScreen } from '../../shell/use-awake-screen.ts';
import { focusIfLost } from '../../ui/focus-if-lost.ts';
import { Alert } from '../../ui/status/Alert.tsx';
import { AssessmentHeader } from './AssessmentHeader.tsx';
import styles from './AssessmentScreen.module.css';
import { assessmentSaves } from './assessment-saves.ts';
import type { OpenAssessment } from './open-assessment.ts';
import { BarAlert } from './parts/BarAlert.tsx';
import { type CardTimer, CardTimerPlace } from './parts/card-timer.ts';
import { PartBarNews } from './parts/PartBar.tsx';
import { PractisedItem } from './parts/practised-item.ts';
import { StudentMask, type StudentMaskProps } from './StudentMask.tsx';
import { useChildView } from './use-child-view.ts';

/** What the child reads from at the moment. */
export interface ChildCard extends Pick<StudentMaskProps, 'subtask' | 'lines'> {
  /** Names the printed card. */
  hint: string;
}

interface AssessmentScreenProps {
  run: OpenAssessment;
  /** Changes when the run moves on: all that the adult chose in the open part ends with it. */
  step: string;
  /** What is read and where the run stands. */
  place: ComponentChildren;
  card: ChildCard | undefined;
  children: ComponentChildren;
}

/** What all assessments have around the open part, and the child's view of it. */
export function AssessmentScreen(props: AssessmentScreenProps) {
  const { run, step, place, card, children } = props;
  useAwakeScreen(useComputed(() => run.record.value.status === 'IN_PROGRESS').value);
  const childView = useChildView(card !== undefined);
  const practised = useSignal<string | null>(null);
  const timer = useSignal<CardTimer | null>(null);
  const news = useMemo(() => <SaveProblem run={run} isInBar />, [run]);
  return (
    <>
      {card && childView.isShown && (
        <StudentMask
          subtask={card.subtask}
          lines={practised.value === null ? card.lines : [[practised.value]]}
          timer={timer}
          onExit={childView.close}
        />
      )}
      {/* Hidden, not taken away: the timer and the choices made go on. */}
      <div class={styles.run} hidden={childView.isShown}>
        <AssessmentHeader
          run={run}
          place={place}
          cardHint={card?.hint}
          onChildView={childView.open}
        />
        {!card && <SaveProblem run={run} />}
        <PartBarNews.Provider value={card && news}>
          <PractisedItem.Provider value={practised}>
            <CardTimerPlace.Provider value={timer}>
              <Panel key={step}>{children}</Panel>
            </CardTimerPlace.Provider>
          </PractisedItem.Provider>
        </PartBarNews.Provider>
      </div>
    </>
  );
}

/** A new part begins at its top. The keyboard goes on in it, for the button that led here is gone. */
function Panel({ children }: { children: ComponentChildren }) {
  const panel = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    scrollTo({ top: 0, behavior: 'instant' });
    focusIfLost(panel.current);
  }, []);
  return (
    <div ref={panel} class={styles.panel} tabIndex={-1}>
      {children}
    </div>
  );
}

function SaveProblem({ run, isInBar = false }: { run: OpenAssessment; isInBar?: boolean }) {
  const problem = run.saveError.value ?? assessmentSaves.advice;
  if (!problem && !assessmentSaves.hasFailed) return null;
  const Note = isInBar ? BarAlert : Alert;
  return (
    <Note tone="alert">
      Could not save{problem && `: ${problem.replace(/\.$/, '')}`}. Do not close the app. Unlock
      again if it locked, then reopen this child.
    </Note>
  );
}

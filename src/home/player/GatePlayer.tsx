/*
 * Draws the row of gate labels and, below it, the card of the gate that gateIndex picks. The
 * index, the finished list and the notice come from the page: no progress is kept here, and a
 * finished card just hands its index back through onGateDone. The card is keyed by that index, so
 * each gate starts with a fresh GateCard. A gate without steps, or an index outside the list,
 * leaves the labels alone on the page.
 */
import { useEffect, useRef } from 'preact/hooks';
import type { HomeSession } from '../../rules/home/home-session.ts';
import { useAwakeWhileRead } from '../../shell/use-awake-screen.ts';
import { focusIfLost } from '../../ui/focus-if-lost.ts';
import { GateCard } from './GateCard.tsx';
import styles from './GatePlayer.module.css';

interface GatePlayerProps {
  session: HomeSession;
  finished: readonly number[];
  gateIndex: number;
  finishLabel?: string;
  notice?: string | null;
  onGateDone: (gateIndex: number) => void;
}

/** Walks one gate step by step; its page says which gate comes next. */
export function GatePlayer(props: GatePlayerProps) {
  const { session, finished, gateIndex, notice = null, onGateDone } = props;
  const { finishLabel = 'Finish for today ✓' } = props;
  const gate = session.gates[gateIndex];
  const tabs = useRef<HTMLOListElement>(null);
  // Keeps the index of the first render, so that the effect below does not move the focus when the
  // page opens.
  const firstGate = useRef(gateIndex);
  // The button that ended the last gate has gone with it.
  useEffect(() => {
    if (gateIndex !== firstGate.current) focusIfLost(tabs.current);
  }, [gateIndex]);

  useAwakeWhileRead();

  return (
    <>
      <ol ref={tabs} tabIndex={-1} class={styles.tabs} aria-label="Today's steps">
        {session.gates.map(({ label }, index) => {
          // A gate can be current and finished at once: then it shows the tick instead of the dot,
          // but keeps aria-current.
          const isCurrent = index === gateIndex;
          const isDone = finished.includes(index);
          return (
            <li
              key={label}
              aria-current={isCurrent ? 'step' : undefined}
              data-done={isDone}
              data-testid="home-gate-tab"
            >
              {label}
              {isDone ? ' ✓' : isCurrent && ' ●'}
            </li>
          );
        })}
      </ol>
      {gate && gate.steps.length > 0 && (
        <GateCard
          key={gateIndex}
          gate={gate}
          following={session.gates[gateIndex + 1]?.steps[0]}
          finishLabel={gateIndex === session.gates.length - 1 ? finishLabel : null}
          notice={notice}
          onDone={() => onGateDone(gateIndex)}
        />
      )}
    </>
  );
}

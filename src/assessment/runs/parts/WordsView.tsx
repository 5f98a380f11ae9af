/*
 * Runs the two word parts of an assessment on one shared grid with a bar. The state of the run
 * picks the part: real words come with an offer to step down early, and made-up words come after a
 * practice word. Marks go through the grid into the run, and the button in the bar dispatches the
 * event that ends the part.
 */
import { useSignal } from '@preact/signals';
import { useContext, useLayoutEffect } from 'preact/hooks';
import { nowIso } from '../../../base/dates.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { LEADS_ON } from '../../../ui/buttons/double-press.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { EarlyStopBanner } from '../EarlyStopBanner.tsx';
import { ScoreGrid } from '../grid/ScoreGrid.tsx';
import { PartBar, PartBarNews } from './PartBar.tsx';
import {
  formOfRun,
  type PartViewProps,
  useEarlyStopDue,
  useMarkCount,
  useOfRun,
  useOpenedAt,
  usePartGrid,
} from './part-view.ts';
import { PractisedItem } from './practised-item.ts';
import { WhatIsWrong } from './WhatIsWrong.tsx';
import styles from './WordsView.module.css';

/** Real words, or made-up words after one to practise with. */
export function WordsView(props: PartViewProps) {
  // Peeked at, so this choice does not subscribe to the run: a mark causes no redraw through it.
  const isMadeUp = props.machine.peek().state === 'S3B';
  return isMadeUp ? <MadeUpWords {...props} /> : <RealWords {...props} />;
}

/**
 * The part can end in two ways: stepping down, offered when an early stop is due, or the button in
 * the bar. Each sends its own event with the time.
 */
function RealWords(props: PartViewProps) {
  const { dispatch } = props;
  return (
    <>
      <EarlyStopBanner
        show={useEarlyStopDue(props)}
        what="The first 5 words"
        actionLabel="Step down"
        next="Letter sounds"
        onAction={() => dispatch({ type: 'STEP_DOWN', at: nowIso() })}
      />
      <WordGrid
        {...props}
        part="REAL_WORD"
        task="The child reads the words."
        onDone={() => dispatch({ type: 'REAL_WORDS_DONE', at: nowIso() })}
      />
    </>
  );
}

function MadeUpWords(props: PartViewProps) {
  const { machine, dispatch } = props;
  // Kept in this view only, so it is false again whenever the view is made anew.
  const hasPractised = useSignal(false);
  const isMarked = useOfRun(machine, run => run.work.marks.length > 0);
  // Marks prove that the scored words were begun. A run opened again with marks therefore goes
  // straight to the grid, while one without marks shows the practice again.
  if (!hasPractised.value && !isMarked) {
    return (
      <Practice
        item={formOfRun(props).nonwords.practice_item}
        onDone={() => {
          hasPractised.value = true;
        }}
      />
    );
  }
  return (
    <WordGrid
      {...props}
      part="NONWORD"
      task="The child reads the made-up words."
      onDone={() => dispatch({ type: 'NONWORDS_DONE', at: nowIso() })}
    />
  );
}

function Practice({ item, onDone }: { item: string; onDone: () => void }) {
  // The practice has no bar: its button would lie where the next one finishes the part.
  const news = useContext(PartBarNews);
  const practised = useContext(PractisedItem);
  // Tells the rest of the page which word is practised for as long as this card stands. Leaving
  // the card, or a change of the word, sets it back to null first, so that no old word stays
  // behind.
  useLayoutEffect(() => {
    practised.value = item;
    return () => {
      practised.value = null;
    };
  }, [item]);
  return (
    <Card title="Practice first — not scored">
      {news}
      <p>Show the child how to sound out and blend this made-up word, then let them try:</p>
      <p class={styles.practice}>{item}</p>
      <Button variant="primary" onClick={onDone} {...LEADS_ON}>
        Practice done — start
      </Button>
    </Card>
  );
}

interface WordGridProps extends PartViewProps {
  part: 'REAL_WORD' | 'NONWORD';
  task: string;
  onDone: () => void;
}

/**
 * Both parts differ only in the part name, the task line and the closing event. The part name
 * selects the grid, and the label, the words and the count of right ones all come from that grid.
 */
function WordGrid({ part, task, onDone, ...props }: WordGridProps) {
  const grid = usePartGrid(props, part);
  const right = useMarkCount(grid, 'correct_count');
  return (
    <>
      <p class="muted">{task} Tap a word they get wrong. Long-press for tags.</p>
      <ScoreGrid {...grid} startedAt={useOpenedAt()} layout="text" size="word" />
      <WhatIsWrong />
      <PartBar
        actions={
          <Button variant="primary" onClick={onDone}>
            {grid.label} done
          </Button>
        }
      >
        <span data-testid="right-count">
          Right: {right} / {grid.tokens.length}
        </span>
      </PartBar>
    </>
  );
}

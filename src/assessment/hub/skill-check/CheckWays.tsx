/*
 * Offers the two ends of an open check, finishing with a result or stopping without one, and asks
 * in place of the buttons where something could be lost. `asking` holds the open question. The
 * counts of scored, read and marked parts decide whether finishing is offered and whether it needs
 * a question first.
 */
import { useComputed, useSignal } from '@preact/signals';
import { countText } from '../../../base/figure-text.ts';
import { partResult } from '../../../rules/assessment/skill/part-results.ts';
import { isGridPart } from '../../../rules/assessment/skill/part-rows.ts';
import { plannedParts } from '../../../rules/assessment/skill/planned-parts.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { LEADS_ON } from '../../../ui/buttons/double-press.ts';
import { InlineQuestion } from '../../../ui/dialogs/InlineQuestion.tsx';
import { PauseHint } from '../../runs/PauseHint.tsx';
import type { SkillCheckVisit } from './skill-check-visit.ts';

/** How an open check ends: with a result or without one. */
export function CheckWays({ run }: { run: SkillCheckVisit }) {
  const asking = useSignal<'FINISH' | 'STOP' | null>(null);
  const { planned_subtests, subtests } = run.outline.value;
  // Computed apart, so that this component follows the yes or no and not the record behind it. It
  // is true only while the open part is a grid with a running clock.
  const isTimerRunning = useComputed(() => {
    const { current = null, works } = run.record.value.run ?? {};
    return current !== null && isGridPart(current) && Boolean(works?.[current]?.running_since);
  }).value;
  const parts = plannedParts(planned_subtests);
  const read = useComputed(() => run.readParts().length).value;
  // "Finish skill check" closes it: going on by the tabs, an adult leaves out “Done with this part”.
  const hasLeftReadPart = useComputed(() => {
    // With no part open, no read part equals `current`, so a single one is enough.
    const current = run.record.value.run?.current;
    return run.readParts().some(part => part !== current);
  }).value;
  // Parts with at least one mark, whether or not they were read to the end. A response of null is
  // no mark.
  const marked = useComputed(() => {
    const works = Object.values(run.record.value.run?.works ?? {});
    return works.filter(({ responses }) => responses.some(mark => mark !== null)).length;
  }).value;
  const done = parts.filter(part => partResult(subtests, part)).length;
  // With 5 parts planned, 2 scored and 1 read, 2 are left. The sum expects that a read part has no
  // result yet, or it would be taken off twice.
  const left = parts.length - done - read;
  const hasResult = done > 0 || hasLeftReadPart;
  const ask = (question: typeof asking.value) => {
    asking.value = question;
  };
  const close = () => ask(null);

  // If `left` drops to 0 while this is open, the buttons come back without an answer. The warning
  // compares counts: 2 parts marked but 1 read means that one has marks which finishing would
  // drop.
  if (asking.value === 'FINISH' && left > 0) {
    return (
      <InlineQuestion
        label="Finish the skill check?"
        confirm="Yes, finish"
        cancel="No, go on"
        busy={isTimerRunning || run.isFinishing.value}
        onConfirm={run.finish}
        onClose={close}
      >
        {countText(left, 'part')} not done. Finish anyway?
        {marked > read && <p class="small">What is marked there is lost.</p>}
      </InlineQuestion>
    );
  }
  if (asking.value === 'STOP') {
    return (
      <InlineQuestion
        danger
        label="Stop the skill check?"
        confirm="Stop"
        cancel="No, go on"
        onConfirm={() => {
          // Closes the question first, without waiting for the stop to go through.
          close();
          void run.stop();
        }}
        onClose={close}
      >
        Stop and keep nothing scored?
        {run.isStored.value && <PauseHint />}
      </InlineQuestion>
    );
  }
  // With nothing left, the button finishes at once; otherwise it opens the question above. It
  // looks like the main step only when every planned part is scored, since a part that is merely
  // read isn't in `done`.
  return (
    <div class="row" {...LEADS_ON}>
      {hasResult && (
        <Button
          variant={done === parts.length ? 'sun' : 'plain'}
          busy={run.isFinishing.value}
          disabled={isTimerRunning}
          onClick={() => (left === 0 ? run.finish() : ask('FINISH'))}
        >
          Finish skill check
        </Button>
      )}
      <Button onClick={() => ask('STOP')}>{run.isStored.value ? 'Stop…' : 'Cancel'}</Button>
    </div>
  );
}

/*
 * Offers the choice between the class overview and its sessions, either as a list of buttons or as
 * a select field. Both take their entries from useEntries, which gives the coming and done
 * sessions a label and a lesson line, and both report a column key or OVERVIEW_KEY through onPick.
 * The caller holds the current choice; the list marks it and scrolls it into its own view.
 */
import { useLayoutEffect, useMemo, useRef } from 'preact/hooks';
import { childrenText, countText } from '../../../base/figure-text.ts';
import { ALL_BLOCKS_DONE } from '../../../rules/club/classes/block-counts.ts';
import {
  type ClassesContext,
  type ClassModel,
  cellAt,
} from '../../../rules/club/overview/class-model.ts';
import { OVERVIEW_KEY } from '../../../rules/club/overview/class-picks.ts';
import type { GridCell } from '../../../rules/club/overview/grid-cell.ts';
import { comingColumn, doneColumn } from '../../../rules/club/overview/session-split.ts';
import { formatSessionDate, sessionLabel } from '../../../rules/model/session-label.ts';
import { SelectField } from '../../../ui/fields/SelectField.tsx';
import { StatusPill } from '../../../ui/status/StatusPill.tsx';
import { NextMark } from '../NextMark.tsx';
import styles from './ClassSessionList.module.css';
import { lessonLineAt } from './lesson-line.ts';
import { SessionStatus } from './SessionStatus.tsx';

interface SessionChoiceProps {
  context: ClassesContext;
  model: ClassModel;
  /** The key of what is looked at. */
  current: string;
  onPick: (key: string) => void;
}

const OVERVIEW_LABEL = 'Class overview';

export function ClassSessionList({ context, model, current, onPick }: SessionChoiceProps) {
  const { coming, done } = useEntries(context, model);
  // One cell for each done entry in the same order, as the chips are fetched by index. useEntries
  // builds a new done array whenever context or model changes, so done is enough as the
  // dependency.
  const cells = useMemo(() => done.map(({ column }) => cellAt(context, model, column)), [done]);
  const list = useRef<HTMLElement>(null);
  // Runs before the browser paints, so the list does not visibly jump, and only when the choice
  // changes, so that fresh data leaves the reader's scroll position alone.
  useLayoutEffect(() => showCurrent(list.current!), [current]);
  // Shared by the overview and session buttons. showCurrent finds its entry by the aria-current
  // attribute, so the others need undefined, which leaves it off; the text "false" would still
  // match that selector.
  const pickProps = (key: string) =>
    ({
      type: 'button',
      class: styles.entry,
      'aria-current': key === current ? 'true' : undefined,
      'data-key': key,
      onClick: () => onPick(key),
    }) as const;

  return (
    <nav ref={list} aria-label="Sessions" class={styles.list} data-testid="class-session-list">
      <button {...pickProps(OVERVIEW_KEY)} data-testid="pick-overview">
        <b>{OVERVIEW_LABEL}</b>{' '}
        <small>
          {childrenText(model.roster.length)} · {model.follow.open.length} to follow up
        </small>
      </button>
      <h2>Coming up</h2>
      {coming.map(({ column, label, line }) => (
        <button key={column.key} {...pickProps(column.key)} data-testid="pick-session">
          <span>
            <b>{label}</b> {column.next && <NextMark />}
          </span>{' '}
          <small>{line}</small> <SessionStatus column={column} today={context.today} />
        </button>
      ))}
      {done.length > 0 && <h2>Done</h2>}
      {done.map(({ column, label, line }, i) => (
        <button key={column.key} {...pickProps(column.key)} data-testid="pick-session">
          <b>{label}</b> <small>{line}</small> <DoneChips cell={cells[i]!} />
        </button>
      ))}
    </nav>
  );
}

/** The same choices where there is no room for the list. */
export function ClassSessionSelect({ context, model, current, onPick }: SessionChoiceProps) {
  const { coming, done } = useEntries(context, model);
  // Coming sessions stand before done ones, as in the list. An option has no room for pills, so
  // the marks become text: a next day without a session reads "label · line (next) · not created
  // yet".
  const options = [...coming, ...done].map(({ column, label, line }) => {
    const next = column.next ? ' (next)' : '';
    const missing = column.session ? '' : ' · not created yet';
    return { value: column.key, label: `${label} · ${line}${next}${missing}` };
  });
  return (
    <SelectField
      label="Session"
      value={current}
      onValue={onPick}
      options={[{ value: OVERVIEW_KEY, label: OVERVIEW_LABEL }, ...options]}
      data-testid="session-select"
    />
  );
}

function useEntries(context: ClassesContext, model: ClassModel) {
  // Keeps the same arrays until context or model changes, which the memoised cells in the list
  // rely on.
  return useMemo(
    () => ({
      coming: context.split.coming.map(comingColumn).map(column => ({
        column,
        label: formatSessionDate(column.date),
        line: lessonLineAt(context, model, column),
      })),
      done: context.split.done.map(session => {
        // A done session is wrapped as a column so that both groups have the same shape and
        // callers can read key, next and session alike.
        const column = doneColumn(session);
        const line = lessonLineAt(context, model, column);
        return { column, label: sessionLabel(session), line };
      }),
    }),
    [context, model],
  );
}

function DoneChips({ cell: { here, of, notes, blocks } }: { cell: GridCell }) {
  // Any other non-empty value counts as partly done and gets no tone. An empty one shows no blocks
  // chip, just as of at null or 0 shows no attendance chip.
  const isComplete = blocks === ALL_BLOCKS_DONE;
  return (
    <span class={styles.chips}>
      {of !== null && of > 0 && (
        <StatusPill>
          {here}/{of} here
        </StatusPill>
      )}{' '}
      {notes > 0 && <StatusPill>{countText(notes, 'note')}</StatusPill>}{' '}
      {blocks && (
        <StatusPill
          tone={isComplete ? 'good' : undefined}
          title="Blocks marked done"
          data-status={isComplete ? 'ENDED' : 'PART'}
        >
          {blocks}
        </StatusPill>
      )}
    </span>
  );
}

/** Scrolls the list alone: `scrollIntoView` would move the page under the chosen session too. */
function showCurrent(list: HTMLElement): void {
  const entry = list.querySelector<HTMLElement>('[aria-current]');
  // Without a marked entry the scroll position stays as it is.
  if (!entry) return;
  // Distance from the visible top edge to the entry. It is right only while the list is the
  // entry's offset parent, as offsetTop is measured from there.
  const top = entry.offsetTop - list.scrollTop;
  const isInSight = top >= 0 && top + entry.offsetHeight <= list.clientHeight;
  // Puts the entry a third of the way down, so some entries above it stay visible. With offsetTop
  // 500, height 40, scrollTop 100 and clientHeight 300, top is 400 and the entry lies below the
  // view; scrollTop becomes 400, which leaves it 100 pixels from the top.
  if (!isInSight) list.scrollTop = entry.offsetTop - list.clientHeight / 3;
}

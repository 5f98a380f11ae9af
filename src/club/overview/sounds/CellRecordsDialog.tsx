/*
 * Shows the dialog behind one box of the sounds table: the children of a class grouped by their
 * state for one sound, with the results that led there. The caller supplies the records, and the
 * dialog only counts, groups and words them. Children with results are listed through `Child`,
 * with a link to the student and a line for each result; children without any are given as plain
 * names.
 */
import { localDateOf } from '../../../base/dates.ts';
import type { SoundEvidenceSource } from '../../../rules/assessment/sounds/sound-evidence.ts';
import type { ClassModel } from '../../../rules/club/overview/class-model.ts';
import {
  type ClassSoundCell,
  countOfText,
  type SoundCellRecord,
} from '../../../rules/club/overview/class-sounds.ts';
import { formatSessionDate } from '../../../rules/model/session-label.ts';
import { teamLabel } from '../../../rules/model/team.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';
import { Dialog } from '../../../ui/dialogs/Dialog.tsx';
import { factsLine } from '../class-looks.ts';
import shared from '../shared.module.css';
import styles from './SoundStates.module.css';
import { LISTED_STATES } from './sound-states.ts';
import { NOT_COUNTED_TEXT, nameIn } from './sound-texts.ts';

/**
 * Keyed by the source type, so a new kind of evidence does not compile until it has a label.
 */
const SOURCE_LABELS: Readonly<Record<SoundEvidenceSource, string>> = {
  QUIZ: 'Class quiz',
  PLACEMENT: 'Placement',
  SKILL_CHECK: 'Skill check',
  BIG_ASSESSMENT: 'Big assessment',
};

interface CellRecordsDialogProps {
  model: ClassModel;
  cell: ClassSoundCell;
  /**
   * Expected to hold one entry for each child, because the number of entries is shown as a number
   * of children.
   */
  records: readonly SoundCellRecord[];
  onClose: () => void;
}

/** Who in a class is where with one sound, and by which records. */
export function CellRecordsDialog({ model, cell, records, onClose }: CellRecordsDialogProps) {
  // Every state but NONE counts as checked, needs work included. With 12 entries of which 3 are
  // NONE, the line counts 9 against the roster.
  const checked = records.filter(({ state }) => state !== 'NONE').length;
  // `LISTED_STATES` sets the order of the groups, whatever the order of the records; within a
  // group the children keep the order of `records`. A state that no child is in gets no heading.
  const groups = LISTED_STATES.map(({ state, label }) => ({
    state,
    label,
    children: records.filter(record => record.state === state),
  })).filter(({ children }) => children.length > 0);
  return (
    <Dialog
      title={`${cell.sound} · ${teamLabel(model.team).label}`}
      onClose={onClose}
      data-testid="cell-records"
    >
      <p data-testid="cell-records-checked">
        Checked {countOfText(checked, model.roster.length)} children.
      </p>
      {!cell.taught && <p>Not taught to this class yet, going by the lesson plan.</p>}
      {cell.skip && <p>{NOT_COUNTED_TEXT}</p>}
      {groups.map(({ state, label, children }) => (
        <section key={state} data-testid="cell-records-group" data-state={state}>
          <h3>
            <span class={styles.swatch} data-state={state} /> {label} ({children.length})
          </h3>
          {state === 'NONE' ? (
            <p>{children.map(({ id }) => nameIn(model, id)).join(', ')}</p>
          ) : (
            <ul class={shared.lines}>
              {children.map(child => (
                <Child key={child.id} name={nameIn(model, child.id)} record={child} />
              ))}
            </ul>
          )}
        </section>
      ))}
      <p class={shared.note}>
        Needs work: the last result was not right. Secure: the last two were right.
      </p>
    </Dialog>
  );
}

/**
 * Results appear in the order they come in. They carry no id here, so the index is the key, which
 * suits lines that hold no state of their own.
 */
function Child({ name, record: { id, records } }: { name: string; record: SoundCellRecord }) {
  return (
    <li data-testid="cell-records-child">
      <Link href={href('/student', { id })}>{name}</Link>
      {records.map(({ source, at, correct }, i) => {
        // Can come back empty, so the `date &&` below keeps `formatSessionDate` from being called
        // without a date.
        const date = localDateOf(at);
        const verdict = correct ? 'right' : 'not right';
        return (
          <p key={i} class={shared.note}>
            {factsLine(SOURCE_LABELS[source], date && formatSessionDate(date), verdict)}
          </p>
        );
      })}
    </li>
  );
}

/*
 * Draws one line of a class's plan: grip, clock time, title, settings, buttons, notes and, when
 * open, the details. Which of these appear follows from two facts about the row, whether a block
 * of the plan stands behind it and whether it is a second half. The open row is kept as a key in
 * the shared view, so opening one closes the one before. Edits go out through the planner, while
 * dragging and choosing a book are passed up to the parent. The data attributes on the outer
 * element are also read from outside: row-drag.ts finds rows by data-drag-row and show-row.ts by
 * data-row-key.
 */
import {
  blockTypePhase,
  hasDeletedType,
} from '../../../rules/course/plan/block-types/block-types.ts';
import { blockCardProblems } from '../../../rules/course/plan/block-types/custom-cards.ts';
import { typeCardProblems } from '../../../rules/course/plan/block-types/typed-block-screen.ts';
import {
  CLASS_BLOCK_DEFAULTS,
  CLASS_BLOCK_TEXT_MAX,
} from '../../../rules/course/plan/classes/class-only-parts.ts';
import { updateClassBlock } from '../../../rules/course/plan/classes/class-part-edits.ts';
import {
  planClassName,
  WHO_OPTIONS,
  type WhoLeads,
  whoLabel,
} from '../../../rules/course/plan/classes/plan-classes.ts';
import type { ClassTimelineRow } from '../../../rules/course/plan/classes/timeline-rows.ts';
import { clockAt } from '../../../rules/course/plan/clock-text.ts';
import type { PlanBlock } from '../../../rules/course/plan/lesson-plan.ts';
import { removePromptLine } from '../../../rules/planning/adapt/adapt-decisions.ts';
import type { BookRequest } from '../../../rules/planning/builder/book-choice.ts';
import {
  blockOfRow,
  chooseLead,
  isRowDone,
  tellsNextStory,
} from '../../../rules/planning/builder/class-row.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { lazyPart } from '../../../ui/lazy-part.tsx';
import type { ClassView, RowProps } from '../class-view.ts';
import { GroupedSelect } from '../GroupedSelect.tsx';
import { PlanTextField } from '../PlanTextField.tsx';
import { phaseLook } from '../phase-look.ts';
import { MainCell } from './MainCell.tsx';
import { MinutesControl } from './MinutesControl.tsx';
import styles from './PlanRow.module.css';
import { DoneButton, MoreButton, ScreenCell } from './RowButtons.tsx';
import { RowTitle } from './RowTitle.tsx';

/**
 * Imported dynamically, and drawn below only for an open row, so a closed list does without this
 * module.
 */
const RowDetails = lazyPart(async () => (await import('../details/RowDetails.tsx')).RowDetails);

/**
 * What the list adds to a row's own props: its neighbours, the state of the drag, and the two
 * actions that the parent carries out.
 */
interface PlanRowProps extends RowProps {
  rows: readonly ClassTimelineRow[];
  isDragging: boolean;
  onGrip: (event: PointerEvent) => void;
  onBook: (request: BookRequest) => void;
}

export function PlanRow({ view, row, rows, isDragging, onGrip, onBook }: PlanRowProps) {
  // Undefined for a part that belongs to this class alone; the grip, the main cell and the details
  // all depend on it.
  const block = blockOfRow(view.plan, row);
  const isSecondHalf = row.half === 2;
  // A second half is not dragged by itself. It also gets no data-drag-row, so the drag code does
  // not measure it and its block is not counted as two places.
  const isDraggable = block && !isSecondHalf;
  // A row without a block stays closed even if the shared key should name it, as it has no details
  // to show.
  const isOpen = block !== undefined && view.openRow.value === row.key;
  return (
    <div
      class={styles.row}
      {...rowMarks({ view, row })}
      data-open={isOpen}
      data-dragging={isDragging}
      data-drag-row={isDraggable ? row.block_index : undefined}
    >
      <div class={styles.line}>
        {isDraggable && (
          // The arrow buttons do the same for the keyboard.
          <span
            class={styles.grip}
            title="Drag to move"
            data-testid="row-grip"
            onPointerDown={onGrip}
          />
        )}
        <span class={styles.time}>{row.start_clock ? `≈${row.start_clock}` : 'Hidden'}</span>
        <RowTitle view={view} row={row} rows={rows} isOpen={isOpen} />
        <div class={styles.settings}>
          <div class={styles.main}>
            {isDraggable && <MainCell view={view} row={row} block={block} onBook={onBook} />}
          </div>
          <LeadSelect view={view} row={row} />
          {isSecondHalf ? (
            <p class={styles.half}>{row.minutes}m · second half</p>
          ) : (
            <MinutesControl view={view} row={row} />
          )}
        </div>
        <div class={styles.actions}>
          <ScreenCell view={view} row={row} />
          {!isSecondHalf && <DoneButton view={view} row={row} />}
          {!isSecondHalf && <MoreButton view={view} row={row} rows={rows} />}
        </div>
      </div>
      <RowNotes view={view} row={row} isOpen={isOpen} />
      {isOpen && <RowDetails view={view} row={row} block={block} />}
    </div>
  );
}

/**
 * Gathers the row's state as attributes for styles, tests and lookups. Ids and types come from the
 * block if there is one and otherwise from the class part; values left undefined put no attribute
 * on the element.
 */
function rowMarks({ view: { planner, day, plan, cls }, row }: RowProps) {
  const block = blockOfRow(plan, row);
  // Without staff advice both lists are empty, so no block is marked as advised.
  const { hide = [], show = [] } = planner.staffAdvice.value ?? {};
  // The end is counted from the start of the plan: a row that starts at minute 30 and lasts 15
  // ends at the clock time of minute 45. A hidden row has no start and so gets an empty end. The
  // test is for null, since 0 is the valid start of the first row.
  const end = row.start_min === null ? '' : clockAt(plan.start_clock, row.start_min + row.minutes);
  return {
    ...phaseLook(block ? blockTypePhase(day.config, block) : null),
    'data-testid': row.class_block ? 'class-block' : row.half === 2 ? 'plan-half' : 'plan-block',
    'data-row-key': row.key,
    'data-id': block?.instance_id ?? row.class_block?.id,
    'data-type': block?.block_type ?? row.class_block?.kind,
    'data-type-id': block?.type_id,
    'data-deleted-type': block && hasDeletedType(day.config, block),
    'data-minutes': row.minutes,
    'data-start': row.start_clock ?? '',
    'data-end': end,
    'data-enabled': row.enabled,
    'data-whole': row.whole,
    'data-who': row.who,
    'data-on-screen': row.on_screen,
    'data-done': day.session ? isRowDone(day, plan, row, cls) : undefined,
    'data-problems': row.problems.length > 0,
    'data-advised': block && [...hide, ...show].includes(block.instance_id),
  };
}

/**
 * Chooses who leads the row for this class. The cast to WhoLeads holds because the options are
 * built from WHO_OPTIONS; data-changed marks a choice that differs from the row's default.
 */
function LeadSelect({ view: { planner, cls }, row }: RowProps) {
  return (
    <div class={styles.cell}>
      <span class={styles.caption}>Teacher</span>
      <GroupedSelect
        aria-label={`Teacher for ${planClassName(cls)}: ${row.label}`}
        data-testid="row-who"
        data-changed={row.who !== row.default_who}
        value={row.who}
        onValue={who => planner.change(plan => chooseLead(plan, cls, row, who as WhoLeads))}
      >
        {WHO_OPTIONS.map(who => (
          <option key={who} value={who}>
            {whoLabel(who)}
          </option>
        ))}
      </GroupedSelect>
    </div>
  );
}

/** What the big screen won't show of a card. Open details have that of the texts that are typed there. */
function cardProblems(view: ClassView, block: PlanBlock, isOpen: boolean): string[] {
  const { childNames, day } = view;
  const ofType = typeCardProblems(day.config, block, childNames);
  // Any list from the type check settles the matter, even an empty one, because an empty array is
  // truthy; only a missing answer goes on to the general check.
  if (ofType) return ofType;
  // With the details closed nothing else shows these problems, so the row lists them all.
  if (!isOpen) return blockCardProblems(block, childNames);
  if (block.block_type !== 'custom_card') return [];
  // Empties the card lines in a copy, so the check finds nothing to say about them here while they
  // are being typed below. The block in the plan keeps its lines.
  const typedHere = { ...block.content, card_lines: [] };
  return blockCardProblems({ ...block, content: typedHere }, childNames);
}

/**
 * Lists what needs attention under the row: the name field of a custom class part, the note on the
 * next story, problems, and the prompt lines that were added to the block. The texts serve as
 * keys, so they are expected to differ within one row.
 */
function RowNotes({ view, row, isOpen }: RowProps & { isOpen: boolean }) {
  const { planner, day, plan, cls } = view;
  const block = blockOfRow(plan, row);
  const part = row.class_block;
  // The default title stands for "not named yet": the field shows it as empty, and a text of
  // nothing but spaces is saved as this title again, so the part never loses its title here.
  const unnamed = CLASS_BLOCK_DEFAULTS.CUSTOM.title;
  // Off the screen the notes are left out, and the fallback turns false or undefined into an empty
  // list. Since a line can only come from a block, the block! in the Remove button holds.
  const prompts = (row.on_screen && block?.prompt_add) || [];
  const ofCard = block ? cardProblems(view, block, isOpen) : [];
  return (
    <div class={styles.notes}>
      {part?.kind === 'CUSTOM' && (
        <PlanTextField
          label="Name of this part"
          class="form"
          maxLength={CLASS_BLOCK_TEXT_MAX}
          placeholder={`What does ${planClassName(cls)} do here?`}
          data-testid="part-name"
          value={part.title === unnamed ? '' : part.title}
          onValue={text =>
            planner.change(shown =>
              updateClassBlock(shown, part.id, { title: text.trim() || unnamed }),
            )
          }
        />
      )}
      {block && tellsNextStory(day, block, row) && (
        <p class="muted small" data-testid="row-book-note">
          {day.nextStory?.note}
        </p>
      )}
      {[...row.problems.map(({ text }) => text), ...ofCard].map(text => (
        <p key={text} role="alert" class={styles.problem} data-testid="row-problem">
          ⚠ {text}
        </p>
      ))}
      {prompts.map(line => (
        <div key={line} class={styles.prompt} data-testid="row-adapt-note">
          <span>ADAPT note: {line}</span>
          <Button
            variant="quiet"
            size="small"
            aria-label={`Remove the note “${line}”`}
            onClick={() =>
              planner.changeBlock(block!.instance_id, (shown, at) =>
                removePromptLine(shown, at, line),
              )
            }
          >
            Remove
          </Button>
        </div>
      ))}
    </div>
  );
}

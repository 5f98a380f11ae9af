/*
 * Edits the content of the two block types that carry a written card, and renders nothing for
 * other types. The fields keep no draft here: each shows what the plan holds, and a change goes
 * through the planner as an edit of the block with this instance_id. Problems are worked out again
 * on each render from the same content, with the children's names as input, and listed under the
 * fields.
 */
import { spliced } from '../../../base/spliced.ts';
import { QUIET_CARD_TITLE } from '../../../rules/course/plan/block-types/block-catalogue.ts';
import type { BlockContent } from '../../../rules/course/plan/block-types/block-settings.ts';
import {
  CARD_LINE_MAX,
  CARD_TITLE_MAX,
  MAX_CARD_LINES,
} from '../../../rules/course/plan/block-types/card-lines.ts';
import {
  blockCardProblems,
  CARD_TEXT_RULE,
} from '../../../rules/course/plan/block-types/custom-cards.ts';
import type { PlanBlock } from '../../../rules/course/plan/lesson-plan.ts';
import { resetBlockContent, setBlockContent } from '../../../rules/course/plan/plan-edits.ts';
import { cardLeadSeat } from '../../../rules/course/plan/staff-notes.ts';
import { seatsForStaffMode } from '../../../rules/model/club-constants.ts';
import { seatLabel } from '../../../rules/model/seats.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { SelectField } from '../../../ui/fields/SelectField.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import type { ClassView } from '../class-view.ts';
import { LineList } from '../frame/PageNotice.tsx';
import { PlanTextField } from '../PlanTextField.tsx';
import styles from './RowDetails.module.css';

interface CardEditorProps {
  view: ClassView;
  block: PlanBlock;
}

/**
 * Shown in place of CARD_TEXT_RULE when the block is the one-to-one tests.
 */
const QUIET_HINT =
  'Children are assessed one by one in this part (Start assessment). The big screen shows a quiet activity for the rest of the class; no names.';

/** The words of a custom card, or of the quiet card during one-to-one tests. */
export function CardEditor({ view, block }: CardEditorProps) {
  const { planner, childNames } = view;
  // Taken from the view's plan, which during a drag is the plan as it would be afterwards, so the
  // seats on offer fit that plan.
  const staffMode = view.plan.staff_mode;
  const { instance_id, block_type, content } = block;
  const isQuiet = block_type === 'one_to_one_tests';
  // RowDetails mounts this editor for whatever block is open and leaves the choice to this line.
  if (!isQuiet && block_type !== 'custom_card') return null;

  // Passes on just the fields that were touched. The edit runs against the plan that the planner
  // hands to the callback, not against the one captured at render.
  const change = (changes: BlockContent) =>
    planner.changeBlock(instance_id, (plan, at) => setBlockContent(plan, at, changes));
  // Pads the saved lines with empty strings so that there is a fixed number of fields. With
  // ['Sing'] saved, the first field holds "Sing" and the rest are empty. Typing "Clap" in the
  // second sends the whole padded array with index 1 replaced, so a line keeps its position even
  // when those before it are blank.
  const lines = Array.from({ length: MAX_CARD_LINES }, (_, i) => content?.card_lines?.[i] ?? '');
  // The title of a custom card stands on the block's row, and so does what is wrong with it.
  const typedHere = isQuiet ? content : { ...content, card_title: '' };
  // Blanking the title keeps a custom card's title problems out of this list, since the row
  // already reports them. A quiet card has its title field here, so its content is checked as it
  // stands.
  const problems = blockCardProblems({ block_type, content: typedHere }, childNames);
  // Carries the instance_id so that aria-labelledby points at the heading of this very block.
  const headingId = `card-editor-${instance_id}`;
  // The leader can be picked for a custom card only. Clearing is disabled while the block has no
  // content, as there is nothing to reset.
  return (
    <section class="form" aria-labelledby={headingId}>
      <div>
        <h4 id={headingId}>{isQuiet ? 'Quiet card for the rest of the class' : 'The card'}</h4>
        <p class="muted small">{isQuiet ? QUIET_HINT : CARD_TEXT_RULE}</p>
      </div>
      {isQuiet && (
        <PlanTextField
          label="Title"
          hint={`(up to ${CARD_TITLE_MAX} letters)`}
          maxLength={CARD_TITLE_MAX}
          placeholder={QUIET_CARD_TITLE}
          data-testid="card-title"
          value={content?.card_title ?? ''}
          onValue={card_title => change({ card_title })}
        />
      )}
      <fieldset class={styles.part}>
        <legend class={styles.legend}>{isQuiet ? 'Quiet card lines' : 'Three lines'}</legend>
        {lines.map((line, i) => (
          <PlanTextField
            key={i}
            label={`Line ${i + 1}`}
            maxLength={CARD_LINE_MAX}
            data-testid={`card-line-${i + 1}`}
            value={line}
            onValue={text => change({ card_lines: spliced(lines, i, 1, text) })}
          />
        ))}
      </fieldset>
      {!isQuiet && (
        <SelectField
          label="Who leads"
          value={cardLeadSeat(staffMode, content)}
          options={seatsForStaffMode(staffMode).map(seat => ({
            value: seat,
            label: seatLabel(seat),
          }))}
          onValue={card_lead => change({ card_lead })}
        />
      )}
      {problems.length > 0 && (
        <Alert tone="alert" data-testid="card-problems">
          <LineList lines={problems} />
        </Alert>
      )}
      <Button
        disabled={!content}
        onClick={() => planner.changeBlock(instance_id, resetBlockContent)}
      >
        Clear the card
      </Button>
    </section>
  );
}

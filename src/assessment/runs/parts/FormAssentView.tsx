/*
 * Opens a placement run by settling the form and the child's assent together. The card shows the
 * suggested form with the reason for it, and asks for a written reason as soon as another form is
 * chosen. A yes goes through `start`, which checks that reason, reports a changed form and then
 * the answer; a no skips all of this and is reported directly. The choice and the reason are kept
 * under names that contain the child's id, so one child's do not turn up for the next.
 */
import { useRef, useState } from 'preact/hooks';
import { asSentence } from '../../../base/as-sentence.ts';
import { isFormOverride } from '../../../rules/assessment/placement/assessment-record.ts';
import type { PlacementBundle } from '../../../rules/assessment/placement/placement-bundle.ts';
import { FORM_LABELS } from '../../../rules/assessment/placement/placement-cards.ts';
import { normalizeName } from '../../../rules/model/club-config.ts';
import { PLACEMENT_FORMS, type PlacementFormId } from '../../../rules/model/club-constants.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';
import { useKeptSignal } from '../../../shell/session/use-kept.ts';
import { RadioGroup } from '../../../ui/fields/RadioGroup.tsx';
import { TextField } from '../../../ui/fields/TextField.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { AssentCard } from './AssentCard.tsx';
import { PaperWay } from './PaperWay.tsx';

interface FormAssentViewProps {
  bundle: PlacementBundle;
  childId: string;
  childName: string;
  board: string | undefined;
  /** The suggested form. */
  autoForm: PlacementFormId;
  /** The run's present form, read once. */
  form: PlacementFormId;
  /** The child's last form; a big assessment has forms of its own. */
  lastForm: PlacementFormId | null;
  /**
   * Matters for the wording when `lastForm` is null: a child can have been assessed before without
   * having had one of these forms.
   */
  wasAssessed: boolean;
  /** That of the last child on this device. */
  deviceForm: PlacementFormId | null;
  /**
   * Called before `onAnswer(true)`, and not at all when the chosen form is the one the run already
   * has.
   */
  onChangeForm: (form: PlacementFormId, reason: string) => void;
  onAnswer: (granted: boolean) => void;
}

/** The start: whether the child wants to read, and which form. */
export function FormAssentView(props: FormAssentViewProps) {
  const {
    bundle,
    childId,
    childName,
    board,
    autoForm,
    form,
    lastForm,
    wasAssessed,
    deviceForm,
    onChangeForm,
    onAnswer,
  } = props;
  // Adds a remark when the device's last child had another form than the suggested one. With no
  // last child, `deviceForm` is null and there is nothing to compare.
  const isOther = deviceForm !== null && deviceForm !== autoForm;
  const whyThis = wasAssessed
    ? `${childName} has not read it yet`
    : `first assessment for ${childName}`;
  // `form` is the starting value of this choice. From then on the signal holds what the adult
  // picks, and the run learns of it when Start is pressed.
  const chosenForm = useKeptSignal(`form for ${childId}`, form);
  const reason = useKeptSignal(`reason for ${childId}`, '');
  const reasonField = useRef<HTMLInputElement & HTMLTextAreaElement>(null);
  const [problem, setProblem] = useState<string | null>(null);
  const chosen = chosenForm.value;
  // Measured against the suggestion, not against the run's present form, since it is leaving the
  // suggestion that needs a reason.
  const isOverride = isFormOverride(chosen, autoForm);

  const start = () => {
    // The normalized text is tested, so a reason that normalizes to nothing counts as missing. The
    // return leaves the run untouched: neither callback has been called yet.
    if (isOverride && !normalizeName(reason.value)) {
      setProblem('Write why you changed the form.');
      // On a phone it lies below the question to the child.
      reasonField.current?.focus();
      return;
    }
    setProblem(null);
    // Compared with the run's present form, unlike the check above. If the run already had a form
    // other than the suggested one and the adult returns to the suggestion, no reason is demanded,
    // but the change still has to be reported. It goes first so that the form is reported before
    // the yes.
    if (chosen !== form) onChangeForm(chosen, reason.value);
    onAnswer(true);
  };

  return (
    <>
      <AssentCard
        script={bundle.assent_script}
        childName={childName}
        onYes={start}
        onNo={() => onAnswer(false)}
      />
      <Card title="Form">
        <p>
          Use <b data-testid="auto-form">{FORM_LABELS[autoForm]}</b> —{' '}
          {asSentence(
            lastForm === null
              ? `${whyThis}${isOther ? '; not the form the last child on this device had' : ''}`
              : `last time ${childName} had ${FORM_LABELS[lastForm]}`,
          )}
        </p>
        <RadioGroup
          label="Form"
          labelHidden
          segments
          value={chosen}
          onValue={value => {
            chosenForm.value = value;
          }}
          options={PLACEMENT_FORMS.map(value => ({ value, label: FORM_LABELS[value] }))}
        />
        {isOverride && (
          <TextField
            ref={reasonField}
            label="Why a different form?"
            value={reason.value}
            onValue={value => {
              reason.value = value;
            }}
            maxLength={120}
            error={problem}
          />
        )}
        <p class="row small">
          <Link class="tap-link" href={href('/print/cards')}>
            Print cards
          </Link>
          <Link class="tap-link" href={href('/print/sheet')}>
            Print record sheets
          </Link>
          <PaperWay path="/paper" childId={childId} board={board} />
        </p>
      </Card>
    </>
  );
}

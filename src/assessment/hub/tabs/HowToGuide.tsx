/*
 * Shows the steps of an assessment as chains of buttons, with the card and instructions of one
 * step below. Two signals hold the choice, one for the step and one for the form, and they change
 * independently, so a picked form stays while the adult goes through the steps. The chains write
 * the step signal directly, and the guide renders again and passes the matching step on to the
 * detail.
 */
import { type Signal, useSignal } from '@preact/signals';
import {
  CLOSING_STEP,
  flowLayout,
  type HowToFlow,
  type HowToStep,
} from '../../../rules/assessment/hub/how-to.ts';
import { ToggleChip } from '../../../ui/fields/ToggleChip.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import styles from './HowToGuide.module.css';
import { MaterialCard } from './MaterialCard.tsx';

/** The steps of an assessment; for the one that is picked, the card and what to say and tap. */
export function HowToGuide({ how }: { how: HowToFlow }) {
  const stepId = useSignal(how.firstStep);
  // Stays empty when there are no variants, and that empty id is then what the step's material is
  // asked for.
  const formId = useSignal(how.variants[0]?.id ?? '');
  // An id that matches no step falls back to the first one, so there must be at least one step.
  const step = how.steps.find(({ id }) => id === stepId.value) ?? how.steps[0]!;
  const { first, lanes, last } = flowLayout(how);
  // Each chain gets the step that was found and not just its id, so after a fall-back the button
  // of the first step is still shown as pressed.
  const choice = { chosen: step, stepId };
  return (
    <Card
      title="How it runs"
      actions={<span class="muted small">Pick a step to see the card and what to do.</span>}
      data-testid="how-guide"
      data-kind={how.kind}
    >
      <div class={styles.flow}>
        <Chain steps={first} {...choice} />
        {lanes.map(({ title, out, steps }) => (
          <fieldset key={title} class={styles.lane} aria-label={title}>
            <b>{title}</b>
            <span class={styles.out}>{out}</span>
            <Chain steps={steps} {...choice} />
          </fieldset>
        ))}
        {last.length > 0 && <Chain steps={last} {...choice} isContinued />}
      </div>
      <fieldset class={styles.forms} aria-label="Show the cards of">
        <span class="muted">Cards:</span>
        {how.variants.map(({ id, label }) => (
          <ToggleChip
            key={id}
            pressed={id === formId.value}
            onValue={() => {
              formId.value = id;
            }}
            data-testid="how-form"
            data-form={id}
          >
            {label}
          </ToggleChip>
        ))}
      </fieldset>
      <StepDetail key={step.id} step={step} formId={formId.value} />
      <p class="muted">{how.after}</p>
    </Card>
  );
}

interface ChainProps {
  steps: readonly HowToStep[];
  chosen: HowToStep;
  /**
   * The signal itself and not its value, because a press in the chain sets it.
   */
  stepId: Signal<string>;
  /** It follows the lanes, and so begins with an arrow. */
  isContinued?: boolean;
}

/**
 * An arrow stands before each step but the first: three steps have two arrows, or three when the
 * chain continues. The pressed step is found by identity, so the layout has to hand out the same
 * step objects that the flow holds.
 */
function Chain({ steps, chosen, stepId, isContinued }: ChainProps) {
  return (
    <ol class={styles.chain}>
      {steps.map((step, index) => (
        <li key={step.id}>
          {(index > 0 || isContinued) && <span aria-hidden="true">→</span>}
          <button
            type="button"
            class={styles.step}
            aria-pressed={step === chosen}
            onClick={() => {
              stepId.value = step.id;
            }}
            data-testid="how-step"
            data-step={step.id}
          >
            <span class={styles.n}>{step.n}</span> {step.name}
          </button>
        </li>
      ))}
    </ol>
  );
}

/**
 * The material is a function of the form, so a change of form swaps the card and leaves the words
 * beside it. The guide sets the step's id as the key, which gives each step a fresh card, scrolled
 * to its top.
 */
function StepDetail({ step, formId }: { step: HowToStep; formId: string }) {
  // The closing step shows its name without a number, and a step with nothing to say leaves out
  // that term.
  const { id, n, name, time, checks, say, tap, next } = step;
  return (
    <div class={styles.detail} data-testid="how-detail" data-step={id}>
      <MaterialCard material={step.material(formId)} />
      <div>
        <h3>
          {n === CLOSING_STEP ? name : `${n} · ${name}`} <span class={styles.time}>· {time}</span>
        </h3>
        <dl class={styles.terms}>
          <dt>What it checks</dt>
          <dd>{checks}</dd>
          {say && (
            <>
              <dt>Say</dt>
              <dd>“{say}”</dd>
            </>
          )}
          <dt>On your screen</dt>
          <dd>
            <ul>
              {tap.map(line => (
                <li key={line}>{line}</li>
              ))}
            </ul>
          </dd>
          <dt>Then</dt>
          <dd>{next}</dd>
        </dl>
      </div>
    </div>
  );
}

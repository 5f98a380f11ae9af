/*
 * Lets another level be set for a result, with a reason if it differs from the suggested one.
 * LevelOverride switches between a button and the editor, and the editor hands the chosen band and
 * the reason to onOverride. The editor closes only after onOverride has succeeded; after a failure
 * it stays open with what was entered.
 */
import type { PlacementResult } from '../../../rules/assessment/placement/placement-result.ts';
import { normalizeName } from '../../../rules/model/club-config.ts';
import { BANDS, type Band, bandOf, bandOfLevel, levelNameOf } from '../../../rules/model/levels.ts';
import { useKeptSignal } from '../../../shell/session/use-kept.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { RadioGroup } from '../../../ui/fields/RadioGroup.tsx';
import { TextField } from '../../../ui/fields/TextField.tsx';
import { useAction } from '../../../ui/use-action.ts';
import styles from './LevelOverride.module.css';

interface LevelOverrideProps {
  result: PlacementResult;
  onOverride: (band: Band, reason: string) => Promise<void>;
}

/** For lead teachers: another level than the suggested one, with the reason for it. */
export function LevelOverride(props: LevelOverrideProps) {
  const isOpen = useKeptSignal('override', false);
  const show = (isShown: boolean) => () => {
    isOpen.value = isShown;
  };
  if (isOpen.value) return <OverrideEditor {...props} onClose={show(false)} />;
  return <Button onClick={show(true)}>Override level</Button>;
}

function OverrideEditor({
  result,
  onOverride,
  onClose,
}: LevelOverrideProps & { onClose: () => void }) {
  // Falls back to B1 when the result gives no band, so that one option is always chosen.
  const band = useKeptSignal<Band>('band', bandOf(result) ?? 'B1');
  const reason = useKeptSignal('reason', result.teacher_override_reason ?? '');
  const { run, isBusy, failure } = useAction();
  // Compared with the suggested level, not with the band the editor opened on. If the suggestion
  // is B1, then choosing B1 needs no reason, even when it undoes an earlier override, and any
  // other band does.
  const needsReason = band.value !== bandOfLevel(result.assigned_level);

  const save = () =>
    run(null, async () => {
      // Thrown inside the action, so the message arrives as `failure` and onOverride is not
      // called. The normalized text serves only for this test; the reason is passed on as it was
      // typed.
      if (needsReason && !normalizeName(reason.value))
        throw new Error('Write one sentence on why.');
      await onOverride(band.value, reason.value);
      onClose();
    });

  // A failure has two places: under the reason field when there is one, and otherwise in a
  // paragraph of its own, so that a failed save is also seen when no reason is asked for.
  return (
    <fieldset class={styles.editor}>
      <legend>Override level</legend>
      <RadioGroup
        label="Level"
        value={band.value}
        onValue={next => {
          band.value = next;
        }}
        options={BANDS.map(value => ({ value, label: levelNameOf(value).full }))}
      />
      {needsReason ? (
        <TextField
          label="Why?"
          value={reason.value}
          onValue={next => {
            reason.value = next;
          }}
          maxLength={200}
          error={failure}
        />
      ) : (
        failure && <p role="alert">{failure}</p>
      )}
      <div class="row">
        <Button variant="primary" busy={isBusy} onClick={save}>
          Save level
        </Button>
        <Button onClick={onClose}>Cancel</Button>
      </div>
    </fieldset>
  );
}

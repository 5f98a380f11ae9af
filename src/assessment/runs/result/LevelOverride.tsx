import { useState } from 'preact/hooks';
import type { PlacementResult } from '../../../rules/assessment/placement/placement-result.ts';
import { normalizeName } from '../../../rules/model/club-config.ts';
import { BANDS, type Band, bandOf, bandOfLevel, levelNameOf } from '../../../rules/model/levels.ts';
import { Button } from '../../../ui/Button.tsx';
import { RadioGroup } from '../../../ui/RadioGroup.tsx';
import { TextField } from '../../../ui/TextField.tsx';
import { messageOf } from '../finish-run.ts';
import styles from './LevelOverride.module.css';

interface LevelOverrideProps {
  result: PlacementResult;
  onOverride: (band: Band, reason: string) => Promise<void>;
}

/** For lead teachers: another level than the suggested one, with the reason for it. */
export function LevelOverride(props: LevelOverrideProps) {
  const [isOpen, setOpen] = useState(false);
  if (isOpen) return <OverrideEditor {...props} onClose={() => setOpen(false)} />;
  return <Button onClick={() => setOpen(true)}>Override level</Button>;
}

function OverrideEditor({
  result,
  onOverride,
  onClose,
}: LevelOverrideProps & { onClose: () => void }) {
  const [band, setBand] = useState<Band>(bandOf(result) ?? 'B1');
  const [reason, setReason] = useState(result.teacher_override_reason ?? '');
  const [problem, setProblem] = useState<string | null>(null);
  const [isSaving, setSaving] = useState(false);
  const needsReason = band !== bandOfLevel(result.assigned_level);

  const save = async () => {
    if (needsReason && !normalizeName(reason)) {
      setProblem('Write one sentence on why.');
      return;
    }
    setSaving(true);
    try {
      await onOverride(band, reason);
      onClose();
    } catch (error) {
      setProblem(messageOf(error));
      setSaving(false);
    }
  };

  return (
    <fieldset class={styles.editor}>
      <legend>Override level</legend>
      <RadioGroup
        label="Level"
        value={band}
        onValue={setBand}
        options={BANDS.map(value => ({ value, label: levelNameOf(value).full }))}
      />
      {needsReason ? (
        <TextField
          label="Why?"
          value={reason}
          onValue={setReason}
          maxLength={200}
          error={problem}
        />
      ) : (
        problem && <p role="alert">{problem}</p>
      )}
      <div class="row">
        <Button variant="primary" busy={isSaving} onClick={save}>
          Save level
        </Button>
        <Button onClick={onClose}>Cancel</Button>
      </div>
    </fieldset>
  );
}

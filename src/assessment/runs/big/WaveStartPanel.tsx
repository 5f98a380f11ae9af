/*
 * Asks for the child's consent and lets the adult settle the round and form on the same page. A
 * pick goes to the parent through `onPick`, which may change the texts of the run; the yes or no
 * goes through `onAnswer` and ends this step. The panel keeps its own copy of the choice for the
 * radio buttons and stores nothing itself.
 */
import { useState } from 'preact/hooks';
import { NO_FORM_TWICE } from '../../../rules/assessment/big/wave-texts.ts';
import type { PlacementBundle } from '../../../rules/assessment/placement/placement-bundle.ts';
import { FORM_LABELS } from '../../../rules/assessment/placement/placement-cards.ts';
import {
  WAVE_FORMS,
  WAVES,
  type Wave,
  type WaveFormId,
} from '../../../rules/model/club-constants.ts';
import { RadioGroup } from '../../../ui/fields/RadioGroup.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { AssentCard } from '../parts/AssentCard.tsx';
import { PaperWay } from '../parts/PaperWay.tsx';
import { DraftMark } from './DraftMark.tsx';

interface WaveStartPanelProps {
  bundle: PlacementBundle;
  childId: string;
  childName: string;
  board: string | undefined;
  /** The round and the form that the run has now. */
  wave: Wave;
  form: WaveFormId;
  roundLabels: Readonly<Record<Wave, string>>;
  isDraft: boolean;
  /**
   * Gets both values, also when just one of them was changed.
   */
  onPick: (wave: Wave, form: WaveFormId) => void;
  onAnswer: (saidYes: boolean) => void;
}

/** The start: whether the child wants to read, and which round and form. */
export function WaveStartPanel(props: WaveStartPanelProps) {
  const { bundle, childName, roundLabels, isDraft, onPick, onAnswer } = props;
  // The props give the first choice only. Later changes to them do not move the radio buttons,
  // which follow what the adult picks here.
  const [chosen, setChosen] = useState({ wave: props.wave, form: props.form });
  const choose = (change: Partial<typeof chosen>) => {
    // A radio group knows its own field alone, so the other one is filled in from the present
    // choice. From BASELINE with WAVE_B, a click on Midline gives MIDLINE with WAVE_B.
    const next = { ...chosen, ...change };
    setChosen(next);
    // Compared with what the run has now, not with the last pick, so choosing what the run already
    // has reports nothing.
    if (next.wave !== props.wave || next.form !== props.form) onPick(next.wave, next.form);
  };
  return (
    <>
      <AssentCard
        script={bundle.assent_script}
        childName={childName}
        onYes={() => onAnswer(true)}
        onNo={() => onAnswer(false)}
      />
      <Card title="Big assessment">
        <p>
          Letter sounds, made-up words and a short passage, one minute each, after the usual
          placement. About 6–8 minutes.
        </p>
        <RadioGroup
          label="Which one"
          segments
          value={chosen.wave}
          onValue={wave => choose({ wave })}
          options={WAVES.map(value => ({ value, label: roundLabels[value] }))}
        />
        <RadioGroup
          label="Form"
          segments
          value={chosen.form}
          onValue={form => choose({ form })}
          options={WAVE_FORMS.map(value => ({ value, label: FORM_LABELS[value] }))}
        />
        <p class="row">
          <span class="muted">{NO_FORM_TWICE}</span>
          {isDraft && <DraftMark>Forms not reviewed yet</DraftMark>}
        </p>
        <p class="small">
          <PaperWay path="/paper/wave" childId={props.childId} board={props.board} />
        </p>
      </Card>
    </>
  );
}

/*
 * Closes the run in two steps. The thanks are shown while the child still looks on; after the
 * adult confirms that the child has left, the form for habits and note appears together with the
 * summary. Ticks and note are reported on each change, which lets the parent keep them and draw a
 * fresh preview, and `onSave` finishes the run.
 */
import type { ComponentChildren } from 'preact';
import { useLayoutEffect, useRef, useState } from 'preact/hooks';
import { L1_FLAG_HELP } from '../../../rules/assessment/big/l1-habits.ts';
import type { WaveBundle } from '../../../rules/assessment/big/wave-bundle.ts';
import { L1_FLAGS, type L1Flag } from '../../../rules/model/club-constants.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { CheckboxField } from '../../../ui/fields/CheckboxField.tsx';
import { TextField } from '../../../ui/fields/TextField.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { PartBar } from '../parts/PartBar.tsx';
import { SayLine } from './SayLine.tsx';

interface WaveWrapUpPanelProps {
  script: WaveBundle['praise_script'];
  /** Ticks and note to start from. */
  flags: readonly L1Flag[];
  note: string;
  /** The passage was skipped, and the child may still try it. */
  canUnlock: boolean;
  /** The summary as it will be saved. */
  preview: ComponentChildren;
  onUnlock: () => void;
  /**
   * Takes the full list of ticks and the full note each time, not just what changed, so a caller
   * can replace what it has.
   */
  onChange: (flags: readonly L1Flag[], note: string) => void;
  onSave: () => void;
}

/** Thanks first; what was heard is noted once the child no longer looks on. */
export function WaveWrapUpPanel(props: WaveWrapUpPanelProps) {
  const { flags, note, onChange } = props;
  // Starts as false whenever the panel is mounted, so a reopened run shows the thanks again before
  // any result. Nothing here sets it back.
  const [hasLeft, setLeft] = useState(false);
  if (hasLeft) return <Habits {...props} />;
  return (
    <Thanks
      {...props}
      onLeft={() => {
        setLeft(true);
        // Reports the starting ticks and note even if the adult goes on to change nothing, so the
        // parent has them before the form is used.
        onChange(flags, note);
      }}
    />
  );
}

/**
 * Keeps to what a child may see: neither a score nor the preview is drawn here, and the level in
 * the line about the passage is hidden.
 */
function Thanks(props: WaveWrapUpPanelProps & { onLeft: () => void }) {
  const { script, canUnlock, onUnlock, onLeft } = props;
  return (
    <>
      <Card title="Thank the child" data-testid="wave-praise">
        <SayLine igbo>{script.ig}</SayLine>
        <SayLine>{script.en}</SayLine>
        <p class="muted">Do not tell the child any score.</p>
        {canUnlock && (
          <p class="row">
            {/* The child is still there. */}
            <span>
              The passage was skipped<span hidden> (level L0 / L1)</span>.
            </span>
            <Button onClick={onUnlock}>Try the passage anyway</Button>
          </p>
        )}
      </Card>
      <PartBar
        actions={
          <Button variant="primary" onClick={onLeft}>
            The child has left
          </Button>
        }
      />
    </>
  );
}

/**
 * Here `atFirst` holds the starting ticks and note. From then on the local state leads, and new
 * props do not overwrite what is being typed; `preview` is taken afresh from the parent at each
 * render.
 */
function Habits({ preview, onChange, onSave, ...atFirst }: WaveWrapUpPanelProps) {
  const [flags, setFlags] = useState(atFirst.flags);
  const [note, setNote] = useState(atFirst.note);
  const card = useRef<HTMLElement>(null);
  // The button just pressed has gone with the thanks, and keyboard focus with it. The card takes
  // it over once, on mounting; `tabIndex={-1}` makes that possible without adding a stop for the
  // Tab key.
  useLayoutEffect(() => card.current?.focus(), []);

  const tick = (flag: L1Flag, isTicked: boolean) => {
    // Builds the list anew from `L1_FLAGS`, so it keeps that order and has no duplicates whatever
    // the order of the clicks. With the first and third ticked, ticking the second gives first,
    // second, third.
    const next = L1_FLAGS.filter(one => (one === flag ? isTicked : flags.includes(one)));
    setFlags(next);
    // Passes `next` because `flags` still holds the old ticks until the next render.
    onChange(next, note);
  };
  return (
    <>
      <Card ref={card} tabIndex={-1} title="Igbo sound habits" data-testid="wave-flags-form">
        <p class="muted">
          Tick what you heard in the whole session. Ticks do not change any score: you already
          marked right or wrong by these rules.
        </p>
        {L1_FLAGS.map(flag => {
          const { name, when, scoring } = L1_FLAG_HELP[flag];
          return (
            <CheckboxField
              key={flag}
              checked={flags.includes(flag)}
              onValue={isTicked => tick(flag, isTicked)}
              label={
                <b>
                  {flag} · {name}
                </b>
              }
              hint={
                <>
                  {when}
                  <br />
                  <span class="muted">{scoring}</span>
                </>
              }
            />
          );
        })}
        <TextField
          label="One-line note (optional)"
          maxLength={200}
          value={note}
          onValue={next => {
            // Sent along with the present ticks, as `onChange` expects both; leaving them out
            // would lose them for the parent.
            setNote(next);
            onChange(flags, next);
          }}
        />
      </Card>
      {preview}
      <PartBar
        actions={
          <Button variant="primary" onClick={onSave}>
            Save
          </Button>
        }
      />
    </>
  );
}

/*
 * Shows the accent guardrails as a table, one row for each, with buttons that play its sounds. The
 * table owns a single sound sample and hands it to the last column, while the other cells depend
 * on their row alone. A press sends the row's id along with the sound, and the status that comes
 * back is shown just in the row it names.
 */
import { ACCENT_GUARDRAILS, type AccentGuardrail } from '../../content/guides/accent-guardrails.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { DataTable } from '../../ui/layout/DataTable.tsx';
import styles from './AccentTable.module.css';
import { soundLabel, useSoundSample } from './use-sound-sample.ts';

/**
 * The hook is called here and not in `Sounds`, so that all rows share one sample and one status.
 */
export function AccentTable() {
  const sample = useSoundSample();
  return (
    <DataTable
      label="What to let go and what to fix"
      class={styles.table!}
      data-testid="ene-table"
      rows={ACCENT_GUARDRAILS}
      rowKey={row => row.id}
      rowProps={row => ({
        'data-testid': 'ene-row',
        'data-row': row.id,
        'data-model-only': String(row.model_only),
        'data-red': String(row.red_card !== null),
      })}
      columns={[
        { label: 'Sound / pattern', cell: row => <Pattern row={row} /> },
        { label: 'ENE accepted (OK)', cell: row => row.ene_ok },
        { label: 'Red-card line (fix)', cell: row => <WhatToFix row={row} /> },
        { label: 'Play', cell: row => <Sounds row={row} sample={sample} /> },
      ]}
    />
  );
}

function Pattern({ row }: { row: AccentGuardrail }) {
  return (
    <div class={styles.pattern}>
      <strong>{row.pattern}</strong>
      <span>{row.examples.join(', ')}</span>
      <small>
        RP: {row.rp} · {row.lessons}
      </small>
    </div>
  );
}

/**
 * `red_card` decides first: a row that has one shows that text, whatever `model_only` says. `note`
 * is shown for the others.
 */
function WhatToFix({ row }: { row: AccentGuardrail }) {
  if (row.red_card !== null) {
    return (
      <p class={styles.red} data-testid="ene-red">
        {row.red_card}
      </p>
    );
  }
  // The bold lead keeps apart two kinds of row without a red card: those that are a model only,
  // and those that are just not a red card.
  return (
    <p data-testid="ene-note">
      <strong>{row.model_only ? 'Model only, do not correct.' : 'Not a red card.'}</strong>{' '}
      {row.note}
    </p>
  );
}

function Sounds(props: { row: AccentGuardrail; sample: ReturnType<typeof useSoundSample> }) {
  const { row, sample } = props;
  // A row without sounds gets a dash and no status region.
  if (row.sounds.length === 0) return <>—</>;
  // The status region stays in the page while its text comes and goes, because screen readers
  // announce changes inside a region that is already there.
  return (
    <>
      <div class={styles.sounds}>
        {row.sounds.map(sound => (
          <Button
            key={sound}
            size="small"
            icon="play"
            aria-label={`Play ${soundLabel(sound)}`}
            data-testid="ene-play"
            data-sound={sound}
            onClick={() => sample.play(row.id, sound)}
          >
            {soundLabel(sound)}
          </Button>
        ))}
      </div>
      <div role="status" class={styles.status}>
        {sample.status?.rowId === row.id && (
          <span data-testid="ene-status">{sample.status.text}</span>
        )}
      </div>
    </>
  );
}

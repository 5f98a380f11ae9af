/*
 * Prints a record sheet for each ticked form of the Big assessment. It draws on two bundles: the
 * forms come from the wave bundle, the pass marks from the placement bundle's scoring rules. The
 * toolbar writes the chosen ids to a signal that filters the forms, and also links to the matching
 * cards.
 */
import { useSignal } from '@preact/signals';
import { waveBundle } from '../../../content/assessment/big-forms.ts';
import { placementBundle } from '../../../content/assessment/placement.ts';
import { formLabel } from '../../../rules/assessment/placement/placement-cards.ts';
import { WAVE_FORMS, type WaveFormId } from '../../../rules/model/club-constants.ts';
import { PrintPreview } from '../../../ui/print/PrintPreview.tsx';
import { PrintToolbar } from './PrintToolbar.tsx';
import { WaveSheet } from './WaveSheet.tsx';

export function PrintWaveSheets() {
  const chosen = useSignal<readonly WaveFormId[]>(WAVE_FORMS);
  const forms = waveBundle.ok ? waveBundle.bundle.forms : [];
  // Without these rules no sheet is drawn, even if the wave forms loaded, because WaveSheet needs
  // them for its routing lines.
  const rules = placementBundle.ok ? placementBundle.bundle.scoring_rules : null;
  return (
    <div>
      <PrintToolbar
        title="Big assessment record sheets"
        note="The teacher writes on these in the Baseline, Midline and Endline checks when there is no phone. One A4 page (one side) per child. Enter it into the app afterwards."
        ids={WAVE_FORMS}
        forms={chosen}
        labelOf={formLabel}
        other={{ path: '/print/wave-cards', label: 'Big assessment cards' }}
      />
      <PrintPreview>
        {rules &&
          forms
            .filter(form => chosen.value.includes(form.form_id))
            .map(form => <WaveSheet key={form.form_id} form={form} rules={rules} />)}
      </PrintPreview>
    </div>
  );
}

/*
 * Prints one placement record sheet for each ticked form. Forms, scoring rules and tag dictionary
 * come out of the same bundle, so a sheet's items and pass marks belong together. The toolbar
 * writes the chosen ids to a signal, and the page filters the forms by it.
 */
import { useSignal } from '@preact/signals';
import { placementBundle } from '../../../content/assessment/placement.ts';
import { formLabel } from '../../../rules/assessment/placement/placement-cards.ts';
import { PLACEMENT_FORMS } from '../../../rules/model/club-constants.ts';
import { PrintPreview } from '../../../ui/print/PrintPreview.tsx';
import { PlacementSheet } from './PlacementSheet.tsx';
import { PrintToolbar } from './PrintToolbar.tsx';

export function RecordSheetsPage() {
  const chosen = useSignal<readonly string[]>(PLACEMENT_FORMS);
  // When this is null, `?.` ends the whole chain below, filter and map included, so the preview
  // stays empty.
  const bundle = placementBundle.ok ? placementBundle.bundle : null;
  return (
    <div>
      <PrintToolbar
        title="Record sheets"
        note="The assessor writes on these when there is no phone. One A4 page per child. Enter it into the app afterwards."
        ids={PLACEMENT_FORMS}
        forms={chosen}
        labelOf={formLabel}
        other={{ path: '/print/cards', label: 'Placement cards' }}
      />
      <PrintPreview>
        {bundle?.forms
          .filter(form => chosen.value.includes(form.form_id))
          .map(form => (
            <PlacementSheet
              key={form.form_id}
              form={form}
              rules={bundle.scoring_rules}
              tags={bundle.igbo_tag_dictionary}
            />
          ))}
      </PrintPreview>
    </div>
  );
}

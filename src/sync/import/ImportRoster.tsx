import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { ImportSteps } from './ImportSteps.tsx';
import { chosenSource } from './import-links.ts';
import { SourceChooser } from './SourceChooser.tsx';

/** Takes in what another device sent. Leaving a source drops its preview, and nothing is written. */
export function ImportRoster() {
  const via = chosenSource();
  return (
    <div class="page page-cards">
      <PageHeader title="Import from another device" />
      {via ? <ImportSteps key={via} via={via} /> : <SourceChooser />}
    </div>
  );
}

import { useEffect } from 'preact/hooks';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { lazyPart } from '../../ui/lazy-part.tsx';
import { Loading } from '../../ui/status/Loading.tsx';
import { chosenSource } from './import-links.ts';
import { SourceChooser } from './SourceChooser.tsx';

const ImportSteps = lazyPart(async () => (await import('./ImportSteps.tsx')).ImportSteps, {
  waiting: <Loading />,
});

/** Takes in what another device sent. Leaving a source drops its preview; what a phone has sent goes on waiting. */
export function ImportRoster() {
  const via = chosenSource();
  // While the adult chooses, so that no source has to wait for it.
  useEffect(() => void ImportSteps.fetchCode(), []);
  return (
    <div class="page page-cards">
      <PageHeader title="Import from another device" />
      {via ? <ImportSteps key={via} via={via} /> : <SourceChooser />}
    </div>
  );
}

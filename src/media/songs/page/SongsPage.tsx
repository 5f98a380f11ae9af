/*
 * Lays out the song page, with the installed songs in the main column and the panel for getting
 * them at the side. Both are given the same installer, so a song the panel adds appears in the
 * list. A null `url` means there is no online pack.
 */
import { useLayoutEffect } from 'preact/hooks';
import { normaliseBaseUrl } from '../../../base/base-url.ts';
import { SONG_PACK_ADDRESS } from '../../../shell/build-settings.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { PageHeader } from '../../../ui/layout/PageHeader.tsx';
import { WithSidebar } from '../../../ui/layout/WithSidebar.tsx';
import { PackPanel } from './PackPanel.tsx';
import { PackInstaller } from './pack-installer.ts';
import { SongList } from './SongList.tsx';

// One for the window: coming back to the page shows the download that is still running.
const installer = new PackInstaller();

export function SongsPage() {
  const url = normaliseBaseUrl(SONG_PACK_ADDRESS);
  // The installer outlives the page, so its last count may be old.
  useLayoutEffect(() => void installer.refresh(), []);
  return (
    <div class="page">
      <PageHeader title="Songs" underTabs />
      <WithSidebar
        main={<SongList installer={installer} hasOnlinePack={url !== null} />}
        side={
          <Card title="Get or add songs" data-testid="songs">
            <PackPanel installer={installer} url={url} />
          </Card>
        }
      />
    </div>
  );
}

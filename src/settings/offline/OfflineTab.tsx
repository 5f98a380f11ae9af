/*
 * Lays out the offline settings, with the package report beside the storage panels. The caller's
 * single check goes to both the chip and the card, so the button and the report follow the same
 * run. Erasing is offered only to a session with the right to wipe.
 */
import { TopBarSlot } from '../../shell/frame/TopBarSlot.tsx';
import { isWideWindow } from '../../shell/frame/wide-window.ts';
import { session } from '../../shell/session/session.ts';
import settings from '../settings.module.css';
import { EraseDevicePanel } from './EraseDevicePanel.tsx';
import { BuildChip } from './package/BuildChip.tsx';
import { OfflinePackageCard } from './package/OfflinePackageCard.tsx';
import type { PackageCheck } from './package/use-package-check.ts';
import { StoragePanel } from './StoragePanel.tsx';

export function OfflineTab({ check }: { check: PackageCheck }) {
  // Made once and placed either in the top bar or above the panels, depending on the window.
  const chip = <BuildChip check={check} />;
  return (
    <>
      {isWideWindow() ? <TopBarSlot>{chip}</TopBarSlot> : chip}
      <div class={settings.pair}>
        <OfflinePackageCard check={check} />
        <div class="page">
          <StoragePanel />
          {session.can('device.wipe') && <EraseDevicePanel />}
        </div>
      </div>
    </>
  );
}

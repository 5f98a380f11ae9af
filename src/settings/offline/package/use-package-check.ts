import { useSignal } from '@preact/signals';
import { useEffect, useRef } from 'preact/hooks';
import { useAction } from '../../../ui/use-action.ts';
import { readOfflineManifest } from './offline-manifest.ts';
import { buildPackageReport, type PackageReport } from './package-report.ts';

export interface PackageCheck {
  /** The last check's; one that fails leaves it. */
  readonly report: PackageReport | null;
  readonly isRunning: boolean;
  readonly failure: string | null;
  run(): void;
}

/** Runs by itself once, when it is first shown. */
export function usePackageCheck(isShown: boolean): PackageCheck {
  const report = useSignal<PackageReport | null>(null);
  const checking = useAction();
  const hasBegun = useRef(false);

  function run(): void {
    void checking.run('run the check', async () => {
      // The facts need the texts of all lessons, which no other tab loads.
      const facts = import('./content-facts.ts').then(module => module.gatherContentFacts());
      report.value = buildPackageReport(...(await Promise.all([readOfflineManifest(), facts])));
    });
  }

  useEffect(() => {
    if (!isShown || hasBegun.current) return;
    hasBegun.current = true;
    run();
  }, [isShown]);

  return { report: report.value, isRunning: checking.isBusy, failure: checking.failure, run };
}

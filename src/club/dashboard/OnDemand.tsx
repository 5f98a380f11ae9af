import { useSignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { useEffect, useErrorBoundary } from 'preact/hooks';

interface OnDemandProps<Code> {
  /** One function for as long as the window lives: what it loaded is kept under it. */
  load: () => Promise<Code>;
  /** Stands in when the part can't be loaded or drawn. */
  failed?: ComponentChildren;
  children: (code: Code) => ComponentChildren;
}

const loaded = new Map<unknown, unknown>();

/** A part whose code comes after the page is drawn, and which may fail without the rest. */
export function OnDemand<Code>({ load, failed, children }: OnDemandProps<Code>) {
  const code = useSignal(loaded.get(load) as Code | undefined);
  const hasFailed = useSignal(false);
  const fail = (error: unknown) => {
    console.error('A part of the dashboard has failed', error);
    hasFailed.value = true;
  };
  useErrorBoundary(fail);
  useEffect(() => {
    load().then(module => {
      loaded.set(load, module);
      code.value = module;
    }, fail);
  }, [load]);

  return <>{hasFailed.value ? failed : code.value && children(code.value)}</>;
}

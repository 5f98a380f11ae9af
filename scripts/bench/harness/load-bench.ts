/**
 * Offers the page a loader that fetches one measurement module by name and makes its exports
 * globals.
 */
const MODULES = import.meta.glob<object>('../in-page/*.ts');

async function loadBench(name: string): Promise<void> {
  const load = MODULES[`../in-page/${name}.ts`];
  if (!load) throw new Error(`There is no scripts/bench/in-page/${name}.ts`);
  Object.assign(globalThis, await load());
}

Object.assign(globalThis, { loadBench });

const MODULES = import.meta.glob<object>('../in-page/*.ts');

async function loadBench(name: string): Promise<void> {
  Object.assign(globalThis, await MODULES[`../in-page/${name}.ts`]!());
}

Object.assign(globalThis, { loadBench });

import { onTestFinished } from 'vitest';

/** A second window of the same device: its own modules and globals, the same storage and channels. */
export interface OtherWindow {
  readonly globals: typeof globalThis;
  /** The window's own copy of a module, by its path under `src/`. */
  load<Module>(path: string): Promise<Module>;
  close(): void;
}

/** For tests in the browser. It is a frame, closed after the test, and it uses this window's `fetch`. */
export async function otherWindow(): Promise<OtherWindow> {
  const frame = document.createElement('iframe');
  frame.srcdoc = '<!doctype html>';
  frame.hidden = true;
  await new Promise(loaded => {
    frame.onload = loaded;
    document.body.append(frame);
  });
  const globals = frame.contentWindow as unknown as typeof globalThis;
  Object.assign(globals, {
    fetch: (path: string) => fetch(path),
    // The test runner wraps every `import()` in this.
    __vitest_browser_runner__: { wrapDynamicImport: (load: () => unknown) => load() },
  });
  const close = () => frame.remove();
  onTestFinished(close);
  return { globals, load: path => globals.eval(`import('/src/${path}')`), close };
}

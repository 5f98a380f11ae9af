import { playwright } from '@vitest/browser-playwright';
import { defineConfig } from 'vitest/config';
import { SLOWEST_STEP_MS } from './e2e/support/patience.ts';
import { findChromium } from './scripts/chromium.mjs';
import viteConfig from './vite.config.ts';

const preactModules = [
  'preact',
  'preact/hooks',
  'preact/jsx-runtime',
  'preact/jsx-dev-runtime',
  '@preact/signals',
];

// The tests write a day's hours in UTC, which in the far east are those of the next day.
process.env.TZ = 'UTC';

// A shared old machine is slow at times; a test that fails must mean a fault.
const patience = {
  testTimeout: 90_000,
  hookTimeout: 90_000,
  expect: { poll: { timeout: 20_000 } },
};

export default defineConfig({
  test: {
    projects: [
      {
        test: {
          name: 'node',
          environment: 'node',
          ...patience,
          // Without a page nothing is waited for: a test only takes as long as its work.
          testTimeout: 300_000,
          // Test files share their modules, which is five times faster: a test puts back what it stubs.
          isolate: false,
          include: ['{src,art,helper,scripts}/**/*.test.ts'],
          setupFiles: ['./src/testing/node-setup.ts'],
        },
      },
      {
        resolve: viteConfig.resolve,
        // Preact must exist once; discovered late, the test runner would load a second copy.
        optimizeDeps: {
          include: [
            ...preactModules,
            'idb',
            'fflate',
            'qr',
            'qr/decode.js',
            'axe-core',
            'pdfjs-dist/legacy/build/pdf.mjs',
          ],
        },
        test: {
          name: 'browser',
          ...patience,
          include: ['src/**/*.test.tsx'],
          setupFiles: ['./src/testing/browser-setup.ts'],
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            provider: playwright({ launchOptions: { executablePath: findChromium() } }),
            instances: [{ browser: 'chromium' }],
          },
        },
      },
      {
        // Journeys through the built application, as its users take them.
        test: {
          name: 'journeys',
          environment: 'node',
          include: ['e2e/**/*.test.ts'],
          testTimeout: 300_000,
          hookTimeout: 300_000,
          expect: { poll: { timeout: SLOWEST_STEP_MS } },
          // An offline copy has 2,000 files: reporting each to the tests, which don't ask, takes long.
          env: { PLAYWRIGHT_DISABLE_SERVICE_WORKER_NETWORK: '1' },
        },
      },
    ],
  },
});

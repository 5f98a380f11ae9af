/*
 * Offers to fill the device with sample data, provided that the build has a demo PIN and a loader
 * is registered. The panel checks both and leaves the rest to its buttons, which move one state
 * signal between resting, warning, loading and failed. Where data would be replaced, a first click
 * shows the warning and a second one loads; elsewhere one click is enough. Success reloads the
 * app, and a failure gives the page back with a message.
 */
import { useSignal } from '@preact/signals';
import { Button } from '../../ui/buttons/Button.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { fillWithSampleData } from '../background/sample-data.ts';
import { type Services, services } from '../background/services.ts';
import { DEMO_PIN } from '../build-settings.ts';
import styles from './SampleDataPanel.module.css';

interface Props {
  /** The device already holds data, which the sample club would replace. */
  replace?: boolean;
}

/** Demo builds offer a club to look around in; other builds show nothing here. */
export function SampleDataPanel({ replace = false }: Props) {
  const { loadSampleData } = services;
  if (DEMO_PIN === '' || !loadSampleData) return null;
  return (
    <section class={styles.panel} data-testid="sample-data">
      <h2>{replace ? 'Start over with sample data?' : 'Just looking around?'}</h2>
      <LoadButtons replace={replace} loader={loadSampleData} />
    </section>
  );
}

type Loader = Services['loadSampleData'];

function LoadButtons({ replace, loader }: { replace: boolean; loader: Loader }) {
  // With replace the path is resting, warning, loading, then failed if it goes wrong. Without it,
  // warning is never entered.
  const state = useSignal<'resting' | 'warning' | 'loading' | 'failed'>('resting');
  const isLoading = state.value === 'loading';

  async function load(): Promise<void> {
    state.value = 'loading';
    // An unlock or a setup step during the load would write between its records.
    document.body.inert = true;
    try {
      await fillWithSampleData(loader);
      // The hash is set first because a reload keeps the address, so the app starts again on its
      // root route. The page stays inert until the reload discards it.
      location.hash = '#/';
      location.reload();
    } catch (error) {
      console.error('Could not load the sample data', error);
      // After a failure this page lives on, and while it is inert not even the retry button could
      // be pressed.
      document.body.inert = false;
      state.value = 'failed';
    }
  }

  // Failed doesn't come back here: it keeps the warning and the erase button below, so a retry
  // takes one click.
  if (replace && state.value === 'resting') {
    return (
      <Button
        onClick={() => {
          state.value = 'warning';
        }}
      >
        Load sample data
      </Button>
    );
  }
  return (
    <>
      {replace && (
        <p data-testid="sample-data-warning">
          This erases everything on this device first: children, sessions, assessments and teachers.
          It cannot be undone.
        </p>
      )}
      {state.value === 'failed' && (
        <Alert tone="alert">
          The sample data could not be loaded. Close the app and try again.
        </Alert>
      )}
      <Button
        variant={replace ? 'danger' : 'plain'}
        disabled={isLoading}
        data-testid={replace ? 'sample-data-confirm' : undefined}
        onClick={load}
      >
        {isLoading
          ? 'Loading sample data…'
          : replace
            ? 'Erase and load sample data'
            : 'Load sample data'}
      </Button>
      {replace && (
        <Button
          disabled={isLoading}
          onClick={() => {
            // Works from warning and failed alike. It also drops the failure message, and the
            // warning has to be passed again.
            state.value = 'resting';
          }}
        >
          Cancel
        </Button>
      )}
    </>
  );
}

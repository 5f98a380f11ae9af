/*
 * Turns the text of a bundle file into an opened bundle and hands it to onBundle. With a club code
 * it tries that at once and asks for a code if it fails; without one it asks straight away. The
 * stage signal decides what is shown: a loading text, the code form, or nothing once the bundle
 * has been passed on. A result that comes after the component has gone is dropped.
 */
import { useSignal } from '@preact/signals';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { openBundleFile } from '../../data/sync/bundle-transfer.ts';
import { fileErrorText } from '../../rules/sync/bundle/bundle-error-texts.ts';
import type { OpenedBundle } from '../../rules/sync/bundle/sealed-bundle.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { FormActions } from '../../ui/fields/FormActions.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Loading } from '../../ui/status/Loading.tsx';
import type { OnBundle } from './on-bundle.ts';

interface Props {
  text: string;
  /** Tried first, without a word. */
  clubCode: string | undefined;
  onBundle: OnBundle;
}

/**
 * A null problem means the code is being asked for without any error to report.
 */
type Stage = { name: 'opening' | 'opened' } | { name: 'asking'; problem: string | null };

/** Opens one bundle file, and asks for its transfer code where the club's own does not do. */
export function FileOpener({ text, clubCode, onBundle }: Props) {
  // Starts as opening when there is a club code, so the code form does not flash up before the
  // effect below begins.
  const stage = useSignal<Stage>(
    clubCode === undefined ? { name: 'asking', problem: null } : { name: 'opening' },
  );
  const code = useSignal('');
  const isShown = useRef(true);

  async function open(secret: string, wasTyped: boolean): Promise<void> {
    stage.value = { name: 'opening' };
    // An exception is treated as a corrupt file, so there is one path for failures and the loading
    // text cannot stay for good.
    const opened = await openBundleFile(text, secret).catch(
      (): OpenedBundle => ({ ok: false, error: 'CORRUPT' }),
    );
    // Opening takes seconds on a phone: another file may have been picked meanwhile.
    if (!isShown.current) return;
    if (opened.ok) {
      // Awaited before the stage changes, so the loading text stays until the receiver is done
      // with the bundle.
      await onBundle(opened.bundle);
      stage.value = { name: 'opened' };
    } else if (opened.error !== 'WRONG_SECRET') {
      stage.value = { name: 'asking', problem: fileErrorText('CORRUPT') };
    } else {
      // The adult typed nothing when the club's own code failed, so the form appears without a
      // complaint. After a typed code fails, it says so.
      stage.value = { name: 'asking', problem: wasTyped ? fileErrorText('WRONG_SECRET') : null };
    }
  }

  useLayoutEffect(() => {
    // Runs once, on mount. A changed text or club code is not picked up, so the caller must give a
    // new key for a new text, as FileImportPanel does.
    if (clubCode !== undefined) void open(clubCode, false);
    return () => {
      isShown.current = false;
    };
  }, []);

  if (stage.value.name === 'opening') return <Loading>Opening the file…</Loading>;
  if (stage.value.name !== 'asking') return null;
  return (
    <CodeForm
      code={code.value}
      problem={stage.value.problem}
      onCode={typed => {
        code.value = typed;
      }}
      onSubmit={() => open(code.value, true)}
    />
  );
}

interface CodeFormProps {
  code: string;
  problem: string | null;
  onCode: (code: string) => void;
  onSubmit: () => void;
}

/**
 * The loading text replaces this form during each try, so a failed try mounts it anew and the
 * focus returns to the field. The typed code lives in the parent and is still there to correct.
 */
function CodeForm({ code, problem, onCode, onSubmit }: CodeFormProps) {
  const field = useRef<HTMLInputElement & HTMLTextAreaElement>(null);
  useLayoutEffect(() => field.current?.focus(), []);
  return (
    <form
      class="form"
      onSubmit={event => {
        event.preventDefault();
        onSubmit();
      }}
    >
      <TextField
        ref={field}
        id="qvb-secret"
        data-testid="qvb-secret"
        label="Transfer code"
        hint="8 letters and numbers. The lead teacher's device shows it under Settings › Club and Data › Export."
        igbo={false}
        autocapitalize="characters"
        value={code}
        onValue={onCode}
      />
      {problem && (
        <Alert tone="alert" data-testid="file-problem">
          {problem}
        </Alert>
      )}
      <FormActions>
        <Button type="submit" variant="primary" disabled={!code.trim()}>
          Open the file
        </Button>
      </FormActions>
    </form>
  );
}

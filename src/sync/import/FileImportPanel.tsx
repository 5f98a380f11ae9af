import { useSignal } from '@preact/signals';
import { useMemo, useRef } from 'preact/hooks';
import { messageOf } from '../../base/message-of.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { readBundleHeader } from '../../rules/sync/bundle/bundle-envelope.ts';
import { fileErrorText } from '../../rules/sync/bundle/bundle-error-texts.ts';
import type { BundleKind } from '../../rules/sync/bundle/sync-bundle.ts';
import { Field } from '../../ui/fields/Field.tsx';
import { FilePicker } from '../../ui/fields/FilePicker.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { whenText } from '../when-text.ts';
import { FileOpener } from './FileOpener.tsx';
import type { OnBundle } from './on-bundle.ts';

/** A phone's share sheet may have sent the file as `.qvb.txt`. */
const ACCEPTED = '.qvb,.qvbak,application/octet-stream,.txt,text/plain';
/** Far beyond any club. A video picked by mistake would use up a phone's memory. */
const MAX_FILE_BYTES = 64 * 1_048_576;

const CONTENTS: Readonly<Record<BundleKind, string>> = {
  ROSTER: "the children's list",
  RESULTS_SUMMARY: 'results',
  FULL: 'everything (backup)',
};

interface Props {
  club: Cohort | null;
  onBundle: OnBundle;
}

type Picked = { text: string } | { problem: string };

/** With an initial text, from the laptop or the cloud, there is no file to pick. */
export function FileImportPanel({ initialText, ...props }: Props & { initialText?: string }) {
  return initialText === undefined ? (
    <PickedFile {...props} />
  ) : (
    <BundleFile {...props} text={initialText} />
  );
}

function PickedFile(props: Props) {
  const picked = useSignal<Picked | null>(null);
  const latest = useRef<File | null>(null);

  async function take(input: HTMLInputElement): Promise<void> {
    const file = input.files?.[0];
    if (!file) return;
    // The browser stays silent when the same file is picked again, as after plugging a stick back in.
    input.value = '';
    latest.current = file;
    picked.value = null;
    const read = await readFile(file);
    if (latest.current === file) picked.value = read;
  }

  const file = picked.value;
  return (
    <>
      <Field id="qvb-file" label="Pick the file (.qvb)">
        <FilePicker
          id="qvb-file"
          testid="qvb-file"
          accept={ACCEPTED}
          onchange={event => take(event.currentTarget)}
        />
      </Field>
      {file &&
        ('text' in file ? (
          <BundleFile {...props} text={file.text} />
        ) : (
          <Refusal text={file.problem} />
        ))}
    </>
  );
}

async function readFile(file: File): Promise<Picked> {
  if (file.size > MAX_FILE_BYTES) return { problem: fileErrorText('NOT_QVB') };
  try {
    return { text: await file.text() };
  } catch (error) {
    return { problem: `Could not read the file: ${messageOf(error)}` };
  }
}

/** The header is plain: a file of another club is refused before any code is asked. */
function BundleFile({ text, club, onBundle }: Props & { text: string }) {
  const read = useMemo(() => readBundleHeader(text), [text]);
  if (!read.ok) return <Refusal text={fileErrorText(read.error)} />;
  const { cohort_id, kind, created_at } = read.header;
  if (club && club.cohort_id !== cohort_id) return <Refusal text={fileErrorText('OTHER_COHORT')} />;
  return (
    <>
      <p data-testid="file-info">
        This file has {CONTENTS[kind]}, exported {whenText(created_at)}.
      </p>
      <FileOpener key={text} text={text} clubCode={club?.transfer_secret} onBundle={onBundle} />
    </>
  );
}

function Refusal({ text }: { text: string }) {
  return (
    <Alert tone="alert" data-testid="file-problem">
      {text}
    </Alert>
  );
}

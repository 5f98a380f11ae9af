import { useSignal } from '@preact/signals';
import { useMemo, useRef } from 'preact/hooks';
import { messageOf } from '../../base/message-of.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { isSampleClub } from '../../rules/model/sample-club.ts';
import { BUNDLE_FORMAT, readBundleHeader } from '../../rules/sync/bundle/bundle-envelope.ts';
import { type BundleRefusal, fileErrorText } from '../../rules/sync/bundle/bundle-error-texts.ts';
import type { BundleKind } from '../../rules/sync/bundle/sync-bundle.ts';
import { isTouchDevice } from '../../shell/device.ts';
import { Field } from '../../ui/fields/Field.tsx';
import { FilePicker } from '../../ui/fields/FilePicker.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { OldClubHint, OtherClubHint } from '../preview/OtherClubHint.tsx';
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

type Picked = { text: string; isBackup: boolean } | { problem: string };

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
      <Field
        id="qvb-file"
        label="Pick the file (.qvb)"
        hint="A backup from a stick or folder ends in .qvbak."
      >
        <FilePicker
          id="qvb-file"
          testid="qvb-file"
          accept={ACCEPTED}
          onchange={event => take(event.currentTarget)}
        />
      </Field>
      {file &&
        ('text' in file ? <BundleFile {...props} {...file} /> : <Refusal text={file.problem} />)}
    </>
  );
}

async function readFile(file: File): Promise<Picked> {
  if (file.size > MAX_FILE_BYTES) return { problem: fileErrorText('NOT_QVB') };
  try {
    return { text: await file.text(), isBackup: file.name.endsWith('.qvbak') };
  } catch (error) {
    return { problem: `Could not read the file: ${messageOf(error)}` };
  }
}

interface BundleFileProps extends Props {
  text: string;
  /** From a backup folder, which holds earlier ones. */
  isBackup?: boolean;
}

/** The header is plain: a file of another club is refused before any code is asked. */
function BundleFile({ text, isBackup, club, onBundle }: BundleFileProps) {
  const read = useMemo(() => readBundleHeader(text), [text]);
  if (!read.ok) {
    const refusal = refusalOf(text, read.error);
    return (
      <>
        <Refusal text={fileErrorText(refusal)} />
        {isBackup && refusal === 'CORRUPT' && (
          <p data-testid="earlier-backup">
            Or look in the same folder for the backup before this one, and open that.
          </p>
        )}
      </>
    );
  }
  const { cohort_id, kind, created_at } = read.header;
  if (club && club.cohort_id !== cohort_id) {
    return (
      <>
        <Refusal text={fileErrorText('OTHER_COHORT')} />
        <OtherClubHint there={cohort_id}>
          {kind === 'FULL' && !isTouchDevice() ? <OldClubHint /> : undefined}
        </OtherClubHint>
      </>
    );
  }
  return (
    <>
      <p data-testid="file-info">
        This file has {CONTENTS[kind]}, exported {whenText(created_at)}.
      </p>
      {!club && isSampleClub(cohort_id) && (
        <p data-testid="sample-file">
          It is from the sample club, which is for practice. To join your own club, pick its file,
          or open it on the laptop and get its list.
        </p>
      )}
      <FileOpener key={text} text={text} clubCode={club?.transfer_secret} onBundle={onBundle} />
    </>
  );
}

/**
 * A stick that is pulled out too early holds the beginning of a file, nothing of it, or only zeros. A worn one gives
 * back 0xFF for what it has lost, which no version writes.
 */
function refusalOf(text: string, error: BundleRefusal): BundleRefusal {
  const isBundle = text.startsWith(`{"format":"${BUNDLE_FORMAT}"`);
  const isBroken =
    /^[\0\uFFFD]*$/.test(text) || (isBundle && (error === 'NOT_QVB' || /\uFFFD/.test(text)));
  return isBroken ? 'CORRUPT' : error;
}

function Refusal({ text }: { text: string }) {
  return (
    <Alert tone="alert" data-testid="file-problem">
      {text}
    </Alert>
  );
}

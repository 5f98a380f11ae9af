/*
 * Edits the address of the backup server and this device's token, for a first setup as well as for
 * a later change. Both fields start from the given config, or empty without one. Saving hands them
 * to saveCloudConfig, which either refuses one field, shown beside that field, or returns the
 * saved config, which goes on to onSaved. Errors thrown on the way appear as an alert below the
 * fields.
 */
import { useSignal } from '@preact/signals';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { saveCloudConfig } from '../../data/sync/cloud/cloud-settings.ts';
import type { CloudConfig } from '../../rules/sync/cloud/cloud-config.ts';
import { useKeptSignal } from '../../shell/session/use-kept.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { FormActions } from '../../ui/fields/FormActions.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import { focusIfLost } from '../../ui/focus-if-lost.ts';
import { Alert } from '../../ui/status/Alert.tsx';
import { useAction } from '../../ui/use-action.ts';
import styles from './CloudSettingsForm.module.css';

interface Props {
  config: CloudConfig | null;
  onSaved: (config: CloudConfig) => unknown;
  onCancel?: (() => void) | undefined;
}

export function CloudSettingsForm({ config, onSaved, onCancel }: Props) {
  const server = useKeptSignal('cloud server', config?.server ?? '');
  // A secret, which a lock takes out of memory.
  const token = useSignal(config?.token ?? '');
  // Holds one refusal at most, because each save replaces the whole object. A refused address
  // gives an entry for server alone, so an earlier message on the token is gone.
  const refusal = useSignal<Partial<Record<keyof CloudConfig, string>>>({});
  const saving = useAction();
  const form = useRef<HTMLFormElement>(null);
  // The ref is filled before a layout effect runs, which is why the assertion holds. The empty
  // dependency list keeps later renders from moving the focus while someone types.
  useLayoutEffect(() => focusIfLost(form.current!.querySelector('input')), []);

  const errorOf = (field: keyof CloudConfig) =>
    refusal.value[field] && <span role="alert">{refusal.value[field]}</span>;

  function save(event: Event): void {
    event.preventDefault();
    void saving.run('save', async () => {
      const saved = await saveCloudConfig(server.value, token.value);
      // A refusal is a normal result, not an exception: the form stays open with what was typed,
      // and the message lands under the field it names. Success clears earlier messages.
      refusal.value = saved.ok ? {} : { [saved.field]: saved.message };
      // Awaited so that the button stays busy until the parent has finished its own work, which
      // may be asynchronous, such as reading the stored settings again.
      if (saved.ok) await onSaved(saved.config);
    });
  }

  return (
    <form
      ref={form}
      class={styles.form}
      noValidate
      onSubmit={save}
      data-testid="cloud-settings-form"
    >
      <div class={styles.fields}>
        <TextField
          label="Server address"
          hint="The person who runs the backup server gives you this. It starts with https://"
          id="cloud-server"
          type="url"
          autocapitalize="none"
          igbo={false}
          value={server.value}
          onValue={typed => {
            server.value = typed;
          }}
          error={errorOf('server')}
        />
        <TextField
          label="Device token"
          hint="Each device gets its own token. Keep it private, like a PIN."
          id="cloud-token"
          type="password"
          autocapitalize="none"
          igbo={false}
          value={token.value}
          onValue={typed => {
            token.value = typed;
          }}
          error={errorOf('token')}
        />
      </div>
      {saving.failure && <Alert tone="alert">{saving.failure}</Alert>}
      <FormActions>
        {onCancel && <Button onClick={onCancel}>Cancel</Button>}
        <Button type="submit" variant="primary" busy={saving.isBusy}>
          Save
        </Button>
      </FormActions>
    </form>
  );
}

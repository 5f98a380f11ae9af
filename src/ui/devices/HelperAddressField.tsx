/*
 * A labelled text field bound to a signal that the caller owns: it shows the signal's value and
 * writes whatever the field reports straight back, without checking that it is an address.
 */
import type { Signal } from '@preact/signals';
import { TextField } from '../fields/TextField.tsx';

interface HelperAddressFieldProps {
  label: string;
  address: Signal<string>;
  testid: string;
}

/** Where an adult types the address that the helper's window shows. */
export function HelperAddressField({ label, address, testid }: HelperAddressFieldProps) {
  return (
    <TextField
      label={label}
      value={address.value}
      onValue={typed => {
        address.value = typed;
      }}
      placeholder="address:8765"
      inputMode="url"
      autocapitalize="none"
      igbo={false}
      data-testid={testid}
    />
  );
}

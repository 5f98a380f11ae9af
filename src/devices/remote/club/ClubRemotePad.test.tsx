/*
 * Mounts the pad with a made-up status and a mock sender, then checks the commands sent, the
 * buttons enabled and the places of the buttons. The status sits in a signal, so a test can change
 * it after mounting and see the pad redraw.
 */
import { signal } from '@preact/signals';
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import type { ClubStatus } from '../../../rules/screen/club/club-status.ts';
import { aClubStatus } from '../../../testing/devices/remote-links.ts';
import { mount } from '../../../testing/mount.tsx';
import { ClubRemotePad } from './ClubRemotePad.tsx';

const shown = (id: string) => page.getByTestId(`club-remote-${id}`);
/**
 * Gives the short name used in the tables below, for example 'back' for 'club-remote-back'.
 */
const idOf = (button: HTMLElement) => button.dataset['testid']!.replace('club-remote-', '');

/**
 * Null fields mean that no status has arrived, while an empty object gives the helper's default
 * status.
 */
function aPad(fields: Partial<ClubStatus> | null, connected = true) {
  const status = signal(fields && aClubStatus(fields));
  const send = vi.fn();
  const Pad = () => (
    <ClubRemotePad
      club={status.value && { status: status.value, at_ms: 0 }}
      connected={connected}
      send={send}
    />
  );
  const host = mount(<Pad />);
  // Queried anew at each call, because the action button comes and goes with the status.
  return { status, send, buttons: () => [...host.querySelectorAll('button')] };
}

test('each button sends its wish', () => {
  const { send, buttons } = aPad({});
  // The mock changes no status, so pressing Eyes or Dark does not disable the buttons after it.
  // The expected list follows the order on the page.
  for (const button of buttons()) button.click();
  expect(send.mock.calls.flat()).toEqual([
    { type: 'DOTS', on: false },
    { type: 'MASK', on: true },
    { type: 'QUIET', on: true },
    { type: 'BLACK', on: true },
    { type: 'BLOCK', delta: -1 },
    { type: 'BLOCK', delta: 1 },
    { type: 'ACTION' },
    { type: 'STEP', delta: -1 },
    { type: 'STEP', delta: 1 },
  ]);
});

// Quiet and dark leave just their own two switches working. Block 0 turns off both block buttons;
// block 1 turns off the previous one. A null action has no button, so its name is missing from the
// list.
test.each<[Partial<ClubStatus> | null, boolean, string]>([
  [null, true, ''],
  [{}, false, ''],
  [{ quiet: true, black: true }, true, 'quiet black'],
  [{ dots: null, mask: null, action: null, block_no: 0 }, true, 'quiet black back nextstep'],
  [{ block_no: 1, next: null }, true, 'dots mask quiet black action back nextstep'],
])('with %j, connected %s, these work: %s', (fields, connected, working) => {
  const enabled = aPad(fields, connected)
    .buttons()
    .filter(button => !button.disabled);
  expect(enabled.map(idOf).join(' ')).toBe(working);
});

test('no button moves when the notes, the notice or the action change', async () => {
  // Starts without an action, so the later default status makes that button appear. It is left out
  // of the places, having none to compare before.
  const { status, buttons } = aPad({ action: null });
  const places = () =>
    buttons()
      .filter(button => idOf(button) !== 'action')
      .map(button => button.getBoundingClientRect().top);
  const before = places();
  // Twelve notes of 390 characters each, to put far more text above the buttons than the pad
  // starts with.
  const lines = Array(12).fill({ adult: 'A2', text: 'Say the sound. '.repeat(26) });
  status.value = aClubStatus({ black: true, prompt: { lines, hidden: 2, two_adults: true } });
  await expect.element(shown('off')).toHaveTextContent('The big screen is dark.');
  await expect.element(shown('hidden')).toHaveTextContent(/^2 notes .* to read them\.$/);
  expect(places()).toEqual(before);
});

/*
 * Checks who gets a certificate, how many sheets that makes, and what remains when the records are
 * read again, can't be read, or change elsewhere. Children are put straight into the store, and
 * the tests then look at the names on the sheets, the summary line and the club field.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { session } from '../../shell/session/session.ts';
import { getStore } from '../../store/store.ts';
import { aChild } from '../../testing/club/club.ts';
import { damageRow } from '../../testing/damage.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { PrintCertificates } from './PrintCertificates.tsx';

/**
 * The name doubles as the id, so children in one test need different names.
 */
const addChild = (name: string, active = true) =>
  getStore().students.put(aChild({ student_id: name, display_name: name, active }));
const names = () =>
  page
    .getByTestId('cert-name')
    .elements()
    .map(name => name.textContent);
const summary = page.getByTestId('cert-summary');

test('active children get one in name order, and a cleared tick outlasts the print dialog', async () => {
  await signInAs('TEACHER');
  for (const name of ['Uche', 'Ọbi', 'Ada']) await addChild(name);
  await addChild('Bola', false);
  mount(<PrintCertificates />);
  // Three active children at two to a sheet need 2 sheets; Bola is not active and adds nothing.
  await expect.element(summary).toHaveTextContent('3 certificates on 2 sheets of A4.');

  await page.getByLabelText('Ọbi').click();
  await addChild('Zara');
  // Stands for the window getting its focus back after the print dialog, which makes the page read
  // the children again.
  dispatchEvent(new Event('focus'));
  // Zara arrives ticked while Ọbi stays out, because the page remembers who was left out and not
  // who was chosen.
  await expect.poll(names).toEqual(['Ada', 'Uche', 'Zara']);
  await page.getByLabelText('Ọbi').click();
  expect(names()).toEqual(['Ada', 'Ọbi', 'Uche', 'Zara']);
});

test('blank certificates print though the children can’t be read', async () => {
  await signInAs('TEACHER');
  await addChild('Ada');
  await damageRow(getStore(), 'students');
  mount(<PrintCertificates />);
  await expect.element(page.getByRole('alert')).toHaveTextContent('Could not load the children: ');
  await expect.element(page.getByTestId('print')).toBeDisabled();
  // With no child to print for, one blank is enough to bring the button back.
  await page.getByLabelText('Blank certificates').fill('1');
  await expect.element(summary).toHaveTextContent('1 certificate on 1 sheet of A4.');
  await expect.element(page.getByTestId('print')).toBeEnabled();
});

test('they carry the club’s new name when another window has changed it', async () => {
  await signInAs('TEACHER');
  await addChild('Ada');
  mount(<PrintCertificates />);
  await expect.element(summary).toHaveTextContent('1 certificate');
  const [club] = await getStore().cohorts.list();
  await getStore().cohorts.put({ ...club!, name: 'Moonlight readers' });
  await session.refreshCohort();
  await expect.element(page.getByTestId('cert-club')).toHaveValue('Moonlight readers');
  // An emptied field has to stay empty: the empty text counts as typed, so the club's own name
  // must not jump back in.
  await page.getByTestId('cert-club').clear();
  await expect.element(page.getByTestId('cert-club')).toHaveValue('');
});

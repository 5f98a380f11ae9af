import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { dateOfDay, dayNumberOf, formatDate, localDate } from '../../base/dates.ts';
import { session } from '../../shell/session/session.ts';
import { getStore } from '../../store/store.ts';
import { aChild, allHere, aSession, marks } from '../../testing/club/club.ts';
import { damageRow } from '../../testing/damage.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { PrintCertificates } from './PrintCertificates.tsx';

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
  await expect.element(summary).toHaveTextContent('3 certificates on 2 sheets of A4.');

  await page.getByLabelText('Ọbi').click();
  await addChild('Zara');
  dispatchEvent(new Event('focus'));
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
  await page.getByTestId('cert-club').clear();
  await expect.element(page.getByTestId('cert-club')).toHaveValue('');
});

test('whoever prints on the day before the show reads which date to write', async () => {
  await signInAs('TEACHER');
  const tomorrow = dateOfDay(dayNumberOf(localDate()) + 1);
  await getStore().classSessions.put(aSession({ session_date: tomorrow }));
  mount(<PrintCertificates />);
  await expect
    .element(page.getByTestId('cert-date'))
    .toHaveAccessibleDescription(`For the next session, write ${formatDate(tomorrow)}`);
  await expect.element(page.getByTestId('cert-date')).toHaveValue(formatDate(localDate()));
});

test('the show of one weekday has certificates for its own children, and the others can be ticked', async () => {
  await signInAs('TEACHER');
  for (const name of ['a', 'b', 'y', 'z']) await addChild(name);
  const day = (ahead: number, here: string) => {
    const session_date = dateOfDay(dayNumberOf(localDate()) + ahead);
    const attendance_records = marks(allHere(here), session_date);
    const week_number = 3 + Math.floor(ahead / 7);
    return aSession({
      class_session_id: `${ahead}`,
      session_date,
      week_number,
      attendance_records,
    });
  };
  await getStore().classSessions.putMany([day(-14, 'ab'), day(-12, 'yz'), day(-7, 'ab')]);
  await getStore().classSessions.putMany([day(-5, 'yz'), day(0, '')]);
  mount(<PrintCertificates />);
  await expect.poll(names).toEqual(['a', 'b']);
  await expect.element(page.getByTestId('cert-day')).toHaveTextContent('another weekday');
  await page.getByLabelText('z').click();
  expect(names()).toEqual(['a', 'b', 'z']);
});

/*
 * Mounts components with a long name that has no space to break at, and checks that nothing
 * reaches beyond a narrow box. The first entry of each case only completes the test's title.
 */
import { expect, test } from 'vitest';
import { mount } from '../testing/mount.tsx';
import { Button } from './buttons/Button.tsx';
import { InlineQuestion } from './dialogs/InlineQuestion.tsx';
import { CheckboxField } from './fields/CheckboxField.tsx';
import { RadioGroup } from './fields/RadioGroup.tsx';
import { Card } from './layout/Card.tsx';
import { EmptyState } from './status/EmptyState.tsx';

/**
 * Ten letters, six times: 60 without a break.
 */
const NAME = 'Chukwuemek'.repeat(6);
const nothing = () => {};

test.each([
  ['a button', <Button>Not {NAME}?</Button>],
  ['a card’s title', <Card title={NAME} />],
  ['a checkbox', <CheckboxField label={`${NAME} said yes`} checked={false} onValue={nothing} />],
  [
    'a segment',
    <RadioGroup
      label="Assessor"
      segments
      options={[{ value: 'T1', label: NAME }]}
      value="T1"
      onValue={nothing}
    />,
  ],
  [
    'a question',
    <InlineQuestion label="Delete" confirm="Delete" onConfirm={nothing} onClose={nothing}>
      Delete {NAME}?
    </InlineQuestion>,
  ],
  ['an empty list', <EmptyState title={`No child matches “${NAME}”.`} />],
])('a name of 60 letters in %s stays within a phone’s width', (_place, content) => {
  const host = mount(content);
  host.style.width = '336px';
  // scrollWidth does not fall below the box's inner width, so content that fits gives 336 and
  // content that sticks out gives more.
  expect(host.scrollWidth).toBe(336);
});

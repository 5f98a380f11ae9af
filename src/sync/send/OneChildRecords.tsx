/*
 * Lets an adult pick one child of the club and go on to that child's records page. The options
 * load per club through useRecords, and Loaded holds back the select and the button until they are
 * there. The pick stays in a local signal and leaves this card only as the id in the link.
 */
import { useSignal } from '@preact/signals';
import { compareCodeUnits } from '../../base/compare.ts';
import { loadClub } from '../../data/load-club.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { useRecords } from '../../shell/use-records.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { FormActions } from '../../ui/fields/FormActions.tsx';
import { SelectField, type SelectOption } from '../../ui/fields/SelectField.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Loaded } from '../../ui/status/Loaded.tsx';

export function OneChildRecords({ clubId }: { clubId: string }) {
  const children = useRecords(() => loadChildOptions(clubId), [clubId]);
  // Holds the student_id of the picked child. Until there is one, a disabled button with the same
  // words stands where the link will be, so no link without an id can be followed.
  const chosen = useSignal('');
  return (
    <Card title="One child’s records">
      <p class="muted">
        Everything kept about one child, to show or give to the family: view, print or save it.
      </p>
      <Loaded records={children} what="the children">
        {options => (
          <>
            <SelectField
              id="one-child"
              data-testid="one-child-select"
              label="Child"
              labelHidden
              value={chosen.value}
              onValue={id => {
                chosen.value = id;
              }}
              options={options}
            />
            <FormActions>
              {chosen.value ? (
                <LinkButton
                  href={href('/student/records', { id: chosen.value })}
                  data-testid="one-child-open"
                >
                  Open records
                </LinkButton>
              ) : (
                <Button disabled>Open records</Button>
              )}
            </FormActions>
          </>
        )}
      </Loaded>
    </Card>
  );
}

/**
 * Asks for the students alone, and orders them by learner_code, not by the name that the label
 * shows first.
 */
async function loadChildOptions(clubId: string): Promise<SelectOption<string>[]> {
  const { students } = await loadClub(clubId, ['students']);
  const options = students
    .sort((a, b) => compareCodeUnits(a.learner_code, b.learner_code))
    .map(child => ({
      value: child.student_id,
      label: `${child.display_name} · ${child.learner_code}`,
    }));
  // The placeholder goes in after the sort, so it stays on top whatever the codes are. A club
  // without children gets a list of this one entry.
  return [{ value: '', label: 'Choose a child…' }, ...options];
}

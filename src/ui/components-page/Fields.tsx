/*
 * Shows each kind of form field with sample values, including disabled fields and fields with an
 * error. The fields are controlled: what is typed or picked goes through the setter into the state
 * here and comes back as the value. Each live field has a state of its own, so no change in one
 * touches another. The disabled ones have a fixed value and an empty handler.
 */
import { useState } from 'preact/hooks';
import { CheckboxField } from '../fields/CheckboxField.tsx';
import { NumberField } from '../fields/NumberField.tsx';
import { RadioGroup } from '../fields/RadioGroup.tsx';
import { SearchBox } from '../fields/SearchBox.tsx';
import { SelectField } from '../fields/SelectField.tsx';
import { TextField } from '../fields/TextField.tsx';
import { Card } from '../layout/Card.tsx';
import styles from './ComponentsPage.module.css';

/**
 * The value is what the state stores and the label is what is shown. The starting group must be
 * one of these values.
 */
const GROUPS = [
  { value: 'sun', label: 'Sun readers' },
  { value: 'boats', label: 'River boats' },
  { value: 'palm', label: 'Ụmụ Palm' },
];

export function Fields() {
  // Starts with a dotted letter, so that the field is seen with Igbo text in it.
  const [name, setName] = useState('Ọluchi');
  const [note, setNote] = useState('');
  // The error beside this field is fixed text and not the result of a check, so it stays whatever
  // is typed.
  const [code, setCode] = useState('12');
  // null stands for no number, which is different from 0. The field is told to keep to 1 to 60,
  // and the start value of 15 lies within that.
  const [minutes, setMinutes] = useState<number | null>(15);
  const [group, setGroup] = useState('boats');
  const [isNew, setIsNew] = useState(true);
  // The union type ties the state to the two options: an option with another value would not fit
  // the setter.
  const [day, setDay] = useState<'SAT' | 'FRI'>('SAT');
  // null means that nothing is chosen yet, and this is what shows the error under the group. Any
  // choice clears it, 'NO' included, since it is a non-empty string and so counts as truthy.
  const [answer, setAnswer] = useState<'YES' | 'PART' | 'NO' | null>(null);
  const [search, setSearch] = useState('Ada');
  return (
    <Card title="Fields">
      <div class={styles.fields}>
        <div class="form">
          <TextField
            label="Display name"
            hint="The name that the child is called by."
            value={name}
            onValue={setName}
          />
          <TextField
            label="Club code"
            igbo={false}
            value={code}
            onValue={setCode}
            error="A club code has six letters. Look at the sheet in the club box."
          />
          <TextField
            label="Note"
            rows={3}
            value={note}
            onValue={setNote}
            placeholder="What helped?"
          />
          <TextField label="Device name" value="Club laptop" onValue={() => {}} disabled />
        </div>
        <div class="form">
          <NumberField
            label="Length of the part"
            unit="minutes"
            min={1}
            max={60}
            value={minutes}
            onValue={setMinutes}
          />
          <SelectField label="Class" value={group} onValue={setGroup} options={GROUPS} />
          <SearchBox label="Search children" value={search} onValue={setSearch} />
          <CheckboxField
            label="New in the club"
            hint="Shown on the check-in list for four weeks."
            checked={isNew}
            onValue={setIsNew}
          />
          <CheckboxField label="Has a phone at home" checked={false} disabled onValue={() => {}} />
          <RadioGroup
            label="Club day"
            value={day}
            onValue={setDay}
            options={[
              { value: 'SAT', label: 'Saturday', hint: 'As until now' },
              { value: 'FRI', label: 'Friday' },
            ]}
          />
          <RadioGroup
            segments
            label="Did the child retell the story?"
            value={answer}
            onValue={setAnswer}
            options={[
              { value: 'YES', label: 'Yes' },
              { value: 'PART', label: 'In part' },
              { value: 'NO', label: 'No' },
            ]}
            error={answer ? null : 'Choose an answer to go on.'}
          />
        </div>
      </div>
    </Card>
  );
}

import { SEATS, type Seat, STAFF_ROLES, type StaffRole } from '../../rules/model/club-constants.ts';
import { seatLabel } from '../../rules/model/seats.ts';
import { TEACHER_RULE_MESSAGES } from '../../rules/model/teacher-list.ts';
import type { TeacherProfile } from '../../store/profiles.ts';
import { CheckboxField } from '../../ui/fields/CheckboxField.tsx';
import { RadioGroup } from '../../ui/fields/RadioGroup.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { isTouchDevice } from '../device.ts';
import { ROLE_LABELS } from '../session/roles.ts';
import styles from './setup.module.css';

const ROLE_HINTS: Record<StaffRole, string> = {
  TEACHER: 'Attendance, assessments, the roster.',
  LEAD_TEACHER: 'Also approves promotions, changes levels, merges results.',
  ADMIN: 'Device settings, teacher profiles, club settings, erasing data.',
};

const SEAT_OPTIONS: { value: Seat | 'NONE'; label: string }[] = [
  ...SEATS.map(seat => ({ value: seat, label: seatLabel(seat) })),
  { value: 'NONE', label: 'No seat' },
];

interface Props {
  value: TeacherProfile;
  onValue: (value: TeacherProfile) => void;
  /** The profile must stay an admin: it is the only one. */
  adminLocked?: boolean;
  /** Without this adult the device has no lead teacher. */
  isOnlyLead?: boolean;
}

export function TeacherFields({ value, onValue, adminLocked = false, isOnlyLead }: Props) {
  // A phone sends its results to the lead teacher's device.
  const lacksLead = isOnlyLead && !value.roles.includes('LEAD_TEACHER') && !isTouchDevice();
  const setRole = (role: StaffRole, isHeld: boolean) => {
    const roles = STAFF_ROLES.filter(each => (each === role ? isHeld : value.roles.includes(each)));
    onValue({ ...value, roles });
  };
  return (
    <div class={styles.profile}>
      <div class={styles.fields}>
        <TextField
          label="Name"
          hint="Use the same name on every device: phones find each adult’s tasks by it. Two adults of one first name? Write the family name, too."
          value={value.display_name}
          onValue={display_name => onValue({ ...value, display_name })}
          maxLength={60}
          autocapitalize="words"
        />
        <RadioGroup
          label="Seat"
          hint="The seat is written on every assessment. Use the same seat on every device."
          segments
          options={SEAT_OPTIONS}
          value={value.seat ?? 'NONE'}
          onValue={seat => onValue({ ...value, seat: seat === 'NONE' ? null : seat })}
        >
          <p class="muted small">
            A1, A2 and A3 are the adults’ places in a session, each with its own tasks. Choose “No
            seat” for a fourth adult, or for somebody who stands in for a day.
          </p>
        </RadioGroup>
      </div>
      <fieldset class={styles.roles}>
        <legend>Roles</legend>
        {STAFF_ROLES.map(role => (
          <CheckboxField
            key={role}
            label={
              <span>
                <strong>{ROLE_LABELS[role]}</strong> — {ROLE_HINTS[role]}
              </span>
            }
            checked={value.roles.includes(role)}
            disabled={adminLocked && role === 'ADMIN'}
            onValue={isHeld => setRole(role, isHeld)}
          />
        ))}
        {adminLocked && <p class={styles.hint}>{TEACHER_RULE_MESSAGES.NO_ADMIN_LEFT}</p>}
        {lacksLead && (
          <Alert tone="careful" data-testid="no-lead-left">
            Without a lead teacher, nobody on this device can open a backup, merge phones’ results
            or approve moves up.
          </Alert>
        )}
      </fieldset>
    </div>
  );
}

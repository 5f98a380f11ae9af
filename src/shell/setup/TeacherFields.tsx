/*
 * Draws the form fields of one teacher profile: name, seat and roles. It keeps no state of its
 * own: each change builds a new profile from the one passed in and hands it to the caller, who
 * must pass it back for the change to show. No rule is enforced on the name here, so the caller
 * checks the profile before using it.
 */
import { SEATS, type Seat, STAFF_ROLES, type StaffRole } from '../../rules/model/club-constants.ts';
import { seatLabel } from '../../rules/model/seats.ts';
import { TEACHER_RULE_MESSAGES } from '../../rules/model/teacher-list.ts';
import type { TeacherProfile } from '../../store/profiles.ts';
import { CheckboxField } from '../../ui/fields/CheckboxField.tsx';
import { RadioGroup } from '../../ui/fields/RadioGroup.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import { ROLE_LABELS } from '../session/roles.ts';
import styles from './setup.module.css';

const ROLE_HINTS: Record<StaffRole, string> = {
  TEACHER: 'Attendance, assessments, the roster.',
  LEAD_TEACHER: 'Also approves promotions, changes levels, merges results.',
  ADMIN: 'Device settings, teacher profiles, club settings, erasing data.',
};

/**
 * A profile without a seat holds null, which the radio group sees as 'NONE'; the value is turned
 * one way when shown and back again when chosen.
 */
const SEAT_OPTIONS: { value: Seat | 'NONE'; label: string }[] = [
  ...SEATS.map(seat => ({ value: seat, label: seatLabel(seat) })),
  { value: 'NONE', label: 'No seat' },
];

interface Props {
  value: TeacherProfile;
  onValue: (value: TeacherProfile) => void;
  /** The profile must stay an admin: it is the only one. */
  adminLocked?: boolean;
}

/**
 * The lock only disables the ADMIN box and shows the reason. It does not add the role, so the
 * caller must pass a profile that already has it.
 */
export function TeacherFields({ value, onValue, adminLocked = false }: Props) {
  const setRole = (role: StaffRole, isHeld: boolean) => {
    // Rebuilt from STAFF_ROLES, so the result keeps that order and holds no role twice. With only
    // ADMIN held, ticking TEACHER gives both; unticking a role that is not held changes nothing.
    const roles = STAFF_ROLES.filter(each => (each === role ? isHeld : value.roles.includes(each)));
    onValue({ ...value, roles });
  };
  return (
    <div class={styles.profile}>
      <div class={styles.fields}>
        <TextField
          label="Name"
          hint="The same on every device."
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
        />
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
      </fieldset>
    </div>
  );
}

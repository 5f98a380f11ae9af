import { publicNameOf } from '../../model/public-name.ts';
import type { Student } from '../../model/student.ts';
import type { VrnhFormRecord } from '../../model/vrnh-form-record.ts';

type Profile = Pick<Student, 'display_name' | 'age_years'>;

export function profileAnswers(child: Profile): Record<number, string> {
  return { 1: publicNameOf(child), 2: String(child.age_years) };
}

/** A draft with the child's details as the profile has them now, but for those that an adult typed into the form. */
export function withProfileAnswers(form: VrnhFormRecord, child: Profile): VrnhFormRecord {
  const { status, answers, profile_answers: copied } = form;
  if (status === 'FINAL' || !copied) return form;
  const changed = Object.fromEntries(
    Object.entries(profileAnswers(child)).filter(([key, text]) => {
      const no = Number(key);
      return answers[no] === copied[no] && answers[no] !== text;
    }),
  );
  if (Object.keys(changed).length === 0) return form;
  return {
    ...form,
    answers: { ...answers, ...changed },
    profile_answers: { ...copied, ...changed },
  };
}

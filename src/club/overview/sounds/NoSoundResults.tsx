import { NoneHere } from '../../../shell/phones/NoneHere.tsx';

export function NoSoundResults() {
  return (
    <>
      <NoneHere text="No sound results yet." /> Results come from class quizzes, Placement, Skill
      checks and big assessments.
    </>
  );
}

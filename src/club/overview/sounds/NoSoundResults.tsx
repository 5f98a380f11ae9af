/**
 * Bare text without a paragraph, so that each caller wraps it in its own.
 */
export function NoSoundResults() {
  return (
    <>
      No sound results yet. Results come from class quizzes, Placement, Skill checks and big
      assessments.
    </>
  );
}

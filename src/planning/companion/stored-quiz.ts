import {
  type ClassQuiz,
  classQuizKey,
  parseClassQuiz,
} from '../../rules/planning/companion/class-quiz.ts';
import { type Preference, preference } from '../../shell/preference.ts';

/**
 * The quiz that this phone has drawn for a phonics team or a level; none until a teacher changes the
 * first one.
 */
export function storedQuiz(sessionId: string, group: string): Preference<ClassQuiz | null> {
  return preference(classQuizKey(sessionId, group), parseClassQuiz);
}

import type { PhonicsTeam } from '../../rules/model/club-constants.ts';
import {
  type ClassQuiz,
  classQuizKey,
  parseClassQuiz,
} from '../../rules/planning/companion/class-quiz.ts';
import { type Preference, preference } from '../../shell/preference.ts';

/** The quiz that this phone has drawn for a session; none until a teacher changes the first one. */
export function storedQuiz(sessionId: string, team: PhonicsTeam): Preference<ClassQuiz | null> {
  return preference(classQuizKey(sessionId, team), parseClassQuiz);
}

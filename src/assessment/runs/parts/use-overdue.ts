import { useEffect, useState } from 'preact/hooks';

/** True once the same question has been up for so many seconds. */
export function useOverdue(question: string | undefined, seconds: number): boolean {
  const [overdue, setOverdue] = useState<string | null>(null);
  useEffect(() => {
    setOverdue(null);
    if (question === undefined) return;
    const timer = setTimeout(() => setOverdue(question), seconds * 1000);
    return () => clearTimeout(timer);
  }, [question, seconds]);
  return question !== undefined && overdue === question;
}

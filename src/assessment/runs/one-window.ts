/**
 * Two windows that assess one child would store over each other's marks, even over a finished result, or
 * begin a record each. So the window that opened the child last goes on, and the other hears of that at once.
 * Gives the function that lets the child go.
 */
export function takeChild(kind: string, studentId: string, onTaken: () => void): () => void {
  let leave = () => {};
  const isLeft = new Promise<void>(resolve => {
    leave = resolve;
  });
  navigator.locks
    .request(`lumbrel-${kind}-${studentId}`, { steal: true }, () => isLeft)
    .catch(onTaken);
  return leave;
}

/**
 * Two windows that assess the same child would store over each other's marks, even over a finished
 * result. So the window that opened the child last goes on, and the other hears of it at once.
 * Gives the function that lets the child go.
 */
export function takeChild(studentId: string, onTaken: () => void): () => void {
  let leave = () => {};
  const isLeft = new Promise<void>(resolve => {
    leave = resolve;
  });
  navigator.locks
    .request(`lumbrel-assess-${studentId}`, { steal: true }, () => isLeft)
    .catch(onTaken);
  return leave;
}

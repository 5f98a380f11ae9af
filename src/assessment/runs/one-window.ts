/**
 * Two windows with the same record open would store over each other's marks, even over a finished
 * result. So the window that opened it last goes on, and the other hears of that at once. Gives the
 * function that lets the record go.
 */
export function takeRecord(id: string, onTaken: () => void): () => void {
  let leave = () => {};
  const isLeft = new Promise<void>(resolve => {
    leave = resolve;
  });
  navigator.locks.request(`lumbrel-assess-${id}`, { steal: true }, () => isLeft).catch(onTaken);
  return leave;
}

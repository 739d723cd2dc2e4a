/**
 * For React effects that send a request: calls `take` or `fail` unless the effect has been cleaned
 * up meanwhile. Returns the effect's cleanup function.
 */
export function takeAnswer<Answer>(
  request: Promise<Answer>,
  take: (answer: Answer) => void,
  fail?: (error: Error) => void,
): () => void {
  let isWanted = true;
  void request.then(
    (answer) => isWanted && take(answer),
    fail && ((error) => isWanted && fail(error)),
  );
  return () => {
    isWanted = false;
  };
}

/**
 * For an effect that asks for something: `take` or `fail` is called unless the effect has ended by
 * then. Returns what the effect has to return.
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

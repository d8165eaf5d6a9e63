/** Takes a request to a path of the service. */
type Send<Data, Answer> = (path: string, data: Data) => Promise<Answer>;

/** Requests of one lane can't affect each other: reads, and the commits of whole entries, fifty guards at a time. */
function laneOf(path: string): string | undefined {
  if (path.startsWith('/c/get')) return 'reads';
  return path === '/c/reportUserInfoInRank' ? 'commits' : undefined;
}

/** Lets a read see the writes that were sent before it. Only neighbours of one lane travel side by side. */
export function inOrder<Data, Answer>(send: Send<Data, Answer>): Send<Data, Answer> {
  let lane: string | undefined;
  let beforeLane: Promise<unknown> = Promise.resolve();
  let allSent: Promise<unknown> = Promise.resolve();
  return (path, data) => {
    if (!lane || lane !== laneOf(path)) beforeLane = allSent;
    lane = laneOf(path);
    const answer = beforeLane.then(() => send(path, data));
    allSent = Promise.allSettled([allSent, answer]).then(() => {});
    return answer;
  };
}

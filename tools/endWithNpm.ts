const CHECK_MS = 200;

/** Whoever stops `npm start` stops npm and its shell, and not every shell passes the signal on to what it runs. */
export function endWithNpm(): void {
  const { env, ppid: shell } = process;
  const check = () => process.ppid === shell || process.exit();
  if (env.npm_lifecycle_event) setInterval(check, CHECK_MS).unref();
}

// Ends a script with the shell that runs it. Whoever stops `npm start` stops npm and its shell, and most shells pass no
// signal on. `$$` tells the shell's process id, since it may have gone before anything here has been read.
const CHECK_MS = 200;

const shell = Number(process.argv[2]);
// Some shells become the last process that they start.
const check = () => [process.pid, process.ppid].includes(shell) || process.exit();

// On Windows `$$` is no process id: the usual shell doesn't know it, and Git Bash has numbers of its own.
if (shell && process.platform !== 'win32') {
  check();
  setInterval(check, CHECK_MS).unref();
}

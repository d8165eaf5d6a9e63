// Runs in the page.

export async function loseAndRestoreContext(): Promise<void> {
  const canvas = document.querySelector('canvas');
  const extension = canvas?.getContext('webgl2')?.getExtension('WEBGL_lose_context');
  if (!canvas || !extension) throw new Error('This browser cannot lose its context on purpose');
  const next = (type: string) => new Promise(resolve => canvas.addEventListener(type, () => setTimeout(resolve)));
  extension.loseContext();
  // The browser sends this event later, not during the call above, so listening now is early
  // enough. The timeout lets the canvas's other listeners finish first.
  await next('webglcontextlost');
  globalThis.vesqoraTest?.draw();
  extension.restoreContext();
  await next('webglcontextrestored');
}

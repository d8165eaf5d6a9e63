// Runs in the page.

const VERTEX = `#version 300 es
out vec2 spot;
void main() {
  spot = vec2(gl_VertexID & 1, gl_VertexID >> 1);
  gl_Position = vec4(spot * 2.0 - 1.0, 0.0, 1.0);
}`;

/**
 * The sampler is never set, so it keeps its initial value 0 and reads texture unit 0, where the
 * picture is bound.
 */
const FRAGMENT = `#version 300 es
precision mediump float;
uniform sampler2D picture;
in vec2 spot;
out vec4 color;
void main() {
  color = texture(picture, spot);
}`;

/** The yardstick for filling: one blended picture over a whole canvas, in plain WebGL. */
export function plainPicture(width: number, height: number): { canvas: HTMLCanvasElement; draw(): void } {
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const gl = canvas.getContext('webgl2', { antialias: false, depth: false });
  if (!gl) throw new Error('This browser has no WebGL 2.');

  const program = gl.createProgram();
  for (const [type, source] of [
    [gl.VERTEX_SHADER, VERTEX],
    [gl.FRAGMENT_SHADER, FRAGMENT],
  ] as const) {
    const shader = gl.createShader(type);
    if (!shader) throw new Error('No shader can be made.');
    gl.shaderSource(shader, source);
    gl.compileShader(shader);
    gl.attachShader(program, shader);
  }
  gl.linkProgram(program);
  gl.useProgram(program);

  // With 128 in all four channels the colour is already multiplied by its alpha, as the blending
  // below expects. Over black, the first draw gives 128 and the second about 192.
  const pixels = new Uint8Array(4 * width * height).fill(128);
  gl.bindTexture(gl.TEXTURE_2D, gl.createTexture());
  gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, width, height, 0, gl.RGBA, gl.UNSIGNED_BYTE, pixels);
  // The default filter needs smaller copies, and only level 0 is given. Without this line the
  // texture would be incomplete and read as black.
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.LINEAR);
  gl.enable(gl.BLEND);
  gl.blendFunc(gl.ONE, gl.ONE_MINUS_SRC_ALPHA);
  // No vertex buffer is needed: the indices 0 to 3 become the corners (0,0), (1,0), (0,1) and
  // (1,1), stretched to -1 to 1.
  return { canvas, draw: () => gl.drawArrays(gl.TRIANGLE_STRIP, 0, 4) };
}

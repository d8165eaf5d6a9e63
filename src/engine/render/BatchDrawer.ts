/*
 * Draws a frame's batches with PixiJS's low-level systems. All batches share one vertex buffer,
 * one index buffer and one uniform group. The buffers are filled once per frame; then each batch
 * sets its clips, blending, shader and textures, and draws its range of indices once for each part
 * of it that is still to be seen.
 */
import { Buffer, BufferUsage, Geometry, State, UniformGroup, type VertexFormat, type WebGLRenderer } from 'pixi.js';
import { type Batches, WORDS } from './Batches';
import { makeShader } from './makeShader';
import { CLIP_FORM, CLIP_NUMBERS, SHADER_KINDS } from './shaderKinds';

/** Those of the first slot cut nothing away. */
const UNCUT = [-1e6, -1e6, 1e6, 1e6];

/**
 * Starts with a single word and grows with the data. Without shrinking, a frame with less to draw
 * keeps the larger buffer.
 */
const makeBuffer = (usage: number) =>
  new Buffer({ data: new Uint32Array(1), usage: usage | BufferUsage.COPY_DST, shrinkToFit: false });

/** Hands a frame's batches to PixiJS, which owns all that is on the graphics card. */
export class BatchDrawer {
  private readonly vertices = makeBuffer(BufferUsage.VERTEX);
  private readonly indices = makeBuffer(BufferUsage.INDEX);
  private readonly geometry = makeGeometry(this.vertices, this.indices);
  private readonly frame = new UniformGroup({
    uFrameSize: { value: new Float32Array(2), type: 'vec2<f32>' },
    uClips: { value: new Float32Array(CLIP_NUMBERS), type: 'vec4<f32>', size: CLIP_NUMBERS / 4 },
  });
  private readonly shaders = new Map(SHADER_KINDS.map(kind => [kind, makeShader(kind, this.frame)]));
  private readonly state = State.for2d();

  draw(renderer: WebGLRenderer, { all, count, words, wordCount, indices, indexCount }: Batches): void {
    if (indexCount === 0) return;
    const { gl, width, height } = renderer;
    const { uFrameSize, uClips } = this.frame.uniforms;
    uFrameSize[0] = width;
    uFrameSize[1] = height;
    uClips.set(UNCUT);
    this.frame.update();
    // The arrays grow by doubling and keep old words past the end, so the counts limit what is
    // sent.
    this.vertices.setDataWithSize(words, wordCount, true);
    this.indices.setDataWithSize(indices, indexCount, true);

    gl.enable(gl.SCISSOR_TEST);
    for (let index = 0; index < count; index++) {
      const { kind, textures, clips, parts, blends, firstIndex } = all[index];
      const shader = this.shaders.get(kind);
      // A batch has no parts left when later covers hide it wholly.
      if (!shader || parts.length === 0) continue;
      // Vertices count clip slots from 1, as slot 0 is the uncut one, so the first clip starts at
      // CLIP_FORM. This must come before the shader is bound, which sends the uniforms.
      for (let slot = 0; slot < clips.length; slot++) uClips.set(clips[slot].form, (slot + 1) * CLIP_FORM);
      this.state.blend = blends;
      renderer.state.set(this.state);
      renderer.shader.bind(shader);
      renderer.geometry.bind(this.geometry, shader.glProgram);
      for (let slot = 0; slot < textures.length; slot++) renderer.texture.bindSource(textures[slot], slot);
      // A batch ends where the next begins: with first indices 0 and 12 and 18 indices in all, the
      // two draw 12 and 6. Entries from `count` on are left from earlier frames and must not be
      // read.
      const end = index + 1 < count ? all[index + 1].firstIndex : indexCount;
      for (const part of parts) {
        // WebGL measures the scissor from the bottom: at height 1000, a part that ends at 200 from
        // the top starts at 800.
        gl.scissor(part.x, height - part.yMax, part.width, part.height);
        renderer.geometry.draw('triangle-list', end - firstIndex, firstIndex);
      }
    }
    gl.disable(gl.SCISSOR_TEST);
  }
}

function makeGeometry(buffer: Buffer, indexBuffer: Buffer): Geometry {
  // Offsets are in bytes: with 6 words to a vertex the stride is 24, and word 3, the colour, lies
  // at byte 12. The order must match what Batches writes.
  const at = (word: number, format: VertexFormat) => ({ buffer, format, stride: WORDS * 4, offset: word * 4 });
  return new Geometry({
    attributes: {
      aPosition: at(0, 'float32x2'),
      aUV: at(2, 'unorm16x2'),
      aColor: at(3, 'unorm8x4'),
      aOverlay: at(4, 'unorm8x4'),
      aSlots: at(5, 'uint8x2'),
    },
    indexBuffer,
  });
}

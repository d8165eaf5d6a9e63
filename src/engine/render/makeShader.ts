import { GlProgram, Shader, UniformGroup } from 'pixi.js';
import { CLIP_FORM, CLIP_NUMBERS, type ShaderKind } from './shaderKinds';

/** Of a picture under a full overlay. The rest is its own colour. */
const OVERLAY_SHARE = '0.6';

/** For each skill: what passes from the vertices to the pixels, and the work of both. Colours come as 0xaarrggbb. */
const STEPS = [
  {
    passed: ['highp vec3 vSpot', 'vec4 vColor'],
    vertex: `
      gl_Position = vec4((aPosition / uFrameSize - 0.5) * vec2(2.0, -2.0), 0.0, 1.0);
      float bits = floor(aOverlay.a * 255.0 + 0.5);
      vSpot = vec3(aUV, aSlots.x);
      vColor = vec4(aColor.bgr, 1.0 - floor(bits / 2.0)) * aColor.a;`,
    pixel: 'vec4 color = texel * vColor;',
  },
  {
    passed: ['vec3 vOverlay', 'float vGrayness'],
    // The overlay follows the picture's own light, so that eyes and outlines stay dark in it.
    vertex: `
      float strength = ${OVERLAY_SHARE} * max(aOverlay.r, max(aOverlay.g, aOverlay.b));
      vColor.rgb *= 1.0 - strength;
      vOverlay = aOverlay.bgr * aColor.a * ${OVERLAY_SHARE};
      vGrayness = mod(bits, 2.0);`,
    pixel: `
      const vec3 LIGHT = vec3(0.299, 0.587, 0.114);
      color.rgb = mix(color.rgb, vec3(dot(color.rgb, LIGHT)), vGrayness);
      color.rgb += clamp(2.6 * dot(texel.rgb, LIGHT) - 0.3 * texel.a, 0.0, texel.a) * vOverlay;`,
  },
  {
    passed: ['highp vec4 vClip', 'vec2 vClipShape'],
    vertex: `
      int form = int(aSlots.y) * ${CLIP_FORM / 4};
      vec4 edges = uClips[form];
      vClip = vec4(aPosition - (edges.xy + edges.zw) * 0.5, (edges.zw - edges.xy) * 0.5);
      vClipShape = uClips[form + 1].xy;`,
    pixel: `
      highp vec2 corner = abs(vClip.xy) - vClip.zw + vClipShape.x;
      highp float beyond = length(max(corner, 0.0)) + min(max(corner.x, corner.y), 0.0) - vClipShape.x;
      color *= abs(clamp(0.5 - beyond, 0.0, 1.0) - vClipShape.y);`,
  },
];

/** The bias keeps pictures sharp that are shown a little smaller than they were made. */
const sample = (slot: number) => `if (vSpot.z < ${slot}.5) texel = texture(uTexture${slot}, vSpot.xy, -0.7);`;

/** `frame` holds `uFrameSize` and `uClips`. */
export function makeShader({ textures, skill }: ShaderKind, frame: UniformGroup): Shader {
  const slots = Array.from({ length: textures }, (_, slot) => slot);
  const steps = STEPS.slice(0, skill + 1);
  const passed = steps.flatMap(step => step.passed);
  const vertex = `
    in vec2 aPosition;
    in vec2 aUV;
    in vec4 aColor;
    in vec4 aOverlay;
    in vec2 aSlots;
    uniform vec2 uFrameSize;
    uniform vec4 uClips[${CLIP_NUMBERS / 4}];
    ${passed.map(each => `out ${each};`).join('\n')}
    void main() {
      ${steps.map(step => step.vertex).join('\n')}
    }`;
  const fragment = `
    ${passed.map(each => `in ${each};`).join('\n')}
    ${slots.map(slot => `uniform sampler2D uTexture${slot};`).join('\n')}
    out vec4 finalColor;
    void main() {
      vec4 texel = vec4(1.0);
      ${slots.map(sample).join('\nelse ')}
      ${steps.map(step => step.pixel).join('\n')}
      finalColor = color;
    }`;
  const units = Object.fromEntries(slots.map(slot => [`uTexture${slot}`, { value: slot, type: 'i32' } as const]));
  return new Shader({
    glProgram: GlProgram.from({ name: 'batch', vertex, fragment }),
    resources: { frame, units: new UniformGroup(units, { isStatic: true }) },
  });
}

// Runs in the page, in place of the game: the least that draws a picture with PixiJS.
import { Sprite, Texture, WebGLRenderer } from 'pixi.js';

export async function draw(): Promise<void> {
  const renderer = new WebGLRenderer();
  await renderer.init({ skipExtensionImports: true });
  document.body.append(renderer.canvas);
  renderer.render(new Sprite(Texture.WHITE));
}

import { BulletBase } from '../bullets/BulletBase';

/** The plain shot, which cannot be thrown back and leaves no effect. No monster fires it yet. */
export class BulletArrow extends BulletBase {}

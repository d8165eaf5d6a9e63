import { UiPicture } from './UiPicture';

/** A box whose picture code chooses, fitted into it. Its node can also carry figures and effects. */
export class UiLoader extends UiPicture {
  constructor() {
    super('contain');
  }
}

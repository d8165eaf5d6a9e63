import { UiPicture } from './UiPicture';

/** A picture of the layout, stretched over its box. */
export class UiImage extends UiPicture {
  constructor() {
    super('stretch');
  }
}

import type { Painter } from '../draw/Painter';
import { Matrix } from '../math/Matrix';
import { toDegrees } from '../math/scalar';
import type { Node } from '../Node';
import { jumpAt } from './Curve';
import { Pose } from './Pose';
import { placePicture } from './placePicture';
import type { Motion, Rig } from './Rig';
import type { Attachment, Skin, SlotPictures } from './SkeletonData';

const WHITE = 0xffffff;
const placement = new Matrix();

/** One figure's pose and clothes. The pose is worked out only when somebody looks. */
export class Figure {
  private readonly pose: Pose;
  private motion: Motion;
  private time = 0;
  private fadeSeconds = 0;
  private fadeLeft = 0;
  private posed = false;
  /** By slot. What is worn covers the skin, through all animations. */
  private skin: (SlotPictures | undefined)[] = [];
  private worn: (SlotPictures | undefined)[] = [];

  constructor(readonly rig: Rig) {
    this.pose = new Pose(rig);
    this.motion = rig.restMotion;
  }

  /** Grows out of the pose of this moment within `fadeSeconds`. */
  play(name: string, fadeSeconds: number): void {
    if (fadeSeconds > 0) {
      this.sample();
      this.pose.remember();
    }
    this.motion = this.rig.motionOf(name);
    this.fadeSeconds = fadeSeconds;
    this.fadeLeft = fadeSeconds;
    this.moveTo(0, 0);
  }

  moveTo(time: number, secondsPassed: number): void {
    this.time = time;
    this.fadeLeft -= secondsPassed;
    this.posed = false;
  }

  setSkin(skin: Skin): void {
    this.skin = this.rig.slots.map(slot => skin.get(slot.name));
  }

  /** Without pictures, the slot goes back to the skin's. */
  dress(slot: string, pictures: SlotPictures | undefined): void {
    const index = this.rig.slotIndex(slot);
    if (index >= 0) this.worn[index] = pictures;
  }

  /** The attachment becomes the slot's usual picture, and brings its other views along. */
  attach(slot: string, attachment: Attachment | null): void {
    const usual = this.rig.slots[this.rig.slotIndex(slot)]?.usual;
    this.dress(slot, new Map(attachment ? [...attachment.siblings, [usual, attachment]] : []));
  }

  dressLike(other: Figure): void {
    this.skin = other.skin;
    this.worn = [...other.worn];
  }

  usualPicture(slot: string): Attachment | null {
    const index = this.rig.slotIndex(slot);
    return (this.worn[index] ?? this.skin[index])?.get(this.rig.slots[index].usual) ?? null;
  }

  /** Gives a child of the figure's node the place and angle of a socket. */
  follow(socketName: string, target: Node): void {
    const socket = this.rig.sockets.get(socketName);
    if (!socket) return;
    const { a, b, tx, ty } = placement.multiply(this.matrices()[socket.bone], socket.place);
    target.setPosition(tx, -ty);
    target.angle = -toDegrees(Math.atan2(b, a));
  }

  paint(painter: Painter): void {
    const matrices = this.matrices();
    const { motion, time } = this;
    for (const index of jumpAt(motion.orders, time)) {
      const picture = this.shownIn(index);
      const frame = picture?.frame;
      if (!frame) continue;
      const tracks = motion.slots[index];
      painter.setTint(tracks?.tint?.at(time) ?? WHITE, tracks?.alpha?.at(time) ?? 1);
      placePicture(painter, frame, matrices[this.rig.slots[index].bone], picture);
    }
  }

  /** An animation that asks for a picture which the clothes lack gets the usual one. */
  private shownIn(index: number): Attachment | undefined {
    const { usual, companion } = this.rig.slots[index];
    if (companion >= 0 && !this.shownIn(companion)) return undefined;
    const pictures = this.worn[index] ?? this.skin[index];
    const show = this.motion.slots[index]?.show;
    const name = show ? jumpAt(show, this.time) : usual;
    return name === '' ? undefined : (pictures?.get(name) ?? pictures?.get(usual));
  }

  private sample(): void {
    const left = this.fadeLeft > 0 ? this.fadeLeft / this.fadeSeconds : 0;
    this.pose.sample(this.motion, this.time, left * left * (3 - 2 * left));
  }

  private matrices(): Matrix[] {
    if (!this.posed) {
      this.sample();
      this.pose.place();
      this.posed = true;
    }
    return this.pose.matrices;
  }
}

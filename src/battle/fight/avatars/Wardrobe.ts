/*
 * Loads the sources of clothes and hangs their pictures into the slots of one skeleton. A change
 * takes a number when it is asked for and is applied when its load ends, unless a later change has
 * claimed the same slot or part by then. What a slot wears is kept apart from whether it is
 * hidden, and `refresh` works out from both what the skeleton shows. Parts that run through
 * pictures move only while `update` is called.
 */
import type { ClothingRow } from '@/config/tables/hero';
import type { Skeleton } from '@/engine/skeleton/Skeleton';
import { type Attachment, SkeletonData } from '@/engine/skeleton/SkeletonData';
import { CTools } from '@/foundation/CTools';
import { log } from '@/foundation/log';

/** A piece of clothing whose slot runs through pictures. */
interface EffectPart {
  usedTime: number;
  frameRate: number;
  trgSlot: string;
  srcs: (Attachment | null)[];
}

/** Dresses one skeleton with pictures from others. */
export class Wardrobe {
  /**
   * Null means worn but without a picture; a slot that is missing here shows the skeleton's own
   * attachment.
   */
  private readonly worn = new Map<string, Attachment | null>();
  private readonly hiddenSlots = new Set<string>();
  private readonly updateEffectParts = new Map<string, EffectPart>();
  /** Loads end in any order, so each slot and each part remembers which change was asked for last. */
  private readonly lastChangeOfSlot = new Map<string, number>();
  private readonly lastChangeOfPart = new Map<string, number>();
  private changes = 0;
  private awaited = 0;

  constructor(private readonly skeleton: Skeleton) {}

  /** Whether all that was put on is there. */
  get isComplete(): boolean {
    return this.awaited === 0;
  }

  /** Replaces the slots that the row names, as soon as its pictures are there. */
  putOn(clothing: ClothingRow): void {
    const change = ++this.changes;
    const attachments = clothing.attachments.filter(([slot]) => slot !== '');
    for (const [slot] of attachments) this.lastChangeOfSlot.set(slot, change);
    this.lastChangeOfPart.set(clothing.part, change);

    this.awaited += 1;
    CTools.loadRes(clothing.partSpine, SkeletonData, (_error, source) => {
      // Counted down before the checks, so that a failed load also ends the waiting.
      this.awaited -= 1;
      if (!source || !this.skeleton.isValid) return;

      // Comes before the slots, because stopping the old run empties its slot, which the new
      // clothing may be about to fill.
      if (this.lastChangeOfPart.get(clothing.part) === change) this.changeEffectPart(clothing, source);
      for (const [slot, sourceSlot, name] of attachments) {
        if (this.lastChangeOfSlot.get(slot) === change) this.changeRolePart(source, slot, sourceSlot, name);
      }
    });
  }

  /** Puts these on and takes off all else. */
  wearOnly(clothes: readonly ClothingRow[]): void {
    // With 4 changes so far, two clothes get 5 and 6, and whatever still stands at 4 or less comes
    // off. Deleting its entry also makes a load that is still under way miss its number.
    const earlier = this.changes;
    for (const clothing of clothes) this.putOn(clothing);

    for (const [part, change] of this.lastChangeOfPart) {
      if (change > earlier) continue;
      this.lastChangeOfPart.delete(part);
      this.stopEffectPart(part);
    }
    for (const [slot, change] of this.lastChangeOfSlot) {
      if (change > earlier) continue;
      this.lastChangeOfSlot.delete(slot);
      if (this.worn.delete(slot)) this.refresh(slot);
    }
  }

  changeRolePart(source: SkeletonData, slot: string, sourceSlot: string, name: string): void {
    if (!this.skeleton.hasSlot(slot)) {
      log.warn('changeRolePart slot is null', name);
      return;
    }
    log.log('changeRolePart ', slot, sourceSlot, name);
    this.worn.set(slot, source.getAttachment(sourceSlot, name));
    this.refresh(slot);
  }

  /** A hidden slot keeps what it wears, and what it is given meanwhile. */
  setHidden(slot: string, bHidden: boolean): void {
    if (!this.skeleton.hasSlot(slot)) {
      log.log('不存在hideRoleSlot slot ', slot);
      return;
    }
    if (bHidden) this.hiddenSlots.add(slot);
    else this.hiddenSlots.delete(slot);
    this.refresh(slot);
  }

  update(dt: number): void {
    if (this.updateEffectParts.size === 0) return;

    for (const part of this.updateEffectParts.values()) {
      part.usedTime += dt;
      // At 10 frames a second and 4 pictures, 0.5 seconds give 5 % 4, the second picture.
      const frame = Math.floor(part.usedTime * part.frameRate) % part.srcs.length;
      this.skeleton.setAttachment(part.trgSlot, part.srcs[frame]);
    }
  }

  private changeEffectPart({ part, effectFrameRate, effAttachments }: ClothingRow, source: SkeletonData): void {
    // Stops even when the new clothing brings no pictures of its own to run through.
    this.stopEffectPart(part);
    if (effectFrameRate <= 0 || effAttachments.length === 0) return;

    // The first entry's slot serves for the whole run.
    const [[trgSlot]] = effAttachments;
    const srcs = effAttachments.map(([, sourceSlot, name]) => source.getAttachment(sourceSlot, name));
    this.updateEffectParts.set(part, { usedTime: 0, frameRate: effectFrameRate, trgSlot, srcs });
  }

  private stopEffectPart(part: string): void {
    const previous = this.updateEffectParts.get(part);
    if (previous) this.skeleton.setAttachment(previous.trgSlot, null);
    this.updateEffectParts.delete(part);
  }

  private refresh(slot: string): void {
    const attachment = this.hiddenSlots.has(slot) ? null : this.worn.get(slot);
    if (attachment === undefined) this.skeleton.resetAttachment(slot);
    else this.skeleton.setAttachment(slot, attachment);
  }
}

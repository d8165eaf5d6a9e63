import { db } from '@/config/db';
import { Color } from '@/engine/math/Color';
import { Node } from '@/engine/Node';
import { Skeleton } from '@/engine/skeleton/Skeleton';
import { SkeletonData } from '@/engine/skeleton/SkeletonData';
import { CCLifeCycleMonitor } from '@/foundation/CCLifeCycleMonitor';
import { CTools } from '@/foundation/CTools';
import { AvatarParent } from './AvatarParent';
import { Wardrobe } from './Wardrobe';

/** The wings' joint lies this far above their socket, which points up the spine; the angle stands them upright. */
const WING_LIFT = 35;
const WING_ANGLE = -93;

/** The hero's figure with his clothes and wings, in battle and on the screens. */
export class RoleAvatar extends AvatarParent {
  wingRoot: Node | null = null;
  curWingId = '';
  private readonly curShowWings = new Map<string, Skeleton>();
  private wardrobe: Wardrobe | undefined;
  private areWingsAwaited = false;

  constructor(parent: Node) {
    super('RoleAvatar');
    this.parent = parent;
    this.getSkeleton(skeleton => {
      this.wardrobe = new Wardrobe(skeleton);
      this.wingRoot = this.node?.getChildByName('wingRoot') ?? null;
    });
    this.loadFigure('game/RoleDefault');
    this.addComponent(CCLifeCycleMonitor).setUpdateCallback(dt => {
      if (this.wardrobe?.isComplete && !this.areWingsAwaited) this.opacity = 255;
      this.wardrobe?.update(dt);
      this.updateWingPos();
    });
  }

  updateRolePartByClothingId(clothingId: string): void {
    const clothing = db.get_from_clothing_db(clothingId, true);
    if (clothing) this.waitResourceLoaded(() => this.wardrobe?.putOn(clothing));
  }

  /** The whole look at once: a part that none of these covers goes bare. */
  wearOnly(clothingIds: readonly string[]): void {
    const clothes = clothingIds.flatMap(clothingId => db.get_from_clothing_db(clothingId, true) ?? []);
    this.waitResourceLoaded(() => this.wardrobe?.wearOnly(clothes));
  }

  hideRoleSlot(name: string): void {
    this.waitResourceLoaded(() => this.wardrobe?.setHidden(name, true));
  }

  showRoleSlot(name: string): void {
    this.waitResourceLoaded(() => this.wardrobe?.setHidden(name, false));
  }

  /** An empty id changes nothing. */
  updateWing(wingId: string): void {
    const wing = wingId ? db.get_from_wing_db(wingId) : undefined;
    if (!wing) return;

    this.curWingId = wingId;
    this.areWingsAwaited = true;
    this.waitResourceLoaded(() =>
      CTools.loadRes(wing.spineUrl, SkeletonData, (_error, data) => {
        if (!this.isValid || this.curWingId !== wingId) return;
        this.areWingsAwaited = false;
        this.showWing(wingId, data);
      }),
    );
  }

  updateWingPos(): void {
    const socket = this.curShowWings.size > 0 && this.getSocketNode('shenti2');
    if (!socket || !this.wingRoot) return;

    this.wingRoot.setPosition(socket.x, socket.y + WING_LIFT);
    this.wingRoot.angle = socket.angle;
  }

  /** Holds the pose of body and wings, in the colour of ice. */
  stopAll(): void {
    this.holdPose(0, Color.BLUE);
  }

  cancelStopAll(): void {
    this.holdPose(1, Color.BLACK);
  }

  protected get flashColor(): Color {
    return Color.RED;
  }

  /** Wings that could not be loaded leave the back bare. */
  private showWing(wingId: string, data: SkeletonData | null): void {
    if (data && !this.curShowWings.has(wingId)) {
      const node = new Node(wingId);
      node.angle = WING_ANGLE;
      node.parent = this.wingRoot;
      const wing = node.addComponent(Skeleton);
      wing.skeletonData = data;
      wing.setAnimation('idle', true);
      this.curShowWings.set(wingId, wing);
    }
    for (const [id, wing] of this.curShowWings) wing.node.active = id === wingId;
    this.updateWingPos();
  }

  private holdPose(timeScale: number, overlay: Color): void {
    this.getSkeleton(body => {
      body.overlay = overlay;
      for (const skeleton of [body, this.curShowWings.get(this.curWingId)]) {
        if (skeleton?.current) skeleton.current.timeScale = timeScale;
      }
    });
  }
}

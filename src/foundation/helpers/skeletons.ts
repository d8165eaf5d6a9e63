import type { Skeleton } from '@/engine/skeleton/Skeleton';
import type { SkeletonData } from '@/engine/skeleton/SkeletonData';

const CROSS_FADE_SECONDS = 0.1;

/** The names of the skins, in order. */
export function getSkeletonSkins(skeleton: Skeleton): readonly string[] {
  return skeleton.skeletonData?.skins ?? [];
}

/** 0 also for a skin that the skeleton lacks. */
export function getSkinIndex(skeleton: Skeleton, skinName: string): number {
  return Math.max(getSkeletonSkins(skeleton).indexOf(skinName), 0);
}

export function getSkeletonAnimations(skeleton: Skeleton): SkeletonData['animations'] {
  return skeleton.skeletonData?.animations ?? [];
}

export function getSkeletonAnimationTexts(skeleton: Skeleton): string[] {
  return getSkeletonAnimations(skeleton).map(animation => animation.name);
}

/** In seconds; 0 for an animation that the skeleton lacks. */
export function getSkeketonAnimationDuration(skeleton: Skeleton, animationName: string): number {
  return skeleton.durationOf(animationName);
}

/** Lets every animation fade into every other. The excluded ones cut. */
export function setSkeletonMix(skeleton: Skeleton | null | undefined, excluded: readonly string[] = ['die']): void {
  if (!skeleton) return;
  const names = getSkeletonAnimationTexts(skeleton);
  for (const from of names) {
    for (const to of names) {
      if (from !== to)
        skeleton.setMix(from, to, excluded.includes(from) || excluded.includes(to) ? 0 : CROSS_FADE_SECONDS);
    }
  }
}

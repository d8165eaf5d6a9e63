/*
 * Builds the dialog shared by the offers of automatic casting and of speed. The caller gives the
 * title, the gain and the children of the scene, which are placed within the picture's own box and
 * clipped to it. The gain is either fixed words or a label with a name, to be filled in later.
 */
import { button } from '../kit/buttons';
import { dialogFrame } from '../kit/frames';
import { type Child, component, dialog, graph, image, text } from '../kit/objects';
import type { Options } from '../kit/options';
import { inked, outlined, prose } from '../kit/style';

/**
 * Used by both the scene and its edge, so that they stay aligned. Scenes count on these measures:
 * the streaks of the speed offer start at 482.
 */
const picture = { size: [482, 210], centerX: 0, top: 62 } satisfies Options;

/** The offer of an aid: a moving picture, what an ad gives, and how many make it the player's for good. */
export const offer = (title: string, gainName: string, gain: string, scene: Child[]) =>
  dialog({ size: [560, 540] }, [
    dialogFrame(title, { close: false }),
    component('', { ...picture, clip: true }, scene),
    image('', 'ui://game/offer-edge', { ...picture, outset: 4 }),
    text(gainName, gain, { ...inked(32), centerX: 0, midY: 312 }),
    graph('', { size: [482, 52], centerX: 0, top: 348, radius: 12, color: '#F0DDB4' }),
    text('', '看满10次，永久拥有', { ...prose(20), bold: true, left: 61, midY: 374 }),
    text('CC_labelUsedCount', '0/10', { ...outlined(27), right: 61, midY: 374 }),
    button('CC_buttonNo', '不用了', { at: [39, 428], size: [176, 68] }),
    button('CC_buttonAd', '免费获取', { at: [231, 428], size: [290, 68], color: 'gold', ad: true }),
  ]);

import { float, spin } from '../kit/motion';
import { type ComponentOptions, group, image, instance, loader } from '../kit/objects';

const RADIUS = 262;

/** Slot 1 lies at the upper left, the others follow clockwise. */
function slot(name: string, index: number) {
  const angle = ((index * 45 - 112.5) * Math.PI) / 180;
  const place = { centerX: Math.round(Math.cos(angle) * 227), centerY: Math.round(Math.sin(angle) * 214) };
  return instance(`${name}${index + 1}`, 'ui://base/CustomRemainItems', place);
}

/** The core relic in its light, within the trigrams and eight slots. */
export const relicWheel = (slotName: string, options: ComponentOptions) =>
  group('', { size: 2 * RADIUS, ...options }, [
    image('CC_buttonBack', 'ui://remains/wheel', { at: [-4, -4] }),
    image('', 'ui://remainCore2/trigrams', { centerX: 0, centerY: 0, motion: spin(6) }),
    // The lights are named here so that all of them load with the wheel.
    loader('CC_loaderQualityEffect', {
      url: 'ui://remainCore/light-white',
      size: 276,
      centerX: 0,
      centerY: 0,
      motion: spin(-6),
    }),
    loader('CC_loaderRemainCore', { size: [156, 180], centerX: 0, centerY: -14, motion: float() }),
    loader('CC_loaderRemainCoreName', { size: [220, 44], centerX: 0, centerY: 92 }),
    Array.from({ length: 8 }, (_, index) => slot(slotName, index)),
  ]);

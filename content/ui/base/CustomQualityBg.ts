/*
 * Shows the quality backdrop alone, switched by the quality controller.
 */
import { widget } from '../kit/objects';
import { CELL, QUALITY_PAGES, qualityBackdrop } from './cells';

export default widget({ size: CELL, opaque: false, controllers: { quality: QUALITY_PAGES } }, [qualityBackdrop(CELL)]);

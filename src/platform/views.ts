/*
 * Hands out the platform's debug view under its class name.
 */
import { CustomDeamonAdDebugArea } from './ads/CustomDeamonAdDebugArea';

export const platformViews = () => ({ CustomDeamonAdDebugArea });

import type { CHANNEL_MODULE_DB_ID } from '@/config/ids/rows';
import { type InstanceOptions, instance } from './objects';

/** The size of a round entry with its name. */
export const ENTRY_SIZE: [number, number] = [84, 92];

/** A place for a feature of the host. It needs a row in `channel_slot_db`, and hides where the host lacks the feature. */
export const channelSlot = (moduleId: CHANNEL_MODULE_DB_ID, options: InstanceOptions = {}) =>
  instance(moduleId, 'ui://channel/CustomChannelSlot', { size: ENTRY_SIZE, title: moduleId, ...options });

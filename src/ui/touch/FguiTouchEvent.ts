import type { GEvent, TouchPhaseName } from '@/toolkit/input/GEvent';

/** A UI event as a touch handler gets it. */
export interface FguiTouchEvent extends GEvent {
  name: TouchPhaseName;
  /** The finger is over the object. */
  bInComArea: boolean;
  /** The touch ended on the object, close to where it began. */
  bClicked: boolean;
  /** The movement since this handler's last event. */
  _deltaX: number;
  _deltaY: number;
}

export interface FguiDragEvent extends GEvent {
  name: 'BEGAN' | 'MOVED' | 'ENDED';
}

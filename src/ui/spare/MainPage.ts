import { CustomComponentBase } from '@/ui/view/CustomComponentBase';

/** A page without a resource. */
export class MainPage extends CustomComponentBase {}

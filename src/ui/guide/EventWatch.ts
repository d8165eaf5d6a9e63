import { ViewManager } from '@/ui/ViewManager';

/** Listens to one list of view events at a time. */
export class EventWatch {
  readonly bCallerValid = true;
  private urls: readonly string[] = [];

  constructor(private readonly onEvent: () => void) {}

  listen(urls: readonly string[]): void {
    this.stop();
    this.urls = urls;
    for (const url of urls) ViewManager.registerViewEvent(url, this.onEvent, this);
  }

  stop(): void {
    for (const url of this.urls) ViewManager.unregisterViewEvent(url, this);
    this.urls = [];
  }
}

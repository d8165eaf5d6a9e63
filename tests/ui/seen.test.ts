/*
 * Feeds touches into a headless game to hold two rules: a panel takes no tap until it has stood on
 * the screen for a moment, and a run of quick taps at one place keeps to what the first of them
 * met. Dialogs that record their calls stand in for real panels, and their subclasses vary how a
 * panel opens or what its OK button does. Each test steps the game itself between touches, then
 * reads the record to see which button heard them.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { FguiTools } from '@/ui/touch/FguiTools';
import { ViewManager } from '@/ui/ViewManager';
import type { PanelBase } from '@/ui/view/PanelBase';
import type { Game } from '../../tools/headless/Game';
import { startGame } from '../../tools/headless/startGame';
import { addTestViews, open, TestDialog } from './fixtures';

let game: Game;

beforeEach(async () => {
  game = await startGame();
  addTestViews();
});

class PlainDialog extends TestDialog {
  override hasOpenTransition(): boolean {
    return false;
  }
}

class PoppingDialog extends PlainDialog {
  override useOpenTween(): boolean {
    return true;
  }
}

class SlowDialog extends TestDialog {
  /**
   * Holds the callback back for another 0.5 s after the inherited transition, which is why this
   * dialog's row in the table below allows 0.75 s and not 0.35 s.
   */
  override playOpenTransition(callback: () => void): void {
    super.playOpenTransition(() => setTimeoutInGame(0.5, callback));
  }
}

/**
 * Looks `game` up at each call, so it follows the game that `beforeEach` has just started. The
 * clock wants milliseconds: 0.5 goes in as 500.
 */
const setTimeoutInGame = (seconds: number, callback: () => void) =>
  game.world.clock.setTimeout(callback, seconds * 1000);

const middleOf = (dialog: TestDialog) => FguiTools.getGlobalBoundingBox(dialog.buttonOk).center;
/**
 * Puts down or lifts a finger separately, for touches that outlast a change of panels. The world
 * counts y from the other edge, so 200 is fed as 1080.
 */
const finger = (phase: 'start' | 'end', { x, y }: { x: number; y: number }) =>
  game.world.touch(phase, { x, y: 1280 - y });

describe('a touch acts only on what has been seen', () => {
  test.each<[string, () => TestDialog, boolean, number]>([
    ['comes in', () => new TestDialog(), false, 0.35],
    ['is there at once', () => new TestDialog(), true, 0.35],
    ['has no transition', () => new PlainDialog(), false, 0.35],
    ['pops open', () => new PoppingDialog(), false, 0.35],
    ['takes its time', () => new SlowDialog(), false, 0.75],
  ])('a panel that %s', (_, make, bImmediate, seconds) => {
    const dialog = make();
    ViewManager.openPanel(dialog, null, bImmediate);
    // A tap here, beside the dialog, closes it once it listens, so `bClosing` tells whether the
    // shade has heard one.
    const shade = { x: 5, y: 5 };
    // For 0.35 s this makes five rounds, at frames 0 to 16, and ends at frame 20, or 0.33 s; for
    // 0.75 s it ends at 0.73 s. The last taps thus fall just short of the limit.
    for (let frame = 0; frame < seconds * 60 - 2; frame += 4) {
      game.touch(middleOf(dialog));
      game.touch(shade);
      game.step(4 / 60);
    }
    expect([dialog.calls.includes('ok'), dialog.bClosing]).toEqual([false, false]);

    // The same two taps work now, which proves that the earlier ones were aimed well and were
    // refused for their time alone.
    game.step(0.5);
    game.touch(middleOf(dialog));
    expect(dialog.calls).toContain('ok');
    game.touch(shade);
    expect(dialog.bClosing).toBe(true);
  });

  test('a finger that came down before a panel stood presses nothing on it, nor on what it covers', async () => {
    const below = open(new TestDialog());
    await game.rest();
    finger('start', middleOf(below));
    // The finger is still down here. Lifting it later must press neither the panel it began on,
    // now covered, nor the one that came in between.
    const above = open(new TestDialog());
    game.step(1);
    finger('end', middleOf(below));
    game.step(1);

    above.close(true);
    const late = open(new TestDialog());
    // No step lies between opening and touching, so this finger comes down on a panel that has not
    // been shown for even one frame, though it is lifted a full second later.
    finger('start', middleOf(late));
    game.step(1);
    finger('end', middleOf(late));
    const pressed = [below, above, late].map(({ calls }) => calls.includes('ok'));
    expect(pressed).toEqual([false, false, false]);
  });
});

describe('quick taps at one place mean what the first of them met', () => {
  class ClosingDialog extends TestDialog {
    override onClickButtonOk(): void {
      super.onClickButtonOk();
      this.close();
    }
  }

  class OpeningDialog extends TestDialog {
    next: PanelBase | undefined;

    override onClickButtonOk(): void {
      super.onClickButtonOk();
      if (this.next) open(this.next);
    }
  }

  const tapTwentyTimes = (dialog: TestDialog) => {
    // Taken once, before the first tap, so that all the taps stay at one place even when the
    // dialog closes or its button goes.
    const place = middleOf(dialog);
    for (let tap = 0; tap < 20; tap++) {
      game.touch(place);
      // Twenty taps 0.15 s apart last 3 s, far longer than the 0.5 s pause that frees the place in
      // these tests. So the run itself must hold the target, not a fixed time since the first tap.
      game.step(0.15);
    }
  };
  const countOk = ({ calls }: TestDialog) => calls.filter(call => call === 'ok').length;

  test('and not the button that a closing panel lays bare', async () => {
    // Opened in this order, the second covers the first, and both have their OK button at the same
    // place.
    const [below, above] = [open(new TestDialog()), open(new ClosingDialog())];
    await game.rest();
    tapTwentyTimes(above);
    expect([countOk(below), countOk(above)]).toEqual([0, 1]);
    game.step(0.5);
    game.touch(middleOf(below));
    expect(countOk(below)).toBe(1);
  });

  test('and not the dialog that they open', async () => {
    const first = open(new OpeningDialog());
    const second = new TestDialog();
    first.next = second;
    await game.rest();
    tapTwentyTimes(first);
    expect([countOk(first), countOk(second)]).toEqual([1, 0]);
  });

  test('and not the button that takes its place', async () => {
    class Unlocking extends TestDialog {
      override onClickButtonOk(): void {
        super.onClickButtonOk();
        // The area takes over the very rectangle of the hidden button, so without the rule the
        // second tap would land on it.
        this.buttonOk.visible = false;
        this.buttonArea.setPosition(this.buttonOk.x, this.buttonOk.y);
        this.buttonArea.setSize(this.buttonOk.width, this.buttonOk.height);
      }
    }
    const dialog = open(new Unlocking());
    await game.rest();
    const place = middleOf(dialog);
    tapTwentyTimes(dialog);
    expect(dialog.calls.filter(call => call === 'ok' || call === 'area')).toEqual(['ok']);
    game.step(0.5);
    game.touch(place);
    expect(dialog.calls).toContain('area');
  });

  // The counterpart of the tests above: the rule must not swallow quick taps whose target is still
  // there.
  test('but a button that stays hears them all', async () => {
    const dialog = open(new TestDialog());
    await game.rest();
    tapTwentyTimes(dialog);
    expect(countOk(dialog)).toBe(20);
  });
});

import { expect, test } from 'vitest';
import { readBuiltFile } from '@/engine/headless/builtFiles';
import { resources } from '@/engine/resources/resources';
import { SpriteFrame } from '@/engine/resources/SpriteFrame';
import { GEvent } from '@/toolkit/input/GEvent';
import { GRichTextField } from '@/toolkit/text/GRichTextField';
import { GTextInput } from '@/toolkit/text/GTextInput';
import { parseTemplate } from '@/toolkit/text/template';
import { UbbParser } from '@/toolkit/text/UbbParser';
import { UiText } from '@/toolkit/text/UiText';
import { input, panel, richText, type TextOptions, text } from '../../content/ui/kit/objects';
import { mount } from './mount';

/**
 * The options are spread last, so a test can replace the red colour and the leading; readFile
 * serves the inline pictures.
 */
function mountRich(words: string, options: TextOptions = {}) {
  const ui = mount(
    panel({}, [richText('field', words, { color: '#ff0000', leading: 5, ...options })]),
    {},
    { readFile: readBuiltFile },
  );
  return { ...ui, field: ui.view.child('field', GRichTextField) };
}

// A missing variable becomes empty, and a default starts after the first equals sign, so c gives
// 7=8. A backslash keeps a brace as text, and inherited names such as toString do not count as
// variables.
test.each([
  ['x{a}y{b}z{c=7=8}', 'x5yz7=8'],
  ['\\{a}{}', '{a}{}'],
  ['{a} {a', '5 {a'],
  ['{toString}', ''],
])('the template %s gives %s', (template, filled) => {
  expect(parseTemplate(template, { a: 5 })).toBe(filled);
});

test('rich text wraps its markup in its own style, and an empty text in nothing', () => {
  const { field } = mountRich('[color=#58e6fb]冰[/color][x]', { bold: true, stroke: 2, strokeColor: '#0000ff' });
  expect(field.renderer.string).toBe(
    '<outline width=2 color=#0000ff><color=#ff0000><b><color=#58e6fb>冰</color>[x]</b></color></outline>',
  );
  field.stroke = 0;
  field.grayed = true;
  field.text = '冰';
  expect(field.renderer.string).toBe('<color=#4c4c4c><b>冰</b></color>');
  field.text = '';
  expect(field.renderer.string).toBe('');
});

test('an escaped text is never markup', () => {
  // The final backslash lands right before [/u], where a faulty escape would swallow the closing
  // tag. Equal width and height then show that [size=90] was measured as plain characters.
  const outside = '[size=90]甲<br/><size=90>&lt;\\';
  const { view } = mount(panel({}, [richText('rich', `[u]${UbbParser.escape(outside)}[/u]`), text('plain', outside)]));
  const { width, height } = view.child('plain', UiText);
  expect(view.child('rich', GRichTextField)).toMatchObject({ width, height });
});

test('rich text takes its line height and its size from what it shows', () => {
  expect(mountRich('一[size=40]二[/size]').field.height).toBe(40);
  // Three characters fill 60 of the 70 allowed, so six make two lines: 2 × 25 = 50. Below, a width
  // of 40 holds two, so five make three lines, and 75 outgrows the set height of 45.
  expect(mountRich('一二三四五六', { maxWidth: 70 }).field).toMatchObject({ width: 60, height: 50 });

  const { field } = mountRich('一', { size: [40, 45], pivot: 0 });
  expect([field.height, field.renderer.node.y]).toEqual([45, -10]);
  field.text = '一二三四五';
  expect(field.height).toBe(75);
});

test('a text that is set again shows the variables of that moment', () => {
  const { view } = mount(panel({}, [richText('rich', '{n}级'), text('plain', '{n}级'), input('typed', { size: 90 })]));
  const [rich, plain] = [view.child('rich', GRichTextField), view.child('plain', UiText)];
  const typed = view.child('typed', GTextInput);
  for (const level of [7, 80]) {
    // The same template is set both times, so a setter that skips an unchanged string would still
    // show 7.
    for (const field of [rich, plain, typed]) field.setVar('n', level).text = '{n}级';
  }
  expect([rich.renderer.string, plain.renderer.string, typed.editBox.string]).toEqual([
    expect.stringContaining('>80级<'),
    '80级',
    '80级',
  ]);
});

test('an inline picture is loaded and then takes its room, and a missing one is asked for once', async () => {
  const { field, world } = mountRich('一[img]ui://base/paw[/img][img]ui://base/nothing[/img]');
  expect(field.width).toBe(20);
  await world.settle();
  expect(field.width).toBe(20 + Math.ceil(resources.get('fgui/base/paw', SpriteFrame)?.width ?? Number.NaN));
  await world.settle();
  expect(world.logs.map(({ text }) => text)).toEqual([expect.stringContaining('fgui/base/nothing')]);
});

test('a touch that ends on a link reports it', () => {
  // The plain characters cover x 100 to 140 and the link 140 to 180, so 110 misses it and 150
  // hits.
  const { field, tap } = mountRich('一二[url=rules]规则[/url]', { at: [100, 100] });
  const links: string[] = [];
  field.on(GEvent.LINK, link => links.push(link));
  tap(110, 110);
  tap(150, 110);
  expect(links).toEqual(['rules']);
});

test('an input opens where a touch ends and reports only what the player types', () => {
  const prompt = '[color=#00ff00][size=14]请输入[/size][/color]';
  const { view, world, drag } = mount(panel({}, [input('field', { size: [300, 60], maxLength: 3, prompt })]));
  const field = view.child('field', GTextInput);
  const { placeholder, placeholderLabel } = field.editBox;
  expect([placeholder, placeholderLabel.color.toHex(), placeholderLabel.style.fontSize]).toEqual([
    '请输入',
    '#00ff00',
    14,
  ]);
  field.fontSize = 30;
  expect(placeholderLabel.style.fontSize).toBe(30);

  const heard: string[] = [];
  field.on(GEvent.TEXT_CHANGE, () => heard.push(field.text));
  field.text = '旧';
  field.restrict = '[0-9]';
  // Begins on the field but ends outside, so it must not open; the reverse drag does. Of the four
  // typed characters maxLength 3 drops the last, and the text set by code raised no event.
  drag(10, 10, 500, 500);
  expect(field.editBox.isEditing).toBe(false);
  drag(500, 500, 10, 10);
  world.typeText('少侠云起');
  expect([heard, field.restrict]).toEqual([['少侠云'], '']);
});

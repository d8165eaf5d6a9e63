/*
 * Lays out the settings: sound rows and an optional recording row in a column, and below it a
 * block of buttons and labels tied to the bottom edge. Two controllers vary the dialog,
 * videoRecord for the recording row and CC_controllerShowCdk for the code button. As the height
 * follows the column, the lower block moves down when the column grows.
 */
import { button } from '../kit/buttons';
import { card, dialogFrame, rule } from '../kit/frames';
import { column, customButton, dialog, FLAG, graph, group, image, instance, row, text } from '../kit/objects';
import { channelSlot } from '../kit/slots';
import { color, common, inked, outlined, prose, type } from '../kit/style';

/**
 * The dialog's 616 less 46 on either side.
 */
const WIDTH = 524;

/**
 * Disc and picture share one centre, and midY counts within the row's own group.
 */
const sign = (picture: string, midY: number) => [
  image('', common('disc-blue'), { size: 54, center: [44, midY], outset: [4.5, 4.5, 4.5, 10.5] }),
  image('', `ui://setting/${picture}`, { size: 60, center: [44, midY] }),
];

/**
 * `name` becomes part of two names, as in CC_buttonMusic and CC_comMusic. The clear square over
 * the sign gives it an area to tap. The slider runs from 104 to 404 and its label ends at 508,
 * still inside the row's 524.
 */
const volume = (name: string, picture: string, midY: number) => [
  sign(picture, midY),
  graph(`CC_button${name}`, { size: 60, center: [40, midY], color: color.clear }),
  instance(`CC_com${name}`, 'ui://setting/CustomSetttingSlider', { left: 104, midY }),
];

/**
 * Here `onClick` is a controller with two pages and not a handler; this is its page for recording
 * switched on.
 */
const on = { onClick: 'onPitch' };
const off = { onClick: 'notPitch' };

/**
 * The knob rests at 74 when on and at 22 when off, 52 to the left, and takes 0.15 s to slide
 * across. Each word stands on the side that the knob has left free, at 32 for on and 64 for off.
 */
const recordingSwitch = customButton(
  'CC_buttonScreenRecording',
  { size: [96, 44], right: 16, centerY: -2, controllers: { onClick: ['onPitch', 'notPitch'] } },
  [
    image('', 'ui://setting/switch-on', { fill: true, outset: 4, show: on }),
    image('', 'ui://setting/switch-off', { fill: true, outset: 4, show: off }),
    text('', '开', { ...outlined(22), center: [32, 22], show: on }),
    text('', '关', { ...outlined(22), center: [64, 22], show: off }),
    image('', 'ui://setting/knob', {
      size: 52,
      center: [74, 22],
      pages: { onClick: { notPitch: { dx: -52 } } },
      slide: 0.15,
    }),
  ],
);

/**
 * `heightWith` must name the column. The recording row adds its 72 and a gap of 16, so the column
 * grows from 164 to 252. The announcement button takes the full 524 by itself; with the code
 * button shown it moves by 270, which is 254 and a gap of 16, and narrows to 254, ending again at
 * 524.
 */
export default dialog(
  {
    size: [616, 564],
    heightWith: 'settings',
    controllers: { videoRecord: ['none', 'have'], CC_controllerShowCdk: FLAG },
  },
  [
    dialogFrame('设置'),
    column('settings', { at: [46, 58], size: [WIDTH, 164], gap: 16 }, [
      group('', { size: [WIDTH, 164] }, [card(), volume('Music', 'note', 41), volume('Sound', 'horn', 119)]),
      group('', { size: [WIDTH, 72], show: { videoRecord: 'have' } }, [
        card(),
        sign('camera', 34),
        text('', '录屏', { ...inked(24), left: 84, centerY: -2 }),
        recordingSwitch,
      ]),
    ]),
    group('', { left: 46, bottom: 46, size: [WIDTH, 276] }, [
      button('CC_buttonCdk', '兑换码', { at: [0, 0], size: [254, 64], show: { CC_controllerShowCdk: true } }),
      button('CC_buttonAnnouncement', '公告', {
        color: 'blue',
        at: [0, 0],
        size: [WIDTH, 64],
        pages: { CC_controllerShowCdk: { true: { dx: 270, width: 254 } } },
      }),
      rule({ left: 0, right: 0, midY: 96 }),
      text('CC_labelUuid', '', { ...prose(20), bold: true, left: 4, midY: 140, singleLine: true, maxWidth: 386 }),
      text('CC_labelVersion', '', { ...prose(20), bold: true, left: 4, midY: 176 }),
      text('CC_labelKefu', '', { ...type.note, left: 4, top: 200, size: [386, 76], verticalAlign: 'top' }),
      button('CC_buttonCopy', '复制', { small: true, right: 0, top: 116 }),
      button('CC_buttonMaterial', '素材', { small: true, color: 'blue', right: 0, top: 172 }),
      button('CC_buttonResetRecord', '重置存档', { small: true, color: 'red', fontSize: 22, right: 0, top: 228 }),
    ]),
    row('', { centerX: 0, bottom: -120, gap: 24 }, [
      channelSlot('shortcut'),
      channelSlot('leisure'),
      channelSlot('privacy_policy'),
      channelSlot('game_club'),
    ]),
  ],
);

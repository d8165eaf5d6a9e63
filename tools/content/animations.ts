/*
 * Builds the skeletons and effects, along with the atlases that hold the effects' pictures. The
 * skeleton step ships its JSON files with the pictures they need, but draws none itself. The
 * effect step first goes through all effect files, noting for each picture its atlas and whether
 * it may be trimmed. Drawing starts after that, since a later file can still change either answer.
 * A listed picture that no effect uses is never drawn.
 */
import { type EffectFile, effectPicturePath, skeletonPicturePath } from '@/engine/resources/manifest';
import { shipAtlas } from './atlas';
import { Drawing } from './Drawing';
import { filesIn, readJson, stem } from './files';
import type { Output, Step } from './Output';

interface SkeletonSource {
  skins: Record<string, Record<string, Record<string, [file: string, ...place: number[]]>>>;
}

interface EffectSource {
  layers: { picture: string; from?: unknown }[];
}

type PictureSource = [pivotX: number, pivotY: number, width: number, height: number, frames: number, scale: number];

const CODE = 'tools/content/animations.ts';
const PICTURE_LIST = 'content/effects/pictures.json';
/** A picture goes on the first atlas that has a file which draws it. Files that aren't named are the first one's. */
const ATLASES = [
  { name: 'effects/battle', files: [] },
  { name: 'effects/late-battle', files: ['pet', 'thunder-big', 'summon', 'fly-sword', 'beast', 'arena'] },
  { name: 'effects/screens', files: ['toad', 'grow', 'screen'] },
  { name: 'effects/results', files: ['result'] },
];

function atlasIndexOf(effectFile: string): number {
  const index = ATLASES.findIndex(({ files }) => files.some(file => file === stem(effectFile)));
  // A file that no atlas names gives -1, which becomes 0, the first atlas.
  return Math.max(index, 0);
}

export const skeletonStep = (): Step => ({
  name: 'skeletons',
  inputs: [...filesIn('content/skeletons', '.json'), CODE],
  async run(output) {
    for (const file of filesIn('content/skeletons', '.json')) {
      // A skeleton that can't be read becomes a problem under its file's name, and the loop goes
      // on with the next.
      await output.attempt(file, () => {
        const skeleton = readJson<SkeletonSource>(file);
        const pictures = Object.values(skeleton.skins)
          .flatMap(skin => Object.values(skin))
          .flatMap(slot => Object.values(slot))
          .map(([picture]) => skeletonPicturePath(picture));
        // The paths that refer answers become the resource's needs, and are also checked at the
        // end of the build.
        output.json(`skeletons/${stem(file)}`, 'skeleton', skeleton, output.refer(file, pictures));
      });
    }
  },
});

export const effectStep = (): Step => ({
  name: 'effects',
  inputs: ['content/effects', CODE],
  async run(output) {
    const pictureList = readJson<Record<string, PictureSource>>(PICTURE_LIST);
    const atlasOfPicture = new Map<string, number>();
    const ribbons = new Set<string>();

    // The picture list lies in the same folder as the effects but isn't one.
    for (const file of filesIn('content/effects', '.json').filter(file => file !== PICTURE_LIST)) {
      const shipped: EffectFile<EffectSource> = { effects: readJson(file), pictures: {} };
      const frames: string[] = [];
      for (const { picture, from } of Object.values(shipped.effects).flatMap(effect => effect.layers)) {
        if (!(picture in pictureList)) {
          output.problem(`${file}: ${picture} is not in ${PICTURE_LIST}`);
          // The effect still ships, without an entry for this picture, while the recorded problem
          // names the file.
          continue;
        }
        const [pivotX, pivotY, width, height, count] = pictureList[picture];
        // The sixth number, the scale, stays behind: it is the density for drawing, which matters
        // here and not in the shipped file.
        shipped.pictures[picture] = [pivotX, pivotY, width, height, count];
        frames.push(...Array.from({ length: count }, (_, frame) => effectPicturePath(picture, frame)));
        // One layer with a `from` is enough to keep the picture untrimmed in every effect that
        // uses it.
        if (from !== undefined) ribbons.add(picture);
        // The lowest index wins, whatever the order of the files: a picture used by both toad (2)
        // and pet (1) goes on atlas 1, and is shipped once.
        atlasOfPicture.set(picture, Math.min(atlasIndexOf(file), atlasOfPicture.get(picture) ?? Infinity));
      }
      output.json(`effects/${stem(file)}`, 'effect', shipped, output.refer(file, frames));
    }

    const picturesOn = (index: number) => [...atlasOfPicture.keys()].filter(name => atlasOfPicture.get(name) === index);
    await Promise.all(
      ATLASES.map(({ name }, index) => shipEffectPictures(output, name, picturesOn(index), pictureList, ribbons)),
    );
  },
});

async function shipEffectPictures(
  output: Output,
  atlas: string,
  names: string[],
  pictureList: Record<string, PictureSource>,
  ribbons: Set<string>,
): Promise<void> {
  const frames = names.map(name => {
    const [, , , , count, scale] = pictureList[name];
    const drawing = new Drawing(`content/effects/pictures/${name}.svg`);
    // One SVG holds all frames of a picture side by side, and the count from the list tells how to
    // divide it.
    return drawing.pictures(frame => effectPicturePath(name, frame), scale, count, !ribbons.has(name));
  });
  await shipAtlas(output, atlas, (await Promise.all(frames)).flat());
}

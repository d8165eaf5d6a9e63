import { ART_DENSITY } from '@/engine/screen';
import { type Picture, shipAtlas } from './atlas';
import { Drawing } from './Drawing';
import { exists, filesIn, foldersIn, readJson, stem } from './files';
import type { Step } from './Output';

/** Anything larger is a backdrop: it may be softer, and loads only where it is shown. */
const BACKDROP_SIZE = 600;
/** Monsters are only ever seen in battle, at 0.4; the hero and his friends also fill a page. */
const figureDensity = (figure: string) => (/^(monster|boss)-/.test(figure) ? 0.7 : 1.2);

/** A folder's `atlas.json`. */
interface AtlasSettings {
  density?: number;
  /** Pictures whose names begin with one of these words get a page for each word, since they are needed later. */
  apart?: string[];
}

function folderStep(folder: string, prefix: string, usualDensity = ART_DENSITY): Step {
  const files = filesIn(folder, '.svg');
  const settings = `${folder}/atlas.json`;
  return {
    name: `pictures/${prefix}`,
    inputs: [...files, settings, 'tools/content/pictures.ts'],
    async run(output) {
      const { density: folderDensity, apart = [] }: AtlasSettings = exists(settings) ? readJson(settings) : {};
      const small: Picture[][] = files.map(() => []);
      const draw = async (file: string, index: number) => {
        const path = `${prefix}/${stem(file)}`;
        const drawing = new Drawing(file);
        const isBackdrop = Math.max(drawing.width, drawing.height) > BACKDROP_SIZE;
        const density = drawing.density ?? folderDensity ?? (isBackdrop ? Math.min(1, usualDensity) : usualDensity);
        const pictures = await drawing.pictures(() => path, density);
        if (isBackdrop && drawing.width * drawing.height * density ** 2 > 300_000)
          await shipAtlas(output, path, pictures);
        else small[index] = pictures;
      };
      await Promise.all(files.map((file, index) => output.attempt(file, () => draw(file, index))));
      const pages = [...apart.map(word => `${prefix}/${word}`), prefix];
      const pageOf = ({ path }: Picture) => pages.find(page => path.startsWith(page));
      const picturesOn = (page: string) => small.flat().filter(picture => pageOf(picture) === page);
      await Promise.all(pages.map(page => shipAtlas(output, page, picturesOn(page))));
    },
  };
}

/** A folder of SVG files is an atlas. */
export function pictureSteps(): Step[] {
  return [
    ...foldersIn('content/art').map(folder => folderStep(folder, `art/${stem(folder)}`)),
    ...foldersIn('content/ui').map(folder => folderStep(folder, `fgui/${stem(folder)}`)),
    ...foldersIn('content/skeletons/parts').map(folder =>
      folderStep(folder, `skeletons/parts/${stem(folder)}`, figureDensity(stem(folder))),
    ),
  ];
}

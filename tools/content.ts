// npm run content [-- ui pictures/fgui/pet …]
import { buildContent } from './buildGame';

process.exit((await buildContent(process.argv.slice(2))) ? 0 : 1);

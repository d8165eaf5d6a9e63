import { loader, widget } from '../kit/objects';

export default widget({ size: [240, 80], pivot: 0.5, opaque: false }, [
  // Above the numbers of what he suffers and regains.
  loader('CC_loaderName', { at: [0, -105], size: [240, 80], fit: 'none' }),
]);

import { loader, widget } from '../kit/objects';

export default widget({ size: [240, 80], pivot: 0.5, opaque: false }, [
  loader('CC_loaderName', { fill: true, fit: 'none' }),
]);

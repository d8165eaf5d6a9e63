import { longEntry } from './looks';

export default longEntry('订阅', 'art/common/sign-subscribe', 'gold', 170);

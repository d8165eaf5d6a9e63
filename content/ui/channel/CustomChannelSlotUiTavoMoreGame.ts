import { longEntry } from './looks';

export default longEntry('更多好玩', 'art/common/sign-more', 'jade', 196);

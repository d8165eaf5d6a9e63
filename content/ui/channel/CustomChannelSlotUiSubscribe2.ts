import { longEntry } from './looks';

export default longEntry('订阅消息', 'ui://channel/sign-plane', 'blue', 212);

/*
 * Joins the command groups into one object and leads the host's answers back to their handlers.
 * init resets SdkLink, registers a handler for each command path and then listens for
 * NATIVE_CALLBACK, whose messages are dispatched by their cmd.
 */
import { BaseMsg } from '@/foundation/BaseMsg';
import { isMap } from '@/foundation/helpers/data';
import { MsgHandler } from '@/foundation/MsgHandler';
import { SdkLink } from './bridge/SdkLink';
import { accountCommands } from './commands/accountCommands';
import { adCommands } from './commands/adCommands';
import { rankCommands } from './commands/rankCommands';
import { socialCommands } from './commands/socialCommands';
import { accountResults } from './results/accountResults';
import { adResults } from './results/adResults';
import { hostNotices } from './results/hostNotices';
import { rankResults } from './results/rankResults';
import { socialResults } from './results/socialResults';

function registerAllCmds(): void {
  // Should two groups share a path, the later one in this list wins.
  const handlers = { ...accountResults(), ...adResults(), ...socialResults(), ...rankResults(), ...hostNotices() };
  for (const [path, handler] of Object.entries(handlers)) SdkLink.registerCmdCallback(path, handler);
}

function onNativeCallback({ responseData }: { responseData: unknown }): void {
  // Messages without a text cmd are dropped, among them the { text } wrapper that NativeBridge
  // makes for input that is not JSON. Missing data becomes {}, so handlers can count on a map.
  if (!isMap(responseData) || typeof responseData.cmd !== 'string') return;
  SdkLink.dispatchCmd(responseData.cmd, isMap(responseData.data) ? responseData.data : {});
}

/** The game's gateway to its host: a method for each command. The answers arrive later, as bus messages. */
export const SdkBridgeTavoSDKV7 = {
  bCallerValid: true,

  init(): void {
    SdkLink.reset();
    registerAllCmds();
    MsgHandler.registerListeners(this, { [BaseMsg.NATIVE_CALLBACK]: onNativeCallback });
  },

  ...accountCommands,
  ...adCommands,
  ...socialCommands,
  ...rankCommands,
};

export const channelViews = () => ({});

export const sideGameViews = () => ({});

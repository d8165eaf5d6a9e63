export const platformViews = () => ({});

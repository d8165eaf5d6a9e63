export const actorViews = () => ({});

export const growthViews = () => ({});

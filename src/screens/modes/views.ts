export const modeViews = () => ({});

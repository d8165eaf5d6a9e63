export function buildSettings(isDevelopment: boolean) {
  return { isDevelopment };
}

export function initWs(): void {}
export function closeWs(): void {}

/** Whether the user may publish a post now. Everybody may; whatever will forbid it belongs here. */
export async function ensureCommunityPostPublishAllowed(): Promise<boolean> {
  return true;
}

/** A post as the list of somebody's activity shows it. */
export interface UserDynamicModel {
  readonly id: string;
  readonly avatarUrl: string;
  readonly nickname: string;
  readonly textContent: string;
  readonly imageUrls: readonly string[];
  readonly level: number | null;
}

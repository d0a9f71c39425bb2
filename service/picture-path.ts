import { BusinessError } from './business-error';

/** A picture that somebody shows to others. It lies on the files' address: an address of their own would learn who looks. */
export function picturePath(path: string): string {
  if (!/^\/(pictures|storage)\//.test(path)) throw new BusinessError('400', '图片还没有上传完成');
  return path;
}

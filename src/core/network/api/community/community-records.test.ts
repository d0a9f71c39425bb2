/*
 * Pins down how records treat absent, null and malformed fields, first where a default steps in
 * and then where the whole record is refused.
 */
import { testReadings, testRefusals } from '../test-records';
import { CommunityPostDto } from './community-post-dto';
import { CommunityTextImageCandidateDto } from './community-text-image-dto';
import { CommunityUserDisplayDto } from './community-user-display-dto';

// An absent liked gives null, but a liked sent as null gives false. The 1 in mediaList is dropped
// because it is no object.
testReadings([
  [
    CommunityPostDto,
    { level: null, prettyNo: ' ' },
    { liked: null, level: null, prettyNo: null, postId: '0' },
  ],
  [
    CommunityPostDto,
    { liked: null, level: 'x', mediaList: [1, { url: 'a' }] },
    { liked: false, level: 0, mediaList: [{ url: 'a', id: '0', mediaType: 'image' }] },
  ],
  [
    CommunityUserDisplayDto,
    { gender: null, sex: 'F', signature: null, bio: 'hi' },
    { gender: 0, signature: 'hi' },
  ],
  [CommunityUserDisplayDto, { sex: 'f' }, { gender: 2, level: null }],
]);

testRefusals([
  [CommunityTextImageCandidateDto, [], '文字生图响应缺少必填字段: candidateId'],
  [
    CommunityTextImageCandidateDto,
    { candidateId: 1, pages: [{ width: 1 }] },
    '文字生图响应缺少必填字段: previewUrl',
  ],
  [
    CommunityTextImageCandidateDto,
    { candidateId: 1, pages: [{ url: 'a', width: 0 }] },
    '文字生图响应字段无效: width',
  ],
]);

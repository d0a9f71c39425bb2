/*
 * Asks for the clan's anchors one page at a time and reads them as records. The caller gives just
 * the page number, and pagesOf supplies the reading of the answer.
 */
import { intOrNull, type RecordOf, record, strictFlag, textOrNull } from '../../../json/record';
import { provide } from '../../../state/provider';
import { type ApiOf, apiOf, get } from '../endpoint';
import { pagesOf } from '../pages-of';

/** An anchor who belongs to a clan. */
export const FamilyBoundAnchorDto = record({
  anchorName: textOrNull,
  anchorNo: textOrNull,
  anchorPic: textOrNull,
  anchorUserId: textOrNull,
  bindTime: textOrNull,
  level: intOrNull,
  levelIcon: textOrNull,
  sex: textOrNull,
  status: strictFlag,
});
/**
 * Type and record share a name, so that one import gives both the reader and its shape.
 */
export type FamilyBoundAnchorDto = RecordOf<typeof FamilyBoundAnchorDto>;

interface Asked {
  readonly current: number;
}

const rows = {
  /** The anchors of the clan that the user leads. */
  getBoundAnchorPage: get('/p/app-api/app/family/anchor/page', {
    // With pages counted from 1, a current of 3 asks for rows 41 to 60.
    query: ({ current }: Asked) => ({ current, size: 20 }),
    ...pagesOf(FamilyBoundAnchorDto),
  }),
};

export type FamilyApi = ApiOf<typeof rows>;

export const familyApiProvider = provide('familyApiProvider', (ref): FamilyApi => apiOf(ref, rows), {
  keep: 'app',
});

/*
 * Puts a title and the caller's own content into a dialog panel and opens it on the given screen.
 * The promise comes straight from the opened dialog, so the content itself must close that screen
 * to give a value; there are no buttons here.
 */
import type { CSSProperties, ReactNode } from 'react';
import type { ScreenContext } from '@/router/screen-context';
import { w } from '@/uikit/foundation/design-units';
import type { Length } from '@/uikit/foundation/length';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import panel from '../dialog/dialog-panel.module.css';
import { openDialog } from '../dialog/open-dialog';
import styles from './show-content.module.css';

/**
 * Apart from the width, what is left out reaches the style as undefined, and the stylesheet
 * decides. A title height of 1.5 on a size of 20px gives lines of 30px.
 */
export interface MvModalContentOptions {
  readonly width?: Length | undefined;
  /**
   * Goes to the scrolling body, not to the panel, so it moves with the title and the content.
   */
  readonly padding?: CSSProperties['padding'];
  readonly borderRadius?: CSSProperties['borderRadius'];
  readonly titleFontSize?: Length | undefined;
  /** A factor of the size. */
  readonly titleHeight?: number | undefined;
  readonly titleFontWeight?: CSSProperties['fontWeight'];
}

/** A panel with a title around whatever the caller shows. It ends with what that closes its screen with. */
export function showContent<R = unknown>(
  screen: ScreenContext,
  title: string,
  child: ReactNode,
  {
    width = w(275),
    padding,
    borderRadius,
    titleFontSize: fontSize,
    titleHeight: lineHeight,
    titleFontWeight: fontWeight,
  }: MvModalContentOptions = {},
): Promise<R | undefined> {
  // The title is both the dialog's label and the visible heading. `R` is the caller's word alone:
  // nothing checks what the content closes with.
  return openDialog(screen, {
    label: title,
    children: (
      <div className={`${panel.panel} ${styles.panel}`} style={{ width, borderRadius }}>
        <MvScrollView className={`${panel.body} ${styles.body}`} style={{ padding }}>
          <div className={panel.title} style={{ fontSize, lineHeight, fontWeight }}>
            {title}
          </div>
          {child}
        </MvScrollView>
      </div>
    ),
  });
}

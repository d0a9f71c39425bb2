/** The design system's icons, one member a file. */
export * as MvSvgIcon from './pictures/mv-svg-icon';

/** The app's own icons, one member a file. */
export * as AppSvgIcon from './pictures/app-svg-icon';

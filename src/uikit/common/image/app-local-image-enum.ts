/** The app's own bitmaps, one member a file. */
export * as AppLocalImageEnum from './pictures/app-local-image-enum';

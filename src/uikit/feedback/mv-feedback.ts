import { MvToast } from './toast/mv-toast';

/** What the app tells the user in passing, under one name. */
export const MvFeedback = { toast: MvToast.show };

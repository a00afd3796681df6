import { changeEvent } from '#/core/screen/changeEvent';

const change = changeEvent();

/** Somebody reacted to one of the store's stories. */
export const onStoryReactionsChanged = change.on;
export const emitStoryReactionsChanged = change.emit;

export const storyPushKinds = ['story_reaction'];

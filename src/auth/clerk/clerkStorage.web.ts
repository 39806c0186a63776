/** In a browser the identity service's client keeps itself in its own cookie, which no page can read. */
export const clerkStorage = { tokenCache: undefined, resourceCache: undefined }

export const hasSavedClientToken = async (): Promise<boolean | null> => null

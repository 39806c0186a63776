export type UploadStep = 'preparing' | 'sending' | 'completing' | 'cleaning_up'

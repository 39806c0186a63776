import { requireOptionalNativeModule } from 'expo'

import type { HomeScreen } from './homeScreen.types'

/** Our own module in modules/home-screen, which only iPhones have. */
export const homeScreen = requireOptionalNativeModule<HomeScreen>('OrvoHomeScreen')

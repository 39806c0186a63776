import { type BottomTabBarProps, Tabs } from 'expo-router/js-tabs'
import { useWindowDimensions, type ViewStyle } from 'react-native'

import { TextPromptHost } from '@/ui/hosts/TextPromptHost'
import { webTabBarFor } from '@/ui/layout/contentColumn'

import { mainLandmark } from '../mainLandmark'
import { peopleInTheirTab } from './peopleInTheirTab'
import { PhoneTabBar } from './PhoneTabBar'
import { Sidebar } from './Sidebar'
import { TABS } from './tabs'

// Unlike a page without display, a hidden one keeps its sizes and how far it was scrolled.
const BENEATH = { visibility: 'hidden' } as ViewStyle

export function TabsLayout() {
  const { width } = useWindowDimensions()
  const hasSidebar = webTabBarFor(width) === 'sidebar'
  const tabBar = ({ state, navigation }: BottomTabBarProps) => {
    const Bar = hasSidebar ? Sidebar : PhoneTabBar
    const open = (name: string) => navigation.navigate(name)
    return <Bar current={state.routeNames[state.index] ?? ''} open={open} />
  }
  return (
    <>
      <TextPromptHost />
      <Tabs
        tabBar={tabBar}
        // Each change of tab is a step that the browser's back button takes back.
        screenLayout={mainLandmark}
        backBehavior="fullHistory"
        UNSTABLE_router={(router) => ({
          getRehydratedState: (opened, options) =>
            router.getRehydratedState(peopleInTheirTab(opened), options),
        })}
        screenOptions={({ navigation }) => ({
          headerShown: false,
          // Before the pages in both: a page that changes its place, as when a phone turns, starts at its top.
          tabBarPosition: hasSidebar ? 'left' : 'top',
          // The other tabs only lie beneath, where the keyboard would still walk through them.
          sceneStyle: !navigation.isFocused() && BENEATH,
        })}
      >
        {TABS.map(({ name, label }) => (
          <Tabs.Screen key={name} name={name} options={{ title: label }} />
        ))}
      </Tabs>
    </>
  )
}

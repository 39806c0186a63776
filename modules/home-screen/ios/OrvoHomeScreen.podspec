Pod::Spec.new do |s|
  s.name           = 'OrvoHomeScreen'
  s.version        = '1.0.0'
  s.summary        = 'What iPhones show of Orvo outside the app.'
  s.license        = 'UNLICENSED'
  s.author         = 'Orvo'
  s.homepage       = 'https://orvo.app'
  s.platforms      = { :ios => '16.4' }
  s.swift_version  = '5.9'
  s.source         = { :path => '.' }
  s.static_framework = true

  s.dependency 'ExpoModulesCore'

  s.source_files = '**/*.swift'
  s.pod_target_xcconfig = { 'DEFINES_MODULE' => 'YES' }
end

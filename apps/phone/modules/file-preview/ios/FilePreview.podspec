Pod::Spec.new do |s|
  s.name           = 'FilePreview'
  s.version        = '1.0.0'
  s.summary        = 'Shows a file as the system does'
  s.description    = s.summary
  s.license        = 'Proprietary'
  s.author         = 'Ruvo AI'
  s.homepage       = 'https://ruvo.ai'
  s.platforms      = { :ios => '16.4' }
  s.swift_version  = '5.9'
  s.source         = { git: '' }
  s.static_framework = true

  s.dependency 'ExpoModulesCore'

  s.source_files = '*.swift'
  s.pod_target_xcconfig = {
    'DEFINES_MODULE' => 'YES',
    'SWIFT_COMPILATION_MODE' => 'wholemodule'
  }
end

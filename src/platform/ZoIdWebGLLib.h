#pragma once

#include "engine/base/Event.h"
#include "engine/base/Task.h"
#include "platform/ZoIdSdkAdapterInfoDto.h"

namespace orvanta {

class LanguageChangedEventArgs {
public:
    std::string Language;
};

struct ZoIdSdkAdapterStatInitializeRequestDto {
    std::string UserId, BuildVersion;
    int32_t UserLevel = 0;
    bool TrackingEnabled = false;
};

class ZoIdWebGLLib { // the account library of the web page around the game
public:
    inline static Event<const LanguageChangedEventArgs&> LanguageChanged;
    Task<ZoIdSdkAdapterInfoDto> SdkGetInfo();
    Task<> SdkStatInitialize(ZoIdSdkAdapterStatInitializeRequestDto request);
};

} // namespace orvanta

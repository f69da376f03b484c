#pragma once

#include "engine/base/Event.h"
#include "engine/base/tasks/Task.h"
#include "platform/account/ZoIdSdkAdapterInfoDto.h"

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

class ZoIdFocusChangedEventArgs {
public:
    bool Focused = false;
    std::string Reason;
};

struct ZoIdSdkAdapterOpenModalRequestDto {
    std::string Url;
};

class ZoIdWebGLLib { // the account library of the web page around the game
public:
    inline static Event<const LanguageChangedEventArgs&> LanguageChanged;
    inline static Event<const ZoIdFocusChangedEventArgs&> FocusChanged;
    Task<ZoIdSdkAdapterInfoDto> SdkGetInfo();
    Task<> SdkOpenModal(ZoIdSdkAdapterOpenModalRequestDto request);
    Task<> SdkStatInitialize(ZoIdSdkAdapterStatInitializeRequestDto request);
    void SdkSendZoEvent(std::string_view json); // a moment of the game
};

} // namespace orvanta

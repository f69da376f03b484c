#pragma once

#include "engine/base/Callback.h"

namespace orvanta {

class Container;
class SocialPlatformAdapterOptions;

class SocialPlatformBindings { // chooses the adapter to the social networks by the platform that the program runs on
public:
    static void ConfigureSocialPlatformAdapter(Container& container,
                                               const Callback<void(SocialPlatformAdapterOptions&)>& configure);
    static void BindSocialPlatformAdapter(Container& container);
};

} // namespace orvanta

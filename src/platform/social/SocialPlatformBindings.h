#pragma once

#include "engine/base/Callback.h"

namespace orvanta {

class Container;
class SocialPlatformAdapterOptions;

class SocialPlatformBindings { // which social networks the program finds where it runs
public:
    static void ConfigureSocialPlatformAdapter(Container& container,
                                               const Callback<void(SocialPlatformAdapterOptions&)>& configure);
    static void BindSocialPlatformAdapter(Container& container); // by the player that the program runs in
};

} // namespace orvanta

#pragma once

#include "engine/base/Callback.h"

namespace orvanta {

class Container;
class SocialPlatformAdapterOptions;

// Tells which social networks the program finds where it runs.
class SocialPlatformBindings {
public:
    static void ConfigureSocialPlatformAdapter(Container& container,
                                               const Callback<void(SocialPlatformAdapterOptions&)>& configure);
    // Chooses by the player that the program runs in.
    static void BindSocialPlatformAdapter(Container& container);
};

} // namespace orvanta

/*
 * Registers the options and the adapter in the container, where the rest of the program can ask
 * for the interface without knowing the platform. The editor, web, Android and iPhone each have a
 * fixed choice, and other players get the dummy.
 */
#include "platform/social/SocialPlatformBindings.h"

#include "core/log/LogManager.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Container.h"
#include "engine/scene/Application.h"
#include "platform/social/SocialPlatformAdapterAndroid.h"
#include "platform/social/SocialPlatformAdapterDummy.h"
#include "platform/social/SocialPlatformAdapterIos.h"
#include "platform/social/SocialPlatformAdapterOptions.h"
#include "platform/social/SocialPlatformAdapterWebGL.h"

namespace orvanta {

void SocialPlatformBindings::ConfigureSocialPlatformAdapter(
    Container& container, const Callback<void(SocialPlatformAdapterOptions&)>& configure) {
    // The callback is copied and runs when the container creates the options, not during this
    // call, so whatever it refers to must still exist then. An empty callback leaves the defaults.
    container.Bind<SocialPlatformAdapterOptions>().OnCreated([configure](SocialPlatformAdapterOptions& options) {
        if (configure) configure(options);
    });
}

void SocialPlatformBindings::BindSocialPlatformAdapter(Container& container) {
    Bound<ISocialPlatformAdapter>& adapter = container.Bind<ISocialPlatformAdapter>();
    // Tested before the player kind, so the editor gets the dummy whichever player it reports.
    if (PlatformHelper::IsEditor()) return (void)adapter.To<SocialPlatformAdapterDummy>();
    switch (Application::Player()) {
    case PlayerKind::Web:
        return (void)adapter.To<SocialPlatformAdapterWebGL>();
    case PlayerKind::Android:
        return (void)adapter.To<SocialPlatformAdapterAndroid>();
    case PlayerKind::IPhone:
        return (void)adapter.To<SocialPlatformAdapterIos>();
    default:
        LogManager::GetLogger<SocialPlatformBindings>().Write(LogLevel::Warning,
                                                              "No social api for this platform. Using dummy");
        adapter.To<SocialPlatformAdapterDummy>();
    }
}

} // namespace orvanta

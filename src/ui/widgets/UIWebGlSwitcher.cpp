/*
 * Gives the listed objects one configured activity, once, at creation; outside the mobile web
 * build they keep the state they had.
 */
#include "ui/widgets/UIWebGlSwitcher.h"

#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/scene/Fields.h"
#include "platform/account/ZoIdWebGLLibHelper.h"

namespace orvanta {

static const Registered<UIWebGlSwitcher> registered;

void UIWebGlSwitcher::OnCreate() {
    // The platform is tested first, so the web helper is asked only in that build.
    if (!PlatformHelper::IsZoIdWebGlPlatform() || !Holder::ZoIdWebGLLibHelper->IsWebGlOnMobile()) return;
    for (const Handle<SceneObject>& target : _targets)
        if (target) target->SetActive(_activeValue);
}

} // namespace orvanta

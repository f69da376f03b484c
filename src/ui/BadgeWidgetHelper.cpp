/*
 * Finds the sprites that badges are put together from and turns colours to grey. The asset that
 * holds the sprites is loaded on the first request and kept for later ones, and SafeGetTexture
 * searches it by name.
 */
#include "ui/BadgeWidgetHelper.h"

#include "core/zoLog.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Resources.h"

namespace orvanta {

static const Registered<BadgeTextureAssetHolder> registered;

BadgeTextureAssetHolder::~BadgeTextureAssetHolder() = default;

BadgeTextureAssetHolder* BadgeWidgetHelper::GetBadgeTextureHolder() {
    static bool isLookedUp = false;
    static Handle<BadgeTextureAssetHolder> holder;
    // The flag is set before the load, so a missing asset is looked for and warned about once, not
    // on every call.
    if (!std::exchange(isLookedUp, true)) {
        holder = Resources::Load<BadgeTextureAssetHolder>("Other/GUI_BadgeTextureHolder");
        if (!holder)
            zoLog::Warn("BadgeWidgetHelper", "!!! Resource  GUI_BadgeTextureHolder for BADGE_TEXTURE not found !!!");
    }
    return holder.Get();
}

Handle<Sprite> BadgeWidgetHelper::SafeGetTexture(std::string_view name, bool back) {
    const BadgeTextureAssetHolder* holder = GetBadgeTextureHolder();
    if (!holder) return nullptr;
    for (const Handle<Sprite>& part : back ? holder->BackSpriteArray : holder->FrontSpriteArray)
        if (part && part->Name() == name) return part;
    return nullptr;
}

Color BadgeWidgetHelper::GetGreyscaleColorFromAnother(const Color& color) {
    // The weights add up to 1, so white stays white, while pure green becomes 0.59.
    const float light = 0.3f * color.r + 0.59f * color.g + 0.11f * color.b;
    return {light, light, light, color.a};
}

} // namespace orvanta

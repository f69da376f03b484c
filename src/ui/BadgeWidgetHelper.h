#pragma once

#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

class BadgeTextureAssetHolder : public DataAsset { // the parts of which squads make their badges, by name
public:
    ~BadgeTextureAssetHolder() override;
    std::vector<Handle<Sprite>> BackSpriteArray, FrontSpriteArray, FrontSingleSprites;
    BOOST_DESCRIBE_CLASS(BadgeTextureAssetHolder, (DataAsset), (BackSpriteArray, FrontSpriteArray, FrontSingleSprites),
                         (), ())
};

class BadgeWidgetHelper { // what all badges share
public:
    static void Prewarm() { GetBadgeTextureHolder(); }
    static BadgeTextureAssetHolder* GetBadgeTextureHolder();               // none, with one warning, when it is missing
    static Handle<Sprite> SafeGetTexture(std::string_view name, bool back); // none when there is no such part
    static Color GetGreyscaleColorFromAnother(const Color& color);
    static void ClearRTTTextures(); // forgets the drawn squad badges
};

} // namespace orvanta

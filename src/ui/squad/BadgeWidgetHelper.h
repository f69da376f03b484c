#pragma once

#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

class Badge;
class MaskableGraphic;
class RawImage;
class UIBadgeWidget;

class BadgeTextureAssetHolder : public DataAsset { // the parts of which squads make their badges, by name
public:
    ~BadgeTextureAssetHolder() override;
    std::vector<Handle<Sprite>> BackSpriteArray, FrontSpriteArray, FrontSingleSprites;
    BOOST_DESCRIBE_CLASS(BadgeTextureAssetHolder, (DataAsset), (BackSpriteArray, FrontSpriteArray, FrontSingleSprites),
                         (), ())
};

class BadgeWidgetHelper { // what all badges share
public:
    static void TryFirstSetupForAllBadges(); // once
    static void Prewarm() { TryFirstSetupForAllBadges(); }
    static BadgeTextureAssetHolder* GetBadgeTextureHolder(); // none, with one warning, when it is missing
    static Handle<Shader> GetOverlayShader();
    static Handle<Sprite> SafeGetTexture(std::string_view name, bool back); // none when there is no such part
    static Color GetGreyscaleColorFromAnother(const Color& color);
    static void SetupBadge(const Ref<Badge>& badge, int32_t scale, UIBadgeWidget& widget); // no badge: it stays
    static void SetCustomOverlayMaterial(MaskableGraphic* graphic);
    static void ScaleGraphicElement(MaskableGraphic* graphic, float scale);
    static void SetCustomTextureToSpriteResize(RawImage* image, const Handle<Texture>& texture, float scale);

    // An element with a picture of the badge, for the caller to place. Each badge is drawn once. None: no badge, or
    // nothing to draw it with.
    static RawImage* GetRTTUIBageWidgetWithPlate(const Ref<Badge>& badge);
    static void ClearRTTTextures(); // elements that show one are left without

private:
    static Handle<RenderTexture> DrawBadge(const Ref<Badge>& badge);
};

} // namespace orvanta

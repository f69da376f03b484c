#pragma once

#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

class Badge;
class MaskableGraphic;
class RawImage;
class UIBadgeWidget;

// Holds by name the parts of which squads make their badges.
class BadgeTextureAssetHolder : public DataAsset {
public:
    ~BadgeTextureAssetHolder() override;
    std::vector<Handle<Sprite>> BackSpriteArray, FrontSpriteArray, FrontSingleSprites;
    BOOST_DESCRIBE_CLASS(BadgeTextureAssetHolder, (DataAsset), (BackSpriteArray, FrontSpriteArray, FrontSingleSprites),
                         (), ())
};

class BadgeWidgetHelper {
public:
    // It works only once.
    static void TryFirstSetupForAllBadges();
    static void Prewarm() { TryFirstSetupForAllBadges(); }
    // Gives none, with one warning, when the asset is missing.
    static BadgeTextureAssetHolder* GetBadgeTextureHolder();
    static Handle<Shader> GetOverlayShader();
    // Gives none when there is no such part.
    static Handle<Sprite> SafeGetTexture(std::string_view name, bool back);
    static Color GetGreyscaleColorFromAnother(const Color& color);
    // Without a badge the widget stays as it is.
    static void SetupBadge(const Ref<Badge>& badge, int32_t scale, UIBadgeWidget& widget);
    static void SetCustomOverlayMaterial(MaskableGraphic* graphic);
    static void ScaleGraphicElement(MaskableGraphic* graphic, float scale);
    static void SetCustomTextureToSpriteResize(RawImage* image, const Handle<Texture>& texture, float scale);

    // An element with a picture of the badge, for the caller to place. Each badge is drawn once. None: no badge, or
    // nothing to draw it with.
    static RawImage* GetRTTUIBageWidgetWithPlate(const Ref<Badge>& badge);
    // Elements that show such a texture are left without.
    static void ClearRTTTextures();

private:
    static Handle<RenderTexture> DrawBadge(const Ref<Badge>& badge);
};

} // namespace orvanta

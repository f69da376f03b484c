/*
 * Finds badge parts and the overlay shader, and turns whole badges into textures that UI elements
 * can show. Parts and shader sit in file-wide state that is filled on first use, so no call order
 * is needed. A badge picture is drawn by a temporary camera scene, then kept in a list and shared
 * by later elements with the same look until the list is cleared.
 */
#include "ui/squad/BadgeWidgetHelper.h"

#include "config/ConfigConstants.h"
#include "config/GlobalConstants.h"
#include "core/log/zoLog.h"
#include "engine/base/text/Format.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Material.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Fields.h"
#include "engine/scene/QualitySettings.h"
#include "engine/scene/Resources.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "ui/squad/UIBadgeWidget.h"

namespace orvanta {

static const Registered<BadgeTextureAssetHolder> registered;

BadgeTextureAssetHolder::~BadgeTextureAssetHolder() = default;

namespace {

Handle<BadgeTextureAssetHolder> m_textureHolder;
Handle<Shader> OverlayShader;
std::vector<std::pair<SquadBadge, Handle<RenderTexture>>> BadgesTexturesDictionary; // one for each look

} // namespace

// A loaded holder marks the setup as done; while it is missing, each call tries again. The shader
// is looked up either way, so it does not depend on the holder.
void BadgeWidgetHelper::TryFirstSetupForAllBadges() {
    if (m_textureHolder) return;
    m_textureHolder = Resources::Load<BadgeTextureAssetHolder>("Other/GUI_BadgeTextureHolder");
    if (!m_textureHolder)
        zoLog::Warn("BadgeWidgetHelper",
                    Format("!!! Resource  {0} for BADGE_TEXTURE not found !!!", "GUI_BadgeTextureHolder"));
    OverlayShader = Shader::Find("ex2D/Alpha_Blended_Overlay_ZO_Games______");
}

BadgeTextureAssetHolder* BadgeWidgetHelper::GetBadgeTextureHolder() {
    TryFirstSetupForAllBadges();
    return m_textureHolder.Get();
}

Handle<Shader> BadgeWidgetHelper::GetOverlayShader() {
    TryFirstSetupForAllBadges();
    return OverlayShader;
}

// Takes the first part with this name in the back or front array, skipping empty slots.
Handle<Sprite> BadgeWidgetHelper::SafeGetTexture(std::string_view name, bool back) {
    const BadgeTextureAssetHolder* holder = GetBadgeTextureHolder();
    if (!holder) return nullptr;
    for (const Handle<Sprite>& part : back ? holder->BackSpriteArray : holder->FrontSpriteArray)
        if (part && part->Name() == name) return part;
    return nullptr;
}

// The weights add up to 1, so white stays white and pure red becomes 0.3 in each channel. Alpha is
// kept.
Color BadgeWidgetHelper::GetGreyscaleColorFromAnother(const Color& color) {
    const float light = 0.3f * color.r + 0.59f * color.g + 0.11f * color.b;
    return {light, light, light, color.a};
}

void BadgeWidgetHelper::SetupBadge(const Ref<Badge>& badge, int32_t scale, UIBadgeWidget& widget) {
    if (!badge) return;
    widget.InitWithBadge(badge);
    widget.SetScale(scale);
}

void BadgeWidgetHelper::SetCustomOverlayMaterial(MaskableGraphic* graphic) {
    if (graphic && graphic->GetMaterial()) graphic->GetMaterial()->SetShader(GetOverlayShader());
}

void BadgeWidgetHelper::ScaleGraphicElement(MaskableGraphic* graphic, float scale) {
    if (graphic) graphic->GetTransform().SetLocalScale({scale, scale, scale});
}

// The texture must be set before the native size, which is taken from it. The scale then goes on
// the transform, over that size.
void BadgeWidgetHelper::SetCustomTextureToSpriteResize(RawImage* image, const Handle<Texture>& texture, float scale) {
    if (!image || !texture) return;
    image->SetTexture(texture);
    image->SetNativeSize();
    ScaleGraphicElement(image, scale);
}

// ---- Badges as pictures

Handle<RenderTexture> BadgeWidgetHelper::DrawBadge(const Ref<Badge>& badge) {
    // The badge must not be null; the caller checks it.
    const SceneObject* source = Resources::Load<SceneObject>(GlobalConstants::BADGE_RTT_SNAPSHOT_CAMERA_PREFAB_NAME);
    if (!source) return nullptr;
    // This copy of the prefab lives only for one snapshot and is destroyed below, whether or not a
    // picture was made.
    SceneObject& studio = *SceneObject::Instantiate(*source, Vector3{}, Quaternion{});
    Camera* camera = studio.GetComponent<Camera>();
    UIBadgeWidget* widget = studio.GetComponentBelow<UIBadgeWidget>(Search::WithInactive);
    Handle<RenderTexture> picture;
    if (camera && widget) {
        // Comes first because the lines below read the sprites and the back's active state that
        // belong to this badge.
        widget->InitWithBadge(badge);
        const bool hasBack = widget->BackSprite && widget->BackSprite->GetSceneObject().ActiveSelf();
        // The picture is as large as the visible back, or as the front when there is none. A
        // 256x200 back gives a 256x200 texture; with no sprite it is 1x1.
        const Handle<Image>& sized = hasBack ? widget->BackSprite : widget->FrontSprite;
        const Handle<Sprite> sprite = sized ? sized->GetSprite() : Handle<Sprite>();
        const Rect pixels = sprite ? sprite->Settings().Pixels : Rect{0, 0, 1, 1};
        picture = RenderTexture::Make({.Width = int32_t(pixels.width),
                                       .Height = int32_t(pixels.height),
                                       .DepthBits = 16,
                                       .Samples = std::max(1, QualitySettings::AntiAliasing),
                                       .AutoMipmaps = true});
        // A back that is absent and one with an empty name both count as a badge with only an
        // icon, which has its own scale.
        const bool isPlain = badge->SquadBadge.Back.value_or("").empty();
        widget->SetScale(isPlain ? ConfigConstants::badge_progress_icon_only_scale
                                 : ConfigConstants::badge_progress_scale);
        // Rendered at once, then detached, so that the camera no longer holds the picture when it
        // is destroyed.
        camera->SetTarget(picture);
        camera->Render();
        camera->SetTarget(nullptr);
    }
    DestroyObject(&studio);
    return picture;
}

RawImage* BadgeWidgetHelper::GetRTTUIBageWidgetWithPlate(const Ref<Badge>& badge) {
    if (!badge) return nullptr;
    auto& drawn = BadgesTexturesDictionary;
    // Compares looks, not Badge objects, so two squads with equal badges share a picture. An entry
    // whose texture is gone does not match and the badge is drawn again.
    auto known = std::find_if(drawn.begin(), drawn.end(),
                              [&](const auto& one) { return one.first == badge->SquadBadge && one.second; });
    if (known == drawn.end()) {
        // A failed drawing is not stored, so the next call tries again.
        const Handle<RenderTexture> picture = DrawBadge(badge);
        if (!picture) return nullptr;
        known = drawn.insert(drawn.end(), {badge->SquadBadge, picture});
    }
    // Each call makes a new element, even when the picture is shared.
    SceneObject& object = SceneObject::Create("_RTTSpriteBageWidgetWithPlate(generated)");
    RawImage& image = object.AddComponent<RawImage>();
    image.Rectangle().SetAnchoredPosition({0, 0});
    SetCustomTextureToSpriteResize(&image, known->second, 1);
    return &image;
}

void BadgeWidgetHelper::ClearRTTTextures() {
    // The list is emptied before the textures are destroyed, so it never offers one that is
    // already gone. The next request draws anew.
    for (const auto& [badge, picture] : std::exchange(BadgesTexturesDictionary, {})) DestroyObject(picture);
}

} // namespace orvanta

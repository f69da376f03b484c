/*
 * Draws a squad's emblem from two tinted images, a back and a front, each hidden when its sprite
 * is not found. InitWithBadge stores the badge and sets sprites, sizes and colours; scaling and
 * greying then work on what it left. The two-argument SetScale reads whether the back is active,
 * and greying reads the stored badge, so both belong after InitWithBadge.
 */
#include "ui/squad/UIBadgeWidget.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "features/squad/BadgeGenerator.h"
#include "ui/forms/FormUtility.h"
#include "ui/squad/BadgeWidgetHelper.h"

namespace orvanta {

static const Registered<UIBadgeWidget> registered;

UIBadgeWidget::UIBadgeWidget() = default;
UIBadgeWidget::~UIBadgeWidget() = default;

void UIBadgeWidget::OnStart() {
    UIBase::OnStart();
    // The badge is never in the way of what lies below.
    FormUtility::SwitchRaycastTarget(&GetSceneObject(), false);
}

// Returns whether there is anything to show, which the caller passes straight to SetActive. On
// false the image keeps its former sprite, size and colour, but is hidden.
static bool ShowPart(Image& image, const std::optional<std::string>& name, int32_t color, bool isBack) {
    const Handle<Sprite> sprite =
        name && !name->empty() ? BadgeWidgetHelper::SafeGetTexture(*name, isBack) : Handle<Sprite>();
    if (!sprite) return false;
    const Rect pixels = sprite->Settings().Pixels;
    // Takes the size from the sprite's own pixels, so a part does not stay stretched to the size
    // of the one before it.
    image.Rectangle().SetSize(Axis::Horizontal, pixels.width);
    image.Rectangle().SetSize(Axis::Vertical, pixels.height);
    image.SetSprite(sprite);
    image.SetColor(BadgeGenerator::GetColorFromInt(color));
    return true;
}

void UIBadgeWidget::InitWithBadge(const Ref<orvanta::Badge>& badge) {
    Badge = badge;
    // A null badge becomes a default SquadBadge, so the code below needs no null check.
    const SquadBadge parts = badge ? badge->SquadBadge : SquadBadge();
    if (BackSprite) BackSprite->GetSceneObject().SetActive(ShowPart(*BackSprite, parts.Back, parts.BackColor, true));
    if (FrontSprite)
        FrontSprite->GetSceneObject().SetActive(ShowPart(*FrontSprite, parts.Image, parts.ImageColor, false));
}

void UIBadgeWidget::SetScale(int32_t percent) {
    // Converted before dividing: 50 gives 0.5, where whole numbers would give 0.
    const float size = float(percent) / 100;
    for (const Handle<Image>& image : {BackSprite, FrontSprite})
        if (image) image->GetTransform().SetLocalScale({size, size, size});
}

void UIBadgeWidget::SetScale(int32_t in_scaleFactorForDblSpriteBage, int32_t in_scaleFactorForSingleSpriteBage) {
    // With 40 and 60, an emblem with a visible back is scaled to 0.4 and a lone front to 0.6.
    const bool hasBack = BackSprite && BackSprite->GetSceneObject().ActiveSelf();
    SetScale(hasBack ? in_scaleFactorForDblSpriteBage : in_scaleFactorForSingleSpriteBage);
}

void UIBadgeWidget::SetGrayscalesValueForStates(bool in_grayscaleEnable) {
    if (!Badge) return;
    const auto paint = [&](const Handle<Image>& image, int32_t number) {
        // Starts from the badge's number and not from the image's present colour, so greying twice
        // changes nothing more and false brings back the full colour.
        const Color color = BadgeGenerator::GetColorFromInt(number);
        if (image) image->SetColor(in_grayscaleEnable ? BadgeWidgetHelper::GetGreyscaleColorFromAnother(color) : color);
    };
    paint(BackSprite, Badge->SquadBadge.BackColor);
    paint(FrontSprite, Badge->SquadBadge.ImageColor);
}

void UIBadgeWidget::SyncWithSprite(RawImage* in_sprite) {
    Transform* parent = in_sprite ? in_sprite->GetTransform().Parent() : nullptr;
    if (!parent) return;
    GetTransform().SetParent(parent, true);
    // An index counts within a parent, so it is set after the move to the new parent.
    GetTransform().SetSiblingIndex(in_sprite->GetTransform().SiblingIndex());
    FormUtility::SetLayer(in_sprite->GetSceneObject().Layer(), GetSceneObject());
}

} // namespace orvanta

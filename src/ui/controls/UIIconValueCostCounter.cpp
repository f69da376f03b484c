/*
 * Fills a row with an amount and the icon of what is counted. The SetupText, SetupTextAndIcon and
 * SetupCost calls first go through ResetAll, which brings back the look as laid out, then set
 * icon, style and text, and last the order and pivot. An empty value or missing cost stops after
 * the reset, so the row stays blank. Because of the reset, a counter can be reused for another
 * kind of amount without traces of the last one.
 */
#include "ui/controls/UIIconValueCostCounter.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "localisation/TextHelper.h"
#include "model/world/CrystalCost.h"
#include "ui/controls/UIExtentions.h"
#include "ui/forms/FormUtility.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIIconValueCostCounter> registered;

UIIconValueCostCounter::~UIIconValueCostCounter() = default;

void UIIconValueCostCounter::OnCreate() {
    FormUtility::SwitchRaycastTarget(&GetSceneObject(), false);
}

void UIIconValueCostCounter::SetupText(std::string_view value, const Handle<ZoFontStyle>& fontStyle) {
    ResetAll();
    if (value.empty()) return;
    SetCounterFontStyle(fontStyle);
    // With no icon beside the text there is nothing to keep apart; the next reset brings the
    // spacing back.
    SetSpacing(0);
    ValueCounter->SetText(value);
}

void UIIconValueCostCounter::SetupTextAndIcon(std::string_view value, ResourceType type,
                                              const Handle<ZoFontStyle>& fontStyle, bool iconFromRight,
                                              TextAnchor counterAlignment) {
    ResetAll();
    if (value.empty()) return;
    SetupIconAndCounter(value, type, fontStyle);
    SetupPositions(counterAlignment, iconFromRight);
}

void UIIconValueCostCounter::SetupTextAndIcon(std::string_view value, CrystalType type,
                                              const Handle<ZoFontStyle>& fontStyle, bool iconFromRight,
                                              TextAnchor counterAlignment) {
    ResetAll();
    if (value.empty()) return;
    SetupIconAndCounter(value, type, fontStyle);
    SetupPositions(counterAlignment, iconFromRight);
}

void UIIconValueCostCounter::SetupCost(const Ref<Cost>& cost, const Handle<ZoFontStyle>& fontStyle, bool iconFromRight,
                                       TextAnchor counterAlignment) {
    ResetAll();
    if (!cost) return;
    SetupIconAndCounter(cost, fontStyle);
    SetupPositions(counterAlignment, iconFromRight);
}

// The cost's dynamic type picks the icon. A cost of neither kind shows its number alone, and the
// icon stays as it was, which is hidden if a reset came just before.
void UIIconValueCostCounter::SetupIconAndCounter(const Ref<Cost>& cost, const Handle<ZoFontStyle>& fontStyle) {
    if (!cost) return;
    const std::string value = TextHelper::ToDigitNumber(cost->Value, SmallSeparator);
    if (const auto* resource = As<CostValueType>(cost.get()))
        return SetupIconAndCounter(value, resource->Type, fontStyle);
    if (const auto* crystal = As<CrystalCost>(cost.get())) return SetupIconAndCounter(value, crystal->Type, fontStyle);
    SetCounterFontStyle(fontStyle);
    ValueCounter->SetText(value);
}

void UIIconValueCostCounter::SetupIconAndCounter(std::string_view value, ResourceType type,
                                                 const Handle<ZoFontStyle>& fontStyle) {
    SetIconFromAtlas(type);
    // A style from the caller wins over the one kept for this resource.
    if (fontStyle)
        SetCounterFontStyle(fontStyle);
    else
        SetResourceTextStyle(type);
    ValueCounter->SetText(value);
}

void UIIconValueCostCounter::SetupIconAndCounter(std::string_view value, CrystalType type,
                                                 const Handle<ZoFontStyle>& fontStyle) {
    SetIconFromAtlas(type);
    // Crystals have no styles of their own here, so an empty style keeps the current one.
    SetCounterFontStyle(fontStyle);
    ValueCounter->SetText(value);
}

void UIIconValueCostCounter::SetupPositions(TextAnchor counterAlignment, bool iconFromRight) {
    // Kept so that SetFontStyle can lay the row out again in the same way.
    _lastSetCounterAlignment = counterAlignment;
    _lastSetIconFromRight = iconFromRight;
    if (CounterGroup) {
        Transform& group = CounterGroup->GetTransform();
        const int32_t last = group.Parent() ? group.Parent()->ChildCount() - 1 : 0;
        // Child order sets the order in the row: at index 0 the text comes before the icon, which
        // is then on the right. At the last index, 2 of 3 children, the text follows the icon.
        group.SetSiblingIndex(iconFromRight ? 0 : last);
    }
    // The row grows away from its anchor.
    const int32_t column = int32_t(counterAlignment) % 3;
    // Columns 0, 1 and 2 give a pivot x of 0, 0.5 and 1, so a left-aligned row keeps its left end
    // and a right-aligned one its right end when the width changes.
    Rectangle().SetPivot({float(column) / 2, 0.5f});
}

void UIIconValueCostCounter::SetFontStyle(const Handle<ZoFontStyle>& style) {
    // A style that is empty or already in use leaves the layout alone.
    if (SetCounterFontStyle(style)) SetupPositions(_lastSetCounterAlignment, _lastSetIconFromRight);
}

bool UIIconValueCostCounter::SetCounterFontStyle(const Handle<ZoFontStyle>& style) {
    if (!style || ValueCounter->GetZoFontStyle() == style) return false;
    ValueCounter->SetZoFontStyle(style);
    return true;
}

// Types other than these four, and those whose style is not set, keep the current style.
void UIIconValueCostCounter::SetResourceTextStyle(ResourceType type) {
    if (type == ResourceType::uranium) SetCounterFontStyle(uraniumFontStyle);
    if (type == ResourceType::minerals) SetCounterFontStyle(mineralFontStyle);
    if (type == ResourceType::spice) SetCounterFontStyle(spiceFontStyle);
    if (type == ResourceType::gold_ore) SetCounterFontStyle(goldOreFontStyle);
}

void UIIconValueCostCounter::SetIconFromAtlas(ResourceType type) {
    if (Icon)
        FormUtility::ShowIcon(*Icon, FormUtility::SetupImageToResourceIcon(type, Icon.Get(), ResourceIconsSetupMapping),
                              ResourceIconsSetupMapping, NameOf(type), IconsScale);
}

void UIIconValueCostCounter::SetIconFromAtlas(CrystalType type) {
    if (Icon)
        FormUtility::ShowIcon(*Icon,
                              FormUtility::SetupImageToCrystalIcon(type, Icon.Get(), CystalsIconsSetupMapping, true),
                              CystalsIconsSetupMapping, NameOf(type), IconsScale);
}

// The defaults are taken before anything is overwritten, and only once. A style or spacing set
// before the first reset therefore becomes the default.
void UIIconValueCostCounter::ResetAll() {
    if (!_defaultFontStyle) _defaultFontStyle = ValueCounter->GetZoFontStyle();
    if (!_defaultSpacing) _defaultSpacing = Spacing();
    ValueCounter->SetText("");
    ValueCounter->Rectangle().SetAnchoredPosition({0, 0});
    if (Icon) Icon->GetSceneObject().SetActive(false);
    if (CounterGroup && CounterBack) {
        // The text gets room at its sides only if its back can be seen: an oversize of 16 gives 8
        // on the left and 8 on the right, a fully transparent back gives 0.
        const int32_t side = CounterBack->GetColor().a > 0 ? CounterBackOverSize / 2 : 0;
        Padding padding = CounterGroup->GetPadding();
        padding.Left = padding.Right = side;
        CounterGroup->SetPadding(padding);
    }
    SetSpacing(*_defaultSpacing);
    SetCounterFontStyle(*_defaultFontStyle);
    // This also overwrites the remembered placement, so callers set their own after the reset.
    SetupPositions(TextAnchor::MiddleCenter, true);
    ResetGrayScale();
}

void UIIconValueCostCounter::SetGrayScale(bool gray) {
    // The icon goes through a material holder, which works by exact type, while the text switches
    // itself.
    if (Icon) UIExtentions::SetGrayScale(Icon.Get(), gray);
    ValueCounter->SetGrayScale(gray);
}

} // namespace orvanta

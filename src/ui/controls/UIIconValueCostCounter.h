/*
 * Declares a horizontal row that shows an amount with an icon, for resources, crystals, whole
 * costs or bare text. Its public fields describe the layout and the styles, and the private ones
 * remember the original look and the last placement. Calls that start with a reset suit a new
 * amount; the finer ones change a part and leave the rest as it is.
 */
#pragma once

#include "config/Icons.h"
#include "engine/ui/layout/HorizontalLayoutGroup.h"
#include "ui/text/ZoFontStyle.h"

namespace orvanta {

class Cost;
class Image;
class ZoText;
// Naming the underlying type lets the enums be used here without their full definitions.
enum class CrystalType : int32_t;
enum class ResourceType : int32_t;

class UIIconValueCostCounter : public HorizontalLayoutGroup { // an amount beside the icon of what is counted
public:
    using IconTable = std::span<const GlobalConstants::IconSetup>;
    ~UIIconValueCostCounter() override;
    void OnCreate() override;

    // Both may be empty. The back is read only for its alpha, which decides on the padding.
    Handle<Image> Icon, CounterBack;
    // Has to be set before any setup or reset, since it is used without a check.
    Handle<ZoText> ValueCounter;
    Handle<HorizontalLayoutGroup> CounterGroup; // around the text
    // Shared by both sides in whole units: 16 gives 8 each, 15 gives 7 each.
    int32_t CounterBackOverSize = 16;
    float IconsScale = 1;
    // Affects costs only; amounts passed as text are shown as they come.
    bool SmallSeparator = false;
    // Used for resources when the caller gives no style.
    Handle<ZoFontStyle> mineralFontStyle, uraniumFontStyle, goldOreFontStyle, spiceFontStyle;
    // A view that owns nothing, so the table has to outlive the counter.
    IconTable ResourceIconsSetupMapping = GlobalConstants::UIResourcesIconsDefault;
    IconTable CystalsIconsSetupMapping = GlobalConstants::UICrystallsIconsDefault;

    void SetupText(std::string_view value, const Handle<ZoFontStyle>& fontStyle); // without an icon
    void SetupTextAndIcon(std::string_view value, ResourceType type, const Handle<ZoFontStyle>& fontStyle,
                          bool iconFromRight, TextAnchor counterAlignment);
    void SetupTextAndIcon(std::string_view value, CrystalType type, const Handle<ZoFontStyle>& fontStyle,
                          bool iconFromRight, TextAnchor counterAlignment);
    void SetupCost(const Ref<Cost>& cost, const Handle<ZoFontStyle>& fontStyle, bool iconFromRight,
                   TextAnchor counterAlignment);
    // These three do not reset: an earlier spacing, placement or grey look stays.
    void SetupIconAndCounter(const Ref<Cost>& cost, const Handle<ZoFontStyle>& fontStyle);
    void SetupIconAndCounter(std::string_view value, ResourceType type, const Handle<ZoFontStyle>& fontStyle);
    void SetupIconAndCounter(std::string_view value, CrystalType type, const Handle<ZoFontStyle>& fontStyle);
    void SetupPositions(TextAnchor counterAlignment, bool iconFromRight);
    void SetFontStyle(const Handle<ZoFontStyle>& style);
    bool SetCounterFontStyle(const Handle<ZoFontStyle>& style); // false: there is none, or it has it already
    void SetResourceTextStyle(ResourceType type);
    void SetIconFromAtlas(ResourceType type);
    void SetIconFromAtlas(CrystalType type);
    void ResetAll();
    void SetGrayScale(bool gray);
    void ResetGrayScale() { SetGrayScale(false); }
    void Show() { GetSceneObject().SetActive(true); }
    void Hide() { GetSceneObject().SetActive(false); }

private:
    // Being optional, it tells a default not yet taken from one that is an empty handle.
    std::optional<Handle<ZoFontStyle>> _defaultFontStyle; // as laid out: the first reset finds them
    std::optional<float> _defaultSpacing;
    bool _lastSetIconFromRight = true;
    TextAnchor _lastSetCounterAlignment = TextAnchor::MiddleCenter;
    BOOST_DESCRIBE_CLASS(UIIconValueCostCounter, (HorizontalLayoutGroup),
                         (Icon, CounterBack, ValueCounter, CounterGroup, CounterBackOverSize, IconsScale,
                          SmallSeparator, mineralFontStyle, uraniumFontStyle, goldOreFontStyle, spiceFontStyle, Show,
                          Hide),
                         (), ())
};

} // namespace orvanta

#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/base/Maths.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class DeployedUnits;
class Image;
class RectTransform;
class SceneObject;
class ZoFontStyle;
class ZoText;

// A small card for one kind of unit, hero or perk: how many took part in a battle, and how many were lost.
class UILostUnitWidget : public UIScrollItem {
public:
    static bool IsPerk(const DeployedUnits& units);        // also one that the configuration lists elsewhere
    static std::string IconOf(const DeployedUnits& units); // A hero in a skin has the skin's.
    void Refresh(const Ref<IScrollItemData>& data) override;
    int32_t UnitClass() const { return _unitClass; }
    int32_t UnitCount() const { return _unitCount; }
    void SetUnitCount(int32_t count);
    int32_t UnitsLost() const { return _unitsLost; }
    void SetUnitsLost(int32_t lost); // -1 when nobody knows
    void SetGrayScale(bool gray);
    void SetLevel(const DeployedUnits& units);
    void SetupIcon(const DeployedUnits& units);

    Handle<RectTransform> IconContainer;
    Handle<Image> Icon;
    Handle<SceneObject> SkullCounterGroup, LevelCounterRoot;
    Handle<ZoText> CountText, CountTextSkull; // a number, or the lost ones of so many
    Handle<ZoText> LevelText, LevelCounter;   // of a hero, and of all others
    Vector2 HeroIconSize;
    Handle<ZoFontStyle> NormalCounterStyle, SmallCounterStyle;
    int32_t SmallFontStyleSymbolsCount = 0; // From so many digits on the counter is written small.

private:
    void RefreshCounters();

    bool _isHero = false, _isPerk = false, _showLostUnits = false;
    int32_t _unitClass = 0, _unitCount = 0, _unitsLost = 0;
    std::optional<Vector2> _iconSize; // of all but heroes

    BOOST_DESCRIBE_CLASS(UILostUnitWidget, (UIScrollItem),
                         (IconContainer, Icon, SkullCounterGroup, LevelCounterRoot, CountText, CountTextSkull,
                          LevelText, LevelCounter, HeroIconSize, NormalCounterStyle, SmallCounterStyle,
                          SmallFontStyleSymbolsCount),
                         (), ())
};

} // namespace orvanta

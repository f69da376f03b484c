/*
 * Fills a reusable card from one DeployedUnits record and chooses which of its counters to show.
 * Refresh stores the record's flags first, because both count setters end in RefreshCounters,
 * which reads them. The counts can also be changed later through the setters, without a new
 * record.
 */
#include "ui/results/UILostUnitWidget.h"

#include "config/ClassIds.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "sync/records/DeployedUnits.h"
#include "ui/controls/UIExtentions.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/text/ZoFontStyle.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UILostUnitWidget> registered;

bool UILostUnitWidget::IsPerk(const DeployedUnits& units) {
    return std::ranges::count(GlobalConstants::PerksClassIds::IdsList, units.UnitClass) > 0;
}

std::string UILostUnitWidget::IconOf(const DeployedUnits& units) {
    constexpr int32_t jane = 8092;
    // The skin is tested first, so it also wins over the named avatar below; 0 or less means that
    // no skin is worn.
    if (units.HeroSkinClassId > 0) return std::to_string(units.HeroSkinClassId);
    return units.UnitClass == jane ? "ui_avatar_jane" : std::to_string(units.UnitClass);
}

void UILostUnitWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const Ref<DeployedUnits> units = As<DeployedUnits>(data);
    // Data of another type leaves the card's former content as it was.
    if (!units) return;
    _isHero = units->IsHero;
    _isPerk = IsPerk(*units);
    _showLostUnits = units->ShowLostUnits;
    _unitClass = units->UnitClass;
    SetShown(SkullCounterGroup, _showLostUnits && !_isPerk && !_isHero);
    SetUnitCount(units->UnitsCount + units->UnitsLanded);
    // The setter before this one drew the counters with the previous record's losses; this call
    // draws them again with both numbers right.
    SetUnitsLost(units->UnitsLost);
    SetLevel(*units);
    SetupIcon(*units);
}

void UILostUnitWidget::SetLevel(const DeployedUnits& units) {
    SetShown(LevelCounterRoot, !units.IsHero);
    LevelCounter->SetText(std::to_string(units.UnitLevel));
    ShowText(LevelText, std::to_string(units.UnitLevel), units.IsHero);
}

void UILostUnitWidget::SetupIcon(const DeployedUnits& units) {
    SetShown(IconContainer, FormUtility::SetImageFromAtlas(Icon.Get(), IconOf(units)));
    // The normal size is taken once, before the first resize. Read later, it could be the hero
    // size left by the card's previous record.
    if (!_iconSize) _iconSize = IconContainer->SizeDelta();
    IconContainer->SetSizeDelta(units.IsHero ? HeroIconSize : *_iconSize);
}

void UILostUnitWidget::SetUnitCount(int32_t count) {
    _unitCount = count;
    RefreshCounters();
}

void UILostUnitWidget::SetUnitsLost(int32_t lost) {
    _unitsLost = lost;
    RefreshCounters();
}

void UILostUnitWidget::RefreshCounters() {
    const bool isPlain = !_showLostUnits || _isPerk;
    const std::string count = std::to_string(_unitCount), lost = _unitsLost < 0 ? "?" : std::to_string(_unitsLost);
    ShowText(CountText, _showLostUnits ? Format("#O{0}##", lost) : count, isPlain && !_isHero);
    ShowText(CountTextSkull, Format("#O{0}##/{1}", lost, count), !isPlain && !_isHero);
    // Only the two numbers are measured, without the slash and the markup. Losses of 3 out of 12
    // give 1 + 2 = 3 symbols, and an unknown loss counts as one, for its "?".
    const bool isLong = std::ssize(lost) + std::ssize(count) >= SmallFontStyleSymbolsCount;
    CountTextSkull->SetZoFontStyle(isLong ? SmallCounterStyle : NormalCounterStyle);
}

void UILostUnitWidget::SetGrayScale(bool gray) {
    UIExtentions::SetGrayScale(Icon.Get(), gray);
    // Inactive texts are included, so that a counter hidden now has the right shade when a later
    // refresh shows it.
    for (ZoText* text : GetSceneObject().GetComponentsBelow<ZoText>(Search::WithInactive)) text->SetGrayScale(gray);
}

} // namespace orvanta

#include "ui/results/UILostUnitWidget.h"

#include "config/ClassIds.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "sync/records/DeployedUnits.h"
#include "ui/controls/UIExtentions.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UILostUnitWidget> registered;

bool UILostUnitWidget::IsPerk(const DeployedUnits& units) {
    return std::ranges::count(GlobalConstants::PerksClassIds::IdsList, units.UnitClass) > 0;
}

std::string UILostUnitWidget::IconOf(const DeployedUnits& units) {
    constexpr int32_t jane = 8092;
    if (units.HeroSkinClassId > 0) return std::to_string(units.HeroSkinClassId);
    return units.UnitClass == jane ? "ui_avatar_jane" : std::to_string(units.UnitClass);
}

void UILostUnitWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const Ref<DeployedUnits> units = As<DeployedUnits>(data);
    if (!units) return;
    const bool isPerk = IsPerk(*units);
    SetShown(Icon, FormUtility::SetImageFromAtlas(Icon.Get(), IconOf(*units)));
    LevelText->SetText(std::to_string(units->UnitLevel));
    SetShown(SkullIcon, units->ShowLostUnits && !isPerk && !units->IsHero);
    const std::string count = std::to_string(units->UnitsCount);
    const std::string lost = "#O" + (units->UnitsLost < 0 ? "?" : std::to_string(units->UnitsLost)) + "##";
    ShowText(CountText, !units->ShowLostUnits ? count : isPerk ? lost : lost + "/" + count, !units->IsHero);
}

void UILostUnitWidget::SetGrayScale(bool gray) {
    UIExtentions::SetGrayScale(Icon.Get(), gray);
    CountText->SetGrayScale(gray);
}

} // namespace orvanta

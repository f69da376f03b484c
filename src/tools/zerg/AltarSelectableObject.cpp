/*
 * Gives the altar its title in the selection panel and carries out the two actions offered there.
 */
#include "tools/zerg/AltarSelectableObject.h"

#include "app/root/AppViews.h"
#include "config/Names.h"
#include "config/texts/FormAltarInfo.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "features/zerg/RuzozBaseHelper.h"
#include "tools/upgrade/AltarInfoTool.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

AltarSelectableObject::~AltarSelectableObject() = default;

// The level is set into its own text first, and the result follows the title after a space.
std::string AltarSelectableObject::GetName() const {
    return Format(
        "{0} {1}", GlobalConstants::FormAltarInfo::Title.Text(),
        FormatOrAsIs(GlobalConstants::FormBuildingUpgradeConstants::CounterLevelText, _mapObjectWrapper->Level()));
}

// A name that matches neither test does nothing. Forget starts the child tool without waiting for
// it.
void AltarSelectableObject::Action(std::string_view actionName, ToolBase& tool) {
    if (actionName == ActionNames::Info)
        tool.AddChildTool(AltarInfoTool::Create(StaticDependenciesHolder::AppViews->CityMapView())).Forget();
    if (actionName == ActionNames::Zikkurat) RuzozBaseHelper::EnterZiggurat();
}

} // namespace orvanta

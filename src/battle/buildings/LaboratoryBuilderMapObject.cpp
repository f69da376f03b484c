/*
 * Finds out whether the laboratory has a unit worth researching now and shows a hint for it. A
 * unit must be buildable by one of the producers, listed as researchable here, and have a next
 * level that can be paid. The search goes through all units, so its answer is kept until
 * CanResearchActual is cleared.
 */
#include "battle/buildings/LaboratoryBuilderMapObject.h"

#include "battle/objects/ObjectHelpers.h"
#include "config/Names.h"
#include "engine/base/ClassInfo.h"
#include "engine/base/text/Strings.h"
#include "features/army/AllUnits.h"
#include "features/army/UnitDetails.h"

namespace orvanta {

using namespace objects;

static const Registered<LaboratoryBuilderMapObject> registered;

LaboratoryBuilderMapObject::~LaboratoryBuilderMapObject() = default;

bool LaboratoryBuilderMapObject::CanResearch() {
    // Searches only while the flag is false. Whoever changes something the answer depends on must
    // clear the flag, or the old answer stays.
    if (!CanResearchActual) _canResearch = FindsResearch();
    CanResearchActual = true;
    return _canResearch;
}

bool LaboratoryBuilderMapObject::FindsResearch() const {
    Names buildable;
    for (const int32_t producer : {ClassIds::Factory, ClassIds::Ship, ClassIds::UnitsLab})
        FillCanBuildClasses(ItemOf(CodeOfClass(producer)), buildable);
    if (buildable.empty()) return false;

    // Without an UpgradeClasses list the names stay empty, so no unit passes and the answer is
    // false.
    const Names researchable = TextsIn(Properties(), "UpgradeClasses").value_or(Names());
    for (const auto& [key, unit] : AllUnits::GetAllUnits()) {
        // The two list checks stand before the payment check, which needs several lookups; the
        // first unit that passes ends the search.
        if (Holds(buildable, IntKey(unit->ClassId)) && Holds(researchable, key) && CanPayNextLevelOf(key)) return true;
    }
    return false;
}

// Needs a next unit in the config, a cost of at least 1 in a real resource, a laboratory level
// that reaches the next unit's ResearchLevel, and enough of the resource. A stock equal to the
// cost is enough.
bool LaboratoryBuilderMapObject::CanPayNextLevelOf(const std::string& unitClass) const {
    const Dictionary* unit = UnitOfClass(Strings::ParseInt(unitClass).value_or(0));
    const int32_t nextCode = IntIn(unit, "UpgradeTo");
    const Dictionary* next = nextCode != 0 ? ConfigQueryHelper->GetConfigAllUnitsByCode(nextCode) : nullptr;
    const int32_t cost = IntIn(unit, "UpgradeCost");
    return next && cost >= 1 && ResourceIn(unit, "UpgradeResource") != ResourceType::none &&
           IntIn(next, "ResearchLevel") <= GetLevel() &&
           LibModel->Get(WorldSections::User, "resources", TextIn(unit, "UpgradeResource")) >= cost;
}

// Appends without removing doubles, so one list can gather several producers; doubles do not
// matter to a membership test.
void LaboratoryBuilderMapObject::FillCanBuildClasses(const Dictionary* factoryConfig, Names& canBuildClasses) {
    if (const auto classes = TextsIn(factoryConfig, "CanBuildClasses"))
        canBuildClasses.insert(canBuildClasses.end(), classes->begin(), classes->end());
}

int32_t LaboratoryBuilderMapObject::GetMaxFactoryLevel(int32_t factoryClass) const {
    return IntIn(ItemOf(CodeOfClass(factoryClass)), "level");
}

void LaboratoryBuilderMapObject::UpdateHintBubble() {
    // CanResearch stands last, so the search is skipped when the place cannot show a hint or the
    // laboratory is busy.
    ShowResearchHint(MayHintAt(ObjectTransform()) && !IsBusy() && CanResearch(), nullptr);
}

void LaboratoryBuilderMapObject::SetupIconForProgress() {
    ShowIconOfWork(HasClass(ObjectClasses::Laboratory) ? WorldValue("upgrade_class") : -1);
}

ResourceType LaboratoryBuilderMapObject::GetConsumingResourceInWorkingState() const {
    return GetConsumingResourceByUnitByParamName("upgrade_class");
}

} // namespace orvanta

/*
 * Answers whether the evolution chamber has something to research and shows its hint and progress
 * icon accordingly. The answer is computed once and kept until CanResearchActual is cleared from
 * outside.
 */
#include "battle/buildings/EvolutionChamberBuilderMapObject.h"

#include "battle/objects/ObjectHelpers.h"
#include "config/Names.h"
#include "engine/base/ClassInfo.h"
#include "features/zerg/RuzozBaseHelper.h"

namespace orvanta {

using namespace objects;

static const Registered<EvolutionChamberBuilderMapObject> registered;

EvolutionChamberBuilderMapObject::~EvolutionChamberBuilderMapObject() = default;

bool EvolutionChamberBuilderMapObject::CanResearch() {
    if (CanResearchActual) return _canResearch;
    const auto items = Holder::RuzozBaseHelper->GetEvolutionItemsData(/*checkLockedAtThisUnitLevel=*/false,
                                                                      /*fullLockedReason=*/false);
    // One item in any of these three states is enough for a yes.
    _canResearch = std::ranges::any_of(items, [](const EvolutionWidgetData& item) {
        using enum EvolutionWidgetData::States;
        return IsOneOf(item.State, None, ShowCost, TextInsteadOfCost);
    });
    CanResearchActual = true;
    return _canResearch;
}

void EvolutionChamberBuilderMapObject::UpdateHintBubble() {
    Transform* anchor = GetBubblePositionTransform();
    // CanResearch stands last, so the items are not gathered while no hint may be shown.
    ShowResearchHint(MayHintAt(anchor) && !IsBusy() && CanResearch(), anchor);
}

void EvolutionChamberBuilderMapObject::SetupIconForProgress() {
    // An object without this class keeps the icon it has.
    ShowIconOfWork(HasClass(ObjectClasses::EvolutionChamber) ? WorldValue("upgrade_class") : -1);
}

} // namespace orvanta

/*
 * Turns the server's list of world changes into news about asteroid skins, and answers questions
 * about that news. Each change is first sorted by section and name, and those that concern no
 * skin's state or activity fall out. What remains becomes the signal's items, which the two
 * queries then search.
 */
#include "app/signals/CardSignals.h"

#include "config/Names.h"
#include "model/world/ChangeValue.h"

namespace orvanta {

bool AsteroidSkinsChangedSignal::ActiveSkinChanged() const {
    // A deactivation counts as well as an activation; an empty list gives false.
    return std::ranges::any_of(Items, [](const Change& item) { return item.ChangeType != ChangeType::StateChanged; });
}

const AsteroidSkinsChangedSignal::Change* AsteroidSkinsChangedSignal::GetBoughtAsteroidSkin() const {
    const auto found = std::ranges::find_if(Items, &Change::Bought);
    // The pointer leads into Items, so it holds only until that vector is changed or destroyed.
    return found == Items.end() ? nullptr : &*found;
}

std::optional<AsteroidSkinsChangedSignal::Change>
AsteroidSkinsChangedSignal::GetAsteroidSkinChange(const ChangeValue& change) {
    static constexpr int32_t boughtState = 2;
    if (change.Class != WorldSections::AsteroidSkins) return {};
    // A state of 2 gives Bought as true, a state of 1 gives the same kind of change with Bought
    // false.
    if (change.Name == "state") return Change{change.Object, ChangeType::StateChanged, change.Value == boughtState};
    if (change.Name != "active") return {};
    // Only the value 1 activates; 0 and any other number count as deactivation.
    return Change{change.Object, change.Value == 1 ? ChangeType::Activated : ChangeType::Deactivated, false};
}

std::vector<AsteroidSkinsChangedSignal::Change>
AsteroidSkinsChangedSignal::GetAsteroidSkinsChanges(const Changes& changes) {
    std::vector<Change> found;
    // The order of the input is kept and repeats are not merged, so one skin may appear several
    // times.
    for (const Ref<ChangeValue>& change : changes) {
        if (auto skin = GetAsteroidSkinChange(*change)) found.push_back(std::move(*skin));
    }
    return found;
}

} // namespace orvanta

/*
 * Follows the boosts of the heroes at home and has the heroes updated when a boost changes or
 * ends. FillBoostedHeroItems notes the end time of each boost by hero id and registers a timer for
 * it. The timer's BoostEndedSignal leads to OnBoostEnded, which removes the entry again.
 */
#include "features/army/BoostVisualHelper.h"

#include "app/root/AppViews.h"
#include "app/signals/BaseSignals.h"
#include "app/signals/EconomySignals.h"
#include "battle/buildings/HeroplaceBuilderMapObject.h"
#include "battle/heroes/Hero.h"
#include "battle/objects/MapObject.h"
#include "config/Names.h"
#include "core/tasks/TillTimer.h"
#include "engine/base/SignalBus.h"
#include "model/world/ChangeValue.h"
#include "model/world/LibModel.h"
#include "sync/queue/SyncQueue.h"
#include "tools/chain/ToolBase.h"
#include "tools/selection/SelectObjectTool.h"
#include "views/base/HomeMapView.h"

namespace orvanta {

// Gives null if there are no views or another map is shown; the list of heroes is then empty, and
// loops over it do nothing.
static HomeMapView* Home() {
    return Holder::AppViews ? dynamic_cast<HomeMapView*>(Holder::AppViews->CityMapView()) : nullptr;
}

static std::vector<Ref<Hero>> HeroesAtHome() {
    std::vector<Ref<Hero>> heroes;
    if (!Home()) return heroes;
    for (const Ref<MapObject>& obj : Home()->Heroplaces)
        if (const auto place = As<HeroplaceBuilderMapObject>(obj); place && place->LinkedHero)
            heroes.emplace_back(place->LinkedHero.Get());
    return heroes;
}

BoostVisualHelper::BoostVisualHelper(LibModel& libModel, SignalBus& signalBus) {
    libModel.ModelChangedCallback.Add(this, &BoostVisualHelper::OnModelChanged);
    signalBus.Subscribe<MainBuilderToolInitializedSignal>(
        this, &BoostVisualHelper::ProcessHeroesBoostTillOnBuilderInitialized);
    signalBus.Subscribe<BoostEndedSignal>(this, &BoostVisualHelper::OnBoostEnded);
}

void BoostVisualHelper::FillBoostedHeroItems(bool refresh) {
    using Timer = TillTimerWithParam<BoostEndedSignal, int32_t>;
    if (!Home()) return;
    HeroIdToBoostTillItems.clear();
    std::vector<Ref<Timer>> timers;
    for (const Ref<Hero>& hero : HeroesAtHome()) {
        if (hero->BoostTill() < 1) continue;
        // BoostTill is the time left, so the server time is added. With 60 seconds left at 1000
        // the end is 1060.
        const int32_t end = HeroIdToBoostTillItems[hero->ObjectId()] =
            hero->BoostTill() + Holder::SyncQueue->ServerTimeSec();
        // The extra second lets the signal come after the boost has run out, here at 1061.
        timers.push_back(New<Timer>(end + 1, hero->ObjectId()));
        if (refresh) hero->OnBoostChanged();
    }
    Home()->RegisterTimers(timers);
}

void BoostVisualHelper::OnModelChanged(const Changes& changes) {
    if (!changes.FindChanges("heroes", std::nullopt, "boost_till")) return;
    for (const Ref<Hero>& hero : HeroesAtHome())
        if (changes.FindChange(WorldSections::Heroes, IntKey(hero->ObjectId()), "boost_till")) hero->OnBoostChanged();
    // The heroes concerned were told just above, so a refresh here would tell them twice.
    FillBoostedHeroItems(/*refresh=*/false);
}

void BoostVisualHelper::OnBoostEnded(const BoostEndedSignal& signal) {
    for (const Ref<Hero>& hero : HeroesAtHome()) {
        if (hero->ObjectId() != signal.ObjectId()) continue;
        HeroIdToBoostTillItems.erase(hero->ObjectId());
        hero->OnBoostChanged();
        // Home() cannot be null here, because without it there would be no heroes to loop over.
        const Ref<ToolBase> root = Home()->ActiveTool();
        const auto selection = As<SelectObjectTool>(root ? root->ChildTool() : nullptr);
        // The actions on offer are renewed only if this hero's own heroplace is the one selected.
        if (selection && selection->SelectedObject() == hero->Heroplace.Get()) selection->UpdateAvailableActions();
    }
}

} // namespace orvanta

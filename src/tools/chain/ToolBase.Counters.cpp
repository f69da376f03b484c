/*
 * Fills the HUD forms for resources, units, shield and player from the local world data, the user
 * record and the factories on the map. Each update goes through SetupUIForm, whose callback writes
 * fresh values into the form and then redraws it. A resource change, arriving by signal or by
 * direct call, refreshes resources and units for this tool, and the player form only under certain
 * root tools. The limits come from the factories or from static queries on the building types.
 */
#include "tools/chain/ToolBase.h"

#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/buildings/IncubatorMapObject.h"
#include "battle/buildings/ShipBuilderMapObject.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "sync/queue/SyncQueue.h"
#include "tools/chain/ToolForms.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/zerg/RuzozBaseTool.h"
#include "ui/hud/UIFormPlayer.h"
#include "ui/hud/UIFormResources.h"
#include "ui/hud/UIFormShield.h"
#include "ui/hud/UIFormUnitsLimit.h"
#include "views/map/MapView.h"

namespace orvanta {

static int32_t OurValue(std::string_view object, std::string_view key) {
    return Holder::LibModel->GetFromOurWorldNoDry(WorldSections::User, object, key);
}

// Adds up one counter over the chosen factory list. The counter is passed as a member pointer, so
// the built total and the limit share this loop and cover the same buildings. Entries that are not
// factories are skipped, and without a view the sum is 0.
static int32_t SumOverFactories(const MapView* view, bool zergBase,
                                int32_t (FactoryBuilderMapObject::*count)(const Dictionary*) const) {
    int32_t sum = 0;
    const auto add = [&](const auto& factories) {
        for (const auto& obj : factories)
            if (const auto* factory = dynamic_cast<const FactoryBuilderMapObject*>(obj.get()))
                sum += (factory->*count)(nullptr);
    };
    if (view) {
        if (zergBase)
            add(view->ZergFactories);
        else
            add(view->Factories);
    }
    return sum;
}

int32_t ToolBase::GetShieldSeconds() {
    // The stored shield value is an end time in server seconds, so the remainder is the
    // difference, held at 0 once it has passed: an end of 1000 at time 940 gives 60, and at time
    // 1010 gives 0.
    return std::max(0, OurValue("other", "shield") - Holder::SyncQueue->ServerTimeSec());
}

void ToolBase::CheckShieldTime() {
    SetupUIForm<UIFormShield>([](UIFormShield& form) {
        form.ShieldSeconds = GetShieldSeconds();
        form.PenaltyBattle = OurValue("stats", "penalty_battle");
        form.UpdateWidgets();
    });
}

void ToolBase::UpdateFormResources() {
    SetupUIForm<UIFormResources>(&UIFormResources::UpdateWidgets);
}

void ToolBase::UpdateFormUnitsLimit() {
    SetupUIForm<UIFormUnitsLimit>([this](UIFormUnitsLimit& form) {
        form.UnitsBuilt = GetUnitsBuilt(/*zergBase=*/false);
        form.UnitsLimit = GetUnitsBuildLimit(/*zergBase=*/false);
        form.MaxEnergy = GetMaxEnergy();
        form.UpdateWidgets();
    });
}

void ToolBase::UpdateFormPlayer() {
    SetupUIForm<UIFormPlayer>([](UIFormPlayer& form) {
        // The experience bar runs between two thresholds: the entry of the current level gives its
        // end and the entry of the level below gives its start. At level 5 these are the "exp"
        // values of entries 5 and 4. An entry without "exp" counts as 0.
        const auto endOf = [](int32_t level) {
            return DictionaryUtils::GetIntOrDefault(Holder::ConfigQueryHelpers->GetConfigLevelsByCode(level), "exp", 0);
        };
        const UserInfo& user = *Holder::UserInfo;
        form.SetupFormValues({.nextLevelExp = endOf(user.level),
                              .prevLevelExp = endOf(user.level - 1),
                              .currentExp = user.experience,
                              .currentLvl = user.level,
                              .fame = user.fame,
                              .userName = user.GetDisplayUserName(),
                              .activeStoreSubscriptionCode = OurValue("store_subscription", "active")});
        form.UpdateWidgets();
        form.RefreshTournamentData();
    });
}

void ToolBase::ResourcesChangedHandler() {
    UpdateFormResources();
    // The decision rests on the view's active tool, not on this one, which may be a child deeper
    // in the chain. Without a view the player form is left alone.
    const Ref<ToolBase> root = View() ? View()->ActiveTool() : nullptr;
    if (As<MainBuilderTool>(root) || As<RuzozBaseTool>(root)) UpdateFormPlayer();
    UpdateFormUnitsLimit();
}

void ToolBase::ResourcesChangedSignalHandler(const ResourcesChangedSignal&) {
    ResourcesChangedHandler();
}

int32_t ToolBase::GetUnitsBuilt(bool zergBase) const {
    return SumOverFactories(View(), zergBase, &FactoryBuilderMapObject::Total);
}

int32_t ToolBase::GetUnitsBuildLimit(bool zergBase) const {
    return SumOverFactories(View(), zergBase, &FactoryBuilderMapObject::GetLimit);
}

int32_t ToolBase::GetMaxEnergy() const {
    return ShipBuilderMapObject::GetLimit();
}

int32_t ToolBase::GetMaxLarva() const {
    return IncubatorMapObject::GetLarvaLimit();
}

} // namespace orvanta

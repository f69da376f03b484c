/*
 * Gives scripts two functions that act through the running program's own services: one orders an
 * upgrade, the other tells a reward's icon. The static object at the end registers them when the
 * program starts, before any script can call them.
 */
#include "app/root/AppViews.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/outside/ScriptHost.h"
#include "features/rewards/ResourcesHelper.h"
#include "model/world/LibModel.h"
#include "model/world/PassRewardType.h"
#include "practice/JourneyWords.h"
#include "sync/commands/BuildingActions.h"
#include "tools/chain/ToolBase.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

using Holder = StaticDependenciesHolder;

namespace {

// These words take the roads that all screens share, as a screen's tool would.
ToolBase& Root() {
    // Needs a base on the screen with an active tool, otherwise it throws.
    const BuilderMapView* home = Holder::AppViews->CityMapView();
    if (!home || !home->ActiveTool()) throw Error("The base has no tool.");
    return *home->ActiveTool();
}

void OrderUpgrade(int32_t id) {
    // Code and state are read at the moment of the order, so the action describes the building as
    // the model has it now.
    const auto value = [id](std::string_view key) { return Holder::LibModel->Get("map", std::to_string(id), key); };
    Root().ExecuteActionWithChecksAndPrompts(New<UpgradeAction>(value("code"), value("state"), id));
}

std::string RewardLook(int32_t type, std::string code, int32_t count) {
    const auto reward = Holder::ResourcesHelper->GetRewardWidgetModel(code, PassRewardType(type), count);
    // A reward without a widget model gives an empty text, not an error.
    return reward ? reward->GetIcon() : "";
}

const JourneyWords words([](ScriptHost& script) {
    script.SetFunction("order_upgrade", [](int32_t id) { OrderUpgrade(id); });
    script.SetFunction("reward_icon", [](int32_t type, std::string code) { return RewardLook(type, code, 1); });
});

} // namespace

} // namespace orvanta

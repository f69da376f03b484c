/*
 * Lets a journey order upgrades, ask for a line of text, limit the forms that may open and test
 * reward pictures. Upgrades and the question for a line go through the active tool of the base
 * map, which is looked up anew at each use because it can change between calls. A journey can ask
 * has_root_tool first, since the words that need the tool throw without it.
 */
#include "app/root/AppViews.h"
#include "config/Names.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/outside/ScriptHost.h"
#include "features/rewards/OfferRewardWidgetModel.h"
#include "features/rewards/ResourcesHelper.h"
#include "model/world/LibModel.h"
#include "model/world/PassRewardType.h"
#include "practice/journey/JourneyWords.h"
#include "sync/commands/BuildingActions.h"
#include "tools/chain/ToolBase.h"
#include "tools/dialogs/MessageInputYesNoTool.h"
#include "ui/dialogs/AddMessageInputToolHelper.h"
#include "ui/dialogs/UIFormMessageInputYesNo.h"
#include "ui/forms/FormUtility.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

namespace {

// These words take the roads that all screens share, as a screen's tool would.
ToolBase* FindRoot() {
    // Null both when there is no base map and when that map has no active tool.
    const BuilderMapView* home = Holder::AppViews->CityMapView();
    return home ? home->ActiveTool().get() : nullptr;
}

ToolBase& Root() {
    if (ToolBase* root = FindRoot()) return *root;
    throw Error("The base has no tool.");
}

// Code and state are read from the world at the moment of the order, so the action describes the
// object as it is now.
void OrderUpgrade(int32_t id) {
    const auto value = [id](std::string_view key) {
        return Holder::LibModel->Get(WorldSections::Map, std::to_string(id), key);
    };
    Root().ExecuteActionWithChecksAndPrompts(New<UpgradeAction>(value("code"), value("state"), id));
}

// An unlocker reward shows its own icon in place of the general one, so that is the one looked up.
// A code without a model counts as having no picture.
bool HasRewardPicture(PassRewardType type, const std::string& code) {
    const auto reward = Holder::ResourcesHelper->GetRewardWidgetModel(code, type, 1);
    if (!reward) return false;
    return bool(
        FormUtility::GetSpriteFromAtlas(reward->UnlockerReward ? reward->UnlockerReward->Icon : reward->GetIcon()));
}

void AskForALine() {
    const auto setUp = [](UIFormMessageInputYesNo& form) {
        form.SetupForm(
            {.TitleText = "Name", .ApplyButtonText = "OK", .MaxMessageSymbolsCount = 8, .MinMessageSymbolsCount = 3});
    };
    // Runs when the player confirms, perhaps much later. It therefore finds the tool again instead
    // of holding on to the one that opened the form.
    const auto apply = [](const std::string& line) { Root().ShowMessage(line); };
    factorySlotContainer->Get<AddMessageInputToolHelper>().AddMessageInputTool(Root(),
                                                                               {.SetUp = setUp, .Apply = apply});
}

const JourneyWords words([](ScriptHost& script) {
    script.SetFunction("has_root_tool", [] { return FindRoot() != nullptr; });
    script.SetFunction("order_upgrade", [](int32_t id) { OrderUpgrade(id); });
    script.SetFunction("ask_for_a_line", [] { AskForALine(); });
    script.SetFunction("allow_only", [](std::string form) { // "" allows all, as after a tutorial.
        // The limit is kept by ToolBase for all tools, and lasts until it is set again. No list at
        // all means no limit, which is not the same as an empty list.
        ToolBase::SetAllowedForms(form.empty() ? std::nullopt : std::optional(std::vector{form}));
    });
    script.SetFunction("has_reward_picture",
                       [](int32_t type, std::string code) { return HasRewardPicture(PassRewardType(type), code); });
});

} // namespace

} // namespace orvanta

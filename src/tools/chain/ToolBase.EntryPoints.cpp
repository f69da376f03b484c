/*
 * Gathers separate entry points that other code calls on a tool: asteroid commands, opening pack
 * info, settings and the battle log, selling, battery changes and the loading screen. The asteroid
 * commands follow one pattern, a dry run that yields an error text and a real run only when that
 * text is empty. A refusal is sorted by its error code into a highlight with help, army help or a
 * plain message. The others mostly check a precondition and pass the work to a child tool, the
 * view or a service.
 */
#include "tools/chain/ToolBase.h"

#include "app/managers/BlurScreenManager.h"
#include "app/root/AppViews.h"
#include "battle/asteroids/Asteroid.h"
#include "battle/buildings/HeroplaceBuilderMapObject.h"
#include "battle/heroes/Hero.h"
#include "battle/objects/MapObject.h"
#include "config/Feature.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/LoadingTextStrings.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "engine/draw/Camera.h"
#include "features/skins/SkinsHelper.h"
#include "sync/commands/InventoryActions.h"
#include "sync/queue/ActionBase.h"
#include "tools/boxes/PackInfoTool.h"
#include "tools/chain/Tools.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/widgets/ButtonsSetup.h"
#include "views/map/MapView.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

static constexpr std::string_view LevelMismatch =
                                      GlobalConstants::ActionsErrorsCodes::CommandCenterUpgradeLevelMismatch,
                                  NoArmy = GlobalConstants::ActionsErrorsCodes::YouHaveNoArmy;

static std::string FirstErrorCode(const ActionBase& action) {
    return ActionBase::ErrorCode(action.GetFirstError().get());
}

// Some commands of the asteroid map lead to another map, which the server has yet to send.
static void RunAsteroidCommand(ActionBase& action) {
    action.RealRun();
    if (!Strings::EqualsAnyCase((*action.Parameters)["show_blurscreen"].ToText(), "true")) return;
    Holder::ToolsRoot->SaveHierarchy();
    Holder::BlurScreenManager->SetBlurScreen(GlobalConstants::LoadingTextStrings::Loading, /*showButton=*/true,
                                             /*isScan=*/true);
}

// Takes any map object. One that is not an asteroid, or an asteroid that offers no action, is
// ignored without a message.
void ToolBase::ExecuteAsteroidOnClick(MapObject* obj) {
    const auto* asteroid = As<Asteroid>(obj);
    const Ref<ActionBase> action = asteroid ? asteroid->GetAsteroidOnClickAction() : nullptr;
    if (!action) return;
    const std::string error = action->DryRun();
    if (error.empty()) return RunAsteroidCommand(*action);
    // Only a level mismatch can be answered by pointing at a building, so every other refusal is
    // shown as text.
    if (FirstErrorCode(*action) != LevelMismatch) return ShowMessage(error);
    HighlightWithDialog(*action, "", /*showArrow=*/true, /*setupHelpDialog=*/true);
}

// Unlike ExecuteAsteroidOnClick, this takes a ready action, which must not be null, and tells more
// refusals apart.
void ToolBase::ExecuteAsteroidOnClickAction(Ref<ActionBase> action) {
    const std::string error = action->DryRun();
    if (error.empty()) return RunAsteroidCommand(*action);
    const std::string code = FirstErrorCode(*action);
    if (code == LevelMismatch) return HighlightWithDialog(*action, "", /*showArrow=*/true, /*setupHelpDialog=*/true);
    // Army help needs an active tool in the view. Without one, the same error goes on to the
    // general message below.
    if (code == NoArmy && _view && _view->ActiveTool()) return NoArmyHelp(error);
    if (!Feature::GoogleFeaturing()) return ShowMessage(error);
    // The error text is captured by value because the form is set up after this method may have
    // returned.
    const auto setUp = [error](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::Yes, GlobalConstants::DialogStrings::Error, error, {}, {},
                        UIFormMessageBox::WindowMode::Error);
    };
    AddMessageBoxTool({.Modal = true, .SetUp = setUp}).Forget();
}

void ToolBase::OpenPackInfo(int32_t code, const Vector3& position, Callback<void()> completed) {
    // The world position is projected to the screen once, here. The tool receives a fixed screen
    // point that does not follow later camera moves.
    const Vector3 onScreen = Holder::UICamera->CameraComponent->WorldToScreen(position);
    AddChildTool(PackInfoTool::CreateToOpenContent(View(), code, onScreen, std::move(completed))).Forget();
}

void ToolBase::OpenScanAndHistory(bool openAttackSheet) {
    // The login check runs only after the PVP check has passed, and a failure of either leaves the
    // counterattack state untouched.
    if (!CheckPVP() || !OpenLoginCheck()) return;
    DisableBattleButtonCounterAttacks();
    OpenBattleLog(openAttackSheet);
}

void ToolBase::OpenFriendsForm() {
    // The current child is removed first so that the settings tool takes its place in the chain.
    RemoveChildTool(false);
    AddChildTool(CreateSettingsTool(View())).Forget();
}

// Returns the first place whose linked hero has the card's class among the classes that
// SkinsHelper lists for that hero, so a card of a skin can match too. Places without a hero are
// skipped, and null means no match. The pointer is not owning: the view's list holds the object.
MapObject* ToolBase::GetHeroplaceForCardInfo(int32_t cardClassId) const {
    if (!_view) return nullptr;
    for (const Ref<MapObject>& object : _view->Heroplaces) {
        const auto* place = As<HeroplaceBuilderMapObject>(object.get());
        if (!place || !place->LinkedHero) continue;
        if (std::ranges::count(SkinsHelper::CardsClassIdsForHero(place->LinkedHero->ClassId()), cardClassId) > 0)
            return object.get();
    }
    return nullptr;
}

void ToolBase::ChangeBatteryLevelHandler(float level) {
    // A level of 0 or below does not count as low, while the threshold itself does. The exchange
    // stores the new state and reports only a change: with a threshold of 0.2, going from 0.25 to
    // 0.2 notifies once, and going on to 0.1 does not.
    const bool isLow = level > 0 && level <= MinVisibleBatteryChargeValue;
    if (std::exchange(_lowBatteryLevel, isLow) != isLow) OnBatteryLevelChanged();
}

void ToolBase::SellLimitRarity(int32_t code, int32_t count) {
    const auto sale = New<InventorySellAction>(code, count);
    if (!sale->ExecuteAction())
        return zoLog::Error(this, Format("SellLimitRarity -> code: {0}, error: {1}", code, sale->Result));
    // The queued actions are sent right away, and only after the sale succeeded. A failed sale is
    // logged and sends nothing.
    if (_view) _view->SendActions(/*notifyNow=*/true);
}

void ToolBase::ShowLoading() {
    Holder::AppViews->DisableViews();
    Holder::BlurScreenManager->SetBlurScreen(GlobalConstants::LoadingTextStrings::Loading, /*showButton=*/false,
                                             /*isScan=*/false);
}

} // namespace orvanta

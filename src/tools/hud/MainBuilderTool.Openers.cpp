/*
 * Opens the windows and map modes that the HUD's buttons lead to, and shows a message where the
 * way is closed. The shop and the settings windows first remove the open child tool and then open
 * their own, whereas the passes open without that step. The asteroid map is no window but a mode
 * of the home view, entered by a task that nobody waits for.
 */
#include "tools/hud/MainBuilderTool.h"

#include "app/signals/CardSignals.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormSettingsConstants.h"
#include "config/texts/FormTaskManagerConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "features/inventory/InventoryHelper.h"
#include "features/micropass/MicroPassHelper.h"
#include "features/pass/OrvantaPassHelper.h"
#include "features/skins/LandSkinsHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "sync/queue/SyncQueue.h"
#include "tools/chain/Placing.h"
#include "tools/chain/ToolForms.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/micropass/MicroPassTool.h"
#include "tools/port/OrvantaPortTool.h"
#include "tools/settings/GraphicSettingsTool.h"
#include "tools/shop/ShopTool.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/micropass/MicroPassesButtonsViewModel.h"
#include "views/base/HomeMapView.h"

namespace orvanta {

using Texts = GlobalConstants::DialogStrings;

void MainBuilderTool::OnShop() {
    RemoveChildTool(false);
    Open(ShopTool::Create(View(), /*mainCategories=*/true));
}

void MainBuilderTool::OnSettings() {
    RemoveChildTool(false);
    Open(CreateSettingsTool(View()));
}

// The tutorial is tested here and not in OnSettings. A caller that must not open the settings
// during the tutorial has to come through this method.
void MainBuilderTool::OpenSettings() {
    if (_libModel->TutorialCompleted())
        OnSettings();
    else
        ShowMessage(Texts::CompleteTutorial.Text());
}

void MainBuilderTool::OpenGraphicSettings() {
    RemoveChildTool(false);
    Open(GraphicSettingsTool::Create(View()));
}

void MainBuilderTool::ShowAsteroidMap() {
    // Whatever is held for placing is put down before the home view starts to change its mode.
    // OnScanButtonClicked begins in the same way.
    Placing::PutDownHeld(*this);
    Home()->EnterCampaignMode().Forget();
}

void MainBuilderTool::ShowAsteroid(int32_t code) {
    Home()->EnterCampaignMode(View()->GetAsteroidByCode(code)).Forget();
}

void MainBuilderTool::ShowOrvantaPass() {
    Open(OrvantaPortTool::Create(View(), {.SheetToOpen = OrvantaPortTool::Sheet::OrvantaPass,
                                          .ButtonsSetup = OrvantaPortTool::Buttons::CaravanAndPassAndEmbassy}));
}

// There are three outcomes. Without the port the player gets a message and the shop opens at the
// port's class; with a port and a running season the pass opens; with a port but no season the
// click does nothing.
void MainBuilderTool::OnOrvantaPassBubbleClickedEventHandler() {
    constexpr int32_t portClass = 32100;
    if (!InventoryHelper::HasOrvantaPort()) {
        ShowMessage(L10N::GetLocalizedL10NInfo("pass_needs_port"));
        OpenShopCategory(ShopCategory::Resources, portClass);
    } else if (OrvantaPassHelper::GetSeasonId() > 0) {
        ShowOrvantaPass();
    }
}

void MainBuilderTool::OnMicroPassButtonHandler(const UIEventArgs& args) {
    int32_t code = 0;
    // Arguments that carry no number are ignored without a message.
    if (!UIEventArgsWithObj::GetParamInt(args, code)) return;
    const Ref<MicroPassButton> button = _microPassHelper->GetMicroPassesButton(code);
    const int32_t end = button ? button->EndDate().value_or(0) : 0;
    // A pass without an end date gets 0 here and doesn't run out. With an end of 5000 it opens at
    // 4999 and is over at 5000. The server's clock decides, so the device's clock has no say, and
    // a code that no longer has a button gets the same message.
    if (!button || (end >= 1 && _syncQueue->ServerTimeSec() >= end)) return ShowMessage(Texts::EventIsOver.Text());
    Open(StaticDependenciesHolder::MicroPassToolFactory.Create(View(), MicroPassTool::Data{.Code = code}));
}

void MainBuilderTool::OnTStoreButtonHandler() {
    const auto setUp = [](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::YesNo, GlobalConstants::FormTaskManagerConstants::OptionalButtonText.Text(),
                        GlobalConstants::FormSettingsConstants::TStoreMesssageText.Text());
    };
    AddMessageBoxTool({.Modal = true, .SetUp = setUp}).Forget();
}

// Builds the arguments that a click on an info icon would bring and passes them to the same
// handler, so both ways end in one popup. The keys must stay those that the handler reads.
void MainBuilderTool::ShowExperienceHelpMessage(std::string title, std::string message) {
    const Dictionary hint{{"title", title}, {"message_code", message}, {"buttonText", Texts::Ok.Text()}};
    ClickedForInfoPopupHandler(*New<UIEventArgsWithObj>(hint.Copy()));
}

void MainBuilderTool::AsteroidSkinsChangedSignalHandler(const AsteroidSkinsChangedSignal& signal) {
    // The signal may come without a bought skin, and then there is nothing to announce.
    if (const auto* bought = signal.GetBoughtAsteroidSkin())
        ShowMessage(
            FormatOrAsIs(Texts::BoughtAsteroidSkin.Text(), _landSkinsHelper->GetAsteroidSkinName(bought->SkinId)));
}

} // namespace orvanta

/*
 * Shows a modal box with the view's highlight title and message, and acts on the answer. Yes opens
 * the shop at the wanted class if more can be built at home, or else moves the camera to the
 * building; closing, or the view's highlight timer running out, resets the highlight and ends the
 * tool. The arrow is cleared when the box is asked for and checked again once the tool is
 * destroyed.
 */
#include "tools/story/MessageForBeginnersTool.h"

#include "config/texts/DialogStrings.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/story/CursorMarkerTool.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/shop/ShopItemDetails.h"
#include "ui/widgets/ButtonsSetup.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

MessageForBeginnersTool::~MessageForBeginnersTool() = default;

Task<> MessageForBeginnersTool::SetupTool(CancellationToken token) {
    co_await ToolBase::SetupTool(std::move(token));
    ClearAllMessages();
}

void MessageForBeginnersTool::Initialize() {
    View()->HighlightTimerIsUp.Add(this, &MessageForBeginnersTool::Close);
}

void MessageForBeginnersTool::UnsubscribeToEvents() {
    View()->HighlightTimerIsUp.Remove(this, &MessageForBeginnersTool::Close);
}

void MessageForBeginnersTool::Destroy(bool stopAllJobs) {
    if (IsDestroying()) return;
    ToolBase::Destroy(stopAllJobs);
    // Clear ended the arrow's following, so it has to be started again here, after the base has
    // taken the tool down.
    CursorMarkerTool::Instance().Check();
}

void MessageForBeginnersTool::ShowBeginnersHelpMessage() {
    View()->ResetHighglightFormsAndWidgets();
    CursorMarkerTool::Clear();
    AddMessageBoxTool({.Modal = true,
                       .SetUp = Owned(this, [this](UIFormMessageBox& form) { SetupMessageBox(form); }),
                       .Yes = Owned(this, [this](const UIEventArgs&) { GoThere(); }),
                       .Close = Owned(this, [this](const UIEventArgs&) { Close(); })})
        .Forget();
}

void MessageForBeginnersTool::SetupMessageBox(UIFormMessageBox& form) const {
    form.SetMessage(ButtonsSetup::YesClose, View()->HighlightTitle, View()->HighlightMessage);
    // The label depends on the target alone: with an object in the view it reads Show, without one
    // Ok.
    form.SetupYesButtonText(View()->TargetObj ? GlobalConstants::DialogStrings::Show.Text()
                                              : GlobalConstants::DialogStrings::Ok.Text());
}

void MessageForBeginnersTool::GoThere() {
    const Ref<ToolBase> root = View()->ActiveTool();
    if (!root) return Destroy(false);
    const bool isAtHome = As<BuilderMapView>(View()) && View()->Mode == BuilderMode::builder;
    if (isAtHome && CanBuildMoreHighlightObjects()) return OpenShop(*root);
    View()->MoveCameraToBuilding();
    root->RemoveChildTool(false);
}

void MessageForBeginnersTool::OpenShop(ToolBase& root) {
    const int32_t wanted = View()->HighlightClassId;
    InitShopForm();
    // The first category that holds the class wins; if none does, the loop runs out and the tool
    // ends without a shop.
    for (const auto& [category, items] : ShopItems) {
        const auto isWanted = [wanted](const Ref<ShopItemDetails>& item) { return item->ItemClass == wanted; };
        if (std::ranges::none_of(items, isWanted)) continue;
        root.OpenShopCategory(category, wanted); // The shop takes the place of this tool.
        return View()->ResetHighlightClassAndAction();
    }
    Destroy(false);
}

void MessageForBeginnersTool::Close() {
    View()->ResetHighlightClassAndAction();
    Destroy(false);
}

} // namespace orvanta

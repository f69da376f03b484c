/*
 * Shows a message box over the home base, but only when the base can take it. AddNotification
 * queues it on the current map view, CanShow holds it back until the home tool is active and no
 * preloader or blur covers the screen, and Show finishes when the box is destroyed.
 */
#include "tools/notifications/MessageBoxNotification.h"

#include "app/managers/BlurScreenManager.h"
#include "app/root/AppViews.h"
#include "config/GlobalConstants.h"
#include "config/texts/DialogStrings.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "tools/chain/ProjectExtentions.h"
#include "tools/chain/ToolBase.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/hud/MainBuilderTool.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/widgets/ButtonsSetup.h"
#include "views/base/HomeMapView.h"

namespace orvanta {

void MessageBoxNotification::AddNotification(Data data) {
    ProjectExtentions::AddNotification(Holder::AppViews->GetCurrentMapView(),
                                       Holder::MessageBoxNotificationFactory.Create(std::move(data)));
}

MessageBoxNotification::MessageBoxNotification(Data data, AppViews& appViews, BlurScreenManager& blurScreenManager)
    : _data(std::move(data))
    , _appViews(appViews)
    , _blurScreenManager(blurScreenManager) {}

Ref<ToolBase> MessageBoxNotification::HomeTool() const {
    const auto* home = As<HomeMapView>(_appViews.GetCurrentMapView());
    // Null on another map, and also at home while a different tool is active.
    return home ? As<MainBuilderTool>(home->ActiveTool()) : nullptr;
}

bool MessageBoxNotification::CanShow() {
    return HomeTool() && !_blurScreenManager.ShowingPreloaderOrBlurScreen();
}

Task<> MessageBoxNotification::Show(Ref<ToolBase>, CancellationToken token) {
    // Looked up again because the active tool may have changed since CanShow; the parent passed in
    // is not used.
    const Ref<ToolBase> root = HomeTool();
    if (!root) co_return;
    // Copies the data, so the form does not depend on this notification. Only an absent button
    // text falls back to Ok; an empty one is kept.
    const auto setUp = [data = _data](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::YesClose, data.Title, data.Message);
        form.SetupYesButtonText(data.ButtonText ? *data.ButtonText : GlobalConstants::DialogStrings::Ok.Text());
    };
    const Ref<MessageBoxTool> box = co_await root->AddMessageBoxTool({.Modal = _data.Modal, .SetUp = setUp});
    if (box && !box->IsDestroying()) co_return co_await box->WaitDestroy(token);
    zoLog::Warn(
        this,
        "MessageBoxNotification => Show => mainBuilderTool.AddMessageBoxTool => (tool == null || tool.IsDestroying)");
}

} // namespace orvanta

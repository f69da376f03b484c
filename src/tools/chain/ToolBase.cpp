/*
 * Links screen controllers into a chain and takes them apart again. AddChildTool destroys the
 * present child, links the new one both ways and then awaits its SetupTool, which adds forms
 * before it starts to listen. Destroy sets _isDestroying, cancels the tool's token, ends the child
 * and the dialog, then drops subscriptions and forms and unlinks the tool from its parent. That
 * flag also makes a tool refuse children that arrive late.
 */
#include "tools/chain/ToolBase.h"

#include "app/root/AppGlobalState.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "features/rewards/ResourceVfxEffectData.h"
#include "model/world/LibModel.h"
#include "platform/social/UwpHelper.h"
#include "sync/commands/RaidActions.h"
#include "tools/chain/INotification.h"
#include "tools/chain/ToolForms.h"
#include "ui/selection/SelectedObjectData.h"
#include "ui/shop/ShopItemDetails.h"
#include "views/map/MapView.h"
#include "visuals/camera/CameraModeChangeHelper.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

static const Registered<ToolBase> registered;

// _token is taken from _cancellation, so _cancellation must stay declared before it in the class.
ToolBase::ToolBase(MapView* view, bool log)
    : _cancellation(CancellationSource::Create())
    , _token(_cancellation.Token())
    , _view(view)
    , _log(log) {}

ToolBase::~ToolBase() = default;

void ToolBase::ResetView() {
    _view = nullptr;
}

void ToolBase::LogToolCreated() {
    if (_log) zoLog::Debug(this, Format("Tool {0} Created", ClassInfo::Of(*this).FullName()));
}

void ToolBase::LogDestroy() {
    if (_log) zoLog::Debug(this, Format("Tool {0} is destroying", ClassInfo::Of(*this).FullName()));
}

Task<> ToolBase::SwitchCameraToBaseMode(CancellationToken token) {
    return StaticDependenciesHolder::CameraModeChangeHelper->SwitchGameCameraMode(GetToolCameraMode(), token);
}

Task<bool> ToolBase::SkipFrame() {
    // Destroy cancels this token, so a caller that gets true must stop working with the tool.
    co_return co_await Frame::Next(_token).Quietly();
}

CameraMode ToolBase::GetToolCameraMode() const {
    return CameraMode::Normal;
}

Task<> ToolBase::SetupTool(CancellationToken) {
    LogToolCreated(); // The constructor does not know the class yet.
    AddAllForms();
    if (_isDestroying) co_return; // Nobody would end what it listens to.
    Initialize();
    SubscribeToAllowEvents();
    co_return;
}

Task<> ToolBase::AddChildTool(Ref<ToolBase> child) {
    if (!child || child->_isDestroying) co_return;
    if (_isDestroying) co_return child->Destroy(false); // What it was asked for has come too late.
    RemoveChildTool(false);
    _childTool = child;
    child->_parentTool = this;
    if (PlatformHelper::IsWsaPlatformOrEditor() &&
        StaticDependenciesHolder::AppGlobalState->AppState == AppState::Builder) {
        // _childTool is already the new child here, so the flag read belongs to the last tool
        // below it. Outside the Builder state the button stays unlocked, as RemoveChildTool has
        // left it.
        const bool locks = !CheckIgnoreAndroidBackButton() && StaticDependenciesHolder::LibModel->TutorialCompleted();
        StaticDependenciesHolder::UwpHelper->LockArmDevicesBackButton(locks);
    }
    OnBeforeChildAdded();
    co_await child->SetupTool(_token);
    ChildAdded(*child);
}

Task<> ToolBase::AttachDialog(Ref<ToolBase> dialog) {
    if (!dialog || dialog->_isDestroying) co_return;
    if (_isDestroying) co_return dialog->Destroy(false);
    if (const Ref<ToolBase> former = _childDialog) former->Destroy(false);
    _childDialog = dialog;
    dialog->_parentTool = this;
    co_await dialog->SetupTool(_token);
}

void ToolBase::RemoveChildTool(bool stopAllJobs) {
    const Ref<ToolBase> child = _childTool;
    if (child) child->Destroy(stopAllJobs);
    // The child's Destroy normally clears the link through ClearParentTool, and OnChildRemoved may
    // have attached another tool since; the comparison keeps that one. A child whose Destroy
    // returned early because the app is quitting is not marked and stays linked.
    if (child && _childTool == child && child->_isDestroying) _childTool = nullptr;
    if (PlatformHelper::IsWsaPlatformOrEditor()) StaticDependenciesHolder::UwpHelper->LockArmDevicesBackButton(false);
}

void ToolBase::Destroy(bool stopAllJobs) {
    Frame::Post([self = Ref(this)] {}); // Whoever has called may go on in this tool until the next phase.
    const auto& state = StaticDependenciesHolder::AppGlobalState;
    if (_isDestroying || (state && state->Quitting)) return;
    LogDestroy();
    // Set before the cancellation and the hooks below, so that code they run sees a tool that is
    // ending, and a nested Destroy returns at once.
    _isDestroying = true;
    _cancellation.Cancel();
    _cancellation.Dispose();
    CheckOnBeforeChildRemoved();
    RemoveChildTool(stopAllJobs);
    if (const Ref<ToolBase> dialog = _childDialog) dialog->Destroy(false);
    _childDialog = nullptr;
    // Runs even when the tool ended before Initialize, so an override of Listen must accept false
    // without an earlier true.
    UnsubscribeToEvents();
    UnsubscribeAllFormsSubscribtions();
    RemoveAllForms();
    _formProxies.Clear();
    UnsubscribeToAllowEvents();
    if (const Ref<ToolBase> parent = _parentTool.Lock()) PutNotificationsTo(parent->_notifications);
    ClearParentTool();
    Destroyed(*this);
}

void ToolBase::CheckOnBeforeChildRemoved() {
    if (_parentTool) _parentTool->OnBeforeChildRemoved(*this);
}

void ToolBase::ClearParentTool() {
    const Ref<ToolBase> parent = _parentTool.Lock();
    if (!parent) return;
    // A dialog leaves through DetachDialog and does not trigger the parent's OnChildRemoved.
    if (parent->_childDialog == this) return parent->DetachDialog();
    if (parent->_childTool == this) parent->_childTool = nullptr;
    parent->OnChildRemoved();
}

Task<> ToolBase::WaitDestroy(CancellationToken token) {
    while (!_isDestroying && !token.IsCancelled()) co_await Frame::Next();
}

Ref<ToolBase> ToolBase::GetLatestChildOrOurself() {
    ToolBase* tool = this;
    while (tool->_childTool) tool = tool->_childTool.get();
    return tool;
}

// In a chain A, B, C where B is ending but still linked, this gives A, whereas
// GetLatestChildOrOurself gives C.
Ref<ToolBase> ToolBase::GetLatestNotIsDestroyingChildOrOurself() {
    ToolBase* tool = this;
    while (tool->_childTool && !tool->_childTool->_isDestroying) tool = tool->_childTool.get();
    return tool;
}

Ref<ToolBase> ToolBase::GetFirstParentOrYourSelf() {
    ToolBase* tool = this;
    while (tool->_parentTool) tool = tool->ParentTool();
    return tool;
}

bool ToolBase::CheckIgnoreAndroidBackButton() const {
    const ToolBase* tool = this;
    while (tool->_childTool) tool = tool->_childTool.get();
    return tool->IgnoreAndroidBackButton;
}

} // namespace orvanta

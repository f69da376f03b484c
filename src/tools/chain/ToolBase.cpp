#include "tools/chain/ToolBase.h"

#include "app/root/AppGlobalState.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Strings.h"
#include "model/world/LibModel.h"
#include "tools/chain/ToolForms.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {
namespace {

std::optional<std::vector<std::string>> allowedForms;

constexpr std::string_view alwaysAllowedForms[] = {
    "UIFormDialogs",      "UIFormCursorMarker", "UIFormBlurScreen",   "UIFormSkipTutorial",   "UIFormMessageBox",
    "UIFormPreloader",    "UIFormComics",       "UIFormLoadingState", "UIFormNavigationHelp", "UIFormPopup",
    "UIFormPopupWarning", "UIFormHouston",      "UIFormMessages",     "UIFormCustomSupport"};

} // namespace

ToolBase::ToolBase(MapView* view, bool log)
    : _cancellation(CancellationSource::Create())
    , _token(_cancellation.Token())
    , _view(view)
    , _log(log) {}

ToolBase::~ToolBase() = default;

CameraMode ToolBase::GetToolCameraMode() const {
    return CameraMode::Normal;
}

Task<> ToolBase::SetupTool(CancellationToken) {
    const Ref<ToolBase> self(this);
    if (_log) zoLog::Debug(this, "Tool " + std::string(ClassInfo::Of(*this).FullName()) + " Created");
    AddAllForms();
    Initialize();
    SubscribeToAllowEvents();
    co_return;
}

Task<> ToolBase::AddChildTool(Ref<ToolBase> child) {
    if (child->_isDestroying) co_return;
    const Ref<ToolBase> self(this);
    RemoveChildTool(false);
    _childTool = child;
    child->_parentTool = this;
    OnBeforeChildAdded();
    co_await child->SetupTool(_token);
    ChildAdded(*child);
}

Task<> ToolBase::AttachDialog(Ref<ToolBase> dialog) {
    if (dialog->_isDestroying) co_return;
    const Ref<ToolBase> self(this);
    if (const Ref<ToolBase> former = std::exchange(_childDialog, nullptr)) former->Destroy(false);
    _childDialog = dialog;
    dialog->_parentTool = this;
    co_await dialog->SetupTool(_token);
}

void ToolBase::RemoveChildTool(bool stopAllJobs) {
    const Ref<ToolBase> child = _childTool;
    if (!child) return;
    child->Destroy(stopAllJobs);
    if (_childTool == child && child->_isDestroying) _childTool = nullptr;
}

void ToolBase::Destroy(bool stopAllJobs) {
    const auto& state = StaticDependenciesHolder::AppGlobalState;
    if (_isDestroying || (state && state->Quitting)) return;
    const Ref<ToolBase> self(this);
    if (_log) zoLog::Debug(this, "Tool " + std::string(ClassInfo::Of(*this).FullName()) + " is destroying");
    _isDestroying = true;
    _cancellation.Cancel();
    _cancellation.Dispose();
    if (_parentTool) _parentTool->OnBeforeChildRemoved(*this);
    RemoveChildTool(stopAllJobs);
    if (const Ref<ToolBase> dialog = std::exchange(_childDialog, nullptr)) dialog->Destroy(false);
    UnsubscribeToEvents();
    UnsubscribeAllFormsSubscribtions();
    RemoveAllForms();
    _formProxies.Clear();
    AllowedFormsChanged.Remove(this, &ToolBase::UpdateFormsVisibility);
    ClearParentTool();
    Destroyed(*this);
    _parentTool = nullptr; // it may end before the last reference to this one
}

Task<Ref<MessageBoxTool>> ToolBase::AddMessageBoxTool(MessageBoxOptions options) {
    const Ref<ToolBase> self(this);
    const auto box = StaticDependenciesHolder::MessageBoxToolFactory.Create(_view, std::move(options));
    co_await AddChildTool(box);
    co_return box;
}

void ToolBase::ClearParentTool() {
    if (!_parentTool) return;
    if (_parentTool->_childDialog == this) {
        _parentTool->DetachDialog();
        return;
    }
    if (_parentTool->_childTool == this) _parentTool->_childTool = nullptr;
    _parentTool->OnChildRemoved();
}

Task<> ToolBase::WaitDestroy(CancellationToken token) {
    const Ref<ToolBase> self(this);
    while (!_isDestroying && !token.IsCancelled()) co_await Frame::Next();
}

Ref<ToolBase> ToolBase::GetLatestChildOrOurself() {
    ToolBase* tool = this;
    while (tool->_childTool) tool = tool->_childTool.get();
    return tool;
}

Ref<ToolBase> ToolBase::GetLatestNotIsDestroyingChildOrOurself() {
    ToolBase* tool = this;
    while (tool->_childTool && !tool->_childTool->_isDestroying) tool = tool->_childTool.get();
    return tool;
}

Ref<ToolBase> ToolBase::GetFirstParentOrYourSelf() {
    ToolBase* tool = this;
    while (tool->_parentTool) tool = tool->_parentTool;
    return tool;
}

bool ToolBase::CheckIgnoreAndroidBackButton() const {
    const ToolBase* tool = this;
    while (tool->_childTool) tool = tool->_childTool.get();
    return tool->IgnoreAndroidBackButton;
}

Ref<UIFormProxy> ToolBase::CreateFormProxy(const ClassInfo& formType) {
    if (!_proxies) throw InvalidOperationError("A tool that no factory made has no forms");
    Ref<UIFormProxy> proxy = _proxies->Create(formType, _token);
    proxy->SetVisibility(IsFormAllowed(formType.Name()));
    AddFormProxy(proxy);
    return proxy;
}

void ToolBase::AddFormProxy(Ref<UIFormProxy> proxy) {
    if (!proxy) return zoLog::Error(this, "Trying to add null formProxy!");
    _formProxies.Set(std::string(proxy->FormType.Name()), proxy);
}

void ToolBase::RemoveFormProxy(const UIFormProxy* proxy) {
    if (proxy) _formProxies.Remove(proxy->FormType.Name());
}

UIFormProxy* ToolBase::GetFormProxy(std::string_view formName) const {
    const Ref<UIFormProxy>* proxy = _formProxies.Find(formName);
    return proxy ? proxy->get() : nullptr;
}

void ToolBase::HideUIForms() {
    const auto proxies = _formProxies; // hiding one may open another
    for (const auto& [name, proxy] : proxies) proxy->Hide();
}

void ToolBase::RemoveAllForms() {
    const auto proxies = _formProxies;
    for (const auto& [name, proxy] : proxies) proxy->Close().Forget();
}

void ToolBase::UnsubscribeAllFormsSubscribtions() {
    for (const auto& subscription : std::exchange(_subscriptions, {})) subscription->RemoveHandler();
    for (const auto& subscription : std::exchange(_asyncSubscriptions, {})) subscription->RemoveHandler();
}

void ToolBase::SetAllowedForms(std::optional<std::vector<std::string>> forms) {
    zoLog::Info("ToolBase", "SetAllowedForms: " + (forms ? "[" + Strings::Join(", ", *forms) + "]" : "null"));
    allowedForms = std::move(forms);
    AllowedFormsChanged();
}

bool ToolBase::IsFormAllowed(std::string_view formName) {
    const bool isOpen = !allowedForms || allowedForms->empty();
    if (isOpen && StaticDependenciesHolder::LibModel->TutorialCompleted()) return true;
    if (!isOpen && std::ranges::find(*allowedForms, formName) != allowedForms->end()) return true;
    return std::ranges::find(alwaysAllowedForms, formName) != std::end(alwaysAllowedForms);
}

void ToolBase::SubscribeToAllowEvents() {
    AllowedFormsChanged.Add(this, &ToolBase::UpdateFormsVisibility);
}

void ToolBase::UpdateFormsVisibility() {
    const auto proxies = _formProxies;
    for (const auto& [name, proxy] : proxies) proxy->SetVisibility(IsFormAllowed(name));
}

} // namespace orvanta

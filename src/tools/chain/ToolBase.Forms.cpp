/*
 * Keeps the form proxies of a tool and decides which forms may be seen. CreateFormProxy makes a
 * proxy, sets its visibility and files it under its form type name, and FormOf lets a coroutine
 * wait until the form arrives or is given up. The list of allowed forms is shared by all tools:
 * SetAllowedForms replaces it and raises AllowedFormsChanged, upon which each subscribed tool
 * applies the new rule to its own proxies.
 */
#include "tools/chain/ToolBase.h"

#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/text/Strings.h"
#include "model/world/LibModel.h"
#include "tools/chain/ToolForms.h"

namespace orvanta {

namespace {

// No value and an empty list mean the same to IsFormAllowed: there is no restriction by name.
std::optional<std::vector<std::string>> allowedForms;

constexpr std::string_view alwaysAllowedForms[] = {
    "UIFormDialogs",      "UIFormCursorMarker", "UIFormBlurScreen",   "UIFormSkipTutorial",   "UIFormMessageBox",
    "UIFormPreloader",    "UIFormComics",       "UIFormLoadingState", "UIFormNavigationHelp", "UIFormPopup",
    "UIFormPopupWarning", "UIFormHouston",      "UIFormMessages",     "UIFormCustomSupport"};

} // namespace

std::string_view ToolBase::GetFormMapping(std::string_view formName) {
    return formName == "UIFormBattleResult" ? "UIFormBattleResultMvvm" : "";
}

// Waits for the form and returns its proxy, or null if the proxy is null, the form will not come
// or the token is cancelled. Arrival and giving up both use the Try calls on one completion
// source, so the first to happen decides and the later one has no effect.
Task<Ref<UIFormProxy>> ToolBase::FormOf(Ref<UIFormProxy> proxy, bool setupSkipFrame) {
    if (!proxy) co_return nullptr;
    const CancellationToken token = _token;
    const auto arrived = std::make_shared<CompletionSource<void>>();
    const Task<> arrival = arrived->Awaited();
    const Event<>::Handler giveUp = [arrived] { arrived->TrySetCancelled(); };
    proxy->FormWillNotCome.Add(giveUp);
    proxy->AddCallback([arrived](UIFormProxy&, const UIEventArgs*) { arrived->TrySetResult(); }, {}, setupSkipFrame);
    // A proxy that was closed before the handler was added would not raise the event again, and
    // the wait would hang without this check.
    if (proxy->IsClosed()) giveUp();
    const bool failed = (co_await arrival.With(token).Quietly()).Cancelled;
    proxy->FormWillNotCome.Remove(giveUp);
    co_return failed ? nullptr : proxy;
}

Ref<UIFormProxy> ToolBase::CreateFormProxy(const ClassInfo& formType) {
    // The proxy factory must have been set before any form is asked for.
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
    // The entry is found by type name, not by pointer, just as AddFormProxy files it.
    if (proxy) _formProxies.Remove(proxy->FormType.Name());
}

UIFormProxy* ToolBase::GetFormProxy(std::string_view formName) const {
    const Ref<UIFormProxy>* proxy = _formProxies.Find(formName);
    return proxy ? proxy->get() : nullptr;
}

void ToolBase::HideUIForms() {
    // The list is copied because hiding one form may open another.
    const auto proxies = _formProxies;
    for (const auto& [name, proxy] : proxies) proxy->Hide();
}

void ToolBase::RemoveAllForms() {
    // Works on a copy, as HideUIForms does, so that the map may change while the forms close. The
    // closing is not awaited.
    const auto proxies = _formProxies;
    for (const auto& [name, proxy] : proxies) proxy->Close().Forget();
}

void ToolBase::UnsubscribeAllFormsSubscribtions() {
    // Each list is emptied before its handlers are removed, so a second call finds nothing to do.
    for (const auto& subscription : std::exchange(_subscriptions, {})) subscription->RemoveHandler();
    for (const auto& subscription : std::exchange(_asyncSubscriptions, {})) subscription->RemoveHandler();
}

void ToolBase::SetAllowedForms(std::optional<std::vector<std::string>> forms) {
    zoLog::Info("ToolBase", "SetAllowedForms: " + (forms ? "[" + Strings::Join(", ", *forms) + "]" : "null"));
    allowedForms = std::move(forms);
    AllowedFormsChanged();
}

// A non-empty list admits its own names, even after the tutorial. Without one, everything is
// allowed once the tutorial is completed. In the remaining cases only the fixed names pass: with
// the list ["UIFormShop"], UIFormPopup is still shown but UIFormPlayer is not.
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

void ToolBase::UnsubscribeToAllowEvents() {
    AllowedFormsChanged.Remove(this, &ToolBase::UpdateFormsVisibility);
}

} // namespace orvanta

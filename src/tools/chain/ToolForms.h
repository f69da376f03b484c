/*
 * Finds tools by class along the chain, creates, sets up and shows forms by their class, and binds
 * handlers to UI actions. Form work goes through a UIFormProxy looked up by the form's class, so a
 * setup can be given before the form itself exists. Handlers and setups are tied to the tool by
 * Owned, and subscriptions are kept in two lists, one for plain and one for asynchronous actions.
 */
#pragma once
// The templates of ToolBase, for the .cpp files of tools.

#include "engine/base/ClassInfo.h"
#include "model/world/CostValueType.h"
#include "tools/chain/ToolBase.h"
#include "ui/forms/UIFormProxy.h"
#include "ui/forms/UIFormSubscription.h"

namespace orvanta {

// Begins with this tool itself, so a tool that is a T finds itself. Derived classes match too.
template <class T> T* ToolBase::FindParentToolInHierarchy() {
    for (ToolBase* tool = this; tool; tool = tool->ParentTool())
        if (T* found = dynamic_cast<T*>(tool)) return found;
    return nullptr;
}

// Begins with the child, so unlike the search upwards it never returns this tool.
template <class T> T* ToolBase::FindToolInHierarchy() {
    for (ToolBase* tool = _childTool.get(); tool; tool = tool->_childTool.get())
        if (T* found = dynamic_cast<T*>(tool)) return found;
    return nullptr;
}

template <class T> Ref<UIFormProxy> ToolBase::CreateFormProxy() {
    return CreateFormProxy(ClassInfo::Of<T>());
}

template <class T> UIFormProxy* ToolBase::GetFormProxy() const {
    return GetFormProxy(ClassInfo::Of<T>().Name());
}

// Null means either that there is no proxy or that its form has no instance yet.
template <class T> T* ToolBase::GetForm() const {
    const UIFormProxy* proxy = GetFormProxy<T>();
    return proxy ? proxy->GetFormInstance<T>() : nullptr;
}

// Without a proxy the setup is dropped, so the proxy has to be created first. The lambda copies
// the setup because it may run after this call has returned.
template <class T> void ToolBase::SetupUIForm(const std::function<void(T&)>& setup, bool setupSkipFrame) {
    UIFormProxy* proxy = GetFormProxy<T>();
    if (!proxy) return;
    const auto setUp = [setup](UIFormProxy& ready, const UIEventArgs*) {
        if (T* form = ready.GetFormInstance<T>()) setup(*form);
    };
    proxy->AddCallback(Owned(this, setUp), {}, setupSkipFrame);
}

template <class T> void ToolBase::GetUIForm(const std::function<void(T&)>& callback) const {
    // The callback may release the last reference to this tool.
    const Ref self(this);
    if (T* form = GetForm<T>()) callback(*form);
}

template <class T> Task<Handle<T>> ToolBase::SetupUIFormAsync(bool setupSkipFrame) {
    const Ref<UIFormProxy> proxy = co_await FormOf(GetFormProxy<T>(), setupSkipFrame);
    co_return proxy ? proxy->GetFormInstance<T>() : nullptr;
}

template <class T> Ref<UIFormProxy> ToolBase::RegisterProxy(const std::function<void(T&)>& setup) {
    Ref<UIFormProxy> proxy = CreateFormProxy<T>();
    // Looks the proxy up by class, which is why it is created first.
    if (setup) SetupUIForm<T>(setup);
    return proxy;
}

template <class T> void ToolBase::ShowFormModal(const std::function<void(T&)>& setup) {
    RegisterProxy<T>(setup)->ShowModal();
}

template <class T> void ToolBase::ShowUIForm(std::string_view canvasName) {
    if (UIFormProxy* proxy = GetFormProxy<T>()) proxy->Show(canvasName);
}

// The name is a string and not a view, since the coroutine may outlive the caller's text. The form
// is asked for before it is shown. Cancelling the token ends the wait with an empty handle and
// does not hide the form.
template <class T> Task<Handle<T>> ToolBase::ShowForm(std::string canvasName, CancellationToken token) {
    if (!GetFormProxy<T>()) CreateFormProxy<T>();
    const Task<Handle<T>> form = SetupUIFormAsync<T>();
    ShowUIForm<T>(canvasName);
    co_return (co_await form.With(token).Quietly()).Cancelled ? Handle<T>() : form.Result();
}

template <class T> Task<Handle<T>> ToolBase::ShowModalForm(CancellationToken token) {
    // Leaves before a proxy is created or anything is shown.
    if (token.IsCancelled()) co_return nullptr;
    const Ref<UIFormProxy> proxy = GetFormProxy<T>() ? GetFormProxy<T>() : CreateFormProxy<T>();
    const Task<Handle<T>> form = SetupUIFormAsync<T>();
    proxy->ShowModal();
    co_return (co_await form.With(token).Quietly()).Cancelled ? Handle<T>() : form.Result();
}

template <class T> void ToolBase::HideUIForm() {
    if (UIFormProxy* proxy = GetFormProxy<T>()) proxy->Hide();
}

template <class T> Task<> ToolBase::HideUIForm(CancellationToken token) {
    UIFormProxy* proxy = GetFormProxy<T>();
    return proxy ? proxy->Hide(std::move(token)) : Task<>();
}

template <class T> void ToolBase::UpdateScanCost(bool gray) {
    SetupUIForm<T>([this, gray](auto& form) {
        // The price is read when the form is ready, not when the update was asked for. Without a
        // price the form stays as it is.
        if (const Ref<CostValueType> price = GetScanCost()) form.SetScanCost(price, gray, LowBatteryLevel());
    });
}

// A handler with a Receiver already names its object and is passed through. Anything else, such as
// a lambda, is bound to this tool.
template <class Handler> auto ToolBase::Own(Handler handler) {
    if constexpr (requires { handler.Receiver(); })
        return handler;
    else
        return Owned(this, std::move(handler));
}

template <class T, class Tool, class... Params>
void ToolBase::Subscribe(const UIAction<T>& e, void (Tool::*method)(Params...)) {
    using Handler = typename UIAction<T>::Handler;
    // Lets a method without parameters serve an action that carries arguments. The check looks at
    // the action alone: after subscribing method A to a button, subscribing method B to the same
    // button does nothing.
    if constexpr (sizeof...(Params) == 0)
        Subscribe(e, Handler::WithoutArguments(static_cast<Tool*>(this), method), /*checkExistSubscription=*/true);
    else
        Subscribe(e, Handler(static_cast<Tool*>(this), method), /*checkExistSubscription=*/true);
}

template <class T, class Handler>
void ToolBase::Subscribe(const UIAction<T>& e, Handler handler, bool checkExistSubscription) {
    const auto isKnown = [&](const auto& subscription) { return subscription->CheckExist(e); };
    // A tool that is ending takes nothing new, because the subscription would come after it has
    // let go of the others.
    if (_isDestroying || (checkExistSubscription && std::ranges::any_of(_subscriptions, isKnown))) return;
    _subscriptions.push_back(std::make_unique<UIFormSubscription<T>>(e, Own(std::move(handler))));
}

template <class... Args, class Handler>
void ToolBase::Subscribe(const UIUniTaskAction<Args...>& e, Handler handler, bool checkExistSubscription) {
    // Searches only the asynchronous list, so a plain subscription does not count here.
    const auto isKnown = [&](const auto& subscription) { return subscription->CheckExist(e); };
    if (_isDestroying || (checkExistSubscription && std::ranges::any_of(_asyncSubscriptions, isKnown))) return;
    _asyncSubscriptions.push_back(std::make_unique<UIFormAsyncSubscription<Args...>>(e, Own(std::move(handler))));
}

} // namespace orvanta

#pragma once
// The templates of ToolBase, for the .cpp files of tools.

#include "engine/base/ClassInfo.h"
#include "tools/chain/ToolBase.h"
#include "ui/forms/UIFormProxy.h"
#include "ui/forms/UIFormSubscription.h"

namespace orvanta {

template <class T> T* ToolBase::FindParentToolInHierarchy() {
    for (ToolBase* tool = this; tool; tool = tool->_parentTool)
        if (T* found = dynamic_cast<T*>(tool)) return found;
    return nullptr;
}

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

template <class T> T* ToolBase::GetForm() const {
    const UIFormProxy* proxy = GetFormProxy<T>();
    return proxy ? proxy->GetFormInstance<T>() : nullptr;
}

template <class T> void ToolBase::SetupUIForm(const std::function<void(T&)>& setup, bool setupSkipFrame) {
    UIFormProxy* proxy = GetFormProxy<T>();
    if (!proxy) return;
    proxy->AddCallback(UISetupEvent::SetupCallback([setup](UIFormProxy& ready, const UIEventArgs*) {
                           if (T* form = ready.GetFormInstance<T>()) setup(*form);
                       }),
                       {}, setupSkipFrame);
}

template <class T, class Handler>
void ToolBase::Subscribe(const UIAction<T>& e, Handler handler, bool checkExistSubscription) {
    const auto isKnown = [&](const auto& subscription) { return subscription->CheckExist(e); };
    if (_isDestroying || (checkExistSubscription && std::ranges::any_of(_subscriptions, isKnown))) return;
    _subscriptions.push_back(std::make_unique<UIFormSubscription<T>>(e, std::move(handler)));
}

template <class... Args, class Handler>
void ToolBase::Subscribe(const UIUniTaskAction<Args...>& e, Handler handler, bool checkExistSubscription) {
    const auto isKnown = [&](const auto& subscription) { return subscription->CheckExist(e); };
    if (_isDestroying || (checkExistSubscription && std::ranges::any_of(_asyncSubscriptions, isKnown))) return;
    _asyncSubscriptions.push_back(std::make_unique<UIFormAsyncSubscription<Args...>>(e, std::move(handler)));
}

} // namespace orvanta

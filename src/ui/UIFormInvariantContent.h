/*
 * Loads form widgets from templates named after their C++ class and lets a form hold several such
 * contents while showing one. CreateInvariantContentObject starts a detached task that awaits the
 * template, adds the new widget to the form's holder and list, and reports through the callback.
 * Get and Switch then find a content by its class in that list, so both work only once the
 * callback has brought the widget.
 */
#pragma once

#include "app/StaticDependenciesHolder.h"
#include "assets/ResourcesManager.h"
#include "core/zoLog.h"
#include "engine/base/TypeName.h"
#include "ui/UIForm.h"
#include "ui/mvvm/FormUtility.h"

namespace orvanta {

class CanvasGroup;

// A widget from the template of its class's name under Forms/Items. None, with a word in the log, when there is none.
template <class T> Task<Handle<T>> CreateFormItem(CancellationToken cancellation) {
    const std::string name(TypeName<T>());
    const Handle<SceneObject> source =
        co_await StaticDependenciesHolder::ResourcesManager->FindTemplateForFormItemAsync(name, cancellation);
    // Checked before the empty source, so that a cancelled load is logged as a warning and not as
    // a missing template.
    if (cancellation.IsCancelled()) {
        zoLog::Warn(name, "CreateItem -> cancelled, type.Name: " + name);
        co_return Handle<T>();
    }
    if (!source) {
        zoLog::Error(name, "CreateItem -> obj == null, type.Name: " + name);
        co_return Handle<T>();
    }
    co_return Handle<T>(FormUtility::InstantiateItem<T>(*source));
}

// A form that shows one of several contents, each of a class of its own.
class UIFormInvariantContent : public UIForm {
public:
    UIFormInvariantContent();
    ~UIFormInvariantContent() override;

    Handle<RectTransform> Root; // of the contents
    Handle<CanvasGroup> BackShadow;

    // Returns before the widget exists; the result comes only through cb, which gets null when the
    // widget was not made or not taken in. If the form is gone by then, cb is not called.
    template <class T>
    void CreateInvariantContentObject(Callback<void(T*)> cb, CancellationToken cancellation, bool activate = true) {
        Create<T>(this, std::move(cb), std::move(cancellation)).Forget();
    }
    bool DeattachInvariantContentObject(Component* content); // and ends it
    // The class must match exactly: a content of a class derived from T is not found. The first
    // match in order of creation wins, and contents destroyed meanwhile are skipped.
    template <class T> T* GetInvariantContentObject() const {
        for (const Handle<Component>& content : _invariantContentChilds)
            if (const Component* one = content.Get(); one && typeid(*one) == typeid(T))
                return static_cast<T*>(content.Get());
        return nullptr;
    }
    // When no content of class T exists, shown is null, so every living content is switched off
    // and cb receives null.
    template <class T> void SwitchInvariantContentObject(const Callback<void(T*)>& cb = {}) {
        T* shown = GetInvariantContentObject<T>();
        for (const Handle<Component>& content : _invariantContentChilds)
            if (content) content->GetSceneObject().SetActive(content.Get() == shown);
        if (cb) cb(shown);
    }
    bool AddChildToInvariantContentHolder(Transform* child); // false for one that is there already

private:
    // Static, with the form passed as a handle, because the form may be destroyed during the
    // await; the handle then tests false, where a plain this would dangle.
    template <class T>
    static Task<> Create(Handle<UIFormInvariantContent> self, Callback<void(T*)> cb, CancellationToken cancellation) {
        const Handle<T> made = co_await CreateFormItem<T>(cancellation);
        // With the form gone nobody would own the new widget, so it is destroyed here.
        if (!self && made) DestroyObject(&made->GetSceneObject());
        if (!self) co_return;
        // Only a widget that the holder accepted enters the list, so the list names no content
        // that lies outside the holder.
        const bool isTaken = made && self->AddChildToInvariantContentHolder(&made->GetTransform());
        if (isTaken) self->_invariantContentChilds.emplace_back(made.Get());
        if (cb) cb(isTaken ? made.Get() : nullptr);
    }

    std::vector<Handle<Component>> _invariantContentChilds;
    BOOST_DESCRIBE_CLASS(UIFormInvariantContent, (UIForm), (Root, BackShadow), (), ())
};

} // namespace orvanta

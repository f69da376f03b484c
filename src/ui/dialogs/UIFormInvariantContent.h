/*
 * Creates, finds and switches contents by their C++ type. Creation runs as a task: it looks up a
 * source item by the type's name, instantiates it, hangs it under the form, lists it and then
 * calls back. Lookup and switching work on that list alone, so a content cannot be found before
 * its task has finished.
 */
#pragma once

#include "ui/forms/FormUtility.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class CanvasGroup;

// A form that shows one of several contents, each of a class of its own.
class UIFormInvariantContent : public UIForm {
public:
    UIFormInvariantContent();
    ~UIFormInvariantContent() override;

    // When it is not set, contents hang under the form's own transform.
    Handle<RectTransform> Root; // of the contents
    Handle<CanvasGroup> BackShadow;

    template <class T>
    void CreateInvariantContentObject(Callback<void(T*)> cb, CancellationToken cancellation, bool activate = true) {
        Create<T>(this, std::move(cb), std::move(cancellation)).Forget();
    }
    bool DeattachInvariantContentObject(Component* content); // and ends it
    template <class T> T* GetInvariantContentObject() const {
        // The type must match exactly: a content of a class derived from T is not found.
        for (const Handle<Component>& content : _invariantContentChilds)
            if (const Component* one = content.Get(); one && typeid(*one) == typeid(T))
                return static_cast<T*>(content.Get());
        return nullptr;
    }
    template <class T> void SwitchInvariantContentObject(const Callback<void(T*)>& cb = {}) {
        // If there is no T, this is null, so all the contents are switched off and the callback
        // receives null.
        T* shown = GetInvariantContentObject<T>();
        for (const Handle<Component>& content : _invariantContentChilds)
            if (content) content->GetSceneObject().SetActive(content.Get() == shown);
        if (cb) cb(shown);
    }
    void DeattachInvariantContentObjects();
    bool InvariantContentHolderContainsChild(const Transform* child) const;
    void ShowHideBack(bool show);
    bool AddChildToInvariantContentHolder(Transform* child); // false for one that is there already

private:
    template <class T> static Task<Handle<T>> CreateItem(CancellationToken cancellation) {
        const Handle<SceneObject> source =
            co_await FormUtility::FindFormItem(std::string(TypeName<T>()), std::move(cancellation));
        co_return source ? FormUtility::InstantiateItem<T>(*source) : nullptr;
    }
    template <class T>
    static Task<> Create(Handle<UIFormInvariantContent> self, Callback<void(T*)> cb, CancellationToken cancellation) {
        const Handle<T> made = co_await CreateItem<T>(std::move(cancellation));
        // The form may be gone after the wait. Nobody else would then own the new object, so it is
        // destroyed, and the callback is not called.
        if (!self && made) DestroyObject(&made->GetSceneObject());
        if (!self) co_return;
        const bool isTaken = made && self->AddChildToInvariantContentHolder(&made->GetTransform());
        if (isTaken) self->_invariantContentChilds.emplace_back(made.Get());
        // The callback also runs on failure, with null, so callers must check what they get.
        if (cb) cb(isTaken ? made.Get() : nullptr);
    }

    std::vector<Handle<Component>> _invariantContentChilds;
    BOOST_DESCRIBE_CLASS(UIFormInvariantContent, (UIForm), (Root, BackShadow), (), ())
};

} // namespace orvanta

#pragma once

#include "engine/ui/RectTransform.h"
#include "ui/dialogs/UIFormInvariantContent.h"

namespace orvanta {

class UIFormQuestControlManager {
public:
    // The widget of a page, made at the first call; none when it cannot be, or is no longer wanted.
    template <class T>
    static Task<Handle<T>> InitializeWidget(Handle<SceneObject> parent, Handle<T> widget, CancellationToken token) {
        if (widget) co_return widget;
        const Handle<T> made = co_await FormUtility::CreateFormItem<T>(token);
        if (!made) co_return made;
        if (token.IsCancelled() || !parent) {
            DestroyObject(&made->GetSceneObject());
            co_return Handle<T>();
        }
        RectTransform& place = made->Rectangle();
        place.SetParent(&parent->GetTransform(), false);
        place.SetAnchoredPosition({0, 0});
        place.SetLocalScale({1, 1, 1});
        co_return made;
    }
};

} // namespace orvanta

// For the tests of views: elements below a holder, with views that are bound to its view model.
#pragma once

#include "engine/ui/UiTest.h"
#include "ui/mvvm/BindingCallbacks.h"
#include "ui/mvvm/ValueViewBase.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

template <class Holder> class BoundViews : public UiTest {
protected:
    BoundViews() : holder(Make<Holder>("Holder")) {}

    // A new element with this view. Parts: what is done to the object before the view comes, or to the view before it
    // wakes up.
    template <class View> View& Bound(std::string_view name, std::string_view target, auto... parts) {
        SceneObject& object = SceneObject::Create(name);
        object.SetActive(false);
        object.GetTransform().SetParent(&holder.GetTransform(), false);
        RectTransform::AddTo(object);
        const auto give = [](auto& part, auto& to) {
            if constexpr (std::is_invocable_v<decltype(part), decltype(to)>) part(to);
        };
        (give(parts, object), ...);
        View& view = object.AddComponent<View>();
        (give(parts, view), ...);
        if constexpr (std::is_base_of_v<BindingCallbackBase, View>) {
            view.ModelHolderBase = &holder;
            view.Target = target;
        } else {
            view.BindingParameters.ModelHolderBase = &holder;
            view.BindingParameters.Target = target;
        }
        object.SetActive(true);
        return view;
    }
    template <class Part> static auto With() {
        return [](SceneObject& object) { object.AddComponent<Part>(); };
    }
    template <class T> static void Set(Component& component, std::string_view field, T value) { // as a template does
        ObjectClass::Of(component).FindField(field)->With(component, ObjectClass::Access::Write,
                                                          [&](void* place) { *static_cast<T*>(place) = value; });
    }

    Holder& holder;
};

} // namespace orvanta

#pragma once

#include "engine/ui/layout/GridLayoutGroup.h"
#include "ui/forms/FormUtility.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class UIUserProfileItemWidget : public UIScrollItem { // a player's profile
public:
    ~UIUserProfileItemWidget() override;

    // Shows the data in the widget of that index, or in a new one from the template; the caller keeps it. None: the
    // template has no such widget.
    template <class T>
    static T* RefreshItem(GridLayoutGroup& targetLayout, const SceneObject& prefab, size_t index,
                          std::span<T* const> widgets, const Ref<IScrollItemData>& data) {
        T* widget = index < widgets.size() ? widgets[index] : nullptr;
        if (!widget) {
            widget = FormUtility::InstantiateItem<T>(prefab);
            if (!widget) return nullptr;
            widget->GetTransform().SetParent(&targetLayout.GetTransform(), true);
        }
        widget->RefreshBase(data);
        return widget;
    }
    BOOST_DESCRIBE_CLASS(UIUserProfileItemWidget, (UIScrollItem), (), (), ())
};

} // namespace orvanta

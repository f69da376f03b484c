#pragma once
// For rows that are made of a changing number of smaller widgets.

#include "engine/base/ClassInfo.h"
#include "engine/base/Error.h"
#include "ui/UIScrollItem.h"
#include "ui/mvvm/FormUtility.h"

namespace orvanta {

// The widgets of one row, of several kinds, each copied from a template of its kind and used again.
class SubWidgetsPool {
public:
    template <class T> void SetPrefab(const Handle<T>& prefab) { _prefabs[typeid(T)] = prefab.Get(); }

    template <class T> T& GetWidget() { // shown, without a parent when it is new
        std::deque<Handle<UIScrollItem>>& idle = _pool[typeid(T)];
        Handle<UIScrollItem> widget;
        if (idle.empty()) {
            const Handle<UIScrollItem>& prefab = _prefabs[typeid(T)];
            if (!prefab) throw InvalidOperationError("No template for " + std::string(TypeName<T>()));
            widget = SceneObject::Instantiate(*prefab);
        } else {
            widget = idle.front();
            idle.pop_front();
        }
        T& typed = dynamic_cast<T&>(*widget);
        typed.GetSceneObject().SetActive(true);
        _visibleWidgets.push_back(widget);
        return typed;
    }
    template <class T> T& Add(const Ref<IScrollItemData>& data, Transform& layout) { // the next one of its section
        T& widget = GetWidget<T>();
        widget.RefreshBase(data);
        widget.GetTransform().SetParent(&layout, false);
        return widget;
    }
    void ReturnAll();
    const std::vector<Handle<UIScrollItem>>& VisibleWidgets() const { return _visibleWidgets; }

private:
    std::unordered_map<std::type_index, Handle<UIScrollItem>> _prefabs;
    std::unordered_map<std::type_index, std::deque<Handle<UIScrollItem>>> _pool;
    std::vector<Handle<UIScrollItem>> _visibleWidgets; // in the order they were taken
};

// The widget at that place of the grid, or a new one from the template; the caller keeps it. None: the template has no
// such widget.
template <class T>
T* RefreshSubWidget(Transform& grid, const SceneObject& prefab, size_t index, std::span<T* const> widgets,
                    const Ref<IScrollItemData>& data) {
    T* widget = index < widgets.size() ? widgets[index] : nullptr;
    if (!widget) {
        widget = FormUtility::InstantiateItem<T>(prefab);
        if (!widget) return nullptr;
        widget->GetTransform().SetParent(&grid, true);
    }
    widget->RefreshBase(data);
    return widget;
}

} // namespace orvanta

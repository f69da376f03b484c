#pragma once

#include "engine/base/OrderedMap.h"
#include "ui/forms/UIForm.h"
#include "ui/selection/SelectedObjectData.h"

namespace orvanta {

class ItemsAnimator;
class UISelectedObjectWidget;
class ZoText;

// The action bar of a selected object. What does not fit into one row stands in a second one above it.
class UIFormSelectedObject : public UIForm {
public:
    using Buttons = std::vector<Ref<SelectedObjectData>>;

    void OnCreate() override;
    void OnRemoved() override;
    void OnRectChanged() override;            // Another number may fit into a row.
    void Refresh(const Buttons& buttonsData); // An equal list does no work.
    void RefreshButton(std::string_view actionName, const Ref<SelectedObjectData>& data);
    UISelectedObjectWidget* GetButton(std::string_view actionName) const;
    bool NeedsRoomOf(const UIForm& other) const; // Its rows may grow until they lie over it.
    void SetSelectedObjectInfo(std::string_view text);
    void SetupFormYPosition(float y);
    void ClickHandler(std::string actionName);

    UIAction<> ButtonClickEvent;                                       // with the action's name
    Handle<SceneObject> _itemsContainerDown, _itemsContainerUp, Plate; // below the heading
    Handle<ZoText> selectedObjectInfo;
    Handle<ItemsAnimator> _downContainerAnimator, _upContainerAnimator;
    float buttonWidth = 110, buttonSpacing = 2, canvasBoundsButtonsOffset = 220;

private:
    std::optional<int32_t> CalculateMaxButtons() const;
    void ReturnButtons();

    OrderedMap<std::string, Handle<UISelectedObjectWidget>> _currentButtons;
    std::optional<Buttons> _prevData;
    int32_t _most = 0; // of them in a row
    BOOST_DESCRIBE_CLASS(UIFormSelectedObject, (UIForm),
                         (_itemsContainerDown, _itemsContainerUp, Plate, selectedObjectInfo, _downContainerAnimator,
                          _upContainerAnimator, buttonWidth, buttonSpacing, canvasBoundsButtonsOffset, ClickHandler),
                         (), ())
};

} // namespace orvanta

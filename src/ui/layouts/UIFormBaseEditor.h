/*
 * Declares the panel of the layout editor, the rows of its tray and the data behind a row. The
 * caller hands Refresh a snapshot of the editor's state together with the waiting groups, and the
 * form itself stores just the index of the selected row. Buttons and rows raise UI actions, which
 * leave the editing to their listeners.
 */
#pragma once

#include "ui/forms/UIForm.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class Image;
class MapObject;
class UIScrollList;
class ZO_Btn;
class ZOBtnStyle;
class ZoText;

enum class EditWidgetState : int32_t { Normal = 0, Selected = 1 };

struct EditObjectData : RefCounted, IScrollItemData { // These are the objects of one kind that wait for a place.
    ~EditObjectData() override;
    std::string Name() const override { return {}; }

    // The number of objects is the count that the row displays. Once the vector is empty, clicks
    // on the row are ignored.
    std::vector<Ref<MapObject>> Objects;
    int32_t Level = 0, ClassId = 0;
    std::string Tag, SortAttribute;
    // One row at a time should be Selected. A second one would be highlighted as well, but the
    // form scrolls to the first.
    EditWidgetState State = EditWidgetState::Normal;
    bool HasModule = false;
};

class UIEditBaseItemWidget : public UIScrollItem {
public:
    ~UIEditBaseItemWidget() override;
    void Refresh(const Ref<IScrollItemData>& data) override;

    Handle<Image> Icon;
    Handle<ZoText> Count, Level;
    Handle<SceneObject> Selection, Module;

    BOOST_DESCRIBE_CLASS(UIEditBaseItemWidget, (UIScrollItem), (Icon, Count, Level, Selection, Module), (), ())
};

class UIFormBaseEditor : public UIForm { // This is the panel of the layout editor.
public:
    static constexpr float FormSelectedObjectYInEditorMode = 99;
    // The flags start as false, so a caller sets just those that hold. SelectObjectHint has an
    // effect only while objects wait.
    struct Shown {
        bool SquadMap = false, IsActiveLayout = false, AnyPlaced = false, EraseMode = false, SelectObjectHint = false;
    };

    ~UIFormBaseEditor() override;

    // ItemClickedEvent carries the EditObjectData of the clicked row; the other four are raised
    // without arguments.
    UIAction<> SaveAndReturnEvent, ReturnWithoutSavingEvent, RemoveAllObjectsEvent, EnterEraseModeEvent,
        ItemClickedEvent;

    Handle<ZO_Btn> SaveButton, RemoveAllButton, EraseModeButton;
    Handle<ZOBtnStyle> EraseModeButtonStyleSwitchedOn, EraseModeButtonStyleSwitchedOff;
    Handle<ZoText> ModeLabel;
    Handle<SceneObject> SelectObjectHint, Tray, Frames, ScrollButtons;
    Handle<UIScrollList> List;

    void OnCreate() override;
    void Refresh(const Shown& shown, const std::vector<Ref<EditObjectData>>& waiting);

    void SaveAndReturn() { InvokeUIAction(SaveAndReturnEvent); }
    void ReturnWithoutSaving() { InvokeUIAction(ReturnWithoutSavingEvent); }
    void RemoveAllObjects() { InvokeUIAction(RemoveAllObjectsEvent); }
    void EnterEraseMode() { InvokeUIAction(EnterEraseModeEvent); }
    void ItemClickedHanler(const Value& sender);

private:
    void OnScrollPopulated(UIScrollList&);

    // This is -1 while no row is selected. Refresh writes it and OnScrollPopulated reads it later.
    int32_t _selectedRow = -1;

    BOOST_DESCRIBE_CLASS(UIFormBaseEditor, (UIForm),
                         (SaveButton, RemoveAllButton, EraseModeButton, EraseModeButtonStyleSwitchedOn,
                          EraseModeButtonStyleSwitchedOff, ModeLabel, SelectObjectHint, Tray, Frames, ScrollButtons,
                          List, SaveAndReturn, ReturnWithoutSaving, RemoveAllObjects, EnterEraseMode,
                          ItemClickedHanler),
                         (), ())
};

} // namespace orvanta

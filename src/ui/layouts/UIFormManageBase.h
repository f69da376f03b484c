#pragma once

#include "features/layouts/SaveData.h"
#include "ui/forms/UIForm.h"
#include "ui/layouts/UIManageBaseItem.h"

namespace orvanta {

class ZOBtnStyle;

// It shows the slots of one base at a time, and what can be done with the selected one.
class UIFormManageBase : public UIForm {
public:
    enum class SheetType : int32_t { NormalBase = 0, MilitaryBase = 1, None = 2 };
    enum class Mode : int32_t { Normal = 0, Copy = 1, None = 2 };

    UIFormManageBase();
    ~UIFormManageBase() override;

    UIAction<> CurrentSheetChangedEvent, FormOpenedEvent, CloseClickEvent, CancelClickEvent, EditBaseClickEvent,
        MakeBaseActiveClickEvent;
    UIAction<> EditBaseUnactiveButtonClickEvent, MakeBaseActiveUnactiveButtonClickEvent,
        CopyLayoutToUnactiveButtonClickEvent, MilitaryBaseUnactiveButtonClickEvent;
    UIAction<> CopyLayoutToEvent;  // with source and target
    UIAction<> CopyAbandonedEvent; // The other base's slots are shown, and none of them is a target.

    std::vector<Handle<UIManageBaseItem>> Slots; // those of the home base first
    Handle<SceneObject> Sheets, NormalBaseSheet, MilitaryBaseSheet, Actions, Copying, LoadingText;
    Handle<ZO_Btn> NormalBaseButton, MilitaryBaseButton, EditButton, CopyButton, MakeActiveButton;
    Handle<ZOBtnStyle> ShownSheetStyle, HiddenSheetStyle;

    void AfterFormOpened() override;
    void OnFrame() override;
    void OnRemoved() override;

    static bool CanMilitaryBaseButtonBeActive();
    void SetFormToLoadingState() { SetMode(Mode::None); }
    void SetModeToNormal() { SetMode(Mode::Normal); }
    void SetModeToNormalAndSelectImemCopiedLayoutIn(UIManageBaseItem* item); // none: the selection stays
    void Refresh(const BuilderLayouts& builderLayoutStates, const SquadWarLayouts& squadWarLayoutStates);
    // One after the other, as far as both reach.
    template <class TKey>
    static void RefreshLayoutItems(const std::map<TKey, Ref<SaveData>>& layoutStates,
                                   std::span<const Handle<UIManageBaseItem>> layoutItems, Mode mode) {
        size_t index = 0;
        for (const auto& [key, layout] : layoutStates) {
            if (index == layoutItems.size()) return;
            layoutItems[index]->ShowLayout(int32_t(index), layout->State, layout->Screenshot, mode == Mode::Copy);
            ++index;
        }
    }
    SheetType CurrentSheet() const { return _sheet; }
    void SetCurrentSheet(SheetType sheet);
    UIManageBaseItem* OpenedSheetSelectedItem() const;

    void NormalBaseClickHandler() { SetCurrentSheet(SheetType::NormalBase); }
    void MilitaryBaseClickHandler();
    void EditBaseClickHandler();
    void CopyBaseClickHandler();
    void MakeBaseActiveClickHandler();
    void CancelClickHandler();
    void CloseClickHandler() { InvokeUIAction(CloseClickEvent); }
    void ManageBaseItemClicked(const Value& sender);
    void RemoveStates(); // It empties all slots, for a template that offers that.

private:
    void SetMode(Mode mode);
    void SetButtonsActive();
    void TellOfSlot(UIAction<>& refusal);

    SheetType _sheet = SheetType::None;
    Mode _mode = Mode::None;
    bool _opened = false, _canEdit = false, _canCopy = false, _canActivate = false;
    std::vector<Ref<SaveData>> _layouts; // one for each slot
    std::vector<std::string> _shownPictures;

    BOOST_DESCRIBE_CLASS(UIFormManageBase, (UIForm),
                         (Slots, Sheets, NormalBaseSheet, MilitaryBaseSheet, Actions, Copying, LoadingText,
                          NormalBaseButton, MilitaryBaseButton, EditButton, CopyButton, MakeActiveButton,
                          ShownSheetStyle, HiddenSheetStyle, NormalBaseClickHandler, MilitaryBaseClickHandler,
                          EditBaseClickHandler, CopyBaseClickHandler, MakeBaseActiveClickHandler, CancelClickHandler,
                          CloseClickHandler, ManageBaseItemClicked, RemoveStates),
                         (), ())
};

} // namespace orvanta

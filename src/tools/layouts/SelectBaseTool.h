#pragma once

#include "features/layouts/BaseEditorHelper.h"
#include "tools/chain/ToolBase.h"
#include "ui/layouts/UIFormManageBase.h"

namespace orvanta {

// It shows the saved layouts. The player copies one, makes one active, or takes one into the editor.
class SelectBaseTool : public ToolBase {
public:
    static Ref<SelectBaseTool> Create(MapView* view, bool squadWar, bool fromBuilder);
    SelectBaseTool(MapView* view, bool squadWar, bool fromBuilder);

    void SquadWarStateChangedHandler() override;

protected:
    void Initialize() override;
    void UnsubscribeToEvents() override { Listen(false); }
    void AddAllForms() override;

private:
    using Slot = BaseEditorHelper::Slot;

    void Listen(bool listen);
    void FormInitialSetup(UIFormManageBase& form);
    void OnFormOpenedEventHandler();
    void OnCurrentSheetChangedEventHandler();
    void SquadInfoLoaded();
    Task<> InitLayoutsAndRefreshForm();
    Task<> SetLayouts(bool squadWar);
    Task<> UpdateWarPicture();
    void RefreshForm();

    int32_t LastIdOf(bool squadWar) const;
    Ref<SaveData> GetActive(bool squadWar) const;
    Slot GetStateFrom(const UIManageBaseItem& item) const;
    Slot Selected() const { return GetStateFrom(*GetForm<UIFormManageBase>()->OpenedSheetSelectedItem()); }

    void Ask(std::string_view title, std::string_view question, Callback<void()> yes);
    void EditLayout();
    void SetAsActiveLayout();
    void CopyLayout(const UIEventArgs& args);
    Task<> Await(Task<StateCopyingResult> operation, Ref<SaveData> target);
    void ExplainActivation();
    void ExplainCopy();
    void ExplainLockedWarBase();
    void ExplainWarSheet();
    void CloseClicked() { Destroy(false); }

    inline static auto _sheetToOpen = UIFormManageBase::SheetType::NormalBase;
    const bool _squadWar, _openedFromBuilder;
    std::vector<Ref<SaveData>> _layouts; // They stand in the order of their keys.
    bool _squadInfoLoaded = false, _isLoading = false, _loadAgain = false, _isPictured = false;
};

} // namespace orvanta

/*
 * Declares a tool that keeps builder and squad war layouts in two separate maps and runs loading,
 * copying and activation as coroutines. The slot lookup and the loading step are templates, so one
 * body serves both maps whatever their key types. Copying and activation are split into a handler
 * for the request, a handler for the yes answer and a coroutine for the work.
 */
#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "features/layouts/BaseEditorHelper.h"
#include "tools/chain/ToolBase.h"
#include "ui/layouts/UIFormManageBase.h"

namespace orvanta {

// Shows the saved layouts. The player copies one, makes one active, or takes one into the editor.
class SelectBaseTool : public ToolBase {
public:
    static constexpr std::string_view LAST_PREPARING_TIME_KEY = "last_preparing_time";
    // One day: 24 * 60 * 60 = 86400 seconds.
    static constexpr int32_t MINIMUM_WAR_TIME_SEC = 86400;

    static Ref<SelectBaseTool> Create(MapView* view, bool squadWar, bool openedFromBuilder);
    SelectBaseTool(MapView* view, bool squadWar, bool openedFromBuilder);

    void SquadWarStateChangedHandler() override;
    void Destroy(bool stopAllJobs) override;

protected:
    void Initialize() override;
    void UnsubscribeToEvents() override;
    void AddAllForms() override;

private:
    void Listen(bool listen) override;
    void FormInitialSetup(UIFormManageBase& form);
    void OnFormOpenedEventHandler();
    void OnCurrentSheetChangedEventHandler();

    // Loading
    Task<> UpdateLocalKeys();
    void SquadInfoLoaded();
    Task<> InitLayoutsAndRefreshForm();
    Task<> InitLayouts();
    void InitLastIds();
    Task<> UpdateLayouts();
    template <class Key> Task<> SetLayouts(std::map<Key, Ref<SaveData>>& layouts, bool squadWar);
    Task<> MakeActiveBaseLayoutScreenshot();
    void RefreshForm(bool setModeToNormal, bool skipFrame);
    void SetFormManageBaseModeToNormal();

    // The slots
    template <class Key> static Ref<SaveData> GetActive(const std::map<Key, Ref<SaveData>>& layouts);
    Ref<SaveData> GetActiveBuilderLayout() const { return GetActive(_builderLayouts); }
    Ref<SaveData> GetActiveSquadWarLayout() const { return GetActive(_squadWarLayouts); }
    Ref<SaveData> GetActiveStateFrom(bool squadWar) const;
    Ref<SaveData> GetStateFrom(const UIManageBaseItem* item) const;

    // What the player does
    void EditLayout();
    void YesHandler(const UIEventArgs& args);
    void SetAsActiveLayout();
    void SetActiveYesHandler(const UIEventArgs& args);
    Task<> ActivateOperation();
    void CopyLayout(const UIEventArgs& args);
    void CopyLayoutYesHandler(const UIEventArgs& args);
    // A no starts neither copy nor activation; it just resets the form's mode.
    void MessageBoxNoHandler(const UIEventArgs&) { SetFormManageBaseModeToNormal(); }
    Task<> CopyOperation();
    CancellationToken BeginOperation();
    void ReleaseCtsOperation();
    void OperationCompleted();
    void ShowOperationResultAndRefresh(StateCopyingResult result, const Ref<SaveData>& target);
    bool ShowCopyingResultMessage(StateCopyingResult result); // whether all went well
    void EditBaseUnactiveButtonClickHandler(const UIEventArgs& args);
    void CopyLayoutToUnactiveButtonClickHandler(const UIEventArgs& args);
    void MakeBaseActiveUnactiveButtonClickHandler(const UIEventArgs& args);
    void MilitaryBaseUnactiveButtonClickHandler();
    void CopyAbandonedHandler();
    // Passes false for stopAllJobs, so closing the window does not ask for all jobs to be stopped.
    void CloseClicked() { Destroy(false); }

    // Shared by all instances and outlives them, so a value set through one window is still there
    // for the next.
    inline static auto _sheetToOpen = UIFormManageBase::SheetType::NormalBase;
    BuilderLayouts _builderLayouts;
    SquadWarLayouts _squadWarLayouts;
    // Fixed at construction: another mode needs another tool.
    const bool _squadWar, _openedFromBuilder;
    bool _squadInfoLoaded = false, _localKeysUpdated = false;
    bool _isLoading = false, _loadAgain = false, _isPictured = false;
    // One source for the whole tool, not one per copy or activation.
    CancellationSource _ctsOperation;
    int32_t _lastId = 0, _lastIdSquadWarId = 0; // the highest object ids
    Ref<SaveData> _activeLayout;
    // Handles, unlike the Ref to the layout above, can be empty, so test them before use.
    Handle<UIManageBaseItem> _copyFromItem, _copyToItem;
};

} // namespace orvanta

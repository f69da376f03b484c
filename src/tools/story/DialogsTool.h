/*
 * Holds the lines and settings of one story dialog, and a count that all such tools share. Create
 * hands the Parameters to the tool, which reads them when its form is set up; afterwards only the
 * staying at the end can be changed, by its setter.
 */
#pragma once

#include "model/world/DialogData.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class UIFormDialogs;

// It plays the lines of a story dialog. It hangs beside the chain of tools, as another tool's dialog.
class DialogsTool : public ToolBase {
public:
    struct Parameters {
        // Unset and empty differ: HasBottomDialogs takes an unset list for one with bottom lines.
        std::optional<std::vector<Ref<DialogData>>> Dialogs;
        bool Modal = false, DontDestroyOnAllDialogsCompleted = false, BlockRaycasts = false;
        float BacklayerAlpha = 0;
    };
    static Ref<DialogsTool> Create(MapView* view, Parameters parameters);
    DialogsTool(MapView* view, Parameters parameters);
    ~DialogsTool() override;

    static bool AnybodySpeaks() { return _speaking > 0; }
    bool Modal() const { return _parameters.Modal; }
    void SetDontDestroyOnAllDialogsCompleted(bool stays) { _parameters.DontDestroyOnAllDialogsCompleted = stays; }
    bool HasBottomDialogs() const;
    void AddDialogs(std::vector<Ref<DialogData>> data, bool resetPreviousDialogs);
    Task<> HideForm(CancellationToken token);
    void Destroy(bool stopAllJobs) override;
    void ClearParentTool() override;

protected:
    void AddAllForms() override;

private:
    void SetupForm(UIFormDialogs& form);
    Task<> Start();
    void SetActive(bool isActive);
    void OnBeforeShow() { SetActive(true); }
    void OnAfterHide() { SetActive(false); }
    void OnAllCompleted();

    Parameters _parameters;
    // _isOpened turns true after the first start and stays so; _isActive follows the lines as they
    // come and go.
    bool _isOpened = false, _isActive = false;
    inline static int32_t _speaking = 0; // tools whose line is shown
};

} // namespace orvanta

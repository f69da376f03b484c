/*
 * Declares a tool that works on one card copied into its ToolInputData when it is opened. The
 * form's events lead to the private handlers, which share _actionsDone as the record of the visit.
 * The card helper and the library model are held by reference and have to outlive the tool.
 */
#pragma once

#include "features/skins/CardItem.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class CardsHelper;
class LibModel;
class MapView;
class UIFormModuleInfo;

// It shows one card, which can be activated, upgraded or applied there. Its opener hears at the end what was done.
class ModuleInfoTool : public ToolBase {
public:
    enum class ToolActions : int32_t { None = 0, Activated = 1, Applied = 2, Upgraded = 3 };
    struct ToolInputData {
        orvanta::CardItem CardItem;
        bool CanApply = false;
        // A vector, because one visit can activate a card and then upgrade or apply it.
        // UpgradeBuildingTool opens this tool without setting the callback, so an unset one is
        // normal input.
        Callback<void(const std::vector<ToolActions>&)> ToolDestroyedEvent;
    };

    static Ref<ModuleInfoTool> Create(MapView* view, ToolInputData inputData);
    ModuleInfoTool(MapView* view, ToolInputData inputData, CardsHelper& cardsHelper, LibModel& libModel);
    ~ModuleInfoTool() override;

    void Destroy(bool stopAllJobs) override;

protected:
    void AddAllForms() override;

private:
    void SetupFormModuleInfo(UIFormModuleInfo& form);
    void RefreshFormModuleInfo(const CardItem& cardItem);
    void RefreshModuleInfo();
    void UpgradeEventHandler();
    void ActivateEventHandler();
    void ApplyEventHandler();
    void ShowOwnerEventHandler();
    void CloseEventHandler() { Destroy(/*stopAllJobs=*/false); }

    ToolInputData _inputData;
    CardsHelper& _cardsHelper;
    LibModel& _libModel;
    std::vector<ToolActions> _actionsDone;
};

} // namespace orvanta

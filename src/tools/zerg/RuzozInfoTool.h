#pragma once

#include "features/upgrade/UnitUpgradingInfo.h"
#include "tools/chain/ToolBase.h"
#include "tools/zerg/ZergCardDetails.h"
#include "ui/zerg/InfoItemData.h"

namespace orvanta {

class UIFormZergUnitInfo;

// It shows the card of a zerg, and lets the player evolve it. Its opener hears what has become of the evolution.
class RuzozInfoTool : public ToolBase {
public:
    enum class OnDestroyUnitUpgradeStates : int32_t {
        None = 0,
        UnitUpgradingCanceled,
        UnitStartedUpgrading,
        UnitInventoryInstantlyUpgraded,
        UnitInventoryFinishedUpgrading,
        UnitFinishedNowUnpgradingForDeduva
    };
    struct ToolParameters {
        int32_t Code = 0;
        InfoItemData::ViewMode ViewMode{};
        Ref<MapObject> SelectedObject; // the evolution chamber, or none
        bool IsOurWorld = true;
        std::optional<UnitUpgradingInfo> UpgradingUnitInfo;
        Callback<void(OnDestroyUnitUpgradeStates)> OnDestroyedEvent;
    };

    static Ref<RuzozInfoTool> Create(MapView* view, ToolParameters parameters);
    RuzozInfoTool(MapView* view, ToolParameters parameters);
    ~RuzozInfoTool() override;

    void Destroy(bool stopAllJobs) override;
    void RefreshUpgradingUnitInfo(std::optional<UnitUpgradingInfo> data);

protected:
    void AddAllForms() override;

private:
    void Listen(bool listen) override;
    void SetupForm(UIFormZergUnitInfo& form);
    void OnFormOpened();
    void Close() { Destroy(/*stopAllJobs=*/false); }
    MapObject* Chamber() const; // none when the card was opened for something else
    void OnEvolved();
    void End(OnDestroyUnitUpgradeStates outcome);
    Callback<void()> Ending(OnDestroyUnitUpgradeStates outcome);

    void OnUpgrade();
    void OnUpgradeWithItem();
    void OnFinishWithItem();
    void OnFinishNow();
    void OnCancelUpgrade();

    const ToolParameters _parameters;
    const Ref<RuzozInfoItemViewModel> _viewModel;
    ZergCardDetails _details;
    OnDestroyUnitUpgradeStates _outcome{};
};

} // namespace orvanta

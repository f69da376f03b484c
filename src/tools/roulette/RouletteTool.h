#pragma once

#include "engine/base/tasks/Task.h"
#include "features/boxes/UniversalBoxHelper.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class AdsHelper;
class Changes;
class OfferRewardWidgetModel;
class RouletteLifeTimeElapsedSignal;
class RouletteRewardsResetSignal;
class RouletteSlotWidget;
class RouletteV2Helper;
class RouletteViewModel;
class UIFormRoulette;
class UITrigger;
class UpgradeFinishedSignal;

// Runs the window of one roulette. The scripts know in advance where the wheel stops; the player pays and gets the
// prize when it has stopped.
class RouletteTool : public ToolBase {
public:
    static Ref<RouletteTool> Create(MapView* view, int32_t rouletteCode);
    RouletteTool(MapView* view, int32_t rouletteCode, RouletteV2Helper& rouletteHelper, AdsHelper& adsHelper);
    ~RouletteTool() override;
    void Destroy(bool stopAllJobs) override;

protected:
    void AddAllForms() override;

private:
    static constexpr size_t SingleLineTextMinLength = 40, WideMinLength = 300;
    static constexpr float PopupDefaultWidth = 300, PopupWideWidth = 400;

    void Listen(bool listen) override;
    void FormRouletteInit(UIFormRoulette& form);
    void OnFormOpenedEventHandler();
    void OnRouletteInitialized();
    void UpdateRoulette(bool resetIsBusy);
    void OnClose() { Destroy(false); }
    void OnSpin();
    void OnAdsSpin();
    void OnAdsAvailableEventHandler(bool available);
    void Spin(bool useAds);
    void ClaimReward(RouletteSlotWidget* claimedSlot, bool useAds);
    std::optional<Changes> TakePrize(const OfferRewardWidgetModel& prize, bool useAds); // none: the spin was refused
    void OpenLater(UniversalBoxHelper::Boxes boxes);
    Task<> OpenBoxes(UniversalBoxHelper::Boxes boxes, int32_t boxesOfSlot);
    void OnResetRewards();
    void OnResourcesChangedSignalHandler() { UpdateRoulette(/*resetIsBusy=*/false); }
    // A higher Command Centre brings more goods.
    void OnUpgradeFinished(const UpgradeFinishedSignal&) { UpdateRoulette(/*resetIsBusy=*/false); }
    void OnRouletteRewardsResetSignalHandler(const RouletteRewardsResetSignal& signal);
    void OnRouletteLifeTimeElapsedSignalHandler(const RouletteLifeTimeElapsedSignal& signal);
    void OnRouletteInfoClicked(const std::string& info, UITrigger* target);
    void OnRewardInfoClicked(const Ref<OfferRewardWidgetModel>& reward, UITrigger* target);
    void ShowInfo(const std::string& info, UITrigger* target, std::optional<float> pivot);

    struct Turn {
        Ref<OfferRewardWidgetModel> Prize;
        bool UseAds;
        std::shared_ptr<const void> KeepsPrizes; // where the wheel shows them
    };

    const int32_t _code;
    RouletteV2Helper& _rouletteHelper;
    AdsHelper& _adsHelper;
    const Ref<RouletteViewModel> _viewModel;
    std::optional<Turn> _turn;      // for which the wheel turns
    bool _needShowRoulette = false; // as soon as there is a wheel
};

} // namespace orvanta

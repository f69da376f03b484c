/*
 * Ties one chamber to the form with its units and to the card of a single unit. The chamber, the
 * timer and the player's taps reach private handlers, which work on one shared view model.
 */
#pragma once

#include "features/upgrade/UnitUpgradingInfo.h"
#include "tools/chain/ToolBase.h"
#include "tools/zerg/RuzozInfoTool.h"

namespace orvanta {

class EvolutionWidgetViewModel;
class RuzozBaseHelper;
class UIFormEvolution;
class UIFormEvolutionViewModel;
struct EvolutionWidgetData;

class EvolutionTool : public ToolBase { // In the evolution chamber the player's zergs reach their next level.
public:
    static Ref<EvolutionTool> Create(MapView* view, MapObject& chamber);
    EvolutionTool(MapView* view, Ref<MapObject> evolutionChamber, RuzozBaseHelper& ruzozBaseHelper);
    ~EvolutionTool() override;

protected:
    void AddAllForms() override;

private:
    void Listen(bool listen) override;
    void SetupForm(UIFormEvolution& form);
    void Close() { Destroy(/*stopAllJobs=*/false); }
    void RefreshFormEvolutionViewModel();
    void RefreshUnitByUpgradingInfo(EvolutionWidgetData& unit) const;
    void TimerHandler();

    bool IsEvolving() const;
    int32_t EvolvingClass() const; // 0: none
    // Empty unless the chamber is at work and both class and code of its unit are known.
    std::optional<UnitUpgradingInfo> EvolvingInfo() const;

    void OnEvolutionItemClickedEventHandler(EvolutionWidgetViewModel& item);
    void Explain(const EvolutionWidgetViewModel& item);
    void EvolutionChamberStateChangedHandler();
    void OnInfoToolDestroyed(RuzozInfoTool::OnDestroyUnitUpgradeStates outcome);

    // Its object id is the key under which the running upgrade is found.
    const Ref<MapObject> _evolutionChamber;
    RuzozBaseHelper& _ruzozBaseHelper;
    // Made once and refilled by each refresh, so the form and the subscription to its CloseEvent
    // need not be renewed.
    const Ref<UIFormEvolutionViewModel> _evolutionViewModel;
    bool _refreshOnUnitInfoToolDestroy = false; // The chamber has changed behind the card.
};

} // namespace orvanta

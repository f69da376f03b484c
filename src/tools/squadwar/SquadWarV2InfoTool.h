/*
 * Declares a war info tool that overrides the base's hooks, so that the base's logic runs on a
 * squad record and war state fixed at creation.
 */
#pragma once

#include "tools/squadwar/SquadWarInfoTool.h"

namespace orvanta {

class SquadWarV2InfoTool : public SquadWarInfoTool { // the same for a newer war, which its opener gives
public:
    struct ToolInputData {
        // A snapshot: when the war moves on, an open tool keeps judging by this state.
        SquadWarVisualStates VisualState{};
        Ref<orvanta::SquadInfo> SquadInfo;
        SheetType OpenSheetType = SheetType::None;
    };
    SquadWarV2InfoTool(MapView* view, ToolInputData toolInputData);

private:
    void AddAllForms() override;
    void Listen(bool listen) override;
    Ref<SquadInfo> ShownSquad() const override { return _input.SquadInfo; }
    bool ShowsWarEvents() const override;
    UIFormSquadsWarInfo* Form() const override;
    void OnEfficiencyTriggerClicked(Handle<RectTransform> trigger);
    Task<> EfficiencyTriggerClickedAsync(Handle<RectTransform> trigger, CancellationToken token);

    const ToolInputData _input;
    RunSlot _showEfficiencyPopup;
};

} // namespace orvanta

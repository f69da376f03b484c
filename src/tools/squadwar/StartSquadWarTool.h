#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class SquadMember;
class UIFormSelectWarMembers;

// Who leads a squad chooses the fighters of its next war. In a war of the older kind he thereby starts the search for
// an enemy; the newer ones begin by the clock.
class StartSquadWarTool : public ToolBase {
public:
    using ToolBase::ToolBase;
    Task<> SetupTool(CancellationToken cancellationToken) override;
    void Destroy(bool stopAllJobs) override;

    // By name, in the order in which they were chosen. The form changes them, too.
    inline static std::vector<std::string> SelectedForSquadWarUids;
    static int32_t FewestFighters();
    static bool IsSelected(const std::string& name) { return std::ranges::count(SelectedForSquadWarUids, name) > 0; }

private:
    void Listen(bool listen) override;
    void AddAllForms() override;
    void SetupFormSelectWarMembers(UIFormSelectWarMembers& form);
    void SquadInfoLoaded();
    static void ControlSelectedMembers(const SquadInfo& squad);
    static void MarkFighters(const SquadInfo& squad);
    void StartWarEventHandler();
    bool StartSquadWar();

    // Of the choice, only what was made by hand and sent outlives the window.
    inline static bool CommanderMadeAction = false;
    inline static std::vector<std::string> SentUids;
};

} // namespace orvanta

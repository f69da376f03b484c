#pragma once

#include "tools/chain/ToolBase.h"
#include "ui/squadwar/UIFormSquadsWarInfo.h"

namespace orvanta {

class SquadWarInfoTool : public ToolBase { // shows the attacks and both sides of a squad war
public:
    using SheetType = UIFormSquadsWarInfo::SheetType;

    SquadWarInfoTool(MapView* view, SheetType openSheetType); // None: the one last looked at
    static Ref<SquadWarInfoTool> GetTool(MapView* view, const Value& data);

protected:
    void AddAllForms() override;
    void Listen(bool listen) override;
    virtual Ref<SquadInfo> ShownSquad() const; // may be none
    virtual bool ShowsWarEvents() const;
    virtual UIFormSquadsWarInfo* Form() const;
    void SubscribeToFormSquadWarInfoEvents(UIFormSquadsWarInfo& form);
    void RefreshForm(UIFormSquadsWarInfo& form);
    static SheetType GetDefaultSheetToOpen();

private:
    void SquadInfoLoaded();
    void SheetChangedHandler();
    void UpdateUserStatus();
    void UpdateSquadWarMembersStatus() const;
    void ViewOnMap(Ref<SquadWarMember> member);

    inline static SheetType _currentSheet = SheetType::None;
};

} // namespace orvanta

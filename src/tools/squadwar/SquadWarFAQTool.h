#pragma once

#include "tools/chain/ToolBase.h"
#include "ui/squadwar/UIFormSquadWarFAQ.h"
#include "ui/squadwar/UIFormSquadWarFAQMvvm.h"

namespace orvanta {

// Shows the help on the older wars, at the page that was last read.
class SquadWarFAQTool : public ToolBase {
public:
    explicit SquadWarFAQTool(MapView* view) : ToolBase(view) {}

private:
    void AddAllForms() override;
    void SetupFormSquadWarFAQ(UIFormSquadWarFAQ& form);

    inline static auto _lastFaqContentType = UIFormSquadWarFAQ::ContentType::WhatIsWar;
};

// Shows the same for the newer wars.
class SquadWarV2FaqTool : public ToolBase {
public:
    using Tab = UIFormSquadWarFAQViewModel::Tab;

    SquadWarV2FaqTool(MapView* view, Tab tabToOpen) : ToolBase(view) { _currentTab = tabToOpen; }

private:
    void AddAllForms() override;
    void SetupForm(UIFormSquadWarFAQMvvm& form);
    void OpenTab(Tab tab);
    static std::string TextOf(Tab tab);

    inline static Tab _currentTab = Tab::WhatIsWar;
    const Ref<UIFormSquadWarFAQViewModel> _viewModel = New<UIFormSquadWarFAQViewModel>();
    std::map<Tab, Ref<UIFormSquadWarFAQDeckViewModel>> _tabsViewModelsCash;
};

} // namespace orvanta

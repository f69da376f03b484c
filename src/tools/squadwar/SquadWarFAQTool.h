#pragma once

#include "tools/chain/ToolBase.h"
#include "ui/squadwar/UIFormSquadWarFAQ.h"
#include "ui/squadwar/UIFormSquadWarFAQMvvm.h"

namespace orvanta {

class SquadWarFAQTool : public ToolBase { // the help on the older wars, at the page that was last read
public:
    explicit SquadWarFAQTool(MapView* view) : ToolBase(view) {}

private:
    void AddAllForms() override;
    void SetupFormSquadWarFAQ(UIFormSquadWarFAQ& form);

    inline static auto _lastFaqContentType = UIFormSquadWarFAQ::ContentType::WhatIsWar;
};

class SquadWarV2FaqTool : public ToolBase { // the same for the newer wars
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

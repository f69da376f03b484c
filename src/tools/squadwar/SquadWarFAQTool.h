#pragma once

#include "tools/chain/ToolBase.h"
#include "ui/squadwar/UIFormSquadWarFAQ.h"

namespace orvanta {

class SquadWarFAQTool : public ToolBase { // the help on squad wars, at the page that was last read
public:
    explicit SquadWarFAQTool(MapView* view) : ToolBase(view) {}

protected:
    void AddAllForms() override;
    void SetupFormSquadWarFAQ(UIFormSquadWarFAQ& form);

    using Tab = UIFormSquadWarFAQ::ContentType;
    inline static Tab _currentTab = Tab::WhatIsWar;
};

class SquadWarV2FaqTool : public SquadWarFAQTool { // the same for the newer wars
public:
    using Tab = UIFormSquadWarFAQ::ContentType;
    SquadWarV2FaqTool(MapView* view, Tab tabToOpen) : SquadWarFAQTool(view) { _currentTab = tabToOpen; }

private:
    void AddAllForms() override;
};

} // namespace orvanta

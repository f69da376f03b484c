#include "tools/squadwar/SquadWarFAQTool.h"

#include "tools/chain/ToolForms.h"

namespace orvanta {

void SquadWarFAQTool::AddAllForms() {
    ShowFormModal<UIFormSquadWarFAQ>(std::bind_front(&SquadWarFAQTool::SetupFormSquadWarFAQ, this));
}

void SquadWarV2FaqTool::AddAllForms() {
    ShowFormModal<UIFormSquadWarFAQMvvm>([this](UIFormSquadWarFAQMvvm& form) { SetupFormSquadWarFAQ(form); });
}

void SquadWarFAQTool::SetupFormSquadWarFAQ(UIFormSquadWarFAQ& form) {
    form.SetFaqContentType(_currentTab);
    Subscribe(form.CloseEvent, [this, shown = Handle(&form)](const UIEventArgs&) {
        if (shown) _currentTab = shown->FaqContentType();
        Destroy(/*stopAllJobs=*/false);
    });
}

} // namespace orvanta

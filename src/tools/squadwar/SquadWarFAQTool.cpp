/*
 * Runs the two help windows on squad wars, one tool for each generation of the wars. Each keeps
 * its page in a static member: the older tool stores it on closing and reads it on the next
 * opening, while the newer one gets it from its constructor and updates it in OpenTab.
 */
#include "tools/squadwar/SquadWarFAQTool.h"

#include "config/texts/FormSquadWarFAQConstants.h"
#include "tools/chain/ToolForms.h"

namespace orvanta {

using Texts = GlobalConstants::FormSquadWarFAQConstants;

// ---- The older wars

void SquadWarFAQTool::AddAllForms() {
    ShowFormModal<UIFormSquadWarFAQ>(std::bind_front(&SquadWarFAQTool::SetupFormSquadWarFAQ, this));
}

void SquadWarFAQTool::SetupFormSquadWarFAQ(UIFormSquadWarFAQ& form) {
    form.SetFaqContentType(_lastFaqContentType);
    Subscribe(form.CloseEvent, [this, shown = Handle(&form)](const UIEventArgs&) {
        // The page is read before Destroy, while the form can still be asked, and only if it still
        // exists.
        if (shown) _lastFaqContentType = shown->FaqContentType();
        Destroy(/*stopAllJobs=*/false);
    });
}

// ---- The newer wars

void SquadWarV2FaqTool::AddAllForms() {
    ShowFormModal<UIFormSquadWarFAQMvvm>(std::bind_front(&SquadWarV2FaqTool::SetupForm, this));
}

void SquadWarV2FaqTool::SetupForm(UIFormSquadWarFAQMvvm& form) {
    const auto open = [this](Tab tab) -> UIAction<>::Handler {
        return Owned(this, [this, tab](const UIEventArgs&) { OpenTab(tab); });
    };
    Subscribe(_viewModel->OnWhatsWarButtonClickedEvent, open(Tab::WhatIsWar));
    Subscribe(_viewModel->OnStageOfPreparationButtonClickedEvent, open(Tab::StageOfPreparation));
    Subscribe(_viewModel->OnStageOfWarButtonClickedEvent, open(Tab::StageOfWar));
    Subscribe(_viewModel->OnCloseEvent, [this](const UIEventArgs&) { Destroy(/*stopAllJobs=*/false); });
    // The tab is set once the form has opened, when the handlers above are already attached.
    Subscribe(form.FormOpenedEvent, [this](const UIEventArgs&) { _viewModel->SetTab(_currentTab); });
    _viewModel->UpdateStaticData();
    form.SetViewModel(_viewModel);
}

void SquadWarV2FaqTool::OpenTab(Tab tab) {
    _currentTab = tab;
    // The text of a page is put together on the first visit and reused while this tool lives.
    auto& page = _tabsViewModelsCash[tab];
    if (!page) {
        page = New<UIFormSquadWarFAQDeckViewModel>();
        page->SetModel(TextOf(tab));
    }
    _viewModel->RefreshDeckData(page);
}

std::string SquadWarV2FaqTool::TextOf(Tab tab) {
    const auto text = &UIFormSquadWarFAQ::PageText;
    if (tab == Tab::WhatIsWar) return text({Texts::WhatIsWarFAQ2NewSquadWar, Texts::WhatIsWarFAQ3NewSquadWar});
    if (tab == Tab::StageOfWar) return text({Texts::StageOfWarFAQ3NewSquadWar, Texts::StageOfWarFAQ4NewSquadWar});
    // The stage of preparation is also the answer for a tab not tested above, so a new tab needs
    // its own line.
    return text({Texts::StageOfPreparationFAQ1, Texts::StageOfPreparationFAQ2});
}

} // namespace orvanta

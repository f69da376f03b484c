/*
 * Drives the help form that is bound to a view model, where three tabs share one deck of text. A
 * press raises the tab's own event and then publishes the tab's name in TabsData; the text comes
 * from outside through RefreshDeckData. The deck widget takes its scroll item as a page, hands it
 * to the holder on the same object and has the page fill its bound text.
 */
#include "ui/squadwar/UIFormSquadWarFAQMvvm.h"

#include "config/texts/FormSquadWarFAQConstants.h"
#include "engine/scene/Fields.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

using Texts = GlobalConstants::FormSquadWarFAQConstants;
using Help = UIFormSquadWarFAQViewModel;

static const Registered<UIFormSquadWarFAQMvvm> form;
static const Registered<UIFormSquadWarFaqViewModelHolder> holder;
static const Registered<UIFormSquadWarFAQDeckWidget> pageWidget;
static const Registered<UIFormSquadWarFaqDeckViewModelHolder> pageHolder;
static const BindableViewModel<Help> members;
static const BindableViewModel<UIFormSquadWarFAQDeckViewModel> pageMembers;

void UIFormSquadWarFAQDeckWidget::Refresh(const Ref<IScrollItemData>& item) {
    UIScrollItem::Refresh(item);
    const Ref page = As<UIFormSquadWarFAQDeckViewModel>(item);
    auto* itsHolder = GetComponent<UIFormSquadWarFaqDeckViewModelHolder>();
    // A missing page or holder ends the refresh here, and the holder keeps the view model it had.
    if (!page || !itsHolder) return;
    itsHolder->SetViewModel(page);
    page->UpdateStaticData();
}

void UIFormSquadWarFAQViewModel::UpdateStaticData() {
    // The title takes the first tab's caption, and switching tabs does not change it.
    FormTitle.SetValue(Texts::WhatIsWarButtonText);
    WhatsWarButtonText.SetValue(Texts::WhatIsWarButtonText);
    StageOfPreparationButtonText.SetValue(Texts::StageOfPreparationButtonText);
    StageOfWarButtonText.SetValue(Texts::StageOfWarButtonText);
}

void UIFormSquadWarFAQViewModel::OpenTab(const char* name, const UIAction<>& clicked) {
    // The listener runs before the tab is published, so it can supply the new deck text first.
    clicked.ActionReference()(UIEventArgs(this));
    // A new object for each press, so TabsData gets a new reference even when the same tab is
    // pressed twice.
    const auto shown = New<TabControlViewData>();
    shown->TabContentIdent = name;
    TabsData.SetValue(shown);
}

void UIFormSquadWarFAQViewModel::SetTab(Tab tab) {
    if (tab == Tab::StageOfWar) return OnStageOfWarButtonClicked();
    if (tab == Tab::StageOfPreparation) return OnStageOfPreparationButtonClicked();
    // WhatIsWar and any value not matched above end at the first tab.
    OnWhatsWarButtonClicked();
}

void UIFormSquadWarFAQMvvm::AfterFormOpened() {
    UIForm::AfterFormOpened();
    InvokeUIAction(FormOpenedEvent);
}

} // namespace orvanta

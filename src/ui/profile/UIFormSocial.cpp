/*
 * Draws one row for a community page and reports presses. Refresh fills the row from a
 * FormSocialItem; a press reads the item again from ScrollItemData and raises the static event
 * with its address. The view model turns its own close press into OnCloseEvent.
 */
#include "ui/profile/UIFormSocial.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "sync/records/InboxMessage.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const BindableViewModel<UIFormSocialViewModel> members;
static const Registered<UIFormSocial> form;
static const Registered<UIFormSocialViewModelHolder> holder;
static const Registered<UISocialMVVMWidget> row;

UISocialMVVMWidget::~UISocialMVVMWidget() = default;

void UISocialMVVMWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const auto* item = dynamic_cast<FormSocialItem*>(data.get());
    // Data of another type leaves the icon and both texts as they were.
    if (!item) return;
    FormUtility::SetImageFromAtlas(Icon.Get(), item->SocialIconKey);
    Title->SetText(item->SocialTitle);
    Message->SetText(item->Text);
}

void UISocialMVVMWidget::OnVisitSocialButtonClick() {
    // A row without a FormSocialItem raises no event.
    if (const auto* item = dynamic_cast<FormSocialItem*>(ScrollItemData.get()))
        OnVisitSocialButtonClickEvent(item->SocialUrl);
}

void UIFormSocialViewModel::OnCloseClick() {
    OnCloseEvent.ActionReference()(UIEventArgs(this));
}

} // namespace orvanta

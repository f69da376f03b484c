/*
 * Fills the window that explains the altar and the rows in it. The panel hands its model's items
 * to the scroll, and each row then reads its own item when the scroll refreshes it.
 */
#include "ui/zerg/UIFormAltarInfo.h"

#include "config/texts/FormAltarInfo.h"
#include "engine/scene/Fields.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/zerg/AltarInfoViewModel.h"

namespace orvanta {

static const Registered<UIFormAltarInfo> registered;
static const Registered<AltarInfoItemViewModel> row;
static const Registered<AltarInfoHolder> holder;
static const Registered<AltarInfoItemHolder> rowHolder;
static const BindableViewModel<AltarInfoViewModel> bindablePanel;
static const BindableViewModel<AltarInfoItemViewModel> bindableRow;

void UIFormAltarInfo::FormOpened() {
    UIForm::FormOpened();
    // Raised after the base class has done its part, so listeners meet a form that is already
    // open.
    InvokeUIAction(FormOpenedEvent);
}

void AltarInfoViewModel::UpdateStaticData() {
    Title.SetValue(GlobalConstants::FormAltarInfo::Title);
    Items.SetRange(Model.Items);
}

void AltarInfoItemViewModel::Refresh(const Ref<IScrollItemData>& data) {
    // The base goes first, since the update below reads ScrollItemData and not the argument.
    UIScrollItem::Refresh(data);
    UpdateStaticData();
}

void AltarInfoItemViewModel::UpdateStaticData() {
    const Ref<AltarInfoItemModel> item = As<AltarInfoItemModel>(ScrollItemData);
    // An item of another type leaves the row as it was.
    if (!item) return;
    Text.SetValue(item->Text);
    MainImageId.SetValue(item->MainImageId);
    TopImageIds.SetValue(item->TopImageIds);
    BottomImageIds.SetValue(item->BottomImageIds);
    LabelImageId.SetValue(item->LabelImageId);
    // An empty id hides its image.
    ShowMainImage.SetValue(!item->MainImageId.empty());
    ShowLabelImage.SetValue(!item->LabelImageId.empty());
}

} // namespace orvanta

/*
 * Fills the nucleotids window and its rows. The window copies from its Model, while a row takes
 * its text and group id from the scroll item handed to Refresh.
 */
#include "ui/skins/NucleotidsInfo.h"

#include "engine/base/Enums.h"
#include "engine/scene/Fields.h"
#include "localisation/L10N.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

static const Registered<NucleotidsInfoHolder> holderClass;
// The row is both a scroll item and a view model, so it is listed here and again in rowMembers.
static const Registered<NucleotidsInfoWidgetViewModel> rowClass;
static const Registered<NucleotidsInfoWidgetHolder> rowHolderClass;
static const BindableViewModel<NucleotidsInfoViewModel> members;
static const BindableViewModel<NucleotidsInfoWidgetViewModel> rowMembers;

std::string NucleotidsInfoWidgetData::Description() const {
    // The enum's number is part of the key: Soldier is 1 and gives fni_info_1, so renumbering the
    // enum would pick other texts.
    return L10N::GetLocalizedL10NInfo(Format("fni_info_{0}", int32_t(ItemType)));
}

void NucleotidsInfoViewModel::UpdateStaticData() {
    Title.SetValue(Model.TitleText);
    ButtonText.SetValue(Model.ButtonText);
    NucleotidsInfoWidgetDatas.SetRange(Model.NucleotidsInfo);
}

void NucleotidsInfoWidgetViewModel::Refresh(const Ref<IScrollItemData>& data) {
    // Must come first, because UpdateStaticData reads the row from ScrollItemData and not from the
    // argument.
    UIScrollItem::Refresh(data);
    UpdateStaticData();
}

void NucleotidsInfoWidgetViewModel::UpdateStaticData() {
    const auto row = As<NucleotidsInfoWidgetData>(ScrollItemData);
    // If As yields nothing, both properties stay as they were.
    if (!row) return;
    Description.SetValue(row->Description());
    ActiveLogicalGroupID.SetValue(std::string(NameOf(row->ItemType)));
}

} // namespace orvanta

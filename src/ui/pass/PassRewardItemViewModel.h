/*
 * Holds the state of one reward cell as properties that UpdateStaticData fills from the model, and
 * lists them with two handler methods for reflection so that the cell can bind to them.
 */
#pragma once

#include "core/collections/IScrollItemData.h"
#include "model/world/PassRewardData.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"

namespace orvanta {

class PassRewardItemViewModel : public ViewModel<Ref<PassRewardDataItem>>, public IScrollItemData { // one reward cell
public:
    ~PassRewardItemViewModel() override;

    Property<std::string> LogicalGroupId; // The cell picks its layout by this.
    Property<std::string> IconId, InventoryActionIconId;
    Property<float> CrystalIconHeight;
    Property<std::string> SkinBorderId, NameText, CountText;
    Property<bool> IsHeroSkin, IsShipSkin, CountVisibility;

    void UpdateStaticData() override;
    // Gives the text of the last SetupCountName, not a fresh one from the model.
    std::string Name() const override { return NameText.Value(); }
    void CustomSetup() {} // A cell may bind to these two.
    void OnClick() {}

protected:
    // Both run at the end of UpdateStaticData, so an override can already read the group and the
    // skin flags.
    virtual void SetupIcons();
    virtual void SetupCountName();

private:
    // The list is kept by hand: a new property stays invisible to reflection until it is added
    // here.
    BOOST_DESCRIBE_CLASS(PassRewardItemViewModel, (),
                         (LogicalGroupId, IconId, InventoryActionIconId, CrystalIconHeight, SkinBorderId, NameText,
                          CountText, IsHeroSkin, IsShipSkin, CountVisibility, CustomSetup, OnClick),
                         (), ())
};

class UIPassRewardItemWidgetHolder : public ViewModelHolder<PassRewardItemViewModel> {
    BOOST_DESCRIBE_CLASS(UIPassRewardItemWidgetHolder, (ViewModelHolderBase), (), (), ())
};

} // namespace orvanta

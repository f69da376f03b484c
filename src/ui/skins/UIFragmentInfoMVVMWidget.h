/*
 * Hands one way to get or use fragments from a scroll list to a bound view. Refresh passes the
 * list's data to the base, and UpdateStaticData then copies it into the properties, asking the
 * data itself for its localised title and description. A click comes back through
 * OnOptionButtonClicked and runs the callback copied at the last refresh.
 */
#pragma once

#include "ui/mvvm/IViewModel.h"
#include "ui/mvvm/OwnViewModelHolder.h"
#include "ui/mvvm/Property.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

// Both the number and the name are used: Collect looks up its texts under keys ending in 3 and
// sets ActiveLogicalGroupID to "Collect", so a changed value or name must be changed there too.
enum class FragmentsInfoItems : int32_t { None = 0, Get = 1, Open = 2, Collect = 3, Trade = 4 };
BOOST_DESCRIBE_ENUM(FragmentsInfoItems, None, Get, Open, Collect, Trade)

class FragmentInfoData : public RefCounted, public IScrollItemData { // It tells one way to get or use fragments.
public:
    FragmentsInfoItems ItemType{};
    Callback<void()> OptionalButtonCallback;
    std::string OptionalButtonText; // Without it there is no button.
    bool OptionalButtonIsGray = false;

    std::string Name() const override { return {}; }
    std::string MainTitle() const;
    std::string Description() const;
};

class UIFragmentInfoMVVMWidget : public UIScrollItem, public IViewModel {
public:
    Property<std::string> MainTitle, Description, FragmentNumberText, OptionalButtonText, ActiveLogicalGroupID;
    Property<bool> ShowOptionalButton, GrayscaleOptionalButton;
    Callback<void()> OnOptionalButtonEvent;

    void Refresh(const Ref<IScrollItemData>& data) override;
    void UpdateStaticData() override;
    void OnOptionButtonClicked() { OnOptionalButtonEvent(); }
    BOOST_DESCRIBE_CLASS(UIFragmentInfoMVVMWidget, (UIScrollItem),
                         (MainTitle, Description, FragmentNumberText, OptionalButtonText, ActiveLogicalGroupID,
                          ShowOptionalButton, GrayscaleOptionalButton, OnOptionButtonClicked),
                         (), ())
};

class FragmentInfoMVVMWidgetHolder : public OwnViewModelHolder<UIFragmentInfoMVVMWidget> {
    BOOST_DESCRIBE_CLASS(FragmentInfoMVVMWidgetHolder, (ViewModelHolderBase), (), (), ())
};

} // namespace orvanta

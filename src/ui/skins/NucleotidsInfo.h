/*
 * Declares a window that explains nucleotids by a list of rows, each of which follows from an item
 * type alone. The window's view model gets its data as one Model. A row's view model is at the
 * same time the scroll item, and gets its data one item at a time through Refresh.
 */
#pragma once

#include "core/collections/IScrollItemData.h"
#include "ui/forms/UIActions.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/mvvm/IViewModel.h"
#include "ui/mvvm/OwnViewModelHolder.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

// What nucleotides are, the resource of the hive.

enum class NucleotidsInfoItems : int32_t { None = 0, Soldier = 1, Nucleotids = 2, Bug = 3 };
// Names and numbers both matter: NameOf makes the row's ActiveLogicalGroupID from the name, and
// Description builds its key from the number.
BOOST_DESCRIBE_ENUM(NucleotidsInfoItems, None, Soldier, Nucleotids, Bug)

class NucleotidsInfoWidgetData : public RefCounted, public IScrollItemData {
public:
    explicit NucleotidsInfoWidgetData(NucleotidsInfoItems itemType) : ItemType(itemType) {}
    // Constant, so the text and the group id derived from it keep matching for as long as the item
    // lives.
    const NucleotidsInfoItems ItemType;

    std::string Name() const override { return {}; }
    // Looks the text up at each call and stores nothing in the item.
    std::string Description() const;
};

struct NucleotidsInfoData {
    std::string TitleText, ButtonText;
    std::vector<Ref<NucleotidsInfoWidgetData>> NucleotidsInfo;
};

class NucleotidsInfoViewModel : public ViewModel<NucleotidsInfoData> {
public:
    UIAction<> OnCloseEvent;
    Property<std::string> Title, ButtonText;
    ScrollItemDataViewList<NucleotidsInfoWidgetData> NucleotidsInfoWidgetDatas;

    void UpdateStaticData() override;
    void OnClose() { OnCloseEvent.ActionReference()(UIEventArgs(this)); }
    BOOST_DESCRIBE_CLASS(NucleotidsInfoViewModel, (), (Title, ButtonText, NucleotidsInfoWidgetDatas, OnClose), (), ())
};

class NucleotidsInfoHolder : public ViewModelHolder<NucleotidsInfoViewModel> {
    BOOST_DESCRIBE_CLASS(NucleotidsInfoHolder, (ViewModelHolderBase), (), (), ())
};

// Derives from UIScrollItem and IViewModel, not from the ViewModel template, so it works on
// ScrollItemData where other view models use Model.
class NucleotidsInfoWidgetViewModel : public UIScrollItem, public IViewModel {
public:
    Property<std::string> Description, ActiveLogicalGroupID;

    void Refresh(const Ref<IScrollItemData>& data) override;
    void UpdateStaticData() override;
    BOOST_DESCRIBE_CLASS(NucleotidsInfoWidgetViewModel, (UIScrollItem), (Description, ActiveLogicalGroupID), (), ())
};

// Uses OwnViewModelHolder, unlike the window's holder, for a view model that is itself the scroll
// item.
class NucleotidsInfoWidgetHolder : public OwnViewModelHolder<NucleotidsInfoWidgetViewModel> {
    BOOST_DESCRIBE_CLASS(NucleotidsInfoWidgetHolder, (ViewModelHolderBase), (), (), ())
};

} // namespace orvanta

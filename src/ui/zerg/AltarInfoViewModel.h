/*
 * Holds the data and view models of a window with a title and a scrolling list of rows about the
 * altar. AltarInfoModel carries the row data, and the window's view model offers it as a list.
 * Each row receives its item through Refresh and has properties for its view to bind.
 */
#pragma once

#include "ui/forms/UIBase.h"
#include "ui/mvvm/OwnViewModelHolder.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

// Items are shared by counted reference, so a row can keep its data while the model still lists
// it.
struct AltarInfoItemModel : RefCounted, IScrollItemData {
    std::string Text, MainImageId, LabelImageId;
    std::vector<std::string> TopImageIds, BottomImageIds;
    std::string Name() const override { return {}; }
};

struct AltarInfoModel {
    std::vector<Ref<AltarInfoItemModel>> Items;
};

class AltarInfoItemViewModel : public UIScrollItem, public IViewModel { // This row tells one thing about the altar.
public:
    Property<std::string> Text, MainImageId, LabelImageId;
    Property<std::vector<std::string>> TopImageIds, BottomImageIds;
    // These are flags of their own, so a view can bind the visibility of an image apart from its
    // id.
    Property<bool> ShowMainImage, ShowLabelImage;

    void Refresh(const Ref<IScrollItemData>& data) override;
    void UpdateStaticData() override;
    BOOST_DESCRIBE_CLASS(AltarInfoItemViewModel, (UIScrollItem),
                         (Text, MainImageId, LabelImageId, TopImageIds, BottomImageIds, ShowMainImage, ShowLabelImage),
                         (), ())
};

class AltarInfoViewModel : public ViewModel<AltarInfoModel> {
public:
    UIAction<> OnCloseEvent;
    Property<std::string> Title;
    ScrollItemDataViewList<AltarInfoItemModel> Items;

    void UpdateStaticData() override;
    // This only raises the event, with the view model as sender; the closing itself is left to
    // whoever listens.
    void OnClose() { OnCloseEvent.ActionReference()(UIEventArgs(this)); }
    BOOST_DESCRIBE_CLASS(AltarInfoViewModel, (), (Title, Items, OnClose), (), ())
};

class AltarInfoHolder : public ViewModelHolder<AltarInfoViewModel> {
    BOOST_DESCRIBE_CLASS(AltarInfoHolder, (ViewModelHolderBase), (), (), ())
};

class AltarInfoItemHolder : public OwnViewModelHolder<AltarInfoItemViewModel> {
    BOOST_DESCRIBE_CLASS(AltarInfoItemHolder, (ViewModelHolderBase), (), (), ())
};

} // namespace orvanta

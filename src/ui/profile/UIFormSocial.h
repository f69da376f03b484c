/*
 * Declares a form without logic of its own, the view model behind it and the row for one page.
 * SetupSocialItems hands the pages to the list, and each row draws the item it is given. Opening a
 * page goes through the row's static event, closing through the view model's action.
 */
#pragma once

#include "ui/forms/UIForm.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class FormSocialItem;
class Image;
class ZoText;

class UISocialMVVMWidget : public UIScrollItem { // a page of the community, with the button that opens it
public:
    ~UISocialMVVMWidget() override;
    // All rows share this event, so one subscription hears every row and must be removed when its
    // listener goes.
    inline static Event<const std::string&> OnVisitSocialButtonClickEvent; // with its address
    void Refresh(const Ref<IScrollItemData>& data) override;

    Handle<Image> Icon;
    Handle<ZoText> Title, Message;

private:
    void OnVisitSocialButtonClick();
    BOOST_DESCRIBE_CLASS(UISocialMVVMWidget, (UIScrollItem), (Icon, Title, Message), (), (OnVisitSocialButtonClick))
};

class UIFormSocialViewModel : public ViewModel<std::monostate> {
public:
    UIAction<> OnCloseEvent;
    ScrollItemDataViewList<FormSocialItem> SocialItems;

    void UpdateStaticData() override {}
    void SetupSocialItems(std::vector<Ref<FormSocialItem>> socialItems) {
        SocialItems.SetRange(std::move(socialItems));
    }

private:
    void OnCloseClick();
    // OnCloseClick is private and has no caller in C++ here; describing it lets reflection find it
    // by name.
    BOOST_DESCRIBE_CLASS(UIFormSocialViewModel, (), (SocialItems), (), (OnCloseClick))
};

class UIFormSocialViewModelHolder : public ViewModelHolder<UIFormSocialViewModel> {
    BOOST_DESCRIBE_CLASS(UIFormSocialViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIFormSocial : public UIForm { // the game's pages on social networks
    BOOST_DESCRIBE_CLASS(UIFormSocial, (UIForm), (), (), ())
};

} // namespace orvanta

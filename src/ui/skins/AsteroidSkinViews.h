// The forms in which a player chooses, tries and previews the land below his base.
#pragma once

#include "core/collections/IScrollItemData.h"
#include "features/skins/AsteroidSkinModels.h"
#include "ui/forms/UIForm.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

// Handles to these two are all that the header needs, so their own headers are included in the
// .cpp alone.
class ZO_Btn;
class ZoText;

// The card of one land. It is at once the view model that the card's views bind to and the item
// that the scroll list holds, so the list needs no wrapper around it.
class AsteroidSkinWidgetViewModel : public ViewModel<Ref<AsteroidSkinWidgetModel>>, public IScrollItemData {
public:
    using ClickEvent = Event<AsteroidSkinWidgetViewModel&>; // of any land's card
    // One set of events serves all cards, so a listener subscribes once and learns from the
    // argument which land was meant. As they outlive each card, a listener has to unsubscribe when
    // it goes away.
    inline static ClickEvent AsteroidSkinClicked, SetButtonClicked, TryDemoButtonClicked, SetDemoButtonClicked,
        PreviewButtonClicked, CooldownDemoExpired;

    // SetModel runs UpdateStaticData, which fills the properties; in the constructor's body they
    // already exist. An override in a further derived class would not be reached from here.
    explicit AsteroidSkinWidgetViewModel(Ref<AsteroidSkinWidgetModel> widgetModel) { SetModel(std::move(widgetModel)); }

    Property<std::string> SkinName, Icon, SaleIcon, OutlineIcon, LockedReason, ActiveText, DemoCooldownText,
        SaleCooldownText, ShortSaleCooldownText, CoinsCostText;
    Property<bool> IsGrayscale, IsActive, ShowSaleTimer, ShowSaleIcon;
    // UpdateStaticData leaves these four alone, so they keep their values when the card gets
    // another model.
    Property<bool> IsSelected, ShowPreviewButton, ShowCoinsText, ShowShortSale; // The tool sets these.
    Property<Ref<UIButtonViewModel>> SetButtonViewModel, TryDemoButtonViewModel, SetDemoButtonViewModel;

    // The name follows the property, not the model: it is empty for a land without a name and
    // changes with the next model.
    std::string Name() const override { return SkinName.Value(); }
    void UpdateStaticData() override;

    void OnAsteroidSkinClickedHandler() { AsteroidSkinClicked(*this); }
    void OnSetButtonClickedHandler() { SetButtonClicked(*this); }
    void OnTryDemoButtonClickedHandler() { TryDemoButtonClicked(*this); }
    void OnSetDemoButtonClickedHandler() { SetDemoButtonClicked(*this); }
    void OnPreviewButtonClicked() { PreviewButtonClicked(*this); }
    // Unlike the handlers above it also changes the card before it raises its event; the value
    // that the view passes is ignored.
    void OnCooldownDemoExpired(const Value&);

    // The description turns member names into strings by which views can find properties and
    // handlers. Renaming a member therefore changes what a layout has to ask for, and a member
    // left out cannot be found this way. The static events are not listed, since code subscribes
    // to them directly.
    BOOST_DESCRIBE_CLASS(AsteroidSkinWidgetViewModel, (),
                         (SkinName, Icon, SaleIcon, OutlineIcon, LockedReason, ActiveText, DemoCooldownText,
                          SaleCooldownText, ShortSaleCooldownText, CoinsCostText, IsGrayscale, IsActive, ShowSaleTimer,
                          ShowSaleIcon, IsSelected, ShowPreviewButton, ShowCoinsText, ShowShortSale, SetButtonViewModel,
                          TryDemoButtonViewModel, SetDemoButtonViewModel, OnAsteroidSkinClickedHandler,
                          OnSetButtonClickedHandler, OnTryDemoButtonClickedHandler, OnSetDemoButtonClickedHandler,
                          OnPreviewButtonClicked, OnCooldownDemoExpired),
                         (), ())
};

// It holds finished view models, so whoever fills it builds the cards first and can keep
// references to them to change their selection later.
struct ChangeAsteroidModel {
    std::vector<Ref<AsteroidSkinWidgetViewModel>> SkinsViewModels;
};

class ChangeAsteroidViewModel : public ViewModel<ChangeAsteroidModel> {
public:
    // This event belongs to the instance, unlike the static ones of the cards: a listener has to
    // subscribe again for each new view model.
    Event<> ReturnHomeCallback;
    Property<std::string> ReturnButtonText;
    ScrollItemDataViewList<AsteroidSkinWidgetViewModel> Skins;

    void UpdateStaticData() override;
    void OnReturnHomeButtonClick() { ReturnHomeCallback(); }

    BOOST_DESCRIBE_CLASS(ChangeAsteroidViewModel, (), (ReturnButtonText, Skins, OnReturnHomeButtonClick), (), ())
};

// The offer to try or buy a land. Its texts, icons and three buttons come from one shared model,
// which must not be null when it is set.
class ChangeAsteroidDemoInfoViewModel : public ViewModel<Ref<ChangeAsteroidDemoInfoModel>> {
public:
    // These events carry no argument: a listener learns which button was pressed, but has to know
    // for itself which offer is open.
    inline static Event<> CancelButtonClicked, DemoButtonClicked, BuyButtonClicked;

    explicit ChangeAsteroidDemoInfoViewModel(Ref<ChangeAsteroidDemoInfoModel> model) { SetModel(std::move(model)); }

    Property<std::string> TitleText, DescriptionText, SaleIcon, Icon;
    // ShowIcon follows from whether the model names an icon, ShowSaleIcon from the sale flag and
    // the price together.
    Property<bool> ShowSaleIcon, ShowIcon;
    Property<Ref<UIButtonViewModel>> CancelButton, DemoButton, BuyButton;

    void UpdateStaticData() override;
    void OnCancelButtonClickedHandler() { CancelButtonClicked(); }
    void OnDemoButtonClickedHandler() { DemoButtonClicked(); }
    void OnBuyButtonClickedHandler() { BuyButtonClicked(); }

    BOOST_DESCRIBE_CLASS(ChangeAsteroidDemoInfoViewModel, (),
                         (TitleText, DescriptionText, SaleIcon, Icon, ShowSaleIcon, ShowIcon, CancelButton, DemoButton,
                          BuyButton, OnCancelButtonClickedHandler, OnDemoButtonClickedHandler,
                          OnBuyButtonClickedHandler),
                         (), ())
};

// The form has no code of its own. The type exists so that it can be registered and opened by its
// class, while ChangeAsteroidViewModel supplies the content.
class UIFormChangeAsteroid : public UIForm {
    BOOST_DESCRIBE_CLASS(UIFormChangeAsteroid, (UIForm), (), (), ())
};

// As with the form of the lands, only the type matters here; ChangeAsteroidDemoInfoViewModel holds
// the texts and buttons.
class UIFormChangeAsteroidDemoInfo : public UIForm {
    BOOST_DESCRIBE_CLASS(UIFormChangeAsteroidDemoInfo, (UIForm), (), (), ())
};

class UIFormPreviewLandSkin : public UIForm { // It stands over the player's base on another land.
public:
    ~UIFormPreviewLandSkin() override;
    // These belong to the form, and the handlers below go through InvokeUIAction instead of
    // calling them directly.
    UIAction<> BackClicked, ActionButtonClicked;

    void SetBuyButtonText(std::string_view text); // Without a text there is no button.
    // It shows the sale part as well as setting its text, so there is no separate call to make it
    // visible.
    void SetSaleTimer(std::string_view text);
    void OnBackClicked() { InvokeUIAction(BackClicked); }
    void OnActionButtonClicked() { InvokeUIAction(ActionButtonClicked); }

private:
    // The private section of the description lists these handles, so they can be reached by name;
    // the leading underscore is part of that name.
    Handle<ZO_Btn> _buyButton;
    Handle<ZoText> _saleTimer;
    Handle<SceneObject> _saleRoot;

    BOOST_DESCRIBE_CLASS(UIFormPreviewLandSkin, (UIForm), (OnBackClicked, OnActionButtonClicked), (),
                         (_buyButton, _saleTimer, _saleRoot))
};

class UIAsteroidSkinsShopWidget : public UIScrollItem { // It leads from the shop to the lands.
public:
    ~UIAsteroidSkinsShopWidget() override;
    // Shared by all instances and without an argument: one subscription is enough, however many
    // times the shop builds the widget.
    inline static Event<> OnAsteroidSkinsOfferClick;

    void OnEnable() override;
    void Refresh(const Ref<IScrollItemData>& data) override;
    void OnClicked() { OnAsteroidSkinsOfferClick(); }

private:
    // The first four texts are set in OnEnable; saleTimer, saleRoot and saleMark change only in
    // Refresh, for a deck with a promo timer.
    Handle<ZoText> title, topDescription, bottomDescription, activateText, saleTimer;
    Handle<SceneObject> saleRoot, saleMark;

    BOOST_DESCRIBE_CLASS(UIAsteroidSkinsShopWidget, (UIScrollItem), (OnClicked), (),
                         (title, topDescription, bottomDescription, activateText, saleTimer, saleRoot, saleMark))
};

} // namespace orvanta

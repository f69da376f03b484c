/*
 * Defines the kinds of panel that can stand beside the engineer, each made of a widget, a view
 * model and a holder. The view model carries the texts, says what is spoken and names its widget
 * class; the widget receives it through the holder. These three have to stay in step, because the
 * window fills a panel only if its class is exactly the one that the view model names. The news
 * deck adds a scrolling text, whose item is the view model itself.
 */
#pragma once

#include "core/collections/IScrollItemData.h"
#include "ui/forms/UIBase.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/scroll/UIScrollItem.h"
#include "ui/story/EngineerData.h"

namespace orvanta {

class UIEngineerItem : public UIBase { // A panel beside the engineer. Each kind has a template and a view model.
public:
    Ref<IViewModel> ViewModel();
    // Takes any view model; that it fits the panel is checked by the window before the call.
    virtual void SetViewModel(Ref<IViewModel> value);

private:
    ViewModelHolderBase* Holder();
    Handle<ViewModelHolderBase> _holder;
    BOOST_DESCRIBE_CLASS(UIEngineerItem, (UIBase), (), (), ())
};

// Empty, yet needed: the class itself tells the window which panel it has, and the base does all
// the work.
class UIEngineerMessageItem : public UIEngineerItem {
    BOOST_DESCRIBE_CLASS(UIEngineerMessageItem, (UIEngineerItem), (), (), ())
};
class UIEngineerTitledMessageItem : public UIEngineerItem {
    BOOST_DESCRIBE_CLASS(UIEngineerTitledMessageItem, (UIEngineerItem), (), (), ())
};
class UIEngineerWhatIsNewItem : public UIEngineerItem {
    BOOST_DESCRIBE_CLASS(UIEngineerWhatIsNewItem, (UIEngineerItem), (), (), ())
};
class UIEngineerWhatIsNewDeckItem : public UIEngineerItem {
    BOOST_DESCRIBE_CLASS(UIEngineerWhatIsNewDeckItem, (UIEngineerItem), (), (), ())
};

class EngineerMessageItemViewModel : public EngineerItemViewModel {
public:
    Property<std::string> MessageProperty;
    std::string TtsMessage() const override { return MessageProperty.Value(); }
    const ClassInfo& GetWidgetType() const override;
    BOOST_DESCRIBE_CLASS(EngineerMessageItemViewModel, (), (MessageProperty), (), ())
};

class EngineerTitledMessageItemViewModel : public EngineerItemViewModel {
public:
    Property<std::string> TitleProperty, MessageProperty, ContinueProperty;
    // A title "News" and a message "Hi" are spoken as "News. Hi". The continue text is left out.
    std::string TtsMessage() const override { return TitleProperty.Value() + ". " + MessageProperty.Value(); }
    const ClassInfo& GetWidgetType() const override;
    BOOST_DESCRIBE_CLASS(EngineerTitledMessageItemViewModel, (), (TitleProperty, MessageProperty, ContinueProperty), (),
                         ())
};

class EngineerWhatIsNewItemViewModel : public EngineerItemViewModel {
public:
    Property<std::string> TitleProperty, SubTitleProperty, InfoTextProperty, DetailsLabelProperty, ButtonTextProperty;
    Property<bool> IsDiscordLinkVisibleProperty;
    Callback<void()> OnGoEvent; // "Go" was pressed
    // Virtual because the deck's version also has to tell the deck. Writing to InfoTextProperty
    // directly would bypass that.
    virtual void SetInfoText(std::string text) { InfoTextProperty.SetValue(std::move(text)); }
    void OnButtonClickedHandler() { OnGoEvent(); }
    // Begins with the subtitle, unlike the titled message, which begins with its title.
    std::string TtsMessage() const override { return SubTitleProperty.Value() + ". " + InfoTextProperty.Value(); }
    const ClassInfo& GetWidgetType() const override;
    BOOST_DESCRIBE_CLASS(EngineerWhatIsNewItemViewModel, (),
                         (TitleProperty, SubTitleProperty, InfoTextProperty, DetailsLabelProperty, ButtonTextProperty,
                          IsDiscordLinkVisibleProperty, OnButtonClickedHandler),
                         (), ())
};

// The same with a text of any length, which scrolls. It is also what its deck shows.
class EngineerWhatIsNewDeckViewModel : public EngineerWhatIsNewItemViewModel, public IScrollItemData {
public:
    // Filled by SetInfoText, so the deck gets its item only with the first text that differs from
    // the present one.
    Property<Handle<EngineerWhatIsNewDeckViewModel>> DeckData; // itself: a counted reference would keep it for ever
    std::string Name() const override { return {}; }
    void SetInfoText(std::string text) override;
    const ClassInfo& GetWidgetType() const override;
    // Names its base, so that the texts and the button handler described there count as members
    // here too.
    BOOST_DESCRIBE_CLASS(EngineerWhatIsNewDeckViewModel, (EngineerWhatIsNewItemViewModel), (DeckData), (), ())
};

// Each holder is bound to one type of view model. The base in its description is the type by which
// a panel looks for it.
class EngineerMessageItemViewModelViewHolder : public ViewModelHolder<EngineerMessageItemViewModel> {
    BOOST_DESCRIBE_CLASS(EngineerMessageItemViewModelViewHolder, (ViewModelHolderBase), (), (), ())
};
class EngineerTitledMessageItemViewModelViewHolder : public ViewModelHolder<EngineerTitledMessageItemViewModel> {
    BOOST_DESCRIBE_CLASS(EngineerTitledMessageItemViewModelViewHolder, (ViewModelHolderBase), (), (), ())
};
class EngineerWhatIsNewItemViewModelViewHolder : public ViewModelHolder<EngineerWhatIsNewItemViewModel> {
    BOOST_DESCRIBE_CLASS(EngineerWhatIsNewItemViewModelViewHolder, (ViewModelHolderBase), (), (), ())
};
// Serves twice: on the panel, and on the text widget in the deck, which shows the same view model.
class EngineerWhatIsNewDeckItemViewModelViewHolder : public ViewModelHolder<EngineerWhatIsNewDeckViewModel> {
    BOOST_DESCRIBE_CLASS(EngineerWhatIsNewDeckItemViewModelViewHolder, (ViewModelHolderBase), (), (), ())
};

class UIDeckMvvmTextWidget : public UIScrollItem { // the text in the deck of the news
public:
    // Has to run before Refresh, which passes nothing on while the holder is missing.
    void OnCreate() override { _holder = GetComponent<EngineerWhatIsNewDeckItemViewModelViewHolder>(); }
    void Refresh(const Ref<IScrollItemData>& data) override;

private:
    Handle<EngineerWhatIsNewDeckItemViewModelViewHolder> _holder;
    BOOST_DESCRIBE_CLASS(UIDeckMvvmTextWidget, (UIScrollItem), (), (), ())
};

} // namespace orvanta

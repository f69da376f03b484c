/*
 * Registers the engineer's panels, ties each view model to its panel class and hands view models
 * over to the panels. A panel keeps its view model in a holder component, which it looks up on
 * first use. In the news deck the same view model goes one step further, as scroll data, to the
 * text widget.
 */
#include "ui/story/EngineerItems.h"

#include "engine/scene/Fields.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

// Static objects register as they are constructed. A new kind of panel needs an entry for its
// widget, its holder and its view model.
static const Registered<UIEngineerItem> item;
static const Registered<UIEngineerMessageItem> message;
static const Registered<UIEngineerTitledMessageItem> titledMessage;
static const Registered<UIEngineerWhatIsNewItem> whatIsNew;
static const Registered<UIEngineerWhatIsNewDeckItem> whatIsNewDeck;
static const Registered<UIDeckMvvmTextWidget> deckText;

static const Registered<EngineerMessageItemViewModelViewHolder> messageHolder;
static const Registered<EngineerTitledMessageItemViewModelViewHolder> titledMessageHolder;
static const Registered<EngineerWhatIsNewItemViewModelViewHolder> whatIsNewHolder;
static const Registered<EngineerWhatIsNewDeckItemViewModelViewHolder> whatIsNewDeckHolder;

static const BindableViewModel<EngineerMessageItemViewModel> messageMembers;
static const BindableViewModel<EngineerTitledMessageItemViewModel> titledMessageMembers;
static const BindableViewModel<EngineerWhatIsNewItemViewModel> whatIsNewMembers;
static const BindableViewModel<EngineerWhatIsNewDeckViewModel> whatIsNewDeckMembers;

const ClassInfo& EngineerMessageItemViewModel::GetWidgetType() const {
    return ClassInfo::Of<UIEngineerMessageItem>();
}
const ClassInfo& EngineerTitledMessageItemViewModel::GetWidgetType() const {
    return ClassInfo::Of<UIEngineerTitledMessageItem>();
}
const ClassInfo& EngineerWhatIsNewItemViewModel::GetWidgetType() const {
    return ClassInfo::Of<UIEngineerWhatIsNewItem>();
}
const ClassInfo& EngineerWhatIsNewDeckViewModel::GetWidgetType() const {
    return ClassInfo::Of<UIEngineerWhatIsNewDeckItem>();
}

void EngineerWhatIsNewDeckViewModel::SetInfoText(std::string text) {
    // The same text again would only refresh the deck for nothing.
    if (text == InfoTextProperty.Value()) return;
    InfoTextProperty.SetValue(std::move(text));
    // The handle points to the same object as before, since only the text inside has changed;
    // hence Force. The text has to be set first, so that the deck reads the new one.
    DeckData.Force(Handle(this));
}

ViewModelHolderBase* UIEngineerItem::Holder() {
    // Looked up once and kept; if there is none, the next call looks again.
    if (!_holder) _holder = GetComponent<ViewModelHolderBase>();
    return _holder.Get();
}

Ref<IViewModel> UIEngineerItem::ViewModel() {
    return Holder() ? Holder()->ViewModel() : nullptr;
}

void UIEngineerItem::SetViewModel(Ref<IViewModel> value) {
    if (Holder()) Holder()->SetViewModel(std::move(value));
}

void UIDeckMvvmTextWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    // Data of another type leaves the holder with the view model it had.
    if (const auto news = As<EngineerWhatIsNewDeckViewModel>(data); news && _holder) _holder->SetViewModel(news);
}

} // namespace orvanta

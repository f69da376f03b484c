/*
 * Turns card models into the texts, sprite ids and flags that a card shows. The two view models
 * work alike: UpdateStaticData builds a SegmentedCardData for the picture, and ShowCounts writes
 * the counts of the same fragments as separate texts.
 */
#include "ui/skins/FragmentedCards.h"

#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

static const BindableViewModel<UIWidgetFragmentedCardViewModel> fragmentedCard;

// An absent label and a label with empty text give the same result, so the flag for the circle is
// taken from has_value instead.
static std::string TextOf(const std::optional<Label>& label) {
    return label ? label->Text() : "";
}

// A template, because the two card classes have no common base with the count properties. It works
// through the names of the members, so both classes must keep them.
template <class Card> static void ShowCounts(Card& card, const std::vector<FragmentModel>& fragments) {
    Property<std::string>* counts[] = {&card.FragmentsCount1, &card.FragmentsCount2, &card.FragmentsCount3,
                                       &card.FragmentsCount4, &card.FragmentsCount5};
    // Goes through all five properties, whatever the number of fragments. With three fragments the
    // last two texts are cleared, so nothing stays from an earlier model; a sixth fragment gets no
    // text.
    for (size_t i = 0; i < std::size(counts); ++i)
        counts[i]->SetValue(i < fragments.size() ? fragments[i].Label.Text() : "");
}

CardItemViewFragmentsModelBase::CardItemViewFragmentsModelBase() {
    ShowBottomCircle.SetValue(true);
}
CardItemViewFragmentsModelBase::~CardItemViewFragmentsModelBase() = default;

void CardItemViewFragmentsModelBase::UpdateStaticData() {
    // The list is copied, not moved, because ShowCounts still needs it on the next line.
    FragmentsData.SetValue(New<SegmentedCardData>(Model.IconId, Model.Fragments));
    ShowCounts(*this, Model.Fragments);
    ShowBottomCircle.SetValue(Model.InCircleLabel.has_value());
    InCircleLabel.SetValue(TextOf(Model.InCircleLabel));
    BorderIconId.SetValue(std::string(EnumUtils::GetBorderSpriteId(Model.Rarity)));
    CircleSpriteId.SetValue(std::string(EnumUtils::GetLevelBackSpriteId(Model.Rarity)));
}

UIWidgetFragmentedCardViewModel::UIWidgetFragmentedCardViewModel(UIWidgetFragmentedCardModel model) {
    // The card gets its model while it is being built. As the class is final, a virtual call made
    // from here can't miss an override in a derived class.
    SetModel(std::move(model));
}
UIWidgetFragmentedCardViewModel::~UIWidgetFragmentedCardViewModel() = default;

void UIWidgetFragmentedCardViewModel::UpdateStaticData() {
    CardName.SetValue(Model.Label.Text());
    FragmentsCountText.SetValue(Model.Label.Text());
    FragmentsData.SetValue(New<SegmentedCardData>(Model.IconId, Model.Fragments));
    BorderSpriteId.SetValue(std::string(EnumUtils::GetBorderSpriteId(Model.Rarity)));
    CircleSpriteId.SetValue(std::string(EnumUtils::GetLevelBackSpriteId(Model.Rarity)));
    ShowCircle.SetValue(Model.InCircleLabel.has_value());
    InCircleText.SetValue(TextOf(Model.InCircleLabel));
    UnderCircleText.SetValue(TextOf(Model.UnderCircleLabel));
    ShowLock.SetValue(Model.ShowLock);
    ShowCounts(*this, Model.Fragments);
}

} // namespace orvanta

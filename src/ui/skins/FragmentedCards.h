/*
 * Holds two kinds of card, each a plain model struct with a view model that copies it into
 * properties, and the model of the window that offers several cards. Fragments reach the view
 * twice, inside FragmentsData and as numbered count texts, so a refresh has to write both. Clicks
 * leave through one static event that carries the card's model, by which a listener tells the
 * cards apart.
 */
#pragma once
// Cards that show from how many fragments they are collected.

#include "core/collections/EnumUtils.h"
#include "core/collections/IScrollItemData.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/skins/SegmentedCardData.h"

namespace orvanta {

// Carries no name, lock or click data, unlike UIWidgetFragmentedCardModel, because its view model
// has no properties or handler for them.
struct UIWidgetSegmentedCardModel {
    std::string IconId;
    // Other lengths do no harm to the count texts: missing fragments give empty texts, and those
    // after the fifth are left out.
    std::vector<FragmentModel> Fragments; // five
    std::optional<Label> InCircleLabel;
    RarityType Rarity = RarityType::Common;
    BOOST_DESCRIBE_CLASS(UIWidgetSegmentedCardModel, (), (IconId, Fragments, InCircleLabel, Rarity), (), ())
};

struct UIWidgetFragmentedCardModel {
    // The qualified type is needed because the member is itself called Label, which hides the
    // type's name inside the struct.
    orvanta::Label Label; // the card's name
    std::string IconId;
    RarityType Rarity = RarityType::Common;
    bool ShowLock = false;
    std::vector<FragmentModel> Fragments; // five
    // Neither this code nor OnClickError is copied into a property; they reach the listeners of
    // OnClickedEvent as part of the model.
    int32_t FragmentCode = 0;
    orvanta::Label OnClickError;
    // Without InCircleLabel the circle is hidden, whereas a label with empty text still shows it.
    // UnderCircleLabel has no such flag and just becomes empty text when absent.
    std::optional<orvanta::Label> InCircleLabel, UnderCircleLabel;
    BOOST_DESCRIBE_CLASS(UIWidgetFragmentedCardModel, (),
                         (Label, IconId, Rarity, ShowLock, Fragments, FragmentCode, OnClickError, InCircleLabel,
                          UnderCircleLabel),
                         (), ())
};

struct FormFragmentsModel { // the window in which a fragment is chosen
    Label Title, ReturnText;
    UIWidgetFragmentedCardModel MainCard;
    // The list may have any length, but FormFragmentsViewModel has places for the first five.
    std::vector<UIWidgetFragmentedCardModel> FragmentedCards;
    BOOST_DESCRIBE_CLASS(FormFragmentsModel, (), (Title, ReturnText, MainCard, FragmentedCards), (), ())
};

class CardItemViewFragmentsModelBase : public ViewModel<UIWidgetSegmentedCardModel> {
public:
    CardItemViewFragmentsModelBase();
    ~CardItemViewFragmentsModelBase() override;
    Property<std::string> BorderIconId, IconId;
    Property<Ref<SegmentedCardData>> FragmentsData;
    Property<std::string> FragmentsCount1, FragmentsCount2, FragmentsCount3, FragmentsCount4, FragmentsCount5;
    // True from construction on; after that each UpdateStaticData sets it by whether the model has
    // an InCircleLabel.
    Property<bool> ShowBottomCircle;
    Property<std::string> InCircleLabel, CircleSpriteId;
    void UpdateStaticData() override;

private:
    BOOST_DESCRIBE_CLASS(CardItemViewFragmentsModelBase, (),
                         (BorderIconId, IconId, FragmentsData, FragmentsCount1, FragmentsCount2, FragmentsCount3,
                          FragmentsCount4, FragmentsCount5, ShowBottomCircle, InCircleLabel, CircleSpriteId),
                         (), ())
};

class UIWidgetFragmentedCardViewModel final : public ViewModel<UIWidgetFragmentedCardModel>, public IScrollItemData {
public:
    explicit UIWidgetFragmentedCardViewModel(UIWidgetFragmentedCardModel model);
    ~UIWidgetFragmentedCardViewModel() override;
    // One event serves all cards, so a single subscription hears every click. The argument refers
    // to the clicked card's own Model, so a listener that needs it for longer than the card lives
    // must copy it.
    static inline Event<const UIWidgetFragmentedCardModel&> OnClickedEvent;
    Property<std::string> CardName, FragmentsCountText;
    Property<bool> ShowLock;
    Property<Ref<SegmentedCardData>> FragmentsData;
    Property<std::string> InCircleText;
    Property<bool> ShowCircle;
    Property<std::string> UnderCircleText, BorderSpriteId, CircleSpriteId;
    Property<std::string> FragmentsCount1, FragmentsCount2, FragmentsCount3, FragmentsCount4, FragmentsCount5;
    void UpdateStaticData() override;
    // Cards with the same label have the same name, so it isn't a unique key.
    std::string Name() const override { return Model.Label.Text(); }
    // The Value is ignored and ShowLock isn't checked here, so a listener has to look at the model
    // if locked cards matter to it.
    void OnClickedHandler(const Value&) { OnClickedEvent(Model); }

private:
    BOOST_DESCRIBE_CLASS(UIWidgetFragmentedCardViewModel, (),
                         (CardName, FragmentsCountText, ShowLock, FragmentsData, InCircleText, ShowCircle,
                          UnderCircleText, BorderSpriteId, CircleSpriteId, FragmentsCount1, FragmentsCount2,
                          FragmentsCount3, FragmentsCount4, FragmentsCount5, OnClickedHandler),
                         (), ())
};

} // namespace orvanta

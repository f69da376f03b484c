/*
 * Fills the view models behind the box window and runs the opening of the box. The window's view
 * model turns its data into texts, button visibility and one card view model per item, and each
 * card chooses its properties by the kind of reward. Animations are asked for by writing a
 * UniversalContainerParams into OpenAnimationViewDataProperty; the views answer through callbacks
 * stored in it, and the two tasks wait for those answers. A request copies the current card list,
 * so ShowItems has to run before AnimationRequest whenever the items change.
 */
#include "ui/boxes/UIFormUniversalBox.h"

#include "config/texts/CardsFragmentsConstants.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "config/texts/FormInventoryConstants.h"
#include "core/collections/EnumUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Fields.h"
#include "engine/ui/text/TextMarkup.h"
#include "features/inventory/InventoryHelper.h"
#include "features/skins/CardItem.h"
#include "features/skins/CardsHelper.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/world/PassRewardData.h"
#include "model/world/PassRewardType.h"
#include "ui/boxes/UIUniversalBoxItemViewModel.h"
#include "ui/boxes/UniversalBox.h"
#include "ui/boxes/UniversalContainerAnimationView.h"
#include "ui/motion/ILocalAnimationSpeedChangable.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelHolderBase.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/scroll/UIScrollItem.h"
#include "ui/scroll/UIViewModelScrollItem.h"

namespace orvanta {

// The holders and widgets here add no behaviour to their templates. Each gives one instantiation a
// plain class name that can be registered, and describes the non-template class as its base.
class UIFormUniversalBoxViewModelHolder : public ViewModelHolder<UIFormUniversalBoxViewModel> {
    BOOST_DESCRIBE_CLASS(UIFormUniversalBoxViewModelHolder, (ViewModelHolderBase), (), (), ())
};
class UIUniversalBoxItemViewModelHolder : public ViewModelHolder<UIUniversalBoxItemViewModel> {
    BOOST_DESCRIBE_CLASS(UIUniversalBoxItemViewModelHolder, (ViewModelHolderBase), (), (), ())
};
class UIUniversalBoxItemsDeckHolder : public ViewModelHolder<UIUniversalBoxItemsDeckViewModel> {
    BOOST_DESCRIBE_CLASS(UIUniversalBoxItemsDeckHolder, (ViewModelHolderBase), (), (), ())
};
class UIUniversalBoxItemWidget : public UIViewModelScrollItem<UIUniversalBoxItemViewModel> {
    BOOST_DESCRIBE_CLASS(UIUniversalBoxItemWidget, (UIScrollItem), (), (), ())
};
class UIUniversalBoxItemsDeckWidget : public UIViewModelScrollItem<UIUniversalBoxItemsDeckViewModel> {
    BOOST_DESCRIBE_CLASS(UIUniversalBoxItemsDeckWidget, (UIScrollItem), (), (), ())
};

// Nothing reads these objects; constructing them during static initialisation is their whole
// purpose. Removing one as unused would take away the binding or registration of its type.
static const BindableViewModel<UIFormUniversalBoxViewModel> bindableForm;
static const BindableViewModel<UIUniversalBoxItemViewModel> bindableCard;
static const BindableViewModel<UIUniversalBoxItemsDeckViewModel> bindableDeck;
static const Registered<UIFormUniversalBox> form;
static const Registered<UIFormUniversalBoxViewModelHolder> formHolder;
static const Registered<UIUniversalBoxItemViewModelHolder> cardHolder;
static const Registered<UIUniversalBoxItemsDeckHolder> deckHolder;
static const Registered<UIUniversalBoxItemWidget> cardWidget;
static const Registered<UIUniversalBoxItemsDeckWidget> deckWidget;

// ---- A thing in a box

std::string UniversalBoxItem::GetDescriptionText() const {
    // The rarity is looked up by id as for a pseudo item, whatever the type is, and is then passed
    // on. It matters when the text comes from the base class.
    return GetDescriptionText(type, Id(), InventoryHelper::GetPseudoItemDataByCode(Id()).rarity);
}

// The group is chosen by the kind passed in, not by the item's own type. Since one branch is
// nullopt, the expression yields a temporary copy, which the const reference keeps alive until the
// function ends.
std::string UniversalBoxItem::GetDescriptionText(PassRewardType kind, int32_t number, RarityType rewardRarity) const {
    const auto& group = kind == PassRewardType::rarity   ? Rarity
                        : kind == PassRewardType::pseudo ? Fragment
                                                         : std::nullopt;
    // An empty text counts the same as a missing group: both fall back to the base class, so a
    // group may leave its description blank.
    const std::string own = group ? group->DescriptionText.Text() : "";
    return own.empty() ? PassRewardDataItem::GetDescriptionText(kind, number, rewardRarity) : own;
}

// A full card uses its number as the name of its icon, so id 12 gives "12". Other kinds leave the
// choice to the base class.
RewardIcon UniversalBoxItem::GetIconId() const {
    return type == PassRewardType::card_full ? RewardIcon{std::to_string(Id())} : PassRewardDataItem::GetIconId();
}

// ---- Its card

static Color ColorOf(std::string_view html) {
    // Text that is not a colour gives fully transparent black instead of an error. Channels go
    // from 0–255 to 0–1, so 51 becomes 0.2; the float divisor matters, as whole-number division
    // would turn everything below 255 into 0.
    const Color32 color = ParseColor(html).value_or(Color32{0, 0, 0, 0});
    return {color.r / 255.0f, color.g / 255.0f, color.b / 255.0f, color.a / 255.0f};
}

// The order matters: SetupCommon writes general values first, and the branches for particular
// kinds then overwrite some of them. Rarity and card fragment leave early because they fill the
// card in their own way.
void UIUniversalBoxItemViewModel::UpdateStaticData() {
    const PassRewardType kind = Model.Item->type;
    LogicalGroupIdProperty.SetValue(std::string(NameOf(kind)));
    IsLootMode.SetValue(Model.IsLoot);
    ChanceText.SetValue(
        Strings::Upper(GlobalConstants::FormBuildingUpgradeConstants::PseudoItemsDropChansePrefix.Text()));
    if (kind == PassRewardType::rarity) return SetupRarity();
    if (kind == PassRewardType::card_fragment) return SetupCardFragment();
    SetupCommon();
    if (kind == PassRewardType::card_full) {
        SetupFullCard();
    } else if (kind == PassRewardType::unknown_card_full) {
        // The "+3" that SetupCommon wrote is moved to the grouped count before the label replaces
        // it. The other way round, both properties would hold the label.
        GroupedCardsCount.SetValue(ItemContentCount.Value());
        ItemContentCount.SetValue(
            std::string(GlobalConstants::CardsFragmentsConstants::UniversalBoxCardFragment.Text()));
    } else if (kind == PassRewardType::pseudo) {
        SetupPseudo();
    } else {
        // Kinds without a layout of their own share one group, which replaces the name set from
        // the kind at the top.
        LogicalGroupIdProperty.SetValue("default");
        RotationEffectActivity.SetValue(kind == PassRewardType::dark_matter);
    }
    SetIcon();
}

void UIUniversalBoxItemViewModel::SetupCommon() {
    const UniversalBoxItem& item = *Model.Item;
    InfoButtonActivity.SetValue(!item.GetDescriptionText().empty());
    GroupedRarityDescriptionActivity.SetValue(false);
    // A missing maximum is treated as 0, which the next test reads as no maximum.
    const int32_t most = item.maxCount.value_or(0);
    // The "up to" text needs a real range and no exact count. With count 0, minimum 1 and maximum
    // 5 it shows up to 5; with minimum and maximum both 3 it falls through to "+3"; with count 4
    // it shows "+4" whatever the range.
    if (item.count < 1 && most != 0 && most != item.minCount)
        return ItemContentCount.SetValue(L10N::Format("fer_video_ads_up_to_ruby", {TextHelper::ToDigitNumber(most)}));
    ItemContentCount.SetValue("+" + TextHelper::ToDigitNumber(item.count != 0 ? item.count : item.minCount));
}

void UIUniversalBoxItemViewModel::SetIcon() {
    const RewardIcon icon = Model.Item->GetIconId();
    // Full cards put their picture in a separate property. An empty icon id leaves the old value
    // in place, whereas the rarity action below is written each time and so is also cleared.
    if (!icon.IconId.empty())
        (Model.Item->type == PassRewardType::card_full ? CardIconId : IconId).SetValue(icon.IconId);
    RarityActionActivity.SetValue(!icon.RarityActionIcon.empty());
    RarityActionId.SetValue(icon.RarityActionIcon);
}

void UIUniversalBoxItemViewModel::SetupCardFragment() {
    // A code that is not a number leaves the card without a fragment view model. For this kind
    // neither the common values nor the icon are set here: the nested view model receives the same
    // item and has to supply what is shown.
    if (!Strings::ParseInt(Model.Item->code)) return;
    const auto fragment = New<DroppedCardFragmentViewModel>(*Holder::CardsHelper);
    fragment->SetModel(Model.Item);
    DroppedCardFragmentViewModelProperty.SetValue(fragment);
}

void UIUniversalBoxItemViewModel::SetupFullCard() {
    const std::vector<CardItem> cards = Holder::CardsHelper->GetCards(Model.Item->Id());
    // The first card found decides the border. If there is none, the border stays as it was.
    if (!cards.empty()) BorderId.SetValue(std::string(EnumUtils::GetBorderSpriteId(cards.front().Rarity)));
    const int32_t count = Model.Item->minCount;
    FullCardCountIsVisible.SetValue(count >= 2);
    // This replaces the "+n" from SetupCommon. One card shows no count at all, while three give an
    // X at 80% size followed by 3.
    ItemContentCount.SetValue(count < 2 ? "" : Format("<size=80%>X</size>{0}", count));
}

void UIUniversalBoxItemViewModel::SetupRarity() {
    // A group brings ready-made texts, icon and colours, so nothing is derived from the item and
    // the method ends here. Without a group the item is shown like a common one, dressed by the
    // rarity found for its code.
    if (const auto& group = Model.Item->Rarity) {
        InfoButtonActivity.SetValue(false);
        RarityActionActivity.SetValue(false);
        GroupedRarityDescriptionActivity.SetValue(true);
        IconId.SetValue(group->IconId);
        BorderId.SetValue(group->RarityBorderId);
        GroupedRarityDescription.SetValue(group->NameText.Text());
        ItemContentCount.SetValue(group->ItemsCountText.Text());
        RarityBackColor.SetValue(ColorOf(group->RarityBackColorHex));
        RarityBackColorFade.SetValue(ColorOf(group->RarityBackColorFadeHex));
        return;
    }
    SetupCommon();
    // SetupCommon has already run, so an item whose code is not a number still shows its count,
    // but gets no border, colours or icon from here.
    if (!Strings::ParseInt(Model.Item->code)) return;
    const RarityType rarity = InventoryHelper::GetInventoryItemByCode(Model.Item->Id()).rarity;
    const auto [back, fade] = GlobalConstants::CardsFragmentsConstants::GetContainerItemColorsByRarity(rarity);
    // Legendary items borrow the border of Rare ones, while their back colours still follow the
    // real rarity.
    BorderId.SetValue(
        std::string(EnumUtils::GetBorderSpriteId(rarity == RarityType::Legendary ? RarityType::Rare : rarity)));
    RarityBackColor.SetValue(back);
    RarityBackColorFade.SetValue(fade);
    SetIcon();
}

void UIUniversalBoxItemViewModel::SetupPseudo() {
    const auto& group = Model.Item->Fragment;
    // Without a group the count from SetupCommon stays on the card, and UpdateStaticData still
    // goes on to set the icon.
    if (!group) return zoLog::Error(this, "SetupPseudo -> Fragment is null");
    PseudoIcon.SetValue(group->IconId);
    PseudoDescription.SetValue(group->NameText.Text());
    ItemContentCount.SetValue(group->ItemsCountText.Text());
    DropChanceCountText.SetValue(group->DropChanceCountText.Text());
    DropChancePrefix.SetValue(group->DropChanceText.Text());
    // The two drop chance texts are written in either case; this flag decides whether their group
    // is visible.
    DropChanceGroupVisibility.SetValue(group->HasDropChanceInfo());
}

void UIUniversalBoxItemsDeckViewModel::UpdateStaticData() {
    // Clearing first makes a repeated update replace the cards instead of adding them a second
    // time.
    BoxItems.Clear();
    BoxItems.AddRange(Model);
}

// ---- The window

using BoxWindow = UIFormUniversalBoxViewModel;

// Builds new card view models in the order of the items. The deck and later animation requests
// hold references to the same objects, so a card revealed during the animation is the one shown in
// the deck.
void UIFormUniversalBoxViewModel::ShowItems(const std::vector<Ref<UniversalBoxItem>>& items, bool isLoot) {
    _cards.clear();
    for (const Ref<UniversalBoxItem>& item : items) {
        _cards.push_back(New<UIUniversalBoxItemViewModel>());
        _cards.back()->SetModel({item, isLoot});
        _cards.back()->SetItemActivity(!isLoot); // The opening reveals the loot.
    }
    const auto deck = New<UIUniversalBoxItemsDeckViewModel>();
    deck->SetModel(_cards);
    BoxContentDeck.SetValue(deck);
}

// Holds what the requests have in common; callers add their own flags and callbacks. The box must
// be set, as it is dereferenced here. The request carries the window's own token, while the tasks
// below wait on the token given to them, so the two can end at different times.
UniversalContainerParams UIFormUniversalBoxViewModel::AnimationRequest() const {
    return {.ContainerIndex = Model.UniversalBox->modelName,
            .TagIndex = Model.UniversalBox->sealName,
            .ItemViews = _cards,
            .CancellationToken = _token,
            .fromScrPoint = Model.HarvesterMoveFromScrPoint};
}

void UIFormUniversalBoxViewModel::UpdateStaticData() {
    using enum UniversalBox::PreviewMode;
    BoxName.SetValue(Model.BoxName.Text());
    BoxDescription.SetValue(Model.BoxDescription.Text());
    OpenButtonText.SetValue(Model.OpenButtonText.Text());
    LootButtonText.SetValue(Model.LootButtonText.Text());
    ShowItems(Model.PossibleRewards, /*isLoot=*/false);
    // In these two modes the player gets no open or close button, and the loot button appears when
    // the animation ends. Preview offers just the close button; the remaining modes offer both
    // open and close.
    const bool opensByItself = Model.Mode == Loot || Model.Mode == OpenBoxWithoutPreview;
    ShowOpenButton.SetValue(!opensByItself && Model.Mode != Preview);
    ShowLootButton.SetValue(false);
    ShowCloseButton.SetValue(!opensByItself);
    UniversalContainerParams request = AnimationRequest();
    request.StartOpenAnimation = Model.Mode == Loot;
    if (opensByItself)
        request.OnAnimationEndCallback = [self = Handle<BoxWindow>(this)] {
            if (self) self->ShowLootButton.SetValue(true);
        };
    OpenAnimationViewDataProperty.SetValue(request);
}

void UIFormUniversalBoxViewModel::SetupBoxesCounterToOpen(int32_t boxesCounter) {
    // Zero or less hides the counter, though its text is still updated.
    ContainersLeftCountVisibility.SetValue(boxesCounter > 0);
    ContainersLeftCount.SetValue(
        FormatOrAsIs(GlobalConstants::FormInventoryConstants::BoxesToOpenCountFormat.Text(), boxesCounter));
}

// Shows the loot, asks for the animation and waits until the view reports its end or the token
// stops the wait; there is no time limit. The items are taken by value because the coroutine
// suspends. It uses this object again after the wait, so the view model has to live that long.
Task<> UIFormUniversalBoxViewModel::OpenContainer(std::vector<Ref<UniversalBoxItem>> items, bool withOpenAnimation,
                                                  bool withoutHarvesterSetupAnimation, CancellationToken token) {
    ShowItems(items, /*isLoot=*/true);
    ShowOpenButton.SetValue(false);
    ShowLootButton.SetValue(false);
    // The flag starts as false and is shared, because the callback stored in the property can
    // outlive this coroutine. A captured local reference would then dangle.
    const auto ended = std::make_shared<bool>();
    UniversalContainerParams request = AnimationRequest();
    request.StartOpenAnimation = withOpenAnimation;
    request.WithoutHarvesterSetupAnimation = withoutHarvesterSetupAnimation;
    request.OnAnimationEndCallback = [ended] { *ended = true; };
    OpenAnimationViewDataProperty.SetValue(request);
    co_await Frame::Until([ended] { return *ended; }, token).Quietly();
    // If the wait ended through the token, the flag is still false and the loot button stays
    // hidden.
    ShowLootButton.SetValue(*ended);
}

// Works like OpenContainer with a different callback, but leaves cards and buttons alone. It
// returns no result, so a caller that must tell arrival from cancellation has to check its token.
Task<> UIFormUniversalBoxViewModel::StartSetupHarvesterAnimation(CancellationToken token) {
    const auto arrived = std::make_shared<bool>();
    UniversalContainerParams request = AnimationRequest();
    request.OnHarvesterSetupAnimationFinished = [arrived] { *arrived = true; };
    OpenAnimationViewDataProperty.SetValue(request);
    co_await Frame::Until([arrived] { return *arrived; }, token).Quietly();
}

void UIFormUniversalBoxViewModel::ChangeOpenAnimationSpeed(float speed) {
    // The view model does not know the animated parts. It publishes a function that the view can
    // call with its list of them, and the speed is captured by value since that call may come
    // after this method has returned.
    GetLocalSpeedChangeable.SetValue([speed](const SpeedChangeableItems& parts) {
        for (ILocalAnimationSpeedChangable* part : parts) part->ChangeSpeed(speed);
    });
}

} // namespace orvanta

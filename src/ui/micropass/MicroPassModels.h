#pragma once

#include "features/rewards/OfferRewardWidgetModel.h"
#include "sync/commands/PassActions.h"
#include "ui/widgets/UIButtonModel.h"

namespace orvanta {

// The scripts describe the micro passes with these records. Times are the server's seconds.

enum class MicroPassRewardItemStatus : int32_t {
    NotAvailable = 0,
    Available = 1,
    Received = 2,
    LockedWithoutPaidPass = 3
};
BOOST_DESCRIBE_ENUM(MicroPassRewardItemStatus, NotAvailable, Available, Received, LockedWithoutPaidPass)

class MicroPassRewardItem : public RefCounted {
public:
    MicroPassRewardItemStatus status{};
    MicroPassType passType{};
    Ref<OfferRewardWidgetModel> reward;
    std::optional<Label> rewardError; // why it can't be claimed now
    std::string code;
    BOOST_DESCRIBE_CLASS(MicroPassRewardItem, (), (status, passType, reward, rewardError, code), (), ())
};

struct MicroPassItemProgressData {
    int32_t HaveProgress = 0, NeedProgress = 0;
    float Progress01 = 0;
    BOOST_DESCRIBE_CLASS(MicroPassItemProgressData, (), (HaveProgress, NeedProgress, Progress01), (), ())
};

class MicroPassItem : public RefCounted { // a stage
public:
    Ref<MicroPassRewardItem> Free, Paid;
    int32_t RewardId = 0;
    MicroPassItemProgressData ProgressData;
    BOOST_DESCRIBE_CLASS(MicroPassItem, (), (Free, Paid, RewardId, ProgressData), (), ())
};

struct MicroPassTopSquadsItem { // the ranking of squads
    std::string Id, ResourceIcon;
    bool ShowProgress = false;
    Label RankText, SquadText, TopGeneratedAt; // The last one is a format for the time.
    BOOST_DESCRIBE_CLASS(MicroPassTopSquadsItem, (),
                         (Id, ResourceIcon, ShowProgress, RankText, SquadText, TopGeneratedAt), (), ())
};

class MicroPassArtItem : public RefCounted { // a picture between the stages
public:
    std::string Url;        // its address; else the number of a page of the comic, from 1
    std::string ComicsPath; // in the resources
    bool IsLocked = false, ShowRightProgressArrows = false, ShowLeftProgressArrows = false, ShowProgress = false,
         DisableArtBlurMask = false;
    std::optional<int32_t> PageIndex() const; // from 0; none when the address is no number
    BOOST_DESCRIBE_CLASS(MicroPassArtItem, (),
                         (Url, ComicsPath, IsLocked, ShowRightProgressArrows, ShowLeftProgressArrows, ShowProgress,
                          DisableArtBlurMask),
                         (), ())
};

struct MicroPassReward { // a row of the window: the first of these that is there
    Ref<MicroPassItem> PassItem;
    Ref<MicroPassArtItem> ArtItem;
    std::optional<MicroPassTopSquadsItem> TopSquadsItem;
    BOOST_DESCRIBE_CLASS(MicroPassReward, (), (PassItem, ArtItem, TopSquadsItem), (), ())
};

struct MicroPassUnlockPaidLineData {
    Label Title, BoughtText;
    Ref<UIButtonModel> ActionButton;
    std::optional<int32_t> InApp; // It is sold for money.
    BOOST_DESCRIBE_CLASS(MicroPassUnlockPaidLineData, (), (Title, BoughtText, ActionButton, InApp), (), ())
};

struct TopCooldownData { // The pass is over for the player, while the squads are still ranked.
    Label EventFinishedText;
    int32_t Cooldown = 0; // the ranking's end
    BOOST_DESCRIBE_CLASS(TopCooldownData, (), (EventFinishedText, Cooldown), (), ())
};

struct HurryUpMessageData {
    Label Title, Message;
    BOOST_DESCRIBE_CLASS(HurryUpMessageData, (), (Title, Message), (), ())
};

class MicroPassData : public RefCounted {
public:
    int32_t Code = 0;
    std::string ProgressResourceName, ProgressIcon; // Its gains advance the pass.
    Label Name, Description, CooldownText, TopSquadsButtonText;
    std::vector<Label> DescriptionItems; // what to do
    std::optional<int32_t> EndDate;
    int32_t CurrentItemIndex = 0, FirstAvalilableToClaimRewardIndex = -1;
    bool PaidLineBought = false, AllRewardsClaimed = false, ProgressMaxed = false;
    std::optional<HurryUpMessageData> HarryUpUnlockPaidLinePrompt;
    std::vector<MicroPassReward> Rewards;
    MicroPassUnlockPaidLineData UnlockPaidLineData;
    std::optional<Label> UnlockLevelDeduvaeCost;
    std::string ArtBackground;               // address of a picture
    std::vector<int32_t> ArtBackgroundColor; // red, green, blue and opacity, up to 255
    std::optional<TopCooldownData> TopCooldown;
    bool EventForPlayerEndedByTopCooldown = false;
    std::vector<int32_t> RowsToTakeFrom() const; // of Rewards
    BOOST_DESCRIBE_CLASS(MicroPassData, (),
                         (Code, ProgressResourceName, ProgressIcon, Name, Description, CooldownText,
                          TopSquadsButtonText, DescriptionItems, EndDate, CurrentItemIndex,
                          FirstAvalilableToClaimRewardIndex, PaidLineBought, AllRewardsClaimed, ProgressMaxed,
                          HarryUpUnlockPaidLinePrompt, Rewards, UnlockPaidLineData, UnlockLevelDeduvaeCost,
                          ArtBackground, ArtBackgroundColor, TopCooldown, EventForPlayerEndedByTopCooldown),
                         (), ())
};

enum class PromoItemState : int32_t { Unavailable = 0, Available = 1, Reserved = 2, Bought = 3 };
BOOST_DESCRIBE_ENUM(PromoItemState, Unavailable, Available, Reserved, Bought)

class MicroPassPresaleOfferItem : public RefCounted {
public:
    Label Title, Cooldown, PriceText, OldPriceText;
    std::vector<Ref<OfferRewardWidgetModel>> RewardWidgets; // two are shown
    PromoItemState State{};
    int32_t ActiveTill = 0;
    std::string PromoImage; // address of a picture
    BOOST_DESCRIBE_CLASS(MicroPassPresaleOfferItem, (),
                         (Title, Cooldown, PriceText, OldPriceText, RewardWidgets, State, ActiveTill, PromoImage), (),
                         ())
};

class MicroPassPresaleData : public RefCounted { // what is sold before a pass begins
public:
    bool Available = false, OffersBought = false;
    int32_t ActiveTill = 0;
    Label Title, BoughtTitle, Description1, Description2, BoughtDescription1, BoughtDescription2, Cooldown,
        BoughtCooldown;
    std::string ResourceCount, ResourceIcon; // a bonus
    std::vector<Ref<MicroPassPresaleOfferItem>> Offers;
    BOOST_DESCRIBE_CLASS(MicroPassPresaleData, (),
                         (Available, OffersBought, ActiveTill, Title, BoughtTitle, Description1, Description2,
                          BoughtDescription1, BoughtDescription2, Cooldown, BoughtCooldown, ResourceCount, ResourceIcon,
                          Offers),
                         (), ())
};

class MicroPassButton : public RefCounted { // a pass as its buttons show it
public:
    std::string IconId, BackType, AvailableRewardsCount;
    Label ProgressText, FormButtonCooldownText;
    float Progress01 = 0;
    bool ShowAvailableRewardsCount = false;
    int32_t ProgressTotal = 0;
    std::optional<Label> CooldownText;
    Ref<UIButtonModel> ClaimButton;
    Ref<MicroPassData> MicroPass;
    Ref<MicroPassPresaleData> Presale; // while the pass has not begun
    std::optional<int32_t> EndDate() const { return MicroPass->EndDate; }
    BOOST_DESCRIBE_CLASS(MicroPassButton, (),
                         (IconId, BackType, AvailableRewardsCount, ProgressText, FormButtonCooldownText, Progress01,
                          ShowAvailableRewardsCount, ProgressTotal, CooldownText, ClaimButton, MicroPass, Presale),
                         (), ())
};

class MicroPassesModel : public RefCounted {
public:
    std::vector<Ref<MicroPassButton>> Buttons;
    BOOST_DESCRIBE_CLASS(MicroPassesModel, (), (Buttons), (), ())
};

class MicroPassButtonResult : public RefCounted {
public:
    Ref<MicroPassButton> Button;
    BOOST_DESCRIBE_CLASS(MicroPassButtonResult, (), (Button), (), ())
};

struct MicroPassClaimError {
    std::optional<Label> error;
    BOOST_DESCRIBE_CLASS(MicroPassClaimError, (), (error), (), ())
};

} // namespace orvanta

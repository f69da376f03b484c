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
    // Tells why the reward can't be claimed now.
    std::optional<Label> rewardError;
    std::string code;
    BOOST_DESCRIBE_CLASS(MicroPassRewardItem, (), (status, passType, reward, rewardError, code), (), ())
};

struct MicroPassItemProgressData {
    int32_t HaveProgress = 0, NeedProgress = 0;
    float Progress01 = 0;
    BOOST_DESCRIBE_CLASS(MicroPassItemProgressData, (), (HaveProgress, NeedProgress, Progress01), (), ())
};

class MicroPassItem : public RefCounted {
public:
    Ref<MicroPassRewardItem> Free, Paid;
    int32_t RewardId = 0;
    MicroPassItemProgressData ProgressData;
    BOOST_DESCRIBE_CLASS(MicroPassItem, (), (Free, Paid, RewardId, ProgressData), (), ())
};

struct MicroPassTopSquadsItem {
    std::string Id, ResourceIcon;
    bool ShowProgress = false;
    Label RankText, SquadText, TopGeneratedAt; // The last one is a format for the time.
    BOOST_DESCRIBE_CLASS(MicroPassTopSquadsItem, (),
                         (Id, ResourceIcon, ShowProgress, RankText, SquadText, TopGeneratedAt), (), ())
};

// Is a picture between the stages.
class MicroPassArtItem : public RefCounted {
public:
    // It is the picture's address, or else the number of a page of the comic, counted from 1.
    std::string Url;
    std::string ComicsPath;
    bool IsLocked = false, ShowRightProgressArrows = false, ShowLeftProgressArrows = false, ShowProgress = false,
         DisableArtBlurMask = false;
    // Counts from 0, and gives none when the address is no number.
    std::optional<int32_t> PageIndex() const;
    BOOST_DESCRIBE_CLASS(MicroPassArtItem, (),
                         (Url, ComicsPath, IsLocked, ShowRightProgressArrows, ShowLeftProgressArrows, ShowProgress,
                          DisableArtBlurMask),
                         (), ())
};

// Describes a row of the window. The first of these that is there counts.
struct MicroPassReward {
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
    int32_t Cooldown = 0;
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
    // They say what to do.
    std::vector<Label> DescriptionItems;
    std::optional<int32_t> EndDate;
    int32_t CurrentItemIndex = 0, FirstAvalilableToClaimRewardIndex = -1;
    bool PaidLineBought = false, AllRewardsClaimed = false, ProgressMaxed = false;
    std::optional<HurryUpMessageData> HarryUpUnlockPaidLinePrompt;
    std::vector<MicroPassReward> Rewards;
    MicroPassUnlockPaidLineData UnlockPaidLineData;
    std::optional<Label> UnlockLevelDeduvaeCost;
    // It is the address of a picture.
    std::string ArtBackground;
    // Holds red, green, blue and opacity, up to 255.
    std::vector<int32_t> ArtBackgroundColor;
    std::optional<TopCooldownData> TopCooldown;
    bool EventForPlayerEndedByTopCooldown = false;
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
    // Two of them are shown.
    std::vector<Ref<OfferRewardWidgetModel>> RewardWidgets;
    PromoItemState State{};
    int32_t ActiveTill = 0;
    // It is the address of a picture.
    std::string PromoImage;
    BOOST_DESCRIBE_CLASS(MicroPassPresaleOfferItem, (),
                         (Title, Cooldown, PriceText, OldPriceText, RewardWidgets, State, ActiveTill, PromoImage), (),
                         ())
};

// Describes what is sold before a pass begins.
class MicroPassPresaleData : public RefCounted {
public:
    bool Available = false, OffersBought = false;
    int32_t ActiveTill = 0;
    Label Title, BoughtTitle, Description1, Description2, BoughtDescription1, BoughtDescription2, Cooldown,
        BoughtCooldown;
    // They describe a bonus.
    std::string ResourceCount, ResourceIcon;
    std::vector<Ref<MicroPassPresaleOfferItem>> Offers;
    BOOST_DESCRIBE_CLASS(MicroPassPresaleData, (),
                         (Available, OffersBought, ActiveTill, Title, BoughtTitle, Description1, Description2,
                          BoughtDescription1, BoughtDescription2, Cooldown, BoughtCooldown, ResourceCount, ResourceIcon,
                          Offers),
                         (), ())
};

class MicroPassButton : public RefCounted {
public:
    std::string IconId, BackType, AvailableRewardsCount;
    Label ProgressText, FormButtonCooldownText;
    float Progress01 = 0;
    bool ShowAvailableRewardsCount = false;
    int32_t ProgressTotal = 0;
    std::optional<Label> CooldownText;
    Ref<UIButtonModel> ClaimButton;
    Ref<MicroPassData> MicroPass;
    // It exists while the pass has not begun.
    Ref<MicroPassPresaleData> Presale;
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

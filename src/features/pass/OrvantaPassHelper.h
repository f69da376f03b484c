#pragma once

#include "engine/base/Event.h"
#include "engine/base/Value.h"
#include "engine/base/tasks/Task.h"
#include "engine/draw/Texture.h"
#include "model/world/PassItemType.h"
#include "model/world/PassRewardData.h"
#include "ui/pass/UIPassPremiumRewardInfoItem.h"

namespace orvanta {

class ActionBase;
class ApplyChangesSignal;
class INotification;
class ITimer;
class Image;
class MapView;
class OrvantaPassButtonViewModel;
class OrvantaPassData;
class OrvantaPassPromoData;
class ShopItemDetails;
class SignalBus;
class ToolBase;
class Tween;
class UIPassBaseItem;
struct EmbassyItemClaimAnimationData;
struct OrvantaPassBubbleData;

struct CanDonatePassToken { // whether a player may be given a pass token, and why not
    bool result = false;
    Label error;
    BOOST_DESCRIBE_CLASS(CanDonatePassToken, (), (result, error), (), ())
};

// The season pass. It runs by months; stars open its levels, and each level has a reward on the free line and on the
// two premium lines. What its screens show comes from the scripts (OrvantaPassLuaHelper).
class OrvantaPassHelper {
public:
    explicit OrvantaPassHelper(SignalBus& signalBus);

    // ---- How rewards look (features/rewards/RewardLooks.cpp). The value is an amount, a percentage or a code.

    using PercentIcons = std::array<std::pair<int32_t, std::string_view>, 4>; // Each icon serves up to its percentage.
    static constexpr PercentIcons MineralsPercentToIconId{
        {{10, "1111211"}, {50, "1111212"}, {75, "1111213"}, {100, "1111214"}}};
    static constexpr PercentIcons UraniumPercentToIconId{
        {{10, "1111311"}, {50, "1111312"}, {75, "1111313"}, {100, "1111314"}}};
    static constexpr PercentIcons GoldOrePercentToIconId{
        {{10, "1111411"}, {50, "1111412"}, {75, "1111413"}, {100, "1111414"}}};
    static std::string GetIconIdByFillPercentage(const PercentIcons& table, int32_t value);
    static RewardIcon GetIconId(PassRewardType rewardType, int32_t value, bool embassy = false);
    static RewardTexts GetCountOrName(PassRewardType rewardType, int32_t value);
    static RewardTexts GetCountAndNameByPassRewardType(PassRewardType rewardType, int32_t value, bool embassy = false);

    // ---- The season (OrvantaPassHelper.cpp)

    static constexpr std::string_view TOKEN_ACCEPTED_ACTION_NAME = "__golden_pass_token_accepted",
                                      PassSeasonNamePrefix = "pass_season_name_",
                                      PremiumRewardHintFormat = "pc_pass_premium_reward_hint_{0}",
                                      SeasonStartedHintFormat = "pc_pass_season_label_{0}";
    using Hint = UIPassPremiumRewardInfoItem::HintData;
    static const std::array<Hint, 5> HintsData; // of the window that announces a season
    static constexpr std::array<std::string_view, 3> ShopGoldProfits{"pc_shop_profit_gold_1", "pc_shop_profit_gold_2",
                                                                     "pc_shop_profit_gold_3"};
    static constexpr std::array<std::string_view, 4> ShopDiamondProfits{
        "pc_shop_profit_diamond_1", "pc_shop_profit_diamond_2", "pc_shop_profit_diamond_3", "pc_shop_profit_diamond_4"};
    static inline Ref<Dictionary> TokenAcceptedDelayedActionData; // to run when the season begins

    static bool PassV2();
    static int32_t GetSeasonId(); // 0: none runs
    static int32_t GetSeasonStars();
    static int32_t GetSeasonsCount();
    static int32_t GetNextSeasonId();
    static int32_t GetSeasonTill(); // server seconds
    static std::string GetSeasonName(int32_t code);
    static std::string GetPremiumRewardHint(int32_t index);
    static std::string GetSeasonStartedHint(int32_t index);
    static std::string_view GetRewardsConfigName(int32_t ccLevel, bool golden);
    static Dictionary* GetPassConfig(bool golden);
    static Dictionary* GetPassConfig(int32_t ccLevel, bool golden, int32_t seasonId);
    static bool GoldenPassBought();
    static bool DiamondPassBought();
    static Ref<OrvantaPassData> GetOrvantaPassData();
    static bool CanClaimAnyReward();
    static void FillCurrentLevelProgress(OrvantaPassBubbleData& bubble); // its progress, counter and reward
    static Ref<OrvantaPassButtonViewModel> PassButtonViewModel();        // shared by all pass buttons
    static bool TryStartPassSeason(MapView& view);
    static void ExecuteTokenAcceptedDelayedAction();

    // ---- Tokens, which activate the golden line

    static constexpr int32_t DONATE_COOLDOWN_SEC = 60;
    static inline std::map<std::string, int32_t, std::less<>> DonateCooldowns; // by player, until when
    static int32_t GetBoughtTokensCount();
    static bool CanBuyTokensByLimit(const ShopItemDetails& item);
    static std::vector<std::string> GetUserNamesPassTokensDonatedFrom(); // in this season, and not yet announced
    static std::optional<std::string> ShouldShowGotPassTokenMessage();   // the giver; none: there is nothing to show
    static void RemoveDonatedFromInfo(std::string_view userNameDonatedFrom);
    static bool CanDonateByCooldown(std::string_view name);
    static void SetDonateCooldown(std::string_view name);
    static orvanta::CanDonatePassToken CanDonatePassToken(int32_t recipientCcLevel);

    // ---- Promotions and logos

    static Ref<OrvantaPassPromoData> GetOrvantaPassPromoData();
    static Ref<ITimer> GetGoldPromoTimer();    // none: the promotion is over
    static Ref<ITimer> GetDiamondPromoTimer(); // likewise
    static void LoadSeasonLogos();
    static void DownloadSeasonLogo(int32_t season, Callback<void(int32_t, Handle<Texture>)> completedCallback);

    // ---- Claims, and what is seen of them (OrvantaPassHelper.Claims.cpp)

    static void ExecutePassRewardAction(ToolBase& tool, PassItemType type,
                                        Callback<void(bool, const Ref<ActionBase>&)> callback);
    static void AddDebugValues(ActionBase& command);
    static void ControlAnimationsAfterClaim(MapView* view, ToolBase* senderTool, UIPassBaseItem* item,
                                            Ref<ActionBase> command, Callback<void()> animationCompletedCallback);
    static Task<> ControlEmbassyAnimationsAfterClaim(MapView* view, Ref<ToolBase> senderTool,
                                                     EmbassyItemClaimAnimationData animationData);
    static Task<> PlayClaimAnimation(Handle<Image> icon);

private:
    void OnApplyChangesSignal(const ApplyChangesSignal& signal);
    static Task<> AnimateClaim(Ref<ToolBase> tool, Handle<UIPassBaseItem> item, Ref<ActionBase> command,
                               Callback<void()> completed);
    static Task<> LoadLogo(int32_t season, std::string url, Callback<void(int32_t, Handle<Texture>)> completed);
    static Ref<Tween> GetAlphaTween(Image& icon);
    static Ref<Tween> GetMoveTween(Image& icon);
};

} // namespace orvanta

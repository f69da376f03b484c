/*
 * Turns the holiday event's configuration and the player's world into rows for the tree's screens.
 * GetSantaTreeItemsData reads the levels, grows their gifts and ends with a refresh; the refresh
 * writes progress and the highest available and claimed ids into the same level objects, and can
 * be repeated on that list later. GetState and ClaimError only compare those ids, so they mean
 * something only after a refresh. Gifts to the squad are read from their own configuration
 * section, and logos are loaded in the background and handed to a callback.
 */
#include "features/events/ChristmasHelper.h"

#include "assets/remote/TextureDownloadManager.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/PassConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Enums.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/base/text/Strings.h"
#include "engine/draw/Texture.h"
#include "features/events/SpecialEventsHelper.h"
#include "model/world/ConfigSearchHelper.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "model/world/PassRewardData.h"

namespace orvanta {

using Item = SpecialEventItemData;
using Events = SpecialEventsHelper;
using Read = DictionaryUtils;
using namespace GlobalConstants;

// GetSantaTreeItemsData gives this id to the first level as its left logo, and the scale and
// offset functions compare against it, so all of them must use the same text.
static constexpr std::string_view santa = "CrazySanta";

SpecialEventItemData::SpecialEventItemData() = default;
// Defined here because the header only declares the types that BuildCost and Reward point to; here
// they are complete.
SpecialEventItemData::~SpecialEventItemData() = default;

// Claimed is tested first, since a claimed level is normally an available one too. With 2
// available and 1 claimed, level 1 is Claimed, level 2 Normal and level 3 Locked.
SpecialEventItemData::States SpecialEventItemData::GetState() const {
    if (MaxClaimedRewardId >= Id) return States::Claimed;
    return MaxAvailableRewardId >= Id ? States::Normal : States::Locked;
}

// Normal in GetState is not enough to claim: the level must also follow directly on the last
// claimed one. With 3 available and 1 claimed, level 2 gives "", while level 3 is told to claim
// the earlier gifts first.
std::string SpecialEventItemData::ClaimError() const {
    if (MaxAvailableRewardId < Id) return DialogStrings::NextLevelChristmasTreeNeeded;
    if (MaxClaimedRewardId >= Id) return PassConstants::Claimed;
    return MaxClaimedRewardId + 1 < Id ? std::string(PassConstants::ClaimPreviousRewards) : "";
}

// ---- The levels of the tree

static Ref<Item> ReadLevel(const Dictionary* record, int32_t id) {
    const auto number = [record](std::string_view key) { return Read::GetIntOrDefault(record, key, 0); };
    const auto item = New<Item>();
    // The id is the level's position in the list, not its code; the icon, the order of claiming
    // and the comparisons in GetState all rest on it.
    item->Id = id;
    item->IconId = Format("santa_tree_{0}", id);
    item->Code = number("code");
    item->Level = number("level");
    item->UpgradeFrom = number("UpgradeFrom");
    item->UpgradeTo = number("UpgradeTo");
    item->RewardFirstCode = number("RewardFirstCode");
    const auto resource = EnumNamed<ResourceType>(Read::GetStringOrEmpty(record, "BuildResource"));
    item->BuildCost = New<CostValueType>(number("BuildCost"), resource.value_or(ResourceType::none));
    item->Reward = New<PassRewardData>();
    item->Reward->type = static_cast<PassRewardType>(number("RewardType"));
    item->Reward->count = number("RewardValue");
    return item;
}

// Overwrites the count with the grown one, so it must run once on a freshly read gift; a second
// call would grow the grown count. That is why the refresh leaves gifts alone.
static void GrowWithCenter(PassRewardData& gift) {
    const int32_t center = Holder::LibModel->GetFromOurWorldNoDry(WorldSections::User, "upgrades", "40100");
    gift.count = ConfigSearchHelper::GrownCount(gift.type, gift.count, center);
}

ChristmasHelper::Levels ChristmasHelper::GetSantaTreeItemsData() {
    Levels levels;
    const std::vector<Dictionary*> records = Events::GetSpecialEventObjectConfigsItems();
    for (const Dictionary* record : records) levels.push_back(ReadLevel(record, int32_t(levels.size()) + 1));
    // Without levels there is no front or back to write to below.
    if (levels.empty()) return levels;
    for (const Ref<Item>& level : levels) GrowWithCenter(*level->Reward);
    levels.front()->LeftLogoId = santa;
    // The last record belongs to the last level, as each record gave one level in the same order.
    const std::string decoration = Read::GetStringOrEmpty(records.back(), "RewardActionObjectRenderCode");
    levels.back()->RendererCode = decoration.empty() ? "95006" : decoration;
    RefreshSpecialEventItemDataItemsByLastActualInfo(levels);
    return levels;
}

void ChristmasHelper::RefreshSpecialEventItemDataItemsByLastActualInfo(const Levels& levels) {
    const IntKey tree(Events::GetCurrentSpecialEventObjectId());
    const auto ofTree = [&](std::string_view key) {
        return Holder::LibModel->GetFromOurWorldNoDry(WorldSections::Map, tree, key);
    };
    RefreshProgress(levels, ofTree("code"), ofTree("reward"), Events::GetSpecialEventResourcesCount());
}

// 0 can stand for "none" because ids start at 1; an unknown claimed code thus leaves each level
// unclaimed.
static int32_t IdOf(const ChristmasHelper::Levels& levels, int32_t code) { // 0: there is no such level
    const auto found = std::ranges::find(levels, code, [](const Ref<Item>& level) { return level->Code; });
    return found != levels.end() ? (*found)->Id : 0;
}

// Costs of the levels above the tree are summed, and each shows `have` as a share of the sum so
// far, not of its own cost. With two such levels costing 50 each and 80 in hand, the first is at 1
// and the second at 80 / 100 = 0.8. Codes must rise along the list, since both the reached levels
// and the running sum depend on it.
void ChristmasHelper::RefreshProgress(const Levels& levels, int32_t treeCode, int32_t claimedCode, int32_t have) {
    const int32_t available = IdOf(levels, treeCode), claimed = IdOf(levels, claimedCode);
    // Takes codes to be consecutive. At the top there is no such code, so the id is 0 and the mark
    // for the next level falls back to the available one.
    const int32_t next = IdOf(levels, treeCode + 1);
    int32_t cost = 0;
    bool isShort = false;
    for (const Ref<Item>& level : levels) {
        if (level->Code <= treeCode) {
            level->Progress = 1;
        } else {
            cost += level->BuildCost->Value;
            // Once a level is not full, those after it show 0, even though the stock would be a
            // share of their sum too. A sum of 0 counts as covered and avoids dividing by zero.
            level->Progress = isShort ? 0 : cost > 0 ? std::clamp(float(have) / float(cost), 0.f, 1.f) : 1;
        }
        isShort |= level->Progress < 1;
        // Icons grow from 0.8 in equal steps and stay below 1: with 5 levels they run 0.8, 0.84
        // and so on to 0.96.
        level->IconScale = 0.8f + float(level->Id - 1) * (1 - 0.8f) / float(levels.size());
        level->ResourcesHave = have;
        level->MaxAvailableRewardId = available;
        level->MaxClaimedRewardId = claimed;
        level->Selected = level->Code == treeCode;
        level->NextOrMaxAvailable = level->Id == (next > 0 ? next : available);
        level->IsMaxedInWorld = level->IsMaxed() && level->Selected;
    }
}

// ---- Gifts to the squad

std::vector<Ref<GiftToSquadData>> ChristmasHelper::GetGiftToSquadDataItems() {
    const Dictionary* tiers =
        Read::GetSection(Holder::ConfigQueryHelpers->GetConfigs(), {"christmas_tree_squad_reward"});
    const auto gifts = tiers ? GiftsOf(*tiers) : std::vector<Ref<GiftToSquadData>>();
    for (const auto& gift : gifts)
        for (const auto& reward : gift->RewardItems) GrowWithCenter(*reward);
    return gifts;
}

static Ref<PassRewardData> GiftOf(const std::string& type, const std::string& value) { // none: they are no numbers
    const auto kind = Strings::ParseInt(type), count = Strings::ParseInt(value);
    if (!kind || !count) return nullptr;
    const auto gift = New<PassRewardData>();
    gift->type = static_cast<PassRewardType>(*kind);
    gift->count = *count;
    return gift;
}

// Types and values are two lists matched by position, so a tier whose lists differ in length is
// dropped whole. In a kept tier, a pair that is not two numbers is dropped alone.
std::vector<Ref<GiftToSquadData>> ChristmasHelper::GiftsOf(const Dictionary& tiers) {
    std::vector<Ref<GiftToSquadData>> gifts;
    for (const auto& [key, written] : tiers) {
        const Dictionary* tier = written.AsDictionary();
        const std::vector<std::string> types = Read::GetListOrEmpty(tier, "RewardType"),
                                       values = Read::GetListOrEmpty(tier, "RewardValue");
        // Two absent lists would pass as equally long, so the key itself must be there; a tier
        // with empty lists is kept and may still carry the additional reward.
        if (!tier || !tier->Contains("RewardValue") || types.size() != values.size()) continue;
        const auto gift = New<GiftToSquadData>();
        gift->Level = Read::GetIntOrDefault(tier, "code", 0);
        gift->SantaTreeLevel = Read::GetIntOrDefault(tier, "ObjectLevel", 0);
        gift->SantaTreeXCount = Read::GetIntOrDefault(tier, "PlayersCount", 0);
        for (size_t i = 0; i < types.size(); ++i)
            if (const auto reward = GiftOf(types[i], values[i])) gift->RewardItems.push_back(reward);
        if (const int32_t classId = Read::GetIntOrDefault(tier, "AdditionalRewardObjectClassId", 0); classId > 0) {
            gift->RewardItems.push_back(New<PassRewardData>());
            gift->RewardItems.back()->AdditionalRewardObjectClassId = classId;
        }
        gifts.push_back(gift);
    }
    return gifts;
}

// ---- Logos

static Task<> LoadLogo(std::string logoId, std::string url,
                       Callback<void(const std::string&, Handle<Texture>)> callback) {
    // The coroutine takes its strings by value because it may still be waiting after DownloadLogo
    // has returned and the caller's strings are gone.
    const Handle<Texture> picture = co_await Holder::TextureDownloadManager->Load(url, -1, -1, /*addToPool=*/true);
    // The callback runs only for a picture that bears the requested address as its name; otherwise
    // there is just a warning, so a caller must not wait for an answer.
    if (picture && picture->Name() == url) co_return callback(logoId, picture);
    zoLog::Warn("ChristmasHelper", "Failed to download season texture " + url);
}

// An empty id gives no address, so nothing is loaded and the callback is not called.
void ChristmasHelper::DownloadLogo(const std::string& logoId,
                                   Callback<void(const std::string&, Handle<Texture>)> callback) {
    const std::string url =
        logoId.empty() ? "" : FormatOrAsIs(ConfigConstants::special_event_default_logo_url_format, logoId);
    if (!url.empty()) LoadLogo(logoId, url, std::move(callback)).Forget();
}

float ChristmasHelper::GetLogoScale(std::string_view iconId) {
    return iconId == santa ? 1.2f : 1;
}

float ChristmasHelper::GetLogoOffset(std::string_view iconId, bool leftLogo) {
    // Negative offsets belong to the left logo and positive ones to the right.
    if (leftLogo) return iconId == santa ? -20 : -22.5f;
    return iconId == santa ? 40 : 22.5f;
}

} // namespace orvanta

// Rewards that client and server must draw alike, and the claims of the season pass. Every draw comes from a counter
// that the world keeps, so a repeated command gives the same.

#include "model/modifiers/LibModifiers.h"
#include "config/ConfigConstants.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/DateTimeUtils.h"
#include "core/values/MersenneTwister.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Strings.h"
#include "features/pass/OrvantaPassHelper.h"
#include "features/skins/SkinsHelper.h"
#include "model/modifiers/ModifierValues.h"
#include "model/world/LibModel.h"
#include "model/world/PassRewardType.h"

namespace orvanta {

using namespace rules;

static LibModel& Model() {
    return *StaticDependenciesHolder::LibModel;
}

static void AddTo(std::string_view p1, std::string_view p2, std::string_view p3, int32_t amount) {
    Model().Set(p1, p2, p3, Model().Get(p1, p2, p3) + amount);
}

// Finds the card by a search through the configuration and returns null if the class has no card
// of level 1. Both callers allow for that: the season factor is then 1, and no card is unlocked.
static const Dictionary* FirstLevelCard(int32_t classId) {
    const Dictionary* cards = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigCards();
    for (const auto& [code, card] : *cards) {
        const Dictionary* config = card.AsDictionary();
        if (config != nullptr && Int(*config, "class_id", 0) == classId && Int(*config, "level", 0) == 1) {
            return config;
        }
    }
    return nullptr;
}

namespace {

// The fragments that a container may give: each kind of each card class that is open to the player, by weight.
class FragmentLottery {
public:
    // The weights and the classes must be complete before AddClass runs, because it appends one
    // running sum per weight for its class. Draw relies on this layout to get from a position back
    // to class and kind.
    FragmentLottery(const Dictionary& container, int32_t now)
        : _month(std::to_string(DateTimeUtils::DateFromTimestamp::calcDate(now).month)) {
        for (const std::string& weight : ConfigConstants::fragments_weights) {
            _weights.push_back(Int(Value(weight)));
        }
        FindClasses(container);
        for (const int32_t classId : _classes) {
            AddClass(classId);
        }
    }

    struct Prize {
        int32_t classId;
        int32_t kind; // from 1
    };
    std::optional<Prize> Draw(MersenneTwister& random) const {
        // The upper bound of Next is exclusive, so the roll can reach _total itself.
        const int32_t roll = random.Next(0, _total + 1);
        const auto hit = std::ranges::find_if(_sums, [roll](int32_t sum) { return sum >= roll; });
        // The last sum equals _total, so a miss means that no class is open and the list is empty.
        // The generator has moved on by one number even then.
        if (hit == _sums.end()) {
            return std::nullopt;
        }
        const auto index = static_cast<size_t>(hit - _sums.begin());
        // With three weights per class, position 3 is class 3 / 3 = 1, the second in the list, and
        // kind 3 % 3 + 1 = 1.
        return Prize{_classes[index / _weights.size()], static_cast<int32_t>(index % _weights.size()) + 1};
    }

private:
    // A card without months, or with an empty list of them, is open all year.
    bool IsInSeason(const Dictionary& card) const {
        const List* months = card["months"].AsList();
        return months == nullptr || months->Count() == 0 || Lists(card["months"], _month);
    }

    void FindClasses(const Dictionary& container) {
        const int32_t fame = Model().Get(WorldSections::User, "stats", "fame");
        // A container without this list doesn't restrict the classes.
        const Value* available = container.Find("available_classes");
        for (const auto& [code, element] : *StaticDependenciesHolder::ConfigQueryHelpers->GetConfigCards()) {
            const Dictionary* card = element.AsDictionary();
            const int32_t classId = card != nullptr ? Int(*card, "class_id", 0) : 0;
            // A class is open as soon as one of its cards passes these tests, and it is entered
            // once however many of them do. A class_id of 0 counts as no class.
            if (classId == 0 || fame < Int(*card, "fame", 0) || !IsInSeason(*card) ||
                std::ranges::find(_classes, classId) != _classes.end() ||
                (available != nullptr && !Lists(*available, std::to_string(classId)))) {
                continue;
            }
            _classes.push_back(classId);
        }
        // The position of a class decides which rolls hit it. Sorting makes that independent of
        // the order of the cards in the configuration.
        std::ranges::sort(_classes);
    }

    // The two lists are read in parallel, so months_prob needs an entry at the place of each
    // month. A factor of 3 there triples the weights of the class in that month; a month that
    // isn't listed leaves them alone.
    int32_t SeasonFactor(const Dictionary* card) const {
        const List* months = card != nullptr ? (*card)["months"].AsListOf(ValueKind::Text) : nullptr;
        const List* factors = card != nullptr ? (*card)["months_prob"].AsList() : nullptr;
        for (int32_t i = 0; months != nullptr && factors != nullptr && i < months->Count(); ++i) {
            if (*(*months)[i].AsText() == _month) {
                return Int((*factors)[i]);
            }
        }
        return 1;
    }

    void AddClass(int32_t classId) {
        // A class that the player doesn't have yet has code 0 and is weighed by its card of level
        // 1.
        const int32_t code = Model().Get(WorldSections::Cards, std::to_string(classId), "code");
        const Dictionary* card = code != 0 ? StaticDependenciesHolder::ConfigQueryHelpers->GetConfigCardByCode(code)
                                           : FirstLevelCard(classId);
        const int32_t factor = SeasonFactor(card);

        // Which kind is rare differs from player to player and from card to card.
        std::vector<int32_t> weights = _weights;
        // The shuffle has its own generator, so it takes no numbers from the one that draws the
        // prizes. The seed stays the same from one container to the next, and so does the order of
        // the weights, until an upgrade changes the code.
        MersenneTwister shuffle(static_cast<uint32_t>(code + Model().GetFirstRunAt(true) + classId));
        for (auto top = static_cast<int32_t>(weights.size()) - 1; top > 0; --top) {
            // The bound is exclusive, so other lies below top and the two places differ. Client
            // and server need the same bounds and the same direction of the loop to reach the same
            // order.
            const int32_t other = shuffle.Next(0, top);
            std::swap(weights[static_cast<size_t>(other)], weights[static_cast<size_t>(top)]);
        }
        for (const int32_t weight : weights) {
            // The sum runs on from class to class, so a single roll chooses class and kind
            // together.
            _total += factor * weight;
            _sums.push_back(_total);
        }
    }

    const std::string _month;
    std::vector<int32_t> _weights, _classes, _sums;
    int32_t _total = 0;
};

} // namespace

// An unknown container changes nothing, not even the seed. Otherwise the fragments are split over
// several draws, and a class won for the first time gets its card.
Ref<Dictionary> LibModifiers::open_container(Dictionary&, Dictionary& cmd, const Dictionary*) {
    const Dictionary* container = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigContainerByCode(
        std::to_string(Int(cmd, "container", 0)));
    if (container == nullptr) {
        return nullptr;
    }
    int32_t fragments = Int(*container, "fragments_count", 0);
    const int32_t draws = std::min(ConfigConstants::max_different_cards, fragments);
    int32_t seed = Model().Get(WorldSections::User, "stats", "cards_seed");
    const int32_t now = Int(cmd, "at", 0);
    // The first container starts from the time of the command, later ones from the stored seed. It
    // moves on by one per container, so the next one draws from another sequence.
    seed = (seed != 0 ? seed : now) + 1;
    Model().Set(WorldSections::User, "stats", "cards_seed", seed);

    MersenneTwister random(static_cast<uint32_t>(seed));
    const FragmentLottery lottery(*container, now);
    for (int32_t i = 0; i < draws; ++i) {
        const auto prize = lottery.Draw(random);
        // Without a prize the fragments stay undivided. This happens when no class is open, and
        // then it holds for the other draws as well.
        if (!prize) {
            continue;
        }
        // The last draw takes what is left, so the whole count is given out. Before that the bound
        // keeps one fragment for each draw still to come: with 10 fragments and 3 draws the first
        // gets at most 8, and if 2 remain, the second gets at most 1.
        const int32_t amount = i == draws - 1 ? fragments : random.Next(0, fragments + i + 2 - draws);
        const std::string classId = std::to_string(prize->classId);
        AddTo("cards", classId, std::to_string(prize->kind), amount);
        fragments -= amount;
        // The lottery was built before the loop, so a card unlocked here doesn't change the
        // weights for the draws that follow in this container.
        const Dictionary* card =
            Model().Get(WorldSections::Cards, classId, "code") == 0 ? FirstLevelCard(prize->classId) : nullptr;
        if (card != nullptr) {
            Model().Set(WorldSections::Cards, classId, "code", Int(*card, "code"));
        }
    }
    return nullptr;
}

Ref<Dictionary> LibModifiers::upgrade_card(Dictionary&, Dictionary& cmd, const Dictionary* item) {
    const std::string classId = std::to_string(Int(cmd, "card_class_id", 0));
    const Dictionary* card = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigCardByCode(
        Model().Get(WorldSections::Cards, classId, "code"));
    // No card and a card without a further level both give 0 here and end in the same failure.
    const int32_t next = card != nullptr ? Int(*card, "UpgradeTo", 0) : 0;
    if (next == 0) {
        return Failure(GlobalConstants::ActionsErrorsCodes::NotEnoughExperience);
    }
    const int32_t price = Int(*card, "fragments_to_upgrade", 0);
    // The kinds are numbered from 1, as in the prizes of the lottery, and the present card's price
    // is due in each of them. The new code is set after the last payment, so a failed one leaves
    // the card at its level.
    for (size_t kind = 1; kind <= ConfigConstants::fragments_weights.size(); ++kind) {
        const auto payment =
            Record({{"class", "cards"}, {"object", classId}, {"name", std::to_string(kind)}, {"value", price}});
        if (auto failure = subtract(*payment, cmd, item)) {
            return failure;
        }
    }
    Model().Set(WorldSections::Cards, classId, "code", next);
    return nullptr;
}

namespace {

class EmbassyExtras { // some of the items come with more than one piece
public:
    explicit EmbassyExtras(const Dictionary& cmd)
        : _extra(Int(cmd, "_additional_items_count", 0))
        , _most(Int(cmd, "_additional_different_items", 0)) {}
    // Different keys receive the extra pieces until _most of them have had some; a key that comes
    // up again gets none. With _extra 2 and _most 1, the first item comes three times and the ones
    // after it once.
    int32_t For(const std::string& key) {
        if (static_cast<int32_t>(_received.size()) >= _most || _received.contains(key)) {
            return 0;
        }
        if (_extra > 0) {
            _received.insert(key);
        }
        return _extra;
    }

private:
    const int32_t _extra, _most;
    std::set<std::string> _received;
};

} // namespace

// Draws _items_count items, of which at most one comes from those that the player must get once.
// Without picks the seed stays as it is.
Ref<Dictionary> LibModifiers::generate_embassy_items(Dictionary&, Dictionary& cmd, const Dictionary*) {
    int32_t picks = Int(cmd, "_items_count", 0);
    if (picks <= 0) {
        return nullptr;
    }
    const Value items = StaticDependenciesHolder::ConfigLoader->Value({TextIn(cmd, "_items_config")});
    if (items.AsDictionary() == nullptr) {
        throw InvalidOperationError("the embassy has no items");
    }
    std::vector<std::string> first, regular;
    for (const auto& [key, element] : *items.AsDictionary()) {
        const Dictionary* item = element.AsDictionary();
        const bool missing =
            item != nullptr && Bool(*item, "at_least_once", false) && Model().Get("pass", "embassy_items", key) == 0;
        (missing ? first : regular).push_back(key);
    }
    const int32_t stored = Model().Get("embassy", "other", "seed");
    // The seed works as for containers but has its own counter, so opening a container doesn't
    // shift the embassy's draws.
    const int32_t seed = (stored != 0 ? stored : Int(cmd, "at", 0)) + 1;
    MersenneTwister random(static_cast<uint32_t>(seed));
    EmbassyExtras extras(cmd);
    const auto pick = [&random](const std::vector<std::string>& from) {
        // The number is a place in the list, and the list follows the order of the configuration,
        // so that order is part of the result.
        return from[static_cast<size_t>(random.Next(0, static_cast<int32_t>(from.size())))];
    };
    if (!first.empty()) {
        const std::string key = pick(first);
        // Below version 1 the extras aren't asked at all, so this key doesn't use up one of the
        // different items that may get more.
        AddTo("embassy", "items", key, 1 + (Int(cmd, "version", 0) >= 1 ? extras.For(key) : 0));
        --picks;
    }
    // An item may be drawn more than once. If there are no regular ones, the remaining picks
    // lapse.
    for (; !regular.empty() && picks > 0; --picks) {
        const std::string key = pick(regular);
        AddTo("embassy", "items", key, 1 + extras.For(key));
    }
    Model().Set("embassy", "other", "seed", seed);
    return nullptr;
}

// Both lines of the pass share their stars: the line that is ahead has paid for the other.
Ref<Dictionary> LibModifiers::get_pass_reward(Dictionary&, Dictionary& cmd, const Dictionary*) {
    const bool golden = Bool(cmd, "golden", false);
    const std::string_view line = golden ? "claimed_golden" : "claimed";
    const int32_t claimed = Model().Get("pass", "reward", line);
    // Both tests come before the first write, so a refused claim changes neither stars nor levels.
    if (claimed >= Int(cmd, "_max_available_reward_id", 0) ||
        (golden && Model().Get("pass", "season", "golden") <= 0)) {
        return Failure(GlobalConstants::ActionsErrorsCodes::RewardNotAvailable);
    }
    const int32_t season = Model().Get("pass", "season", "id"), level = claimed + 1;
    // With three levels claimed on the other line and one on this, levels 2 and 3 cost nothing, as
    // 1 and 2 are below 3. Level 4 is charged, because the lines are then level. A season without
    // star prices needs 0.
    if (claimed >= Model().Get("pass", "reward", golden ? "claimed" : "claimed_golden")) {
        const Dictionary* stars = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigPassStarsForSeason(season);
        const int32_t need = stars != nullptr ? Int(*stars, "s" + std::to_string(level), 0) : 0;
        const int32_t have = Model().Get("pass", "season", "stars");
        if (have < need) {
            return Failure(GlobalConstants::ActionsErrorsCodes::NotEnoughStars);
        }
        Model().Set("pass", "season", "stars", have - need);
    }
    Model().Set("pass", "reward", line, level);

    const Dictionary* rewards = OrvantaPassHelper::GetPassConfig(Int(cmd, "cc_lvl", 0), golden, season);
    // The type of level 4 stands under t4 and its value under r4. Where an entry or the whole
    // configuration is missing, the level still counts as claimed and the reward is none with
    // value 0.
    const auto entry = [&](const char* prefix, const Value& missing) {
        const Value* found = rewards != nullptr ? rewards->Find(prefix + std::to_string(level)) : nullptr;
        return found != nullptr ? *found : missing;
    };
    cmd.Set("reward", entry("t", NameOf(PassRewardType::none)));
    cmd.Set("reward_val", entry("r", 0));
    return nullptr;
}

// The reward may be given by name or as a number in text form. The number isn't checked against
// the enum, so pass_reward must cope with values that it doesn't know.
static PassRewardType RewardTypeOf(const Dictionary& cmd) {
    const std::string text = TextIn(cmd, "reward", "none");
    if (const auto type = EnumNamed<PassRewardType>(text)) {
        return *type;
    }
    return static_cast<PassRewardType>(Int(Value(text)));
}

static void GiveResourcePercent(Dictionary& cmd, std::string_view resource, int32_t value) {
    const std::string code = "_" + std::string(resource) + "_rew";
    cmd.Set("reward_action", "inventory_fill_resource");
    cmd.Set("resource", resource);
    cmd.Set("inventory_item_code", code);
    // The reward is what is filled up, and the field holds the complement: a value of 30 gives 70.
    cmd.Set("MaxPercent", 100 - value);
    Model().Set(WorldSections::User, "shop_inventory", code, 1);
}

// Turns the reward and reward_val that get_pass_reward leaves in cmd into a reward_action with its
// fields, and marks the reward in the world. A type that no branch knows changes nothing.
Ref<Dictionary> LibModifiers::pass_reward(Dictionary&, Dictionary& cmd, const Dictionary*) {
    const PassRewardType type = RewardTypeOf(cmd);
    const int32_t value = Int(cmd, "reward_val", 0);
    const std::string code = std::to_string(value);
    switch (type) {
    case PassRewardType::minerals:
    case PassRewardType::uranium:
    case PassRewardType::gold_ore:
        cmd.Set("reward_action", "add_resource_to_limit");
        cmd.Set("__resource", NameOf(type));
        cmd.Set("__resource_val", value);
        AddTo("temp", "resources", "adds", 1);
        break;
    case PassRewardType::dark_matter:
        cmd.Set("reward_action", "_add_dark_matter");
        cmd.Set("__resource_val", value);
        Model().Set("pass", "reward", "dark_matter", 1);
        break;
    case PassRewardType::resource_minerals_percent:
        GiveResourcePercent(cmd, "minerals", value);
        break;
    case PassRewardType::resource_uranium_percent:
        GiveResourcePercent(cmd, "uranium", value);
        break;
    case PassRewardType::resource_gold_ore_percent:
        GiveResourcePercent(cmd, "gold_ore", value);
        break;
    case PassRewardType::cards_chest:
        cmd.Set("reward_action", "open_container");
        // The value is the code of the container, under the key that open_container reads.
        cmd.Set("container", value);
        AddTo("containers", code, "count", 1);
        break;
    case PassRewardType::card_full:
        cmd.Set("_card_code", SkinsHelper::GetSkinCode(value, true, false));
        cmd.Set("reward_action", "add_card_full");
        cmd.Set("card", value);
        Model().Set("pass", "reward", "card_full", 1);
        break;
    case PassRewardType::rarity:
        // This one goes straight into the inventory and sets no reward_action.
        AddTo("inventory_general", code, "count", 1);
        break;
    case PassRewardType::spice:
        cmd.Set("reward_action", "add_spice");
        cmd.Set("__resource_val", value);
        break;
    default:
        // The range test relies on the order of the enum: the crystal types must stay together
        // between these two names, and a type put among them is treated as a crystal.
        if ((type >= PassRewardType::entity_fr && type <= PassRewardType::impulse_cr) ||
            type == PassRewardType::statue_booster) {
            cmd.Set("reward_action", "add_crystal");
            cmd.Set("_crystal", NameOf(type));
            cmd.Set("_amount", value);
            Model().Set("pass", "reward", "crystal", 1);
        }
    }
    return nullptr;
}

} // namespace orvanta

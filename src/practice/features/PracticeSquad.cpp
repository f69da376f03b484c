/*
 * Builds the one squad from the recipe, the computer's players and the players in the game's
 * state, and puts it into an exchange both when a world is prepared and when squad_get_info asks
 * for it. Given units take another path: they are copied from the recipe into what is kept for the
 * player, lowered there by dismissals, and published through the hub's online record. Each change
 * to the kept units must be followed by ShowGifts, or the online record would still show the old
 * counts.
 */
#include "core/collections/DictionaryUtils.h"
#include "model/modifiers/ModifierValues.h"
#include "net/messages/OnlineRecord.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"
#include "practice/PracticeHub.h"
#include "practice/PracticePlayer.h"

namespace orvanta {
namespace {

using rules::Record;

constexpr int32_t squadId = 1;
// A lower number is a higher rank, which the std::max in AddSquad relies on.
constexpr int32_t commander = 0, sergeant = 1;

// There is one squad, which players share with some of the computer's.
class PracticeSquad : public PracticeFeature {
public:
    explicit PracticeSquad(const Server& server) : _game(server.Game), _hub(server.Hub) {
        _game.OnWorld([this](PracticeExchange& exchange) {
            AddGifts(exchange.Player);
            AddSquad(exchange);
        });
        _game.SetJudge("remove_unit_from_squad", [this](PracticeExchange& exchange, const Dictionary& command) {
            return Dismiss(exchange.Player, command);
        });
        _game.OnCommand("squad_get_info",
                        [this](PracticeExchange& exchange, const Dictionary&) { AddSquad(exchange); });
    }

private:
    void AddSquad(PracticeExchange& exchange) const;
    void AddGifts(const PracticePlayer& player);
    void ShowGifts(const PracticePlayer& player, const std::string& token);
    std::string Dismiss(const PracticePlayer& player, const Dictionary& command);

    PracticeGame& _game;
    PracticeHub& _hub;
};

// The units that others have given wait in the player's squad building, where all may see them.
void PracticeSquad::AddGifts(const PracticePlayer& player) {
    // The recipe's gifts are copied only while the player has none kept, so dismissed units don't
    // come back with the next world. The deep copy keeps dismissals from altering the recipe.
    const Value* gifts = FindPath(&_game.Played().Recipe(), {"squad", "gifts"});
    if (gifts && !player.Kept->Contains("gifts")) player.Kept->Set("gifts", gifts->DeepCopy());
    if (player.Kept->Contains("gifts")) ShowGifts(player, /*token=*/"");
}

// Needs "gifts" to be kept for the player already, which both callers check first. The donated
// units are started anew and filled with all the kept counts, so nothing of the earlier list
// remains.
void PracticeSquad::ShowGifts(const PracticePlayer& player, const std::string& token) {
    const auto show = [&gifts = *(*player.Kept)["gifts"].AsDictionary()](Halvex::OnlineRecordData& record) {
        Halvex::Counts& units = record.DonatedUnits.emplace();
        for (const auto& [code, count] : gifts) units[code] = count.ToInt();
    };
    _hub.ChangeOnline(player.Name, show, token);
}

// The command changes nothing in his world, so its rule is carried out by his game alone.
std::string PracticeSquad::Dismiss(const PracticePlayer& player, const Dictionary& command) {
    const std::string unit = command["unit_code"].ToText();
    const int32_t held = DictionaryUtils::Get(*player.Kept, "gifts", unit),
                  count = rules::Int(command, "units_to_remove");
    // With 5 held, removing 2 keeps 3, while 6 or -1 is refused before anything changes. Removing
    // 0 leaves the counts alone but still publishes the record with the command's token.
    if (!player.Kept->Contains("gifts") || count < 0 || count > held) return "bad action";
    if (count > 0) (*player.Kept)["gifts"].AsDictionary()->Set(unit, held - count);
    ShowGifts(player, rules::TextIn(command, "online_token", ""));
    return "";
}

// Without a "squad" in the played recipe, the exchange is left untouched.
void PracticeSquad::AddSquad(PracticeExchange& exchange) const {
    const Dictionary* membership = _game.Played().Recipe()["squad"].AsDictionary();
    if (membership == nullptr) return;
    const auto badge = Record({{"dc", 0}, {"bc", 40090160}, {"ic", 240240240}, {"b", "back_1"}, {"i", "image_1"}});
    const int32_t role = rules::Int(*membership, "role");
    const auto members = New<List>();
    const auto add = [&](const PracticePlayer& member, int32_t type) {
        const auto stat = [&](std::string_view key) {
            return DictionaryUtils::Get(*member.World, "user", "stats", key);
        };
        members->Add(Record({{"name", member.Name},
                             {"uid", member.Uid},
                             {"type", type},
                             {"level", stat("level")},
                             {"fame", stat("fame")}}));
    };
    // The game's computer players and the content's are matched by place, so both lists must keep
    // the same order. Those whose recipe names no squad role are left out.
    for (size_t place = 0; place < _game.ComputerPlayers().size(); ++place) {
        const Value* type = FindPath(&_game.Content().ComputerPlayers()[place].Recipe(), {"squad", "role"});
        if (type == nullptr) continue;
        // When the player is the commander, no computer player may be one as well: role 0 turns a
        // type of 0 into 1 and leaves 2 as it is. With any other role, types pass unchanged.
        add(*_game.ComputerPlayers()[place], role == commander ? std::max(type->ToInt(), sergeant) : type->ToInt());
    }
    // Players in the state all get the role from the played recipe, whoever is asking.
    for (const auto& [uid, player] : _game.State().Players) add(*player, role);

    const auto squad = Record({{"id", squadId}, {"name", "First Light"}, {"badge", badge}, {"lvl", 1}, {"exp", 0}});
    // The longer description starts as a copy, so the members and onlines added to it stay out of
    // the short "squad" entry. The role is set on the short one after copying, and so is missing
    // from the details.
    const Ref<Dictionary> details = squad->Copy();
    details->Set("description", "They hold the line where the sun comes up.");
    details->Set("members", members);
    details->Set("members_count", members->Count());
    const auto onlines = New<Dictionary>();
    for (const auto& [name, record] : _hub.Onlines())
        onlines->Set(name, Record({{"online", WriteField(record)}, {"version", record.Version}}));
    details->Set("onlines", onlines);
    squad->Set("role", role);
    exchange.System->Set("squad_id", squadId);
    exchange.Answer->Set("squad", squad);
    exchange.Answer->Set("squads", Record({{std::to_string(squadId), details}}));
}

const PracticeFeature::Registered<PracticeSquad> feature;

} // namespace
} // namespace orvanta

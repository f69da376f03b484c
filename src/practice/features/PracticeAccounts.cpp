/*
 * Keeps player names unique, redeems coupons once per player, and answers web questions about
 * names, network ids and pages. The constructor hooks everything up: two judges return an error
 * code or an empty text for success, a world hook offers a nameless player a name, and three
 * routes serve the web. Both judges let the rules carry the command first and only then change
 * what lies beyond it, so a refused command leaves names, squads and coupons as they were. The
 * name and network routes decode with Read and encode with Write, while pages go out as plain
 * HTML.
 */
#include "core/settings/StartSettings.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "engine/outside/Compression.h"
#include "engine/outside/Crypto.h"
#include "engine/outside/Peer.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/PracticeContent.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeFiles.h"
#include "practice/PracticeGame.h"
#include "practice/PracticeHub.h"
#include "practice/PracticePlayer.h"
#include "practice/squads/PracticeSquads.h"
#include "practice/tops/PracticeCrowd.h"
#include "practice/wars/PracticeWars.h"

namespace orvanta {
namespace {

using rules::Record;

// Names, coupons and logins: what only the server can know, because it concerns all players.
class PracticeAccounts : public PracticeFeature {
public:
    explicit PracticeAccounts(const Server& server) : _game(server.Game), _hub(server.Hub) {
        // The hooks below hold this object's address, so it has to live for as long as the game
        // and the web server may call them.
        _game.SetJudge("ChangeName", std::bind_front(&PracticeAccounts::ChangeName, this));
        _game.SetJudge("promo_coupon_use", std::bind_front(&PracticeAccounts::UseCoupon, this));
        _game.OnCommand("destroy_yourself", [this](PracticeExchange& exchange, const Dictionary&) {
            exchange.Answer->Set("account_deleted", true);
            // The squad is left while the player still stands in the state. The removal comes
            // last, and nothing here reads the player after it.
            _game.Squads().Leave(exchange.Player.Name);
            _game.State().Players.Remove(exchange.Player.Uid);
        });
        _game.OnWorld([this](PracticeExchange& exchange) {
            // This is only an offer: the name is not reserved, so ChangeName checks again when the
            // player chooses it.
            if (exchange.Player.IsNameless) exchange.System->Set("name_suggestion", FreeName(""));
        });
        server.Web.On("/suggest_name", [this](WebQuestion question) { return SuggestName(std::move(question)); });
        server.Web.On("/send_social_status", [this](WebQuestion question) { return Recognise(std::move(question)); });
        server.Web.On("/pages/", [this](WebQuestion question) { return Page(std::move(question)); });
    }

private:
    bool IsTaken(std::string_view name) const;
    std::string FreeName(std::string_view wish) const;
    void Rename(PracticePlayer& player, const std::string& name);
    std::string ChangeName(PracticeExchange& exchange, const Dictionary& command);
    std::string UseCoupon(PracticeExchange& exchange, const Dictionary& command);
    static std::string Refuse(PracticeExchange& exchange, std::string_view messageCode, bool showMessage);

    static Ref<Dictionary> Read(const WebQuestion& question);
    static Task<WebAnswer> Write(const Ref<Dictionary>& answer);
    Task<WebAnswer> SuggestName(WebQuestion question);
    Task<WebAnswer> Recognise(WebQuestion question);
    Task<WebAnswer> Page(WebQuestion question);

    PracticeGame& _game;
    PracticeHub& _hub;
};

// The game goes on after these refusals, and shows their words.
std::string PracticeAccounts::Refuse(PracticeExchange& exchange, std::string_view messageCode, bool showMessage) {
    // Callers return the result at once, so the same code serves as the judge's error and as the
    // message in the record.
    exchange.Refusal =
        Record({{"notify_only", true}, {"ignore", true}, {"message_code", messageCode}, {"show_message", showMessage}});
    return std::string(messageCode);
}

bool PracticeAccounts::IsTaken(std::string_view name) const {
    // Letter case doesn't count, so a player called "nova" makes "Nova" taken. Nobody is left out
    // of the search, the one who asks included.
    const auto isSame = [&](std::string_view other) { return Strings::Lower(other) == Strings::Lower(name); };
    for (const auto& [uid, player] : _game.State().Players)
        if (isSame(player->Name)) return true;
    const auto isHis = [&](const Ref<PracticePlayer>& player) { return isSame(player->Name); };
    return std::ranges::any_of(_game.ComputerPlayers(), isHis) || std::ranges::any_of(_game.Crowd().Players(), isHis);
}

std::string PracticeAccounts::FreeName(std::string_view wish) const {
    static constexpr std::array names{"Comet", "Nova", "Pulsar", "Meteor", "Quasar", "Nebula", "Orbit", "Zenith"};
    const auto begin = std::ranges::find(names, wish);
    // The search starts behind the wish, so somebody who sends back the last offer gets another.
    // "Nova" has index 1, so "Pulsar" at 2 is tried first and "Nova" itself last; behind "Zenith",
    // 8 % 8 leads back to "Comet". A wish outside the list starts at 0.
    const size_t next = begin == names.end() ? 0 : size_t(begin - names.begin()) + 1;
    for (size_t step = 0; step < names.size(); ++step) {
        const std::string_view name = names[(next + step) % names.size()];
        if (!IsTaken(name)) return std::string(name);
    }
    // All eight names are taken here, plain "Comet" among them, so the numbers begin at 2. With
    // "Comet2" taken too, the result is "Comet3".
    int32_t number = 2;
    while (IsTaken("Comet" + std::to_string(number))) ++number;
    return "Comet" + std::to_string(number);
}

// Others know a player by his name.
void PracticeAccounts::Rename(PracticePlayer& player, const std::string& name) {
    // Squads and wars look the player up by his former name, so both are changed before
    // player.Name. The hub needs both names, hence the exchange, which keeps the old one.
    for (const Ref<PracticeSquad>& squad : _game.Squads().All()) {
        if (PracticeMember* member = squad->Find(player.Name)) member->Name = name;
    }
    _game.Wars().Rename(player.Name, name);
    const std::string former = std::exchange(player.Name, name);
    _hub.Rename(former, name);
}

std::string PracticeAccounts::ChangeName(PracticeExchange& exchange, const Dictionary& command) {
    const std::string name = command["new_name"].ToText();
    if (name.empty() || IsTaken(name)) return Refuse(exchange, "fli_error_login_already_exists", false);
    // Nothing outside the rules has changed yet, so an error can simply be returned. Renaming
    // first would leave squads and hub with a name that the rules refused.
    const std::string error = _game.Rules().Carry(exchange.Player.World, command);
    if (!error.empty()) return error;
    Rename(exchange.Player, name);
    exchange.Player.IsNameless = false;
    return "";
}

static Ref<List> Thanks() {
    const auto button = Record({{"text", "ds_ok"}, {"action", "close"}});
    const auto popup = Record({{"title", "fsc_tstore_success_title_text"},
                               {"description", "fsc_tstore_success_message_text"},
                               {"buttons", New<List>(List{Value(button)})}});
    return New<List>(List{Value(popup)});
}

std::string PracticeAccounts::UseCoupon(PracticeExchange& exchange, const Dictionary& command) {
    // "  spring " becomes "SPRING", so the keys in coupons.json have to be in upper case to be
    // found.
    const std::string coupon = Strings::Upper(Strings::Trim(command["coupon"].ToText()));
    // The pointer found below leads into this value, which therefore has to live until the amount
    // is added.
    const Value coupons = Json::Read(PracticeFiles::Text(_game.Content().Folder() + "/coupons.json"));
    const Value* spice = FindPath(coupons.AsDictionary(), {coupon});
    if (!spice) return Refuse(exchange, "fsc_tstore_failed_message_text", true);
    // The mark stands in the player's own notes, for example "coupon_SPRING", so one player's use
    // doesn't spend the coupon for others.
    const std::string kept = "coupon_" + coupon;
    if (exchange.Player.Kept->Contains(kept)) return Refuse(exchange, "coupon_used", true);
    const std::string error = _game.Rules().Carry(exchange.Player.World, command);
    if (!error.empty()) return error;
    // Marked only after the rules have agreed, so a refused command doesn't use the coupon up.
    exchange.Player.Kept->Set(kept, true);
    // The world must have user.resources, as the path is not tested. The amount is added here and
    // not by the command: 40 spice and a coupon of 100 give 140, and the player needs his world
    // again to see it.
    Dictionary& resources = *FindPath(exchange.Player.World.get(), {"user", "resources"})->AsDictionary();
    resources.Set("spice", resources["spice"].ToInt() + spice->ToInt());
    exchange.NeedsWorld = true;
    exchange.System->Set("popups", Thanks());
    return "";
}

// ---- Routes. Questions and answers are packed and enciphered.

Ref<Dictionary> PracticeAccounts::Read(const WebQuestion& question) {
    Bytes plain;
    // Undoes Write in reverse order: decipher, unpack, parse.
    GUnzip(DecryptAesCbc(question.Body, StartSettings::Binary("protocol_key"), StartSettings::Binary("protocol_iv")),
           plain);
    const Value json = Json::Read({reinterpret_cast<const char*>(plain.data()), plain.size()});
    // Whatever isn't a dictionary becomes an empty one, so callers can look up fields without
    // testing for null.
    return json.AsDictionary() ? Ref<Dictionary>(json.AsDictionary()) : New<Dictionary>();
}

Task<WebAnswer> PracticeAccounts::Write(const Ref<Dictionary>& answer) {
    const std::string text = Json::Write(Value(answer));
    // Packing comes before enciphering, because enciphered bytes hardly shrink.
    const Bytes packed = Gzip(BytesView(reinterpret_cast<const uint8_t*>(text.data()), text.size()));
    return Task<WebAnswer>::Done(WebAnswer{
        .Body = EncryptAesCbc(packed, StartSettings::Binary("protocol_key"), StartSettings::Binary("protocol_iv"))});
}

Task<WebAnswer> PracticeAccounts::SuggestName(WebQuestion question) {
    return Write(Record({{"name", FreeName((*Read(question))["name"].ToText())}}));
}

static Ref<Dictionary> AccountOf(const PracticePlayer& player) {
    // Level and fame come from the world itself, which must have user.stats.
    const Dictionary& stats = *FindPath(player.World.get(), {"user", "stats"})->AsDictionary();
    return Record({{"uid", player.Uid},
                   {"name", player.Name},
                   {"level", stats["level"].ToInt()},
                   {"fame", stats["fame"].ToInt()},
                   {"fake_name", player.IsNameless}});
}

// Whoever comes first with an id of a network owns it; another player who brings it may go on as that one.
Task<WebAnswer> PracticeAccounts::Recognise(WebQuestion question) {
    const Ref<Dictionary> status = Read(question);
    const std::string uid = (*status)["uid"].ToText();
    const auto users = New<List>();
    for (const char* network : {"fb_id", "gc_id", "swa_id"}) {
        const std::string id = (*status)[network].ToText();
        if (id.empty()) continue;
        // The key stands in the notes of the whole state, not of one player. If A brings fb_id 7
        // first, "social_fb_id_7" holds A's uid; when B brings it later, A's account is listed for
        // B.
        const std::string kept = Format("social_{0}_{1}", network, id);
        Dictionary& known = *_game.State().Kept;
        if (!known.Contains(kept)) known.Set(kept, uid);
        const std::string owner = known[kept].ToText();
        // An owner who is no longer among the players gives null, and his id is passed over.
        const Ref<PracticePlayer>* other = owner == uid ? nullptr : _game.State().Players.Find(owner);
        if (!other) continue;
        const Ref<Dictionary> account = AccountOf(**other);
        account->Set(network, id);
        users->Add(account);
    }
    _game.Save();
    if (users->Count() == 0) return Write(Record({{"action", "true"}}));
    const Ref<PracticePlayer>* own = _game.State().Players.Find(uid);
    // The asking player comes last, behind the accounts he may go on as, and is left out if the
    // state doesn't know his uid.
    if (own) users->Add(AccountOf(**own));
    return Write(Record({{"action", "list"}, {"users", users}}));
}

Task<WebAnswer> PracticeAccounts::Page(WebQuestion question) {
    // Without a slash, rfind gives npos, and adding 1 wraps to 0, so the whole path is taken as
    // the name.
    const std::string name = question.Path.substr(question.Path.rfind('/') + 1);
    // With letters from a to z alone there is no dot or separator, so the path can't lead out of
    // the pages folder. "/pages/terms" gives "pages/terms.html".
    const bool isName = !name.empty() && std::ranges::all_of(name, [](char c) { return c >= 'a' && c <= 'z'; });
    const std::string path = _game.Content().Folder() + "/pages/" + name + ".html";
    if (!isName || !std::filesystem::exists(path)) return Task<WebAnswer>::Done(WebAnswer{.Status = 404});
    const std::string text = PracticeFiles::Text(path);
    return Task<WebAnswer>::Done(
        WebAnswer{200, {{"Content-Type", "text/html; charset=utf-8"}}, Bytes(text.begin(), text.end())});
}

const PracticeFeature::Registered<PracticeAccounts> feature;

} // namespace
} // namespace orvanta

#include "practice/PracticeGame.h"

#include "config/Names.h"
#include "core/log/zoLog.h"
#include "core/settings/StartSettings.h"
#include "engine/base/Guid.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "engine/outside/Crypto.h"
#include "engine/scene/Files.h"
#include "features/inbox/WhatsNewHelper.h"
#include "model/modifiers/ModifierValues.h"
#include "model/world/LibModel.h"
#include "net/messages/SystemRequest.h"
#include "practice/PracticeAgenda.h"
#include "practice/PracticeFiles.h"
#include "practice/PracticePlayer.h"
#include "practice/squads/PracticeSquads.h"
#include "practice/tops/PracticeCrowd.h"
#include "practice/wars/PracticeWars.h"
#include "practice/worlds/Debts.h"
#include "practice/worlds/WorldMaker.h"

namespace orvanta {

using rules::Record;

static std::string SavedOrFirst(const PracticeState& state) {
    return state.Situation.empty() ? Situation::First : state.Situation;
}

// Until it ends, the game goes by this edition of its content.
class PracticeGame::Turn {
public:
    Turn(PracticeGame& game, EditionRef edition) : _game(game), _before(game.GoBy(std::move(edition))) {}
    ~Turn() { _game.GoBy(_before); }
    Turn(const Turn&) = delete;

private:
    PracticeGame& _game;
    EditionRef _before;
};

// In older games the hive's factory was a level above its research center, and gone where there was no such level.
static void BringFactoriesBack(const Dictionary& config, const Dictionary& world) {
    const auto itemOf = [&](const Dictionary& object) {
        const Value* item = FindPath(&config, {"items", object["code"].ToText()});
        return item ? item->AsDictionary() : nullptr;
    };
    const Dictionary* map = world["map"].AsDictionary();
    if (!map) return;
    for (const auto& [id, entry] : *map) {
        Dictionary* center = entry.AsDictionary();
        const Dictionary* centerItem = center ? itemOf(*center) : nullptr;
        Dictionary* factory = center ? (*map)[(*center)["factory_id"].ToText()].AsDictionary() : nullptr;
        if (!factory || !centerItem || !rules::Lists((*centerItem)["classes"], "research_center")) continue;
        if (!itemOf(*factory)) factory->Set("code", (*factory)["code"].ToInt() - 1);
        const Dictionary* factoryItem = itemOf(*factory);
        const int32_t level = factoryItem ? rules::Int(*factoryItem, "level", 0) : 0;
        if (level > rules::Int(*centerItem, "level", 0))
            center->Set("code", rules::Int(*centerItem, "class_id") + level);
    }
}

// In older games only military bases gave factories room, and no level of the factories themselves or of their data
// centers did. What is being upgraded gives what its last level gave.
static void MakeRoomForUnits(const Dictionary& config, const Dictionary& world) {
    const Dictionary* map = world["map"].AsDictionary();
    const Value* limits = FindPath(&world, {"user", "limits"});
    if (!map || !limits) return;
    std::map<std::string, int32_t> rooms;
    for (const auto& [id, entry] : *map) {
        const Dictionary* object = entry.AsDictionary();
        const Value* item = object ? FindPath(&config, {"items", (*object)["code"].ToText()}) : nullptr;
        if (item && (*object)["state"].ToInt() == 1)
            item = FindPath(&config, {"items", (*item->AsDictionary())["UpgradeFrom"].ToText()});
        const bool provides = item && FindPath(item->AsDictionary(), {"provides", "user/limits/units"});
        if (provides) rooms[(*object)["factory_id"].ToText()] += rules::Int(*item->AsDictionary(), "MaxLimit", 0);
    }
    for (const auto& [id, room] : rooms) {
        Dictionary* factory = (*map)[id].AsDictionary();
        const int32_t more = factory ? room - (*factory)["limit"].ToInt() : 0;
        if (more <= 0) continue;
        factory->Set("limit", room);
        limits->AsDictionary()->Set("units", (*limits->AsDictionary())["units"].ToInt() + more);
    }
}

// Older games have counted experience anew in each level. Whoever skipped his lessons there was flown to his base at
// every start. Some buttons worked without money.
static void BringUpToDate(const Dictionary& config, Dictionary& world) {
    Debts::Forgive(world);
    BringFactoriesBack(config, world);
    MakeRoomForUnits(config, world);
    WorldMaker::RaiseExperience(config, world);
    const Value *lessons = FindPath(&world, {"user", "tutor", "completed"}),
                *camera = FindPath(&world, {"user", "camera"});
    if (lessons && lessons->ToInt() == 1 && camera) camera->AsDictionary()->Set("fly", 0);
}

PracticeGame::PracticeGame(std::string serverUrl, std::string dataFolder, std::string contentFolder,
                           std::string situation)
    : _dataFolder(dataFolder)
    , _statePath(dataFolder + "/players.json")
    , _state(PracticeState::Load(_statePath))
    , _content(std::move(contentFolder), situation.empty() ? SavedOrFirst(*_state) : std::move(situation),
               _state->Clock.SteadySeconds())
    , _rules(std::move(serverUrl))
    , _newest(std::make_shared<Edition>(Edition{_content.Latest(), _rules.Present()}))
    , _present(_newest)
    , _agenda(std::make_unique<PracticeAgenda>(_state, dataFolder + "/happening.json"))
    , _squads(std::make_unique<PracticeSquads>(*this))
    , _wars(std::make_unique<PracticeWars>(*this))
    , _crowd(std::make_unique<PracticeCrowd>(*this)) {
    if (_state->Players.Count() > 0 && _state->Situation != Played().Name()) StartAnew();
    _state->Situation = Played().Name();
    for (const auto& [uid, player] : _state->Players) BringUpToDate(*_content.Config(), *player->World);
}

// Games from before the roster name no situation, and their codes mean other things today.
void PracticeGame::StartAnew() {
    const std::string line = _state->Situation.empty()
                                 ? "The saved practice game is older than its rules, so it starts anew."
                                 : "The saved practice game was of another situation, so it starts anew.";
    zoLog::Warn("PracticeGame", line);
    const PracticeClock clock = _state->Clock;
    _state = New<PracticeState>();
    _state->Clock = clock;
    NextPopups = New<List>();
    NextPopups->Add(Record({{"localized", true}, {"title", "Practice"}, {"description", line}}));
}

PracticeGame::~PracticeGame() = default;

PracticeGame::EditionRef PracticeGame::GoBy(EditionRef edition) {
    _content.GoBy(edition->Content);
    _rules.GoBy(edition->Rules);
    return std::exchange(_present, std::move(edition));
}

Task<> PracticeGame::LoadRules() {
    _areRulesCurrent = false;
    const PracticeEdition content = _content.Latest();
    std::shared_ptr<PracticeRules::Book> rules = co_await _rules.Load(content.Versions);
    _newest = std::make_shared<Edition>(Edition{content, std::move(rules)});
    GoBy(_newest);
    for (auto& [uid, session] : _sessions) session.CalledAt = _agenda->PresentSecond();
    _computerPlayers.clear();
    _missionBases.clear();
    _crowd->Clear();
    _areRulesCurrent = true;
}

Task<bool> PracticeGame::RefreshContent() {
    try {
        if (!_content.Refresh(_state->Clock.SteadySeconds()) && _areRulesCurrent) co_return false;
        co_await LoadRules();
        co_return true;
    } catch (const std::exception& mistake) { // in a file that somebody is writing at this moment
        zoLog::Error("PracticeGame", std::string("The content can't be used: ") + mistake.what());
        co_return false;
    }
}

bool PracticeGame::IsOverdue(const PracticePlayer& player) {
    constexpr int64_t patience = 3600;
    Session& session = _sessions[player.Uid];
    const int64_t now = _agenda->PresentSecond();
    if (!session.Edition || session.Edition == _newest || now - session.CalledAt < patience) return false;
    session.CalledAt = now;
    return true;
}

void PracticeGame::Save() const {
    _state->Clock.Mark();
    _state->Save(_statePath);
}

int64_t PracticeGame::NowMilliseconds() const {
    return _agenda->NowMilliseconds();
}

void PracticeGame::KeepAgenda() {
    const Turn turn(*this, _newest);
    if (_agenda->KeepDue() || _isUnsaved) TrySave();
}

void PracticeGame::TrySave() {
    try {
        Save();
        _isUnsaved = false;
    } catch (const FileError&) { // of which the player is told; the next second tries again
        _isUnsaved = true;
    }
}

static bool HasLearnedTheGame(const PracticePlayer& player) {
    const Value* completed = FindPath(player.World.get(), {"user", "tutor", "completed"});
    return completed && completed->ToInt() != 0;
}

// He has missed none of it. The names of news end with the number of their release.
static void SkipNews(PracticePlayer& player, const std::string& contentFolder) {
    int32_t newest = 0;
    const Ref<Dictionary> news = PracticeFiles::Tree(contentFolder + "/news.json");
    for (const auto& [key, texts] : *news) {
        const std::string name(key);
        newest = std::max(newest, Strings::ParseInt(name.substr(name.rfind('_') + 1)).value_or(0));
    }
    for (const std::string_view seen :
         {WhatsNewHelper::LAST_VIEWED_TAVIK_NEWS_KEY, WhatsNewHelper::LAST_VIEWED_TAVIK_ANNOUNCEMENT_KEY})
        player.Notes[std::string(seen)] = {std::to_string(newest), /*Version=*/1};
}

void PracticeGame::AddGuest(const std::string& uid) {
    const Ref<PracticePlayer> guest = _guests[uid] = New<PracticePlayer>();
    guest->Uid = uid;
    guest->Name = "Guest";
    guest->IsGuest = true;
}

Ref<PracticePlayer> PracticeGame::PlayerOf(const std::string& uid) {
    if (const auto guest = _guests.find(uid); guest != _guests.end()) {
        if (!guest->second->World) guest->second->World = _content.NewWorld(NowMilliseconds() / 1000);
        return guest->second;
    }
    Ref<PracticePlayer>& player = _state->Players[uid];
    if (player) {
        _squads->Settle(*player);
        return player;
    }
    player = New<PracticePlayer>();
    player->Uid = uid;
    player->Name = "Pilot " + std::to_string(1000 + (Strings::Hash(uid) & 0x7fffffff) % 9000);
    while (_state->Named(player->Name) != player.get()) player->Name += "I";
    player->IsNameless = Played().Recipe().Contains("nameless");
    player->World = _content.NewWorld(NowMilliseconds() / 1000);
    if (!HasLearnedTheGame(*player)) SkipNews(*player, _content.Folder());
    _squads->Settle(*player);
    Save();
    return player;
}

const std::vector<Ref<PracticePlayer>>& PracticeGame::ComputerPlayers() {
    if (!_computerPlayers.empty()) return _computerPlayers;
    for (const Situation& situation : _content.ComputerPlayers()) {
        const auto player = New<PracticePlayer>();
        player->Name = situation.Name();
        player->Uid = "computer-" + player->Name;
        player->World = WorldMaker::Make(*_newest->Content.Config, situation, _agenda->PresentSecond());
        const bool isKnown = FindPath(player->World.get(), {"user", "stats", "fame"}) != nullptr;
        (isKnown ? _computerPlayers : _missionBases).push_back(player);
    }
    return _computerPlayers;
}

const std::vector<Ref<PracticePlayer>>& PracticeGame::MissionBases() {
    ComputerPlayers();
    return _missionBases;
}

std::vector<std::string> PracticeGame::ComputerMembers() const {
    std::vector<std::string> names;
    for (const Situation& player : _content.ComputerPlayers()) {
        if (player.Recipe().Contains("squad")) names.push_back(player.Name());
    }
    return names;
}

// Commands

// Times that the client has seen must not come back. What was due before his command comes first.
void PracticeGame::FollowClock(int32_t at) {
    const int64_t ahead = at - NowMilliseconds() / 1000;
    if (ahead > 0) _state->Clock.Skip(ahead);
    KeepAgenda();
}

static Ref<Dictionary> CopyOf(const Ref<Dictionary>& tree) {
    return Value(tree).DeepCopy().AsDictionary();
}

std::string PracticeGame::Carry(PracticeExchange& exchange, const Dictionary& record) {
    PracticePlayer& player = exchange.Player;
    const int32_t counter = record["_command_counter"].ToInt(), at = record["at"].ToInt();
    exchange.IsRepeated = counter <= player.LastCommand;
    if (exchange.IsRepeated) {
        exchange.AsksAgain = true;
        AnswerCommand(exchange, record);
        return "";
    }
    Dictionary& other = *FindPath(player.World.get(), {"user", "other"})->AsDictionary();
    const int32_t lastAt = other["last_at"].ToInt();
    // The world would stand still until then. A client is a little ahead when it has played a replay fast.
    constexpr int64_t longestLead = 3600;
    if (!FollowsClients && at > std::max<int64_t>(NowMilliseconds() / 1000 + longestLead, lastAt)) return "wrong_time";
    // Who was ahead of time once says the last moment until it has caught up.
    if (FollowsClients && at > lastAt) FollowClock(at);

    const Ref<Dictionary> world = CopyOf(player.World), kept = CopyOf(player.Kept);
    const int32_t lastCommand = player.LastCommand;
    try {
        const auto judge = _judges.find(record["cmd"].ToText());
        const std::string error =
            judge != _judges.end() ? judge->second(exchange, record) : _rules.Carry(player.World, record);
        if (!error.empty()) return error;
        player.LastCommand = counter;
        other.Set("last_command_counter", counter);
        // A corrected clock may have gone back in between.
        other.Set("last_at", std::max(at, lastAt));
        AnswerCommand(exchange, record);
        return "";
    } catch (...) { // It will be refused, so nothing of it may stay, whatever was done by then.
        player.World = world;
        player.Kept = kept;
        player.LastCommand = lastCommand;
        throw;
    }
}

static bool IsStranger(const PracticeExchange& exchange) {
    const SystemRequest& request = exchange.Request;
    const std::string& uid = exchange.Player.Uid;
    return request.UserId.value_or(uid) != uid || (request.UidToken && *request.UidToken != PracticeGame::TokenOf(uid));
}

static constexpr std::string_view sessionIsOver = "session_is_over", refusedKey = "refused";

// The code is the key of the title that the player reads.
static void Refuse(PracticeExchange& exchange, std::string_view code, int32_t actionNumber,
                   const std::string& reason = "") {
    using Codes = GlobalConstants::ActionsErrorsCodes;
    const auto record = exchange.Refusal ? exchange.Refusal : New<Dictionary>();
    if (!record->Contains("message_code"))
        record->Set("message_code", code == Codes::ChangesDoesNotMatch ? "err_aec_changes_does_not_match"
                                    : code == sessionIsOver            ? "err_aec_out_of_sync"
                                                                       : "action_failed_message");
    record->Set("code", code);
    record->Set("action_num", actionNumber);
    if (!reason.empty()) record->Set("reason", reason); // The game only logs it.
    exchange.Errors->Add(record);
}

// Of his last request. Whoever has not heard the answer sends the same commands again, and is told the same.
static const Value* RefusalOf(int32_t actionNumber, const PracticeExchange& exchange) {
    const List* told = (*exchange.Player.Kept)[refusedKey].AsList();
    if (!told || actionNumber == 0 || exchange.Request.NeedWorld == 1) return nullptr;
    const auto found = std::ranges::find(
        *told, actionNumber, [](const Value& refusal) { return rules::Int(*refusal.AsDictionary(), "action_num", 0); });
    return found == told->end() ? nullptr : &*found;
}

// His program begins anew after a refusal. What he has ordered since in the world that it showed counts as far as the
// rules allow it in the true one: he may have taken a prize there.
void PracticeGame::CarryAll(PracticeExchange& exchange) {
    const SystemRequest& request = exchange.Request;
    Session& session = _sessions[exchange.Player.Uid];
    const bool isOther = !session.Id.empty() && request.SessionId && *request.SessionId != session.Id;
    if (isOther && request.NeedWorld == 0) return Refuse(exchange, sessionIsOver, 0);
    for (const std::string& text : request.StringifiedActions.value_or(std::vector<std::string>())) {
        int32_t number = 0;
        std::string error = "malformed_command", reason;
        _rules.TakeReason(); // Computers fight by these rules, too.
        exchange.IsAstray = session.IsAstray;
        try {
            const Value record = Json::Read(text);
            if (Dictionary* command = record.AsDictionary()) {
                if (exchange.IsAstray) command->Set("changes", "ignore");
                number = (*command)["action_num"].IsNone() ? 0 : (*command)["action_num"].ToInt();
                if (const Value* refusal = RefusalOf(number, exchange)) {
                    exchange.AsksAgain = true;
                    exchange.Errors->Add(*refusal);
                    session.IsAstray |= !rules::Bool(*refusal->AsDictionary(), "notify_only", false);
                    continue;
                }
                error = "action_failed"; // unless it comes to its end
                error = Carry(exchange, *command);
                reason = _rules.TakeReason();
            }
        } catch (const Error& mistake) {
            zoLog::Warn("PracticeGame", "A command can't be carried out: " + mistake.Message());
            reason = mistake.Message();
        }
        if (error.empty()) continue;
        if (!exchange.IsAstray || exchange.Errors->Count() == 0) Refuse(exchange, error, number, reason);
        session.IsAstray |= !std::exchange(exchange.Refusal, nullptr); // A judge's refusal changes no world.
    }
    if (request.NeedWorld == 0 && exchange.Errors->Count() > 0)
        exchange.Player.Kept->Set(refusedKey, exchange.Errors);
    else
        exchange.Player.Kept->Remove(refusedKey);
}

// Answers

void PracticeGame::AnswerCommand(PracticeExchange& exchange, const Dictionary& record) {
    const auto [first, last] = _onCommand.equal_range(record["cmd"].ToText());
    for (auto entry = first; entry != last; ++entry) entry->second(exchange, record);
}

// The same after a restart of the server: the client may still hold it.
std::string PracticeGame::TokenOf(const std::string& uid) {
    return ToHex(HmacSha256(StartSettings::Binary("protocol_key"),
                            BytesView(reinterpret_cast<const uint8_t*>(uid.data()), uid.size())));
}

int32_t PracticeGame::Session::OnlineTime(int64_t now) {
    constexpr int64_t longestSilence = 600; // Who says nothing for longer has been away.
    if (now - std::exchange(LastHeard, now) > longestSilence) OnlineSince = now;
    return int32_t(now - OnlineSince);
}

Task<> PracticeGame::SettleAbsence(Ref<PracticePlayer> player) {
    KeepAgenda();
    for (const Return& settle : _onReturn) co_await settle(player);
}

// The server may have been closed since, over the end of a week.
Task<> PracticeGame::RecallRules(Ref<PracticePlayer> player) {
    Session& session = _sessions[player->Uid];
    if (session.Edition || player->Week == 0 || player->Week == _newest->Content.Week) co_return;
    const PracticeEdition content = _content.OfWeek(player->Week);
    std::shared_ptr<PracticeRules::Book> rules = co_await _rules.Load(content.Versions);
    session.Edition = std::make_shared<Edition>(Edition{content, std::move(rules)});
}

void PracticeGame::TellOfBattle(const PracticePlayer& player, const Raid& raid, Dictionary& report) const {
    for (const Battle& take : _onBattle) take(player, raid, report);
}

static bool BeginsSession(const SystemRequest& request) {
    return request.NeedWorld == 1 &&
           request.SessionId.value_or(std::string(LibModel::NEW_SESSION_ID)) == LibModel::NEW_SESSION_ID;
}

// A client takes new rules when its player is at home with nothing open, and begins a session with them. Until then
// both sides go by those with which the present one has begun, also for what he has ordered before he left.
Ref<Dictionary> PracticeGame::Answer(PracticePlayer& player, const SystemRequest& request) {
    KeepAgenda();
    PracticeExchange exchange{player, request};
    const bool isStranger = IsStranger(exchange);
    Session& session = _sessions[player.Uid];
    if (!session.Edition) session.Edition = _newest;
    const Turn former(*this, session.Edition);
    if (isStranger) {
        Refuse(exchange, "wrong_user", 0);
    } else {
        player.Locale = request.Locale.value_or(player.Locale);
        CarryAll(exchange);
        if (BeginsSession(request)) session.Edition = _newest;
        player.Week = session.Edition->Content.Week;
    }
    const Turn present(*this, session.Edition);
    exchange.NeedsWorld = (exchange.NeedsWorld || request.NeedWorld == 1) && !isStranger;
    if (!isStranger) {
        for (const Addition& add : _onRequest) add(exchange);
    }
    if (exchange.NeedsWorld) {
        for (const Addition& add : _onWorld) add(exchange);
    }
    const int32_t onlineTime = session.OnlineTime(NowMilliseconds() / 1000);
    const Ref<Dictionary>& versions = _newest->Content.Versions;
    const bool hasNews = session.Versions && session.Versions != versions;
    const bool hasCommands = request.StringifiedActions && !request.StringifiedActions->empty();
    if (request.NeedWorld == 1 && !isStranger) session.Id = Guid::Create().ToText();
    if (exchange.NeedsWorld) session.IsAstray = false;
    // This comes before the client hears of it.
    if (hasCommands || exchange.NeedsWorld) Save();
    if (NextPopups) exchange.System->Set("popups", std::exchange(NextPopups, nullptr));
    if (exchange.Errors->Count() > 0) exchange.System->Set("errors", exchange.Errors);
    if (exchange.Answer->Count() + exchange.System->Count() == 0 && !exchange.NeedsWorld && !hasNews) return nullptr;
    if (!isStranger) {
        for (const Addition& add : _onAnswer) add(exchange);
    }
    const auto always = Record({{"v", 1},
                                {"request_num", request.RequestNum},
                                {"download_time", NowMilliseconds()},
                                {"session_id", session.Id},
                                {"user_id", player.Uid},
                                {"squad_id", player.IsGuest ? 0 : _squads->IdOf(player.Name)},
                                {"name", player.IsNameless ? "" : player.Name},
                                {"configs", versions}});
    for (const auto& [key, value] : *always) exchange.System->Add(key, value);
    session.Versions = versions;
    if (exchange.NeedsWorld) AddWorld(exchange);
    exchange.Answer->Set("online_time", onlineTime);
    exchange.Answer->Set("system", exchange.System);
    return exchange.Answer;
}

void PracticeGame::AddWorld(PracticeExchange& exchange) {
    exchange.Answer->Add("world", exchange.Player.World);
    exchange.Answer->Set("uid_token", TokenOf(exchange.Player.Uid));
    exchange.Answer->Add("remote_config", New<Dictionary>());
}

} // namespace orvanta

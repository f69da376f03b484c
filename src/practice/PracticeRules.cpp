/*
 * Carries out one player's command on a model of the world and accepts it when the changes it
 * works out equal those the client claims. Carry and CarryBattle strip the client's own notes from
 * the record and hand the rest to Execute, which commits or rolls back. The services last as long
 * as the object, while a Book joins one configuration with its scripts and can be exchanged
 * through GoBy. The rules find both through the static holder, which the constructor fills and the
 * destructor empties. One model serves each command, so commands have to run one after another.
 */
#include "practice/PracticeRules.h"

#include "app/managers/PopupsManager.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "battle/results/IntermediateBattleResults.h"
#include "config/AbTestHelper.h"
#include "config/ConfigConstants.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/io/EncryptedFile.h"
#include "core/io/ProtocolCipher.h"
#include "core/io/ProtocolCryptAsyncHelper.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/BuildSettingsAsset.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "model/modifiers/LibModifiers.h"
#include "model/rules/GZipHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "net/messages/SystemRequest.h"
#include "platform/account/MailRuHelper.h"
#include "platform/links/GameDeepLinkProcessorHelpers.h"
#include "platform/links/LaunchOptions.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "platform/prefs/Prefs.h"
#include "platform/pushes/PushManager.h"
#include "platform/social/Steam.h"
#include "scripting/lua/LuaCodeLoader.h"
#include "scripting/lua/LuaHelper.h"
#include "sync/commands/BattleActions.h"
#include "sync/queue/ActionBase.h"
#include "sync/records/SystemResponse.h"
#include "tools/micropass/MicroPassTool.h"

namespace orvanta {

// Members are built from top to bottom, and many are made from an earlier one: files and crypt
// from cipher, processor from pushes and links, prefs from launcher and steam. A member has to
// stay below those it is made from.
struct PracticeRules::Services {
    Container container;
    ProtocolCipher cipher;
    ProtocolCryptAsyncHelper crypt{cipher};
    EncryptedFile files{cipher};
    GZipHelper gzip;
    Lazy<LocaleManager> locales{container};
    AppGlobalState state;
    BuildSettingsAsset build;
    LaunchOptions options;
    SignalBus signals;
    LibModel model;
    LibModifiers modifiers;
    Lazy<PushManager> pushes{container};
    Lazy<GameDeepLinkProcessorHelpers> links{container};
    LibProcessor processor{pushes, links};

    // Rules may be scripts.
    LoggerFactory loggers;
    LoggerOf<PlayerPrefsManager> prefsLog{loggers};
    MailRuHelper launcher{cipher};
    Steam steam;
    PlayerPrefsManager prefs{prefsLog, std::make_unique<Prefs>(cipher, launcher, steam)};
    Lazy<AppViews> views{container};
    Lazy<PopupsManager> popups{container};
    Lazy<AbTestHelper> abTests{container};
    LuaHelper::MicroPassFactory passes{container};
    LoggerOf<LuaHelper> luaLog{loggers};
    LoggerOf<LuaCodeLoader> codeLog{loggers};

    // Makes a new loader for each script over the shared files and cipher. Load can hand over
    // whatever the versions listed, as a null part needs no check there.
    Task<std::string> Code(Ref<ConfigData> part) { // none: there is no such code
        if (!part) co_return "";
        co_return co_await New<LuaCodeLoader>(files, gzip, crypt, codeLog)->LoadLuaCode(part, {});
    }
};

// The order of the members matters: queries is made from config, and lua from queries, though the
// constructor's list does not mention queries. The holder is given these members directly, so a
// Book has to stay alive while it is in force.
struct PracticeRules::Book {
    explicit Book(Services& s)
        : config(s.gzip, s.crypt, s.files, s.locales)
        , lua(s.model, s.processor, queries, s.options, s.luaLog, s.views, s.prefs, s.popups, s.passes, s.abTests) {}

    ConfigLoader config;
    ConfigQueryHelpers queries{config};
    LuaHelper lua;
};

PracticeRules::PracticeRules(std::string serverUrl) : _services(std::make_unique<Services>()) {
    Services& s = *_services;
    s.options.ForcedServerUrl = std::move(serverUrl);
    // What needs a newer client is the client's concern.
    s.build.versionNumber = std::numeric_limits<int32_t>::max();
    s.container.Bind<PushManager>(); // Rules take reminders back here too, though the server has none.
    Holder::AppGlobalState = s.state;
    Holder::BuildSettings = s.build;
    Holder::LaunchOptions = s.options;
    Holder::Signals = s.signals;
    Holder::LibModel = s.model;
    Holder::LibModifiers = s.modifiers;
    Holder::LibProcessor = s.processor;
    // Nothing is loaded into this first book. It fills the holder's places and gives Present() and
    // StarsOfWaves a book before the first Load has ended.
    GoBy(std::make_shared<Book>(s));
}

// Empties the seven places that the constructor filled and the three that GoBy fills, while the
// services still exist. It does not look at whose they are, so two of these objects can't overlap
// in time. A Book is made from the services, so callers have to let go of theirs first.
PracticeRules::~PracticeRules() {
    Holder::ConfigLoader.Clear();
    Holder::ConfigQueryHelpers.Clear();
    Holder::AppGlobalState.Clear();
    Holder::BuildSettings.Clear();
    Holder::LaunchOptions.Clear();
    Holder::Signals.Clear();
    Holder::LibModel.Clear();
    Holder::LibModifiers.Clear();
    Holder::LibProcessor.Clear();
    Holder::LuaHelper.Clear();
}

// Puts a book in force and hands back the one before, so that a caller can use another for a while
// and then restore the first. For the book already in force nothing is touched.
std::shared_ptr<PracticeRules::Book> PracticeRules::GoBy(std::shared_ptr<Book> book) {
    if (book == _book) return book;
    Holder::ConfigLoader = book->config;
    Holder::ConfigQueryHelpers = book->queries;
    Holder::LuaHelper = book->lua;
    // InitConstants takes no argument, so the new loader has to be in the holder by now. A book
    // without a configuration has no values to offer and is passed over.
    if (book->config.ConfigLoaded()) ConfigConstants::InitConstants();
    return std::exchange(_book, std::move(book));
}

// Builds the new book on the side: the holder and the present book stay as they are until someone
// calls GoBy. The versions have to be a dictionary. The cipher is made ready before the first
// download, and the scripts start only when the configuration and both codes are there.
Task<std::shared_ptr<PracticeRules::Book>> PracticeRules::Load(Value versions) {
    auto configs = New<Configs>();
    ReadFields(*versions.AsDictionary(), *configs);
    const auto book = std::make_shared<Book>(*_services);
    co_await _services->cipher.Init();
    co_await book->config.LoadMainConfigAsync({}, configs);
    const std::string code = co_await _services->Code(configs->lua_code),
                      more = co_await _services->Code(configs->global_config_lua);
    book->lua.Init(code, more);
    co_return book;
}

// What the client has worked out or noted for itself says nothing about what he wanted.
static Ref<Dictionary> WishOf(const Dictionary& record) {
    // A copy, because Execute still compares the claimed changes in the original record. A record
    // with cmd, object_id and changes leaves a wish with cmd and object_id.
    const Ref<Dictionary> wish = record.Copy();
    for (const char* own :
         {"changes", "opponent_changes", "_command_counter", "send_attempt", "action_num", "remote_config"}) {
        wish->Remove(own);
    }
    return wish;
}

ProtocolCipher& PracticeRules::Cipher() {
    return _services->cipher;
}

std::string PracticeRules::Carry(const Ref<Dictionary>& world, const Dictionary& record) {
    const bool claimsChanges = record["changes"].ToText() != "ignore"; // A layout does not list what it has moved.
    // Without a claim Execute compares our changes with themselves, so only its other checks can
    // refuse the command.
    return Execute(world, WishOf(record), claimsChanges ? &record : nullptr);
}

// Sets the opponent and the battle state around Execute and takes both back afterwards, whether
// the command was accepted or refused.
std::string PracticeRules::CarryBattle(const Ref<Dictionary>& world, const Ref<Dictionary>& opponent,
                                       Ref<Dictionary>& command, bool claimsChanges) {
    // Holds on to the client's record, since command points to our own version from the next line
    // on and the claim is still to be compared.
    const Ref<Dictionary> claim = command;
    command = BattleActionBase::PrepareSerializedParamsForBattleModifier(*WishOf(*claim));
    command->Remove("intermediate_run");
    // This and the next fields are set after the preparation, so what the client sent in them does
    // not count. GlobalCode also spares the battle the checks for an object on the map.
    command->Set("gpgs_increment", false);
    command->Set("cmd", command->Contains("squadwar_id") ? "SquadWarBattle" : "battle");
    command->Set("object_code", ActionBase::GlobalCode);
    _services->model.opponent = opponent;
    const AppState before = std::exchange(_services->state.AppState, AppState::Battle);
    const std::string error = Execute(world, command, claimsChanges ? claim.get() : nullptr);
    _services->state.AppState = before;
    _services->model.opponent = nullptr;
    return error;
}

// Counts a building as destroyed once the damage reaches its health: with a health of 500, damage
// of 500 destroys it and 499 does not. Lesser damage is not passed on. No command is run here;
// only the model's opponent is set for the calculation and cleared again.
int32_t PracticeRules::StarsOfWaves(const Ref<Dictionary>& base, const Ref<Dictionary>& command) {
    LibModel& model = _services->model;
    model.opponent = base;
    const auto results =
        New<PVEIntermediateBattleResults>(command, IntermediateBattleResultsBase::Loot{}, _book->lua, model);
    if (const Dictionary* damage = (*command)["damage_done"].AsDictionary()) {
        for (const auto& [id, count] : *damage) {
            const bool isDestroyed = count.ToInt() >= DictionaryUtils::Get(*base, "map", id, "health");
            if (isDestroyed) results->UpdateResourcesForBuildingForDamage(Value(id).ToInt(), /*hp_now=*/0);
        }
    }
    results->Update();
    model.opponent = nullptr;
    return results->stars;
}

// Reads through the holder, so the answer follows the book in force. Codes that differ may share a
// class.
static int32_t ClassOf(int32_t code) {
    return StaticDependenciesHolder::ConfigLoader->Value({"items", IntKey(code), "class_id"}).ToInt();
}

// Lists the changes that the other side lacks, whatever their order: "a,b,b" against "a" gives " b
// b". For "a,b" against "b,a" it gives nothing, though Execute, which compares whole texts,
// refuses them.
static std::string OnlyIn(const std::string& changes, const std::string& others) {
    const std::vector<std::string> known = Strings::Split(others, ',');
    std::string rest;
    for (const std::string& change : Strings::Split(changes, ',')) {
        if (std::ranges::count(known, change) == 0) rest += " " + change;
    }
    return rest;
}

// Only the short code is returned; the long reason goes to the log and waits for TakeReason. It is
// logged before it is moved away.
std::string PracticeRules::Refuse(std::string_view code, std::string reason) {
    zoLog::Warn("PracticeRules", reason);
    _reason = std::move(reason);
    return std::string(code);
}

// The rules work on the wish alone, and the claim serves only for the comparison at the end. Once
// the rules have run, each way out either commits or rolls back.
std::string PracticeRules::Execute(const Ref<Dictionary>& world, const Ref<Dictionary>& wish, const Dictionary* claim) {
    const Dictionary& record = *wish;
    LibModel& model = _services->model;
    model.world = model.our_world = world;
    const std::string cmd = record["cmd"].ToText();
    const int32_t code = record["object_code"].ToInt();
    const std::string object = record["object_id"].ToText();
    // Commands without an object carry the first command center's code, too; their rules fit any state.
    int32_t state = model.Get(WorldSections::Map, object, "state");
    if (cmd == "build") state = 0; // A factory is ordered from a research center that stands already.
    // A function, because the answer may change while the rules run: for a new building it is
    // false before Exec and true after it.
    const auto isThere = [&] { return model.Get(WorldSections::Map, object, "code") != 0; };
    const bool wasThere = code == ActionBase::GlobalCode || isThere();
    // Only the classes have to agree, so a command may name another code of the same class. An
    // empty place passes, as the command may be about to fill it. Nothing has run yet, so there is
    // nothing to roll back.
    if (code != ActionBase::GlobalCode && isThere() &&
        ClassOf(model.Get(WorldSections::Map, object, "code")) != ClassOf(code)) {
        return Refuse("action_failed", Format("{0} is for a {1}, and {2} is another object", cmd, code, object));
    }

    const Ref<Dictionary> errors =
        _services->processor.Exec(_services->modifiers, code, cmd, state, wish, false, New<SystemRequest>(), nullptr);
    if (errors) {
        model.Rollback();
        return Refuse("action_failed",
                      Format("Refused {0} for {1} in the state {2}: {3}", cmd, object, state, Json::Write(errors)));
    }
    // Catches a command that neither found its object nor made it, though the rules had no
    // objection. One that removes its object passes, since the object was there before.
    if (!wasThere && !isThere()) {
        model.Rollback();
        return Refuse("action_failed", cmd + " is for an object that there is not: " + object);
    }
    // WishOf has taken the client's opponent_changes out, so what the wish holds by now was
    // written on our side.
    const std::string ours = model.GetChangesForServer() + record["opponent_changes"].ToText();
    const std::string theirs = claim ? (*claim)["changes"].ToText() + (*claim)["opponent_changes"].ToText() : ours;
    if (ours != theirs) {
        model.Rollback();
        return Refuse(GlobalConstants::ActionsErrorsCodes::ChangesDoesNotMatch,
                      "Changes of " + cmd + " differ. Only ours:" + OnlyIn(ours, theirs) +
                          "; only theirs:" + OnlyIn(theirs, ours));
    }
    model.Commit(true, false);
    return "";
}

} // namespace orvanta

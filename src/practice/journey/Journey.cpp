/*
 * Plays the game by a Lua script, through the same screen and commands as a player, with the clock
 * in its own hands. Start sets up the watch, the seed and the speed and posts Play, which fills a
 * script host with words and then calls the script's step once a frame. After each frame the watch
 * looks for faults, and MoveClock decides how much game time passes. Words and loop share the
 * journey's fields: a word such as let_pass only sets one, and the loop obeys it in a later frame.
 * An error in the script or the loop ends the journey, and Report turns it and the watch's faults
 * into the exit code.
 */
#include "practice/journey/Journey.h"

#include "app/root/App.h"
#include "app/root/AppGlobalState.h"
#include "app/signals/AppSignals.h"
#include "app/signals/ChatSignals.h"
#include "app/signals/DonationSignals.h"
#include "app/signals/SyncSignals.h"
#include "assets/resources/LoadingProgressState.h"
#include "assets/resources/ResourcesManager.h"
#include "assets/resources/ResourcesQuality.h"
#include "config/ConfigLoader.h"
#include "config/Names.h"
#include "core/io/ProtocolCipher.h"
#include "core/log/LogHolderProcessor.h"
#include "core/log/LogManager.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Container.h"
#include "engine/base/Enums.h"
#include "engine/base/Random.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "engine/draw/ScreenShot.h"
#include "engine/scene/Application.h"
#include "engine/scene/Files.h"
#include "engine/scene/Scene.h"
#include "engine/ui/input/Input.h"
#include "features/inbox/WhatsNewHelper.h"
#include "features/story/ComicsHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "net/hub/HalvexGame.h"
#include "net/hub/HalvexGameChat.h"
#include "net/hub/HalvexSafeHub.h"
#include "net/messages/ChatMessages.h"
#include "net/messages/DonationMessages.h"
#include "net/messages/SystemRequest.h"
#include "platform/account/UserInfo.h"
#include "platform/links/DeepLinkProcessor.h"
#include "platform/links/GameDeepLinkProcessorHelpers.h"
#include "practice/PracticeFiles.h"
#include "practice/journey/JourneyDoor.h"
#include "practice/journey/JourneyWatch.h"
#include "practice/journey/JourneyWords.h"
#include "scripting/lua/LuaHelper.h"
#include "sync/commands/BasicAction.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/ChatMessage.h"
#include "sync/records/InboxMessage.h"
#include "ui/forms/FormUtility.h"

#include <malloc.h>
#include <signal.h>

namespace orvanta {
namespace {

// A missing file is an error that names its path, while an empty one gives "".
std::string TextOf(const std::string& path) {
    const std::optional<Bytes> bytes = Files::Read(path);
    if (!bytes) throw Error("There is no file " + path);
    return {bytes->begin(), bytes->end()};
}

// This can be null early in a start, so words that may run then test it first, as session and
// read_world do.
LibModel* Model() {
    return Holder::LibModel.Get();
}

// Speed 2 asks for 60 frames a second of the machine. The game time of a frame comes from
// _framesASecond in MoveClock and stays the same, so more frames make the game run faster.
void SetSpeed(float speed) {
    Application::SetTargetFrameRate(static_cast<int32_t>(30 * speed));
}

// The world is there, and the program has gone on to show it.
bool IsAtHome() {
    const AppGlobalState* state = Holder::AppGlobalState.Get();
    // Model() is used unchecked, so it has to stay behind the test of StartCompleted.
    return state && state->StartCompleted && !state->IsSyncInProgress() && Model()->OurWorldLoaded();
}

// All that the map shows has been downloaded.
bool IsMapLoaded() {
    const LoadingProgressState& loading = factorySlotContainer->Get<LoadingProgressState>();
    // This is how it stands after each end.
    return loading.Finished && loading.Progress == 0;
}

std::string StateName() {
    const AppGlobalState* state = Holder::AppGlobalState.Get();
    return state ? AppStateExtensions::GetAppStateAsString(state->AppState) : "starting";
}

// Texts stay texts, and every other value becomes a whole number. Only entries with a text as key
// are taken over, and no table at all gives an empty dictionary.
Ref<Dictionary> Parameters(const Ref<ScriptTable>& table) {
    const auto parameters = New<Dictionary>();
    if (!table) return parameters;
    for (const std::string& key : table->StringKeys()) {
        const Value value = table->Get(key);
        parameters->Set(key, value.AsText() ? value : Value(value.ToInt()));
    }
    return parameters;
}

// Without a hub or a connection it is false, so a game that hasn't come to signing in doesn't
// count as waiting in MoveClock.
bool IsSigningIn() { // at the realtime server
    const IHalvexConnection* line =
        Holder::HalvexSafeHub ? factorySlotContainer->Get<HalvexGame>().Connection() : nullptr;
    return line && line->State.Get() == ConnectionState::Connecting;
}

// As a button would: first dry, then for real. "" or what is in the way.
std::string RunCommand(const std::string& name, int32_t object, const Ref<ScriptTable>& table) {
    const Ref<Dictionary> parameters = Parameters(table);
    const std::string id = std::to_string(object);
    // These values stay for object 0, which means a command that belongs to no object of the map.
    int32_t code = ActionBase::GlobalCode, state = ActionBase::AnyState;
    if (object != 0) {
        // A code among the parameters goes before the one in the world. It describes the object
        // and isn't a parameter of the command, so it is taken out again below. For object 0 a
        // "code" stays an ordinary parameter.
        const Value* given = parameters->Find("code");
        code = given ? given->ToInt() : Model()->Get(WorldSections::Map, id, "code");
        state = Model()->Get(WorldSections::Map, id, "state");
        parameters->Remove("code");
    }
    const auto action =
        New<BasicAction>(code, object != 0 ? object : ActionBase::GlobalObjectId, state, parameters, name);
    const std::string message = action->DryRun();
    // GetFirstError is read after DryRun, which fills it. Either an error or a message keeps the
    // command from being run for real.
    if (const Ref<Dictionary> error = action->GetFirstError()) return Json::Write(error);
    if (!message.empty()) return message;
    action->RealRun();
    // What the command has set off is worked through before the word returns, so the script's next
    // line finds the result. The other words here that change the world through the game's rules
    // end in the same way.
    Holder::LibProcessor->ProcessRequests(true);
    return "";
}

} // namespace

Journey::Journey(JourneyOptions options) : _options(std::move(options)) {
    const std::string text = TextOf(_options.File);
    // The marks are searched for in the whole text, so they may stand on any line. Both switches
    // are set here, before Start has posted Play, and so they hold before the first line of the
    // script runs. Without its mark each of the two is turned off.
    ComicsHelper::ShowsIntro = text.find("-- with the intro comic") != std::string::npos;
    WhatsNewHelper::LooksForNews = text.find("-- with the news") != std::string::npos;
    if (text.find("-- in the web portal") != std::string::npos) {
        PlatformHelper::IsWebGl = true;
        PlatformHelper::debugPlatform = Platforms::zoid;
    }
    // Going through whole Unix seconds drops the fraction, so the journey's clock starts on a full
    // second.
    _clock.SetUtc(DateTime::FromUnixSeconds(DateTime::UtcNow().UnixSeconds())); // From here on the clock is ours.
}

// It is defaulted here, where JourneyWatch and ScriptHost are complete types, as the smart
// pointers to them need that to destroy them.
Journey::~Journey() = default;

std::string Journey::SituationOf(const std::string& file) {
    constexpr std::string_view mark = "-- situation: ";
    if (file.empty()) return "";
    const std::string text = PracticeFiles::Text(file);
    // The mark counts only at the very start of the file. "-- situation: siege" has its line end
    // at 19, and 19 less the mark's 14 signs leaves the 5 of "siege". Without a line end the
    // length is huge, and substr stops at the end of the text.
    return text.starts_with(mark) ? text.substr(mark.size(), text.find('\n') - mark.size()) : "outpost";
}

void Journey::Start() {
    // The watch has to exist before Play, which uses it in every frame and in its report.
    AddWatch();
    // The same seed lets the game draw the same random numbers again, so that a failed journey can
    // be repeated.
    Random::Seed(_options.Seed);
    SetSpeed(_options.Speed);
    // Play is posted rather than called, and its task is held by nobody, so the journey object has
    // to live until the program quits.
    Frame::Post([this] { Play().Forget(); });
}

void Journey::AddFunctions() {
    ScriptHost& script = *_script;
    script.SetFunction("is_home", [] { return IsAtHome(); });
    script.SetFunction("state", [] { return StateName(); });
    script.SetFunction("seed", [this] { return _options.Seed; });
    // These are seconds of the machine, as what takes long here is other programs.
    script.SetFunction("seconds", [] {
        return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
    });
    // It counts those that the game's own thread has computed.
    script.SetFunction("work_seconds", [] {
        timespec used{};
        // This clock stands still while the thread sleeps or waits for the processor, so the pause
        // in MoveClock doesn't count.
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &used);
        return double(used.tv_sec) + double(used.tv_nsec) / 1e9;
    });
    script.SetFunction("now", [] { return Holder::SyncQueue->ServerTimeSec(); });
    // The number replaces what was left of an earlier call and isn't added to it. MoveClock counts
    // it down: 10 seconds with a longest frame of 0.5 take 20 frames if nothing has to be waited
    // for or caught up.
    script.SetFunction("let_pass", [this](double seconds) { _passing = seconds; });
    script.SetFunction("set_longest_frame", [this](double seconds) { _longestFrame = seconds; });
    script.SetFunction("is_passing", [this] { return _passing > 0; });
    script.SetFunction("set_speed", [](double speed) { SetSpeed(float(speed)); });
    // It sets how much game time a frame holds: 30 gives 1/30 of a second. The number must be
    // above 0, and one below 30 also tells MoveClock that the run is in a hurry.
    script.SetFunction("set_frame_rate", [this](int32_t frames) { _framesASecond = frames; });
}

void Journey::AddReports() {
    ScriptHost& script = *_script;
    script.SetFunction("faults_noticed", [this] { return static_cast<int32_t>(_watch->Faults().size()); });
    // There must be a fault already, so a script asks faults_noticed first.
    script.SetFunction("last_fault", [this] { return _watch->Faults().back(); });
    script.SetFunction("picture", [this](std::string name) {
        // Without a folder for pictures the word does nothing, so the same script runs with and
        // without them.
        if (!_options.ShotFolder.empty()) SaveScreenShot(_options.ShotFolder + "/" + name + ".png");
    });
    script.SetFunction("awaits_pictures", [this] { return _watch->AwaitsPictures(); });
    script.SetFunction("seconds_behind", [this] { return _behind; });
    script.SetFunction("announce", [this](std::string words) { _watch->Announce(std::move(words)); });
    script.SetFunction("forget_known_lacks", [this] { _watch->ForgetKnownLacks(); });
    script.SetFunction("tell", [](std::string line) {
        std::printf("%s\n", line.c_str());
        // Output to a pipe or file is held back in a buffer, and the word kill would lose what is
        // still in it.
        std::fflush(stdout);
    });
    script.SetFunction("tell_server", [this](std::string path, std::string text) { TellServer(path, text).Forget(); });
    script.SetFunction("is_told", [this] { return _untold == 0; });
    script.SetFunction("edit", [](std::string file, std::string from, std::string to) {
        // The file itself is changed on the disk, so the edit outlasts this journey until
        // something writes the file anew.
        const std::string path = Application::StreamingFolder() + "/" + file;
        const std::string text = Strings::Replace(TextOf(path), from, to);
        Files::Write(path, BytesView(reinterpret_cast<const uint8_t*>(text.data()), text.size()));
    });
}

void Journey::AddWorld() {
    ScriptHost& script = *_script;
    script.SetFunction("is_sent", [] {
        // An empty queue isn't enough: until the state is Waiting again, the last commands may
        // still be on their way.
        return Holder::SyncQueue->ActionQueueCount() == 0 && Holder::SyncQueue->QueueState() == EQueueState::Waiting;
    });
    script.SetFunction("read_world", [](std::string section, std::string object, std::string key) {
        // A world that isn't loaded reads as 0, just like a real 0, so a script that must tell
        // them apart asks is_home first.
        return Model() && Model()->OurWorldLoaded() ? Model()->Get(section, object, key) : 0;
    });
    script.SetFunction("new_id", [] {
        int32_t last = 0;
        // The keys are compared as numbers, since as texts "7" would come after "10": 3, 10 and 7
        // give the new id 11. An empty map gives 1. Every key of the section must be a number, or
        // stoi throws.
        for (const std::string& id : Model()->GetKeys(WorldSections::Map, "")) last = std::max(last, std::stoi(id));
        return last + 1;
    });
    script.SetFunction("keys_of_world", [](std::string section, std::string object) { // each with a space behind it
        std::string keys;
        for (const std::string& key : Model()->GetKeys(section, object)) keys += key + " ";
        return keys;
    });
    script.SetFunction("class_of", [](int32_t code) {
        return Holder::ConfigLoader->Value({"items", IntKey(code), "class_id"}).ToInt();
    });
    script.SetFunction("pretend", [](std::string section, std::string object, std::string key, int32_t value) {
        Model()->Debug_SetToWorldDirectly(section, object, key, value);
    });
    // The base's view does the same when it opens.
    script.SetFunction("check_quests", [] {
        AppGlobalState& state = *Holder::AppGlobalState;
        // The state is Builder just for the two calls below, as when the base is shown. Afterwards
        // it goes back, so that the rest of the game doesn't take the map for another one.
        const AppState before = std::exchange(state.AppState, AppState::Builder);
        Holder::LibProcessor->CheckQuests(nullptr, Holder::SyncQueue->ServerTimeSec(), true);
        Holder::LibProcessor->ProcessRequests(true);
        state.AppState = before;
    });
    script.SetFunction("messages", [] { return static_cast<int32_t>(Model()->InboxActions().size()); });
    script.SetFunction("take_message", [] {
        // It takes the first message and gives the game's refusal as text, or "". An empty inbox
        // makes at() throw, so a script asks messages first.
        const std::string problem = Model()->ExecuteInboxMessage(Model()->InboxActions().at(0), false);
        Holder::LibProcessor->ProcessRequests(true);
        return problem;
    });
    // Those whose button orders this command. It gives how many there were.
    script.SetFunction("take_letters", [](std::string command) {
        int32_t count = 0;
        // The loop goes over a copy, because taking a letter may change the inbox under it. The
        // copied references also keep the letters alive until the end.
        for (const Ref<InboxMessage>& letter : std::vector(Model()->InboxActions())) {
            // With take_unclaimed_reward, for example, it takes every letter that
            // PracticeUnclaimed has written.
            if ((*letter->action)["cmd"].ToText() != command) continue;
            const std::string problem = Model()->ExecuteInboxMessage(letter, false);
            // Unlike take_message, which hands the problem to the script, this stops at the first
            // refusal, so the count it gives stands for letters that were really taken.
            if (!problem.empty()) throw Error("A letter is refused: " + problem);
            ++count;
        }
        Holder::LibProcessor->ProcessRequests(true);
        return count;
    });
    script.SetFunction("constant", [](std::string name) {
        return Holder::ConfigLoader->Value({"constants", name, "value"}).ToText();
    });
    script.SetFunction("read_rule", [](std::string section, std::string code, std::string key) {
        return Holder::ConfigLoader->Value({section, code, key}).ToText(); // "" for what the rules don't say
    });
    script.SetFunction("read_rule_keys", [](std::string section, std::string code) {
        std::string keys;
        if (const Dictionary* entry = Holder::ConfigLoader->Section({section, code}))
            for (const auto& [key, value] : *entry) keys += std::string(key) + " ";
        return keys;
    });
    script.SetFunction("run_command", [](std::string name, int32_t object, Value parameters) {
        // A value that is no table gives null here, which Parameters turns into an empty
        // dictionary.
        return RunCommand(name, object, parameters.AsObject<ScriptTable>());
    });
}

Task<> Journey::TellServer(std::string path, std::string text) {
    // Several texts may be on their way at once, so this is a count and not a flag. is_told is
    // true again when the last of them has arrived.
    ++_untold;
    WebRequest request = JourneyDoor::Request("POST", path);
    request.SetBody(Bytes(text.begin(), text.end()));
    co_await request.SendOrThrow();
    // This is reached only after a successful send, so is_told doesn't turn true for a text that
    // the server has refused.
    --_untold;
}

// All that ends a session and begins another
void Journey::AddSessions() {
    ScriptHost& script = *_script;
    script.SetFunction("session", [] { // "" while a new one is being made
        return Model() && Model()->SessionId != LibModel::NEW_SESSION_ID ? Model()->SessionId : "";
    });
    script.SetFunction("player", [] { return Holder::UserInfo->uniqueIdentifier(); });
    script.SetFunction("language", [] { return Holder::ConfigLoader->LoadedLocale; });
    script.SetFunction("failed_sends", [] { return Holder::SyncQueue->FailedAttempts(); });
    script.SetFunction("begin_restart", [] { Holder::Signals->Fire(RestartAppSignal{}); });
    // The choice of another account does the same.
    script.SetFunction("begin_as", [](std::string uid) {
        factorySlotContainer->Get<GameDeepLinkProcessorHelpers>().SetNewPreferredIdDeferred(uid);
    });
    script.SetFunction("open", [](std::string link) { Application::Open(link); });
    script.SetFunction("link_to", [](std::string uid) {
        const DataUrlParams params{.AdminUid = uid};
        const std::string data = DeepLinkProcessor::Encode(params, factorySlotContainer->Get<ProtocolCipher>());
        // The signature covers the encoded text exactly as it stands in the link, so the data must
        // be encoded first and not be touched afterwards.
        return "orvanta://play?data=" + data + "&data_sign=" + DeepLinkProcessor::Sign(data);
    });
    script.SetFunction("begin_in", [](std::string locale) { Holder::App->ForceReloadLocaleAndRestart(locale); });
    // A phone does the same.
    script.SetFunction("leave", [] { Application::Pause(true); });
    script.SetFunction("come_back", [] { Application::Pause(false); });
    // This signal can't be caught: no destructor runs, nothing is saved and Report doesn't speak.
    // The next start finds the files just as they were at this moment.
    script.SetFunction("kill", [] { ::kill(getpid(), SIGKILL); });
    script.SetFunction("forget_log", [] { LogManager::GetLoggerFactory().RemoveSink(LogManager::LogHolder()); });
    // It counts those that are in use. The garbage of the game's scripts comes and goes by hundreds of them.
    script.SetFunction("kilobytes", [] {
        Holder::LuaHelper->CallFunctionInternal("collectgarbage", {});
        // uordblks holds the bytes in use within the heap, and hblkhd those of large blocks that
        // were mapped on their own, so both are needed. The fields of mallinfo2 are wide enough
        // not to wrap beyond 2 GiB, as those of the older mallinfo do.
        const struct mallinfo2 memory = mallinfo2();
        return static_cast<int32_t>((memory.uordblks + memory.hblkhd) / 1024);
    });
}

// What comes from the asset catalogue
void Journey::AddAssets() {
    ScriptHost& script = *_script;
    script.SetFunction("is_map_loaded", [] { return IsAtHome() && IsMapLoaded(); });
    script.SetFunction("has_template", [](std::string path) {
        return static_cast<bool>(Holder::ResourcesManager->FindTemplateForPath(path, true));
    });
    script.SetFunction("has_scene", [](std::string name) { return Scenes::Find(name) != nullptr; });
    script.SetFunction("has_icon", [](std::string name) { return FormUtility::HasSpriteInAtlases(name); });
    // The choice holds for the next start.
    script.SetFunction("choose_quality", [](std::string name) {
        // value() throws for a name that the enum doesn't have, so a misspelt quality ends in an
        // error instead of being passed over.
        Holder::ResourcesQuality->SetQuality(EnumNamed<EAssetDownloaderSettingsQuality>(name).value());
    });
}

// The watch notices what the game passes over.
void Journey::AddWatch() {
    // The stem names the journey in the watch: "journeys/raid.lua" becomes "raid".
    _watch = std::make_unique<JourneyWatch>(_options.ShotFolder, std::filesystem::path(_options.File).stem().string());
    for (const std::string& line :
         Strings::Split(TextOf(Application::StreamingFolder() + "/journeys/known_lacks.txt"), '\n')) {
        // A line "= no sound" announces "no sound", as the word announce does. Lines that are
        // empty or start with # are skipped, and each other one names a finding that is to be
        // listed without counting as a fault.
        if (line.starts_with("= "))
            _watch->Announce(line.substr(2));
        else if (!line.empty() && line.front() != '#')
            _watch->OnlyList(line);
    }
    // It also makes missing parent folders and doesn't mind one that is there already.
    if (!_options.ShotFolder.empty()) std::filesystem::create_directories(_options.ShotFolder);
}

int32_t Journey::Report(const std::string& failure) {
    // Known lacks go to the error stream and leave the exit code alone.
    for (const std::string& finding : _watch->Listed()) std::fprintf(stderr, "known lack: %s\n", finding.c_str());
    std::vector<std::string> faults = _watch->Faults();
    // The failure that ended the journey is printed before the watch's faults. Either kind makes
    // the exit code 1.
    if (!failure.empty()) faults.insert(faults.begin(), failure);
    const std::string name = std::filesystem::path(_options.File).filename();
    for (const std::string& fault : faults) std::printf("%s: %s\n", name.c_str(), fault.c_str());
    std::fflush(stdout);
    return faults.empty() ? 0 : 1;
}

// What words/busy.lua needs to move the world
void Journey::AddBusyWorld() {
    ScriptHost& script = *_script;
    script.SetFunction("busy_seed", [this] { return _options.BusySeed; });
    script.SetFunction("journey_text", [this] { return TextOf(_options.File); });
    script.SetFunction("last_frame", [this] { return _lastFrame; });
    // Nobody waits for it, and it is no matter when the line is cut.
    script.SetFunction("let_happen", [](std::string path, std::string text) {
        // This lambda is a coroutine and captures nothing, as captures would lie in the lambda
        // object, which is gone when the word returns. Parameters are moved into the coroutine's
        // own frame and last as long as the request.
        const auto ask = [](std::string door, std::string body) -> Task<> {
            WebRequest request = JourneyDoor::Request("POST", door);
            request.SetBody(Bytes(body.begin(), body.end()));
            // Send, unlike SendOrThrow, leaves a failure to the caller, and here nobody looks at
            // it.
            co_await request.Send();
        };
        ask(std::move(path), std::move(text)).Forget();
    });
    // It stands in the log even when the program crashes.
    script.SetFunction("log", [](std::string line) { std::fprintf(stderr, "%s\n", line.c_str()); });
}

// Other players
void Journey::AddTalk() {
    ScriptHost& script = *_script;
    // Nothing is heard before this call, so a script listens first and then lets others speak.
    script.SetFunction("listen", [this] { Listen(); });
    script.SetFunction("hears", [this](std::string what) { return _heard.contains(what); });
    script.SetFunction("who_said", [this](std::string what) { return _heard[what]; });
    script.SetFunction("say",
                       [](std::string text) { Holder::HalvexGameChat->SendMessageToSquadRoom(text, {}, {}).Forget(); });
    script.SetFunction("donate", [](std::string name, int32_t unit) {
        Halvex::DonateUnitRequest request;
        request.RequesterName = Halvex::UserName(name);
        request.UnitCode = Halvex::UnitCode(unit);
        Holder::HalvexSafeHub->DonateUnitToSquad(request, {}).Forget();
    });
}

void Journey::Listen() {
    // All three kinds of news end in _heard, which maps what happened to who did it: a chat line
    // under its own text, a gift under "unit" and its code, and a lost connection under "leave".
    // Of two players who say the same, the later one stays.
    Holder::Signals->Subscribe<ChatNewSquadMessageFromServerSignal>(this, &Journey::OnChat);
    Holder::Signals->Subscribe<UnitDonatedToUsSignal>(this, &Journey::OnDonation);
    Holder::Signals->Subscribe<HalvexForceDisconnectSignal>(
        [this](const HalvexForceDisconnectSignal&) { _heard["leave"] = "the server"; });
}

void Journey::OnChat(const ChatNewSquadMessageFromServerSignal& signal) {
    const auto& entry = signal.Response.Message;
    const Ref<ChatMessage> message = entry ? New<GameMessageEntry>(*entry)->ToSyncDataChatMessage() : nullptr;
    // A signal without a message, or with one that is no chat line, is passed over.
    if (message) _heard[message->message] = message->sender_name;
}

void Journey::OnDonation(const UnitDonatedToUsSignal& signal) {
    const Halvex::UnitDonatedToUsResponse& unit = signal.Response;
    // Unit 101 from Ann is kept as "unit 101" with "Ann", which is what a script asks hears and
    // who_said for.
    _heard["unit " + unit.UnitCode.ToString()] = unit.DonorName.ToString();
}

Task<> Journey::Play() {
    std::string failure;
    try {
        _script = std::make_unique<ScriptHost>();
        AddFunctions();
        AddReports();
        AddWorld();
        AddSessions();
        AddEyes();
        AddHands();
        AddAssets();
        AddTalk();
        AddBusyWorld();
        // The C++ words come before the Lua files, which may call them as they load, and the
        // journey itself comes last, when all words are there.
        for (const auto& add : JourneyWords::All()) add(*_script);
        for (const std::string& path : PracticeFiles::Below(Application::StreamingFolder() + "/journeys/words", ".lua"))
            _script->Run(TextOf(path), std::filesystem::path(path).stem().string());
        // The journey's text becomes the body of a function. Nothing adds a line before it, so
        // line numbers in errors match the file, and the line end behind it keeps a comment on the
        // last line from swallowing "end".
        _script->Run("journey(function() " + TextOf(_options.File) + "\nend)", "journey");
        while (Step()) {
            // It stays 0 while a finger is down and then counts the frames since the release,
            // which FollowCommands needs to tell a player's command from the game's own.
            _framesSincePress = Input::Touches().empty() ? _framesSincePress + 1 : 0;
            // It is called in each frame because the processor may not exist when the journey
            // begins. Once it has hooked in, it returns at once.
            FollowCommands();
            co_await Frame::Next();
            _watch->Step();
            co_await _watch->TakePictures([this](float seconds) {
                _clock.Move(seconds);
                // These seconds have now been given to the game, so they are taken off the debt,
                // or CatchUp would give them a second time.
                _behind -= seconds;
            });
            MoveClock();
        }
    } catch (const std::exception& error) {
        // Only the first line is kept, as a script's error may bring a whole trace, and a fault is
        // printed as a single line.
        failure = Strings::Split(error.what(), '\n').front();
    }
    // Both ends lead here, the script's own and the one by an error, so the report is printed
    // either way.
    Application::Quit(Report(failure));
}

// The log names each command that the game gives right after a press. Neither what it gives by itself counts nor what
// the script orders.
void Journey::FollowCommands() {
    LibProcessor* processor = Holder::LibProcessor.Get();
    // Hooking in twice would send each request through two wrappers.
    if (_followsCommands || !processor || !processor->SendRequest) return;
    _followsCommands = true;
    // A gift is given only when the realtime server has agreed to it, however long that takes.
    Holder::Signals->Subscribe<DonateUnitSignal>([this](const DonateUnitSignal&) { _framesSincePress = 0; });
    constexpr int32_t mostFrames = 6; // Some buttons ask the rules or the server first.
    // The old function is copied into the new one before it is replaced, so requests still reach
    // it. The set of names lives in the lambda, which is why it is mutable, and lets each name be
    // logged once in a journey.
    processor->SendRequest = [this, send = processor->SendRequest,
                              given = std::set<std::string>()](Ref<SystemRequest> request, ActionType type) mutable {
        for (const Ref<Dictionary>& record : request->Actions) {
            const std::string name = (*record)["cmd"].ToText();
            // The insertion comes last on purpose: a command that the script orders isn't marked
            // as given, and a later press can still bring it into the log. The sixth frame after a
            // press counts, the seventh doesn't.
            if (!_isInScript && _framesSincePress <= mostFrames && given.insert(name).second)
                std::fprintf(stderr, "given: %s\n", name.c_str());
        }
        // Every request goes on, logged or not. It is moved away only now, after the loop has read
        // its commands.
        send(std::move(request), type);
    };
}

bool Journey::Step() {
    const Value step = _script->Global("step");
    // A command sent while this is set comes from the script and not from a press, and
    // FollowCommands leaves it out.
    _isInScript = true;
    const std::vector<Value> results = step.AsObject<ScriptFunction>()->Call({});
    _isInScript = false;
    // Anything but true ends the journey, and so does a step that gives nothing.
    return !results.empty() && results[0].AsBool() == true;
}

// The server's clock goes on while the machine draws or takes pictures. Its next answer would bring all of that at
// once, and end what the player has only begun to see.
float Journey::CatchUp(float frame) {
    constexpr double pace = 0.1, longestFrame = 0.25;
    const auto now = std::chrono::steady_clock::now();
    const double passed = std::chrono::duration<double>(now - std::exchange(_countedAt, now)).count();
    // The debt grows by the machine's time and shrinks by the frame's planned game time. It
    // doesn't fall below 0, so time that the game is ahead isn't saved up.
    _behind = std::max(0., _behind + passed - double(frame));
    // A gesture keeps its pace.
    const double step = Input::Touches().empty() ? std::min(_behind, std::min(passed, longestFrame) + pace) : 0;
    _behind -= step;
    return float(step);
}

// Time flies only while nobody waits for the server, which can't answer faster than the machine allows.
void Journey::MoveClock() {
    constexpr float shortFrame = 1.f / 120;
    const float frame = 1.f / static_cast<float>(_framesASecond);
    const SyncQueue* queue = Holder::SyncQueue.Get();
    const bool isBeginning = Model() && Model()->SessionId == LibModel::NEW_SESSION_ID;
    // Three things count as waiting: a session that is being made, signing in at the realtime
    // server, and a queue whose commands are on their way.
    const bool isWaiting = isBeginning || IsSigningIn() || (queue && queue->QueueState() == EQueueState::Syncing);
    // The game gives up an answer after some seconds, and they shall be ours. This also leaves the core to the server.
    // Who has asked for long frames is in a hurry: the benchmark's recorded battles wait for no answer.
    const bool isHurried = _framesASecond < 30;
    // CatchUp set _countedAt in the last frame, so a frame lasts at least 1/120 s of the machine,
    // the same as its planned game time. If that moment has passed already, there is no pause.
    if (isWaiting && !isHurried) std::this_thread::sleep_until(_countedAt + std::chrono::duration<double>(shortFrame));
    // Waiting goes before let_pass, so a long frame can't run over an answer that is due. Long
    // frames also stop while pictures are awaited. With 30 frames a second and a longest frame of
    // 0.5, the three cases give 1/120, 0.5 and 1/30.
    const float planned = isWaiting                                   ? shortFrame
                          : _passing > 0 && !_watch->AwaitsPictures() ? float(_longestFrame)
                                                                      : frame;
    const float seconds = planned + CatchUp(planned);
    // It goes on falling below 0 when nothing is to pass, which is_passing reads as false. Seconds
    // spent waiting or catching up count towards let_pass, too.
    _passing -= static_cast<double>(seconds);
    _lastFrame = static_cast<double>(seconds);
    // The clock moves before the queue brings its server time up to date, so that the queue counts
    // this frame, too.
    _clock.Move(seconds);
    // A map's view does that, too; twice in a frame is as good as once.
    if (Holder::SyncQueue.Get()) Holder::SyncQueue->IncrementServerTime();
}

} // namespace orvanta

/*
 * Carries a player's command from its making to its outcome. Construction fixes the time and the
 * basic parameters; a dry run then works out errors and changes at once, while a real run only
 * puts the command into the queue of the rules engine, where ExecuteImmediate is the step that
 * applies the rules. Both kinds switch modes on the shared world model and put them back
 * afterwards. The results stay on the command, where the helpers for errors and changes read them,
 * and the count of spice shortages is shared by all commands.
 */
#include "sync/queue/ActionBase.h"

#include "app/managers/MessagesManager.h"
#include "app/root/AppGlobalState.h"
#include "config/ConfigLoader.h"
#include "config/Names.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/Guid.h"
#include "engine/base/text/Strings.h"
#include "localisation/L10N.h"
#include "model/modifiers/ModifierValues.h"
#include "model/rules/LibProcessor.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "model/world/ShownWorld.h"
#include "net/messages/SystemRequest.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "sync/commands/BasicAction.h"
#include "sync/queue/ActionEventListener.h"
#include "sync/queue/RefusedCommands.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/SyncData.h"
#include "sync/records/SystemResponse.h"

namespace orvanta {

static constexpr int32_t halfADay = 43200; // seconds

// Now, in server seconds. A command of a replay belongs to the moment at which its answer was made.
static int32_t PresentSecond() {
    // The recorded time is in milliseconds, so 900500 gives second 900. Without a completed
    // tutorial or a response with a system part, even a replay falls through to the server clock.
    const AppGlobalState& app = *Holder::AppGlobalState;
    if (app.AppState == AppState::Replay && Holder::LibModel->TutorialCompleted() && app.LastResponse &&
        app.LastResponse->system) {
        return static_cast<int32_t>(app.LastResponse->system->download_time / 1000);
    }
    return Holder::SyncQueue->ServerTimeSec();
}

// The read goes through ExecuteAtHome because last_at has to come from the player's own world,
// whichever world is in use at the moment.
static int32_t LastCommandSecond() {
    int32_t second = 0;
    ExecuteAtHome([&] { second = Holder::LibModel->Get(WorldSections::User, "other", "last_at"); });
    return second;
}

// The later of the two times wins, which keeps commands in order even when the clock lags: with a
// last command at 500, a present second of 0 gives 500 and one of 700 gives 700. A given time is
// raised in the same way. These parameters are set first, so whatever a derived constructor adds
// under the same key replaces them.
ActionBase::ActionBase(int32_t code, int32_t state, int32_t objectId, int32_t at, int32_t commandVersion)
    : Parameters(New<Dictionary>())
    , ObjectId(objectId)
    , Code(code)
    , State(state)
    , At(std::max(at != 0 ? at : PresentSecond(), LastCommandSecond())) {
    AddParameter("object_code", code);
    AddParameter("object_id", objectId);
    AddParameter("cmd_version", commandVersion);
    AddParameter("at", At);
}

ActionBase::~ActionBase() = default;

// Running

namespace {

// Runs nest: a command may try others during its own run. What a run switches goes back on every way out.
class DryRunScope {
public:
    // The old mode is taken in the same step that sets the new one. _model has to be declared
    // before the saved values, since members are initialised in the order of declaration and both
    // values are read through it.
    DryRunScope(bool dry, bool logGets)
        : _model(*Holder::LibModel)
        , _dryMode(std::exchange(_model.DryMode, dry))
        , _loggedGets(_model.LogGets())
        , _logGets(logGets) {
        if (_logGets) _model.SetLogGets(true);
    }
    // Logging is put back only if this scope switched it on; otherwise a nested run would
    // overwrite a setting it doesn't own.
    ~DryRunScope() {
        if (_logGets) _model.SetLogGets(_loggedGets);
        _model.DryMode = _dryMode;
    }

private:
    LibModel& _model;
    bool _dryMode, _loggedGets, _logGets;
};

} // namespace

// Result is cleared first so that text from an earlier run can't pass for a refusal of this one.
// Logging of reads applies to dry runs alone, whatever the flag says in a real one.
std::string ActionBase::Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld) {
    const ShownWorld::Pause own;
    const DryRunScope scope(dry, dry && !doNotLogGets);
    SendAndCommit = sendAndCommit;
    Result.clear();
    // The rules have not run yet when this returns. The empty Result means "queued", and the real
    // changes arrive later through SetChanges.
    if (!dry) {
        _executed = true;
        Holder::LibProcessor->EnqueueAction(this);
        return Result;
    }
    // Null errors become an empty Result, which callers take as success.
    errors = ExecuteImmediate();
    Result = FormatResult(errors.get());
    // The commit has to follow the rules, since it yields what they changed in the dry world.
    // DryChanges is replaced on each dry run, also on a refused one.
    DryChanges = Holder::LibModel->Commit(clearDryWorld, true);
    UniqueGets = Holder::LibModel->UniqueGets();
    // Reads the errors stored just above, so it can't move before them.
    CountMissingSpice();
    return Result;
}

// The server asks what the object does by now. Since the command was made a question may have stood open, or its maker
// has not heard of the end of some work yet. What is built has no state so far.
static int32_t PresentStateFor(const ActionBase& command) {
    // Zero and AnyState (-1) stay as they are. For a positive state the map decides: a command
    // made in state 2 runs as state 1 if the object has moved on to 1 meanwhile.
    if (command.State <= 0) return command.State;
    const int32_t present = Holder::LibModel->Get(WorldSections::Map, IntKey(command.ObjectId), "state");
    return present > 0 ? present : command.State;
}

// Runs the rules in whatever mode the model is in, dry or real, and hands back their errors
// without storing them; Execute does that for dry runs.
Ref<Dictionary> ActionBase::ExecuteImmediate() {
    const ShownWorld::Pause own;
    // This only reports the problem; the run goes on.
    if (!Holder::ConfigLoader->ConfigLoaded()) {
        zoLog::Error(this, "Called ExecuteImmediate before ConfigLoaded ...");
    }
    // A command that the server keeps refusing stops here, before the rules see it. The failure is
    // wrapped in a record with one entry, the same shape as errors of the rules, so that
    // GetFirstError and FormatResult can read it.
    if (RefusedCommands::Instance().IsHopeless(ActionName(), *Parameters)) {
        OnClientExecutionFailed(GlobalConstants::ActionsErrorsCodes::BadAction);
        return rules::Record({{"1", rules::Failure(GlobalConstants::ActionsErrorsCodes::BadAction)}});
    }
    // A dry run makes no request, because nothing of it may reach the server.
    if (!Holder::LibModel->DryMode) _request = New<SystemRequest>();
    // Parameters is handed over by reference, so results that the rules write into it are visible
    // on this command afterwards.
    Ref<Dictionary> result = Holder::LibProcessor->Exec(
        *Holder::LibModifiers, Code, ActionName(), PresentStateFor(*this), Parameters, SendAndCommit, _request, this);
    ShowNotificationMessage(result.get());
    return result;
}

// Returns true once the command is queued, not when it has been carried out. A refusal leaves its
// text in Result and the records in errors.
bool ActionBase::ExecuteAction() {
    ExecuteAtHome([this] { DryRun(); });
    if (!Result.empty()) return false;
    RealRun();
    return true;
}

// The extra reference keeps the command alive until the end, even if the queue drops its own while
// processing.
void ActionBase::ExecuteImmediatelyIfChanges() {
    const Ref self(this);
    LibModel& model = *Holder::LibModel;
    model.ExecuteOnWorld(model.our_world, [this] {
        if (const std::string error = DryRun(); !error.empty()) {
            zoLog::Error(this, error);
        } else if (!DryChanges.empty()) {
            // Queued and processed in one go, so the world already holds the change when this
            // returns. A command that would change nothing is neither queued nor reported.
            RealRun();
            Holder::LibProcessor->ProcessRequests(true);
        }
    });
}

// Only the parameter moves. The At member keeps its second, and the count of spice shortages goes
// on comparing that one.
void ActionBase::UpdateAtParameter() {
    AddParameter("at", Holder::SyncQueue->ServerTimeSec());
}

// A result means errors, so the message appears only after a real run that succeeded. Exceptions
// end here because a broken text must not make a command fail that has already been applied.
void ActionBase::ShowNotificationMessage(const Dictionary* result) const {
    if (result || Holder::LibModel->DryMode) return;
    try {
        const std::string key = (*Parameters)["notify_message_key"].ToText();
        if (key.empty()) return;
        const std::string values = (*Parameters)["notify_message_values"].ToText();
        // The values are one text split at commas, so "5,gold" fills two places and a single value
        // can't contain a comma.
        Holder::MessagesManager->ShowMessage(values.empty() ? L10N::GetLocalizedOrInputValue(key)
                                                            : L10N::Format(key, Strings::Split(values, ',')),
                                             MessageDetailsType::Normal);
    } catch (...) {
        zoLog::Error(this, "ShowNotificationMessage", std::current_exception());
    }
}

// Errors

Ref<Dictionary> ActionBase::GetFirstError() const {
    return errors && errors->Count() > 0 ? errors->begin()->second.AsDictionary() : nullptr;
}

// Prefers an error that more resources wouldn't cure. If each one is a shortage, the first is
// returned, and null if there are none.
Ref<Dictionary> ActionBase::GetFirstNonInsufficientResourceErrorOrFirst() const {
    if (errors) {
        for (const auto& [place, error] : *errors) {
            Dictionary* record = error.AsDictionary();
            if (record && ErrorCode(record) != GlobalConstants::ActionsErrorsCodes::InsufficientResource) return record;
        }
    }
    return GetFirstError();
}

std::string ActionBase::ErrorCode(const Dictionary* error) {
    return error ? (*error)["code"].ToText() : "";
}

// Null when there is no error or its name is no known resource. An absent amount counts as 0, and
// a surplus is cut to 0: required 9 with 5 in hand gives 4, required 5 with 9 gives 0.
Ref<CostValueType> ActionBase::GetInsufficientResource(const Dictionary* error) {
    if (!error) return nullptr;
    const std::optional<ResourceType> type = EnumNamed<ResourceType>((*error)["name"].ToText());
    if (!type) return nullptr;
    const auto amount = [error](std::string_view key) {
        const Value& value = (*error)[key];
        return value.IsNone() ? 0 : value.ToInt();
    };
    return New<CostValueType>(std::max(0, amount("required") - amount("have")), *type);
}

bool ActionBase::HasUpgradeExtractorsError() const {
    return errors && std::ranges::any_of(*errors, [](const auto& entry) {
               return ErrorCode(entry.second.AsDictionary()) == GlobalConstants::ActionsErrorsCodes::UpgradeExtractors;
           });
}

// Null and empty results give an empty text. Errors without a message are spelled out as "key:
// value" pairs, while of those with a message only the first is shown.
std::string ActionBase::FormatResult(const Dictionary* result) {
    std::string text;
    if (!result || result->Count() == 0) return text;
    bool hasMessage = false;
    for (const auto& [place, entry] : *result) {
        const Dictionary* error = entry.AsDictionary();
        if (!error) continue;
        const std::string message = L10N::FormatActionErrorMessage(*error);
        if (message.empty()) {
            for (const auto& [key, value] : *error) text += key + ": " + value.ToText() + " ";
        } else if (!std::exchange(hasMessage, true)) {
            text += message + " ";
        }
    }
    if (text.size() > 1) text.pop_back();
    // An empty text would tell that nothing was refused.
    return text.empty() ? std::string(GlobalConstants::ActionsErrorsCodes::BadAction) : text;
}

// Looks at the first error only. Several dry runs with the same At count once, so repeated checks
// within one second don't inflate the number.
void ActionBase::CountMissingSpice() {
    if (!RegisterNotEnoughSpiceError) return;
    const Ref<CostValueType> missing = GetInsufficientResource(GetFirstError().get());
    if (!missing || missing->Type != ResourceType::spice || At == _lastNotEnoughSpiceErrorsChange) return;
    _lastNotEnoughSpiceErrorsChange = At;
    _firstActionNotEnoughSpice = ActionName();
    // The fourth shortage is the first to pass the limit. With At = 1000 the stored end is 44200,
    // and each further shortage moves it on.
    if (++_notEnoughSpiceErrorsCount > 3) {
        Holder::StoredPrefsManager->SetInt(NEED_DEDUVA_TILL_KEY, At + halfADay);
    }
}

// The second of the last shortage is kept, so a command of that same second isn't counted again
// after the reset.
void ActionBase::ResetNotEnoughSpiceCounter() {
    _notEnoughSpiceErrorsCount = 0;
    _firstActionNotEnoughSpice.clear();
}

// Changes

const orvanta::Changes* ActionBase::ChangesOf(bool dry) const {
    // Null for the real run until SetChanges has been called; the dry changes exist from the
    // start, though empty.
    if (dry) return &DryChanges;
    return _changes ? &*_changes : nullptr;
}

Ref<ChangeValue> ActionBase::GetChange(std::string_view class_, std::string_view object, std::string_view name,
                                       bool dry) const {
    const orvanta::Changes* changes = ChangesOf(dry);
    return changes ? changes->FindChange(class_, object, name) : nullptr;
}

// New value minus old: minerals going from 5 to 15 give 10. No recorded change gives 0, the same
// as a change that cancels out.
int32_t ActionBase::DiffInPath(std::string_view class_, std::string_view object, std::string_view name,
                               bool dry) const {
    const Ref<ChangeValue> change = GetChange(class_, object, name, dry);
    return change ? change->Value - change->OldValue : 0;
}

int32_t ActionBase::ResourceDiff(std::string_view resourceName, bool dry) const {
    return DiffInPath(WorldSections::User, "stats", resourceName, dry);
}

bool ActionBase::AnyContainerChange(const std::function<bool(int32_t difference)>& condition) const {
    // Passing !_changes picks the real changes if there are any and the dry ones otherwise. That
    // choice can't be null, which is why it is dereferenced unchecked.
    return std::ranges::any_of(*ChangesOf(!_changes), [&](const Ref<ChangeValue>& change) {
        return change->Class == "containers" && change->Name == "count" && condition(change->Value - change->OldValue);
    });
}

// A falling count means that a container was used up; a rising one, below, that one was gained.
bool ActionBase::ContainerOpened() const {
    return AnyContainerChange([](int32_t difference) { return difference < 0; });
}

bool ActionBase::ContainerAdded() const {
    return AnyContainerChange([](int32_t difference) { return difference > 0; });
}

bool ActionBase::BuildingUnlocked() const {
    return ChangesOf(!_changes)->HasChange("buildings", "unlocked");
}

// Builders are tracked in two places, and a change in either is enough.
bool ActionBase::BuildersChanged(bool dry) const {
    return GetChange(WorldSections::User, "resources", "builders", dry) ||
           GetChange(WorldSections::User, "store_subscription", "extra_builder_used", dry);
}

// The listener

Ref<ActionEventListener> ActionBase::GetListener() {
    // Made on first demand. A command that nobody follows has no listener, and the two
    // notifications below then do nothing.
    if (!_listener) _listener = Holder::ActionEventListenerFactory->Create();
    return _listener;
}

void ActionBase::RemoveListener() {
    _listener = nullptr;
}

void ActionBase::OnClientExecutionFailed(std::optional<std::string> error) {
    if (_listener) _listener->OnClientExecutionFailed(std::move(error));
}

void ActionBase::OnClientExecutionSuccess(int32_t commandCounter) {
    if (_listener) _listener->OnClientExecutionSuccess(commandCounter);
}

int32_t ActionBase::GetActionId() {
    const Guid guid = Guid::Create();
    int32_t id;
    // Takes the first four bytes of the guid and clears the sign bit, so the id lies between 0 and
    // 2147483647. Copying the bytes avoids reading them through a pointer of another type.
    std::memcpy(&id, guid.Bytes().data(), sizeof(id));
    return id & std::numeric_limits<int32_t>::max();
}

// The two general commands

BasicAction::BasicAction(int32_t code, int32_t id, int32_t state, const Ref<Dictionary>& params,
                         std::string_view actionName)
    : ActionBase(code, state, id, 0)
    , _actionName(actionName) {
    if (!params) return;
    // Copied after the base constructor has run, so the caller's entries win: an own object_id of
    // 33 replaces the parameter, while the ObjectId member keeps the id given.
    for (const auto& [key, value] : *params) Parameters->Set(key, value);
}

// Concerns no map object, so it uses the global code, state and id. What to store travels only in
// the parameters.
SaveValToModelAction::SaveValToModelAction(std::string_view p1, std::string_view p2, int32_t val)
    : ActionBase(GlobalCode, AnyState, GlobalObjectId, 0) {
    AddParameter("obj", p1);
    AddParameter("name", p2);
    AddParameter("val", val);
}

} // namespace orvanta

#pragma once

#include "engine/base/Value.h"
#include "model/world/ChangeValue.h"

namespace orvanta {

class ActionEventListener;
class CostValueType;
class SystemRequest;

// One thing that the player does. A command names the configuration item that it acts on, the object, the time, and
// carries parameters; the rules stand in the configuration under its name, not here. Most commands only add parameters:
//
//     class MoveAction : public ActionBase { ... std::string_view ActionName() const override { return "move"; } };
//
// Try it dry first: the rules then run on a copy of the world and tell what they would refuse or change. The real run
// only queues it; the rules engine carries it out, and its record goes to the server.
class ActionBase : public RefCounted {
public:
    // What commands that concern no map object act on
    static constexpr int32_t GlobalCode = 40101, AnyState = -1, GlobalObjectId = 1;

    // `at`: server seconds, 0 for now; never before the player's last command.
    ActionBase(int32_t code, int32_t state, int32_t objectId, int32_t at, int32_t commandVersion = 1);
    ~ActionBase() override;
    virtual std::string_view ActionName() const = 0;

    // The error text, "" when there is none. The real run never has one.
    virtual std::string Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld);
    std::string DryRun() {
        return Execute(/*dry=*/true, /*sendAndCommit=*/true, /*doNotLogGets=*/true, /*clearDryWorld=*/true);
    }
    void RealRun() { Execute(/*dry=*/false, /*sendAndCommit=*/true, /*doNotLogGets=*/true, /*clearDryWorld=*/true); }
    virtual Ref<Dictionary> ExecuteImmediate(); // now, in the present mode; none on success, else the errors
    bool ExecuteAction();                       // dry, then for real when nothing is refused
    void ExecuteImmediatelyIfChanges();         // on the player's own world, and only when it changes something

    void AddParameter(std::string_view key, Value value) { Parameters->Set(key, std::move(value)); }
    void SetIgnoreImmediateSend() { AddParameter("ignore_immediate_send", true); }
    void UpdateAtParameter(); // to the present second

    Ref<Dictionary> Parameters; // also what the rules write their results into
    int32_t ObjectId, Code, State;
    int32_t At = 0;

    // After a run
    Ref<Dictionary> errors; // none when it succeeded
    std::string Result;
    Changes DryChanges;
    std::vector<std::string> UniqueGets; // what the dry run read: "section/object/key"
    const std::optional<orvanta::Changes>& Changes() const { return _changes; } // of the real run
    void SetChanges(orvanta::Changes changes) { _changes = std::move(changes); }
    bool Executed() const { return _executed; }
    const Ref<SystemRequest>& RequestAfterProcessing() const { return _request; }
    bool SendAndCommit = true;
    bool RegisterNotEnoughSpiceError = true;

    // Errors are dictionaries with a "code".
    Ref<Dictionary> GetFirstError() const;
    Ref<Dictionary> GetFirstNonInsufficientResourceErrorOrFirst() const;
    static std::string ErrorCode(const Dictionary* error);
    static Ref<CostValueType> GetInsufficientResource(const Dictionary* error); // what is missing of a resource
    bool HasUpgradeExtractorsError() const;
    static std::string FormatResult(const Dictionary* result);

    // What the last run changed
    int32_t DiffInPath(std::string_view class_, std::string_view object, std::string_view name, bool dry) const;
    int32_t ResourceDiff(std::string_view resourceName, bool dry) const;
    Ref<ChangeValue> GetChange(std::string_view class_, std::string_view object, std::string_view name, bool dry) const;
    bool ContainerOpened() const;
    bool ContainerAdded() const;
    bool BuildingUnlocked() const;
    bool BuildersChanged(bool dry) const;

    // Follows the command to the server's verdict. Ask for it before the run.
    Ref<ActionEventListener> GetListener();
    void RemoveListener();
    void OnClientExecutionFailed(std::optional<std::string> error);
    void OnClientExecutionSuccess(int32_t commandCounter);

    static int32_t GetActionId(); // a new random one

    // How often the player lacked spice since the statistics were sent
    static int32_t NotEnoughSpiceErrorsCount() { return _notEnoughSpiceErrorsCount; }
    static const std::string& FirstActionNotEnoughSpice() { return _firstActionNotEnoughSpice; }
    static void ResetNotEnoughSpiceCounter();
    static constexpr std::string_view NEED_DEDUVA_TILL_KEY = "need_deduva";

private:
    const orvanta::Changes* ChangesOf(bool dry) const;
    bool AnyContainerChange(const std::function<bool(int32_t difference)>& condition) const;
    void CountMissingSpice();
    void ShowNotificationMessage(const Dictionary* result) const;

    static inline int32_t _lastNotEnoughSpiceErrorsChange = 0, _notEnoughSpiceErrorsCount = 0;
    static inline std::string _firstActionNotEnoughSpice;

    std::optional<orvanta::Changes> _changes;
    Ref<ActionEventListener> _listener;
    Ref<SystemRequest> _request;
    bool _executed = false;
};

} // namespace orvanta

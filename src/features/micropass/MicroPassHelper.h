#pragma once

#include "engine/base/Callback.h"
#include "engine/base/tasks/Task.h"
#include "model/world/Label.h"
#include "net/Fwd.h"

namespace orvanta {

class Changes;
class LibModel;
class MicroPassButton;
class MicroPassesModel;
class SignalBus;
class ToolBase;
class UpgradeFinishedSignal;
enum class MicroPassType : int32_t;
struct MessageBoxDataResult;

struct MicroPassesLocalPushesDataResult { // what the scripts want to remind of
    struct Push {
        int32_t At = 0; // server seconds
        Label Message;
        BOOST_DESCRIBE_CLASS(Push, (), (At, Message), (), ())
    };
    std::vector<Push> Pushes;
    BOOST_DESCRIBE_CLASS(MicroPassesLocalPushesDataResult, (), (Pushes), (), ())
};

// Micro passes are short: a resource fills their stages, and each stage has a free and a paid reward. This service
// keeps what the scripts say of them, as long as nothing changes.
class MicroPassHelper {
public:
    MicroPassHelper(LibModel& libModel, SignalBus& signalBus);
    ~MicroPassHelper();

    bool MicroPassesEnabled() const;
    bool HasSpecialNickName() const;
    MicroPassesLocalPushesDataResult LuaGetGetLocalPushesData();
    std::vector<int32_t> GetAvailablePresaleCodes(); // of passes that can be bought before they begin
    void UpdateMicroPasses(bool reset);
    Ref<MicroPassButton> LuaGetMicroPassButton(int32_t code); // from the scripts; none: the pass is over
    Ref<MicroPassesModel> LuaGetMicroPassesButtons();
    Ref<MicroPassesModel> GetMicroPassesButtons(); // the one that ends next comes first
    Ref<MicroPassButton> GetMicroPassButtonClosestActiveTill();
    Ref<MicroPassButton> GetMicroPassesButton(int32_t code);       // or none
    Ref<MicroPassButton> TryGetPreviousButton(int32_t code) const; // as it was before its last progress
    void ResetPreviousButton(int32_t code);

    std::optional<Label> CanClaimReward(int32_t code, MicroPassType type); // why not; none: he can
    std::optional<Changes> ClaimReward(int32_t code, MicroPassType type);  // none: it was refused
    void CheckFillCurrentRewardProgressPrompts(ToolBase& tool, int32_t code, Callback<void()> success);
    std::optional<MessageBoxDataResult> GetFillProgressMessageBoxData(int32_t code);
    bool FillCurrentRewardProgress(int32_t code);
    Task<std::optional<Halvex::TopSquadsForMicropassResponse>> GetTopSquads(std::string microPassId,
                                                                            CancellationToken cancellation);
    void UnlockMicroPassPaidLineForResource(int32_t code, ToolBase& tool);

private:
    using Buttons = std::map<int32_t, Ref<MicroPassButton>>;
    void SetMicroPassButton(int32_t code, const Ref<MicroPassButton>& button);
    void RefreshMicroPassesButtonsInternal(const std::set<int32_t>& codes);
    void UpdateMicroPassesInternal(bool reset);
    void FilterMicroPassButtons(const std::set<int32_t>& codes);
    void RegisterTimers();
    void CheckMicroPassesResourcesChanges(const Changes& changes);
    void TryShowGotMicroPassesResourcesVfxEffect();
    void OnModelChangedHandler(const Changes& changes);
    void OnLifeTimeElapsed() { UpdateMicroPasses(/*reset=*/false); }
    void OnOtherTimeElapsed() { UpdateMicroPasses(/*reset=*/true); }
    void OnUpgradeFinished(const UpgradeFinishedSignal& signal);

    LibModel& _libModel;
    SignalBus& _signalBus;
    Buttons _microPassButtons, _previousMicroPassButtons;
    std::map<std::string, int32_t> _microPassesResourcesChanges; // received, and not yet shown
    bool _isUpdating = false;                                    // a script may change what leads to the next update
    bool _resetIsDue = false;                                    // asked for during an update
    bool _ignoreMicroPassesChanges = false;
};

} // namespace orvanta

#pragma once

#include "engine/base/Callback.h"

namespace orvanta {

class Changes;
class LibModel;
class RouletteButtonModel;
class RouletteModel;
class SignalBus;
class ToolBase;
class ZoIdWebGLLibHelper;
struct RouletteSpinResult;

// The scripts say what each roulette shows and where a spin ends. This service runs the commands, and keeps a timer for
// a roulette's end and for the return of its prizes.
class RouletteV2Helper {
public:
    RouletteV2Helper(LibModel& libModel, SignalBus& signalBus, ZoIdWebGLLibHelper& webPortal);

    std::vector<Ref<RouletteButtonModel>> GetButtonModels();
    void UpdateButtonsNotifications(const std::vector<Ref<RouletteButtonModel>>& buttons);
    bool IsOpen(int32_t rouletteCode);                         // now; another round may have followed the last one
    Ref<RouletteModel> GetRouletteModel(int32_t rouletteCode); // none: it is not available
    bool HasFreeSpin(int32_t rouletteCode);

    // What the player did since the application started
    void SetRouletteWasSeen(int32_t rouletteCode) { _seen.insert(rouletteCode); }
    bool IsRouletteWasSeenThisSession(int32_t rouletteCode) const { return _seen.contains(rouletteCode); }
    void SetRouletteWasSpin(int32_t rouletteCode) { _spun.insert(rouletteCode); }
    bool IsRouletteWasSpin(int32_t rouletteCode) const { return _spun.contains(rouletteCode); }

    void CheckRouletteSpin(ToolBase& tool, int32_t rouletteCode, Callback<void()> success); // by a dry run
    RouletteSpinResult RouletteSpinPreview(int32_t rouletteCode, bool useAds); // `useAds`: a watched video pays for it
    // While a wheel turns, and its tool keeps this, the prizes stay as it shows them. `RouletteSpin` ends the turn.
    std::shared_ptr<const void> BeginTurn();
    std::optional<Changes> RouletteSpin(int32_t rouletteCode, bool useAds); // none: it was refused
    void ResetRouletteRewards(ToolBase& tool, int32_t rouletteCode, Callback<void()> success, bool withChecks);
    bool CheckRoulettes(); // resets all that are due; false: none was

private:
    bool AreOpen() const;
    bool PutOffReset(); // while a wheel turns
    void RegisterTimers();
    void OnModelChanged(const Changes& changes);

    SignalBus& _signalBus;
    ZoIdWebGLLibHelper& _webPortal;
    std::set<int32_t> _seen, _spun;
    std::weak_ptr<const void> _turn;
    bool _hasPutOffReset = false;
};

} // namespace orvanta

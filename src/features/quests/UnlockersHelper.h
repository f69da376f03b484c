/*
 * Holds the records that the scripts answer with and the helper that asks for them. The describe
 * macros list the fields for generic code that fills a record by name, so a new field must be
 * added to its macro as well, or that code can't see it. Default values matter: they are what
 * callers get when the scripts give no answer.
 */
#pragma once

#include "model/world/Label.h"

namespace orvanta {

class Changes;
class LibModel;
class SignalBus;
class ZO_Btn;
enum class ConfigSections : int32_t;

struct CheckUnlockResult {
    // False by default, so an untouched record is a refusal.
    bool Success = false;
    std::optional<Label> Error; // why not
    std::optional<Label> ActiveTillText;
    std::optional<int32_t> ActiveTill; // server time in seconds
    // Separate from Success: a locked item may still be shown, and an unlocked one hidden.
    bool ShouldBeHiddenInGui = false;
    BOOST_DESCRIBE_CLASS(CheckUnlockResult, (), (Success, Error, ActiveTillText, ActiveTill, ShouldBeHiddenInGui), (),
                         ())
};

struct ActiveUnlocker {
    int32_t Code = 0;
    // None leaves the unlocker in the list but without a timer.
    std::optional<int32_t> ActiveTill; // server seconds
    BOOST_DESCRIBE_CLASS(ActiveUnlocker, (), (Code, ActiveTill), (), ())
};

struct ActiveUnlockersResult {
    std::vector<ActiveUnlocker> Unlockers;
    // Being listed is enough; ActiveTill isn't compared with the time here.
    bool Has(int32_t code) const { return std::ranges::count(Unlockers, code, &ActiveUnlocker::Code) > 0; }
    BOOST_DESCRIBE_CLASS(ActiveUnlockersResult, (), (Unlockers), (), ())
};

struct UnlockerNotification {
    Label Title, Message;
    bool NotificationOnly = false;
    std::string IconId;
    BOOST_DESCRIBE_CLASS(UnlockerNotification, (), (Title, Message, NotificationOnly, IconId), (), ())
};

struct UnlockersNotificationsResult {
    std::vector<UnlockerNotification> Items;
    BOOST_DESCRIBE_CLASS(UnlockersNotificationsResult, (), (Items), (), ())
};

// Unlockers make a unit or a building available for a time. The scripts know them; this keeps a timer for each.
class UnlockersHelper {
public:
    UnlockersHelper(LibModel& libModel, SignalBus& signalBus);
    CheckUnlockResult CheckUnlocked(int32_t code, ConfigSections section) const;
    CheckUnlockResult CheckUnitUnlocked(int32_t code) const;
    CheckUnlockResult CheckBuildingUnlocked(int32_t code) const;
    bool CanOrderUnit(int32_t code) const;
    bool CanShowUnit(int32_t code, int32_t classId) const;
    CheckUnlockResult CheckUnlockerIsActive(int32_t unlockerCode) const;
    ActiveUnlockersResult GetActiveUnlockers() const;
    // Each call asks the scripts again. To test many codes, call GetActiveUnlockers once and use
    // Has.
    bool IsUnlockerActive(int32_t code) const { return GetActiveUnlockers().Has(code); }
    UnlockersNotificationsResult GetUnlockersNotifications(const std::vector<int32_t>& codes) const;
    std::optional<int32_t> GetTimerActiveTill(int32_t unlockerCode) const;
    void ResetUnlockersAction();
    static void SetupButtonStyleWithUnlockersCheck(int32_t unlockerCode, ZO_Btn& button);
    bool MicroPassesEnabled() const;

private:
    void RegisterTimers();
    void OnUnlockerLifeTimeElapsed();
    void OnModelChanged(const Changes& changes);

    LibModel& _libModel;
    SignalBus& _signalBus;
    // Each value is ActiveTill plus one second. RegisterTimers replaces the whole map, so the
    // times are as old as its last run.
    std::map<int32_t, int32_t> _timers; // server seconds, by unlocker
};

} // namespace orvanta

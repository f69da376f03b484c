/*
 * Records what happens in a battle twice over: as entries grouped by key, and as one running text
 * that can be held against a recorded log. AddBattleEntry with a start sets the zero point from
 * which NewEntry counts the later times. Unit and building entries are stored in their maps and
 * then go through Write, which appends to the text and compares it at once. Squad deployments and
 * invasion help are kept apart and stay out of that text. Clear must run between battles, since a
 * new start does not empty anything.
 */
#include "battle/results/BattleLogBuilder.h"

#include "config/Feature.h"
#include "core/log/zoLog.h"
#include "sync/records/Badge.h"

#include <charconv>

namespace orvanta {

// Texts

LogEntry::~LogEntry() = default;

// The enumerator's own name goes into the text, as in "1500/D", so renaming one changes the log
// format.
template <class Action> static std::string Begin(int64_t time, Action action) {
    return std::to_string(time) + '/' + NameOf(action);
}

static std::string CellText(int32_t x, int32_t y) {
    return '/' + std::to_string(x) + '.' + std::to_string(y);
}

// The buffer holds any finite float: the largest has 39 digits before the point, which with sign,
// point and 8 decimals makes 49 characters. to_chars ignores the locale, so the decimal mark is a
// point everywhere.
static std::string VectorText(const Vector3& vector) {
    std::string text = "(";
    for (const float part : {vector.x, vector.y, vector.z}) {
        char digits[64];
        const auto end = std::to_chars(digits, std::end(digits), part, std::chars_format::fixed, 8).ptr;
        if (text.size() > 1) text += ", ";
        text.append(digits, end);
    }
    return text + ')';
}

std::string LogEntryBattle::ToString() const {
    return Begin(TimeStamp, Action);
}
std::string LogEntryUnit::ToString() const {
    return Begin(TimeStamp, Action);
}
std::string LogEntryUnitAttack::ToString() const {
    return Begin(TimeStamp, Action) + '/' + std::to_string(TargetId);
}

std::string LogEntryUnitMoveDeploy::ToString() const { // two of the parts have no blank before them
    std::string text = Begin(TimeStamp, Action) + CellText(X, Y);
    if (Squad) text += " sq: 1";
    if (Hero) text += " h: 1";
    // A hero deployment with id 5 reads " h: 1h_id: 5". Adding the blank would make the text
    // differ from the server's.
    if (HeroId != 0) text += "h_id: " + std::to_string(HeroId);
    if (TargetId != 0) text += "t_id: " + std::to_string(TargetId);
    if (Ignore) text += " ign: 1";
    if (PerkUnitCode >= 1) text += " puc: " + std::to_string(PerkUnitCode);
    if (ZergCellId >= 1) text += " zc: " + std::to_string(ZergCellId);
    return text;
}

std::string LogEntrySquadDeploy::ToString() const {
    return Begin(TimeStamp, Action) + '/' + std::to_string(Period);
}
std::string LogEntryInsavionPerkeploy::ToString() const {
    return Begin(TimeStamp, Action) + CellText(X, Y) + " CI: 1";
}
std::string LogEntryBuilding::ToString() const {
    return Begin(TimeStamp, Action);
}
std::string LogEntryBuildingAttack::ToString() const {
    return Begin(TimeStamp, Action) + '/' + TargetIndex;
}

std::string LogEntryAirDisruptor::ToString() const {
    return std::to_string(TimeStamp) + "/D_ID " + std::to_string(DisruptorID) + "/D_POS " + VectorText(DisruptorPos) +
           "/T_ID " + std::to_string(TargetID) + "/T_POS " + VectorText(TargetPos) + " / Dir " + VectorText(Direction) +
           " / MV " + VectorText(MoveVector) + " / D " + Destination.ToString();
}

// The log

BattleLogBuilder& BattleLogBuilder::Instance() {
    static BattleLogBuilder builder;
    return builder;
}

// Before a start has been logged the zero point is 0, and times pass through unchanged.
template <class Entry> Ref<Entry> BattleLogBuilder::NewEntry(int64_t timeStamp) const {
    auto entry = New<Entry>();
    entry->TimeStamp = timeStamp - _battleStartedTime;
    return entry;
}

void BattleLogBuilder::Write(std::string_view key, const LogEntry& entry) {
    _text.append(key).append(":").append(entry.ToString()).append(";");
    CompareLogs();
}

// Clear wipes the recorded log and the callback too, so call this after Clear. An empty log turns
// the comparison off.
void BattleLogBuilder::CompareWith(std::string serverLog, Callback<void()> onMismatch) {
    _serverLog = std::move(serverLog);
    _onMismatch = std::move(onMismatch);
}

void BattleLogBuilder::CompareLogs() {
    if (_errorWas || _serverLog.empty()) return;
    zoLog::Debug(this, "Comparing battle logs...");
    // The whole text so far must occur in the recorded log as one unbroken run, though not
    // necessarily at its beginning.
    if (_serverLog.find(_text) != std::string::npos) return;
    // Set before the callback runs, this keeps later lines from reporting the same mismatch again.
    _errorWas = true;
    zoLog::Error(this, "Server log: " + _serverLog + " /nCurrent log: " + _text);
    if (_onMismatch) _onMismatch();
}

// These entries keep the server's time and do not enter the compared text. An end only notes its
// time: units and buildings are still recorded until Clear.
void BattleLogBuilder::AddBattleEntry(int64_t timeStamp, BattleLogAction action) {
    const auto entry = New<LogEntryBattle>();
    entry->TimeStamp = timeStamp;
    entry->Action = action;
    BattleLog[std::string(BATTLE_KEY)].push_back(entry);
    if (action == BattleLogAction::E) {
        _battleEndTime = timeStamp;
    } else {
        _logEnded = false;
        _battleStartedTime = timeStamp;
    }
}

void BattleLogBuilder::AddEntryUnit(int32_t unitCode, int32_t unitNumber, int64_t timeStamp, const UnitAct& act) {
    if (_logEnded) return;
    Ref<LogEntryUnit> entry;
    switch (act.Action) {
    case UnitLogAction::A: {
        const auto attack = NewEntry<LogEntryUnitAttack>(timeStamp);
        attack->TargetId = act.AttackedId;
        entry = attack;
        break;
    }
    // Only a deployment raises the count, and it does so even for units marked NotSent. It then
    // shares the entry with a cell that moves and destructions use.
    case UnitLogAction::D:
        ++UnitsDeployed;
        [[fallthrough]];
    case UnitLogAction::M:
    case UnitLogAction::De: {
        const auto place = NewEntry<LogEntryUnitMoveDeploy>(timeStamp);
        place->X = act.Cell.x;
        place->Y = act.Cell.y;
        place->Squad = act.Squad;
        place->Hero = act.Hero;
        place->Ignore = act.Ignore;
        place->HeroId = act.HeroId;
        place->TargetId = act.TargetId;
        place->PerkUnitCode = act.PerkUnitCode;
        place->ZergCellId = act.ZergCellId;
        entry = place;
        break;
    }
    default:
        entry = NewEntry<LogEntryUnit>(timeStamp);
    }
    entry->Action = act.Action;
    // Code 305, number 2 and NotSent give "305i2g". A suffix makes a separate key, so path steps
    // do not mix with the unit's other entries.
    std::string key = std::to_string(unitCode) + 'i' + std::to_string(unitNumber);
    if (act.NotSent) key += 'g';
    key += act.KeySuffix;
    UnitsLog[key].push_back(entry);
    Write(key, *entry);
}

// An attack without a given unit is written with the default, as "A/-1".
void BattleLogBuilder::AddEntryBuilding(int32_t objectId, int64_t timeStamp, BuildingLogAction action,
                                        int32_t attackedUnit) {
    if (_logEnded) return;
    Ref<LogEntryBuilding> entry;
    if (action == BuildingLogAction::A) {
        const auto attack = NewEntry<LogEntryBuildingAttack>(timeStamp);
        attack->TargetIndex = std::to_string(attackedUnit);
        entry = attack;
    } else {
        entry = NewEntry<LogEntryBuilding>(timeStamp);
    }
    entry->Action = action;
    const std::string key = std::to_string(objectId);
    BuildingsLog[key].push_back(entry);
    Write(key, *entry);
}

// There is one slot, so a second squad deployment replaces the first. Actions other than Sq are
// ignored.
void BattleLogBuilder::AddEntrySquadDeploy(int32_t unitCode, int32_t unitNumber, int64_t timeStamp,
                                           UnitLogAction action, const Int2& cell, Ref<Badge> badge, int32_t period) {
    if (_logEnded || action != UnitLogAction::Sq) return;
    SquadDeploy = NewEntry<LogEntrySquadDeploy>(timeStamp);
    SquadDeploy->Action = action;
    SquadDeploy->Period = period;
    SquadDeploy->Badge = std::move(badge);
    SquadDeploy->X = cell.x;
    SquadDeploy->Y = cell.y;
    SquadDeploy->Key = std::to_string(unitCode) + 'i' + std::to_string(unitNumber);
}

void BattleLogBuilder::AddEntryInvasionHelp(int32_t unitCode, int64_t timeStamp, const Int2& cell) {
    if (_logEnded) return;
    ++UnitsDeployed;
    const auto entry = NewEntry<LogEntryInsavionPerkeploy>(timeStamp);
    entry->Action = UnitLogAction::D;
    entry->X = cell.x;
    entry->Y = cell.y;
    // The unit number is fixed at 1, whatever the count: code 7 gives "7i1".
    entry->Key = std::to_string(unitCode) + "i1";
    InvasionPerksHelp.push_back(entry);
}

// Entries are taken even after Clear, but reach the text only on a test server. Write must come
// first, as the move empties the reference.
void BattleLogBuilder::AddDisruptorEntry(Ref<LogEntryAirDisruptor> entry) {
    if (Feature::TestServer()) Write(DISRUPTOR_KEY, *entry);
    BattleLog[std::string(DISRUPTOR_KEY)].push_back(std::move(entry));
}

// Squad deployment and invasion help do not count here.
bool BattleLogBuilder::IsEmpty() const {
    return BattleLog.Count() == 0 && UnitsLog.Count() == 0 && BuildingsLog.Count() == 0;
}

// Assigning a fresh builder resets counters, times, text and comparison together. A fresh builder
// accepts entries, so the flag has to be raised after the assignment.
void BattleLogBuilder::Clear() {
    *this = {};
    _logEnded = true;
}

} // namespace orvanta

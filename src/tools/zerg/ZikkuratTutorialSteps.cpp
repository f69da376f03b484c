// The steps of the ziggurat's tutorial, in their order: a cell, a zerg for it, building the zerg, and feeding it.
#include "app/root/AppViews.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Random.h"
#include "engine/base/SignalBus.h"
#include "engine/ui/RectTransform.h"
#include "platform/device/DialogsHelper.h"
#include "tools/chain/Wiring.h"
#include "tools/story/ArrowData.h"
#include "tools/story/CursorMarkerTool.h"
#include "tools/zerg/ZikkuratRuzozTool.h"
#include "tools/zerg/ZikkuratTutorial.h"
#include "tools/zerg/ZikkuratTutorialStep.h"
#include "ui/zerg/ItemToFeedZerg.h"
#include "ui/zerg/UIFormSelectRuzoz.h"
#include "views/map/MapView.h"

namespace orvanta {

using CellState = ZergCellData::States;
using Lesson = ZikkuratTutorialStep;
using enum AvatarType;

// With no cell selected this is None, so callers can compare states without a null check of their
// own.
static CellState StateOfCell(const ZikkuratTutorial& owner) { // of the selected one
    const auto& cell = owner.Tool().Cells().SelectedCell();
    return cell ? cell->Model->State : CellState::None;
}

// The state of the card decides, not the mere choice: a selected unit whose card shows anything
// but TextInsteadOfCost counts as none.
static bool HasChosenZerg(const ZikkuratTutorial& owner) { // one that can be built
    const auto& zerg = owner.Tool().Cells().SelectedUnit();
    return zerg && zerg->Model.State == EvolutionWidgetData::States::TextInsteadOfCost;
}

// The old marker is cleared before the new one is set, so one arrow shows at a time. Without a
// current map view nothing is touched, not even the old marker.
static void PointAt(const Ref<ArrowData>& arrow) {
    MapView* view = StaticDependenciesHolder::AppViews->GetCurrentMapView();
    if (!view) return;
    CursorMarkerTool::Clear();
    view->HighlightData(arrow);
    CursorMarkerTool::Instance().Check();
}

// An element that is null or no RectTransform gives an arrow without UITarget, because the cast
// yields null.
static void PointAtElement(Transform* element) {
    const auto arrow = New<ArrowData>();
    arrow->UITarget = dynamic_cast<RectTransform*>(element);
    arrow->Direction = CursorMarkerDirection::West;
    PointAt(arrow);
}

// The number belongs to the text, not to the step: step 8 says LineOf(6), whose key ends in
// "dialog6". The close trigger is off here, and a step that wants it must turn it on afterwards,
// as step 5 does.
static Ref<DialogData> LineOf(int32_t number, AvatarType speaker = Engineer) {
    const Ref<DialogData> line = GuideLines::Line(speaker, Format("secret_base_zikkurat_tutor2_dialog{0}", number));
    line->CloseTriggerIsOn = false;
    line->HideOnAnyTouchEvenIfNoBlockRaycast = true;
    return line;
}

// It is said above the ziggurat, between the cells and the zerg's card.
static Ref<DialogData> LineAbove(int32_t number) {
    const Ref<DialogData> line = LineOf(number);
    line->Alignment = DialogData::AlignmentStyle::Top;
    line->AvatarPosition = DialogData::AvatarSide::Right;
    line->MessageRectMinSize = {320, 46};
    return line;
}

static void AddPointer(DialogData& line, Transform* target, Vector3 offset) {
    line.CursorsData.push_back(
        {.Target = target, .Direction = CursorMarkerDirection::South, .DirectUI = true, .Offset = offset});
}

namespace {

// ---- A cell, and a zerg in it

class ZikkuratTutorialStep1 : public Lesson {
public:
    explicit ZikkuratTutorialStep1(ZikkuratTutorial& owner) : Lesson(owner, 1) {}
    void Enter() override { PlayDialogsAndComplete({LineOf(1)}); }
};

// The id is a parameter because the later steps that wait for a cell with a zerg derive from this
// one and bring ids of their own.
class ZikkuratTutorialStep2 : public Lesson { // The player selects an open cell.
public:
    explicit ZikkuratTutorialStep2(ZikkuratTutorial& owner, int32_t id = 2) : Lesson(owner, id) {}
    bool CanComplete() const override {
        // Busy counts as well, so a player who already has a zerg in the cell is not held up here.
        return StateOfCell(_owner) == CellState::Empty || StateOfCell(_owner) == CellState::Busy;
    }
    // The arrow stands at place 0, but CanComplete asks only for the state of the selected cell,
    // so another open cell will do too.
    void Enter() override { PointAtElement(_owner.Tool().Cells().GetZergPlaceTransform(0)); }
    void Listen(bool listen) override {
        // The flag is passed through, so one list of handlers serves both values of listen, and a
        // new handler has to be added in this one place.
        Wiring(this, listen)(_owner.OnCellSelectedEvent, &ZikkuratTutorialStep2::CellSelectedHandler);
    }

private:
    // Tick is enough, since this step has no start condition of its own that another selection
    // could undo. Steps 3 and 4 have one and call GoOn instead.
    void CellSelectedHandler() { Tick(); }
};

class ZikkuratTutorialStep3 : public Lesson { // He chooses a zerg, if the cell has none.
public:
    explicit ZikkuratTutorialStep3(ZikkuratTutorial& owner) : Lesson(owner, 3) {}
    // Any selected cell lets the step start, even a locked one. Only the loss of the selection
    // sends the player back to choosing a cell.
    bool CanStart() const override { return StateOfCell(_owner) != CellState::None && Lesson::CanStart(); }
    // The next step must be able to start then, so a cell that is locked does not do.
    bool CanComplete() const override {
        // An Empty cell without a chosen zerg keeps the step waiting. Empty with a buildable zerg
        // meets canBuild of step 4, and Busy meets its CanComplete, so both ways on lead to a step
        // that can start.
        const CellState cell = StateOfCell(_owner);
        return cell == CellState::Busy || (cell == CellState::Empty && HasChosenZerg(_owner));
    }
    void Enter() override { PointAtElement(_owner.Tool().Cells().GetZergUnitTransform(0)); }
    void Listen(bool listen) override {
        const Wiring wire(this, listen);
        wire(_owner.OnZergSelectedEvent, &ZikkuratTutorialStep3::ZergSelectedHandler);
        wire(_owner.OnCellSelectedEvent, &ZikkuratTutorialStep3::CellSelectedHandler);
    }

private:
    void ZergSelectedHandler() { GoOn(); }
    // Selecting can also undo what CanStart needs, hence GoOn, which may lead back, and not Tick.
    void CellSelectedHandler() { GoOn(); }
};

class ZikkuratTutorialStep4 : public Lesson { // He builds it.
public:
    explicit ZikkuratTutorialStep4(ZikkuratTutorial& owner) : Lesson(owner, 4) {}
    bool CanStart() const override {
        const bool canBuild = StateOfCell(_owner) == CellState::Empty && HasChosenZerg(_owner);
        // Once the zerg is built the cell is Busy and canBuild is false. Without CanComplete in
        // this condition the step would no longer be allowed to start at the very moment it is
        // fulfilled.
        return (canBuild || CanComplete()) && Lesson::CanStart();
    }
    bool CanComplete() const override { return StateOfCell(_owner) == CellState::Busy; }
    void Enter() override {
        const Ref<DialogData> line = LineAbove(2);
        AddPointer(*line, _owner.Tool().GetTransformBuildButton(), {0, 25, 0});
        // The line only explains. Reading it does not end the step, because CanComplete waits for
        // the cell to become Busy.
        PlayDialogs({line});
    }
    void Listen(bool listen) override {
        const Wiring wire(this, listen);
        wire(_owner.OnZergSelectedEvent, &ZikkuratTutorialStep4::ZergSelectedHandler);
        wire(_owner.OnCellSelectedEvent, &ZikkuratTutorialStep4::CellSelectedHandler);
        wire(_owner.OnBuildZergEvent, &ZikkuratTutorialStep4::BuildZergHandler);
    }

private:
    void ZergSelectedHandler() { GoOn(); }
    void CellSelectedHandler() { GoOn(); }
    // Going from Empty to Busy keeps CanStart true, so there is no way back to consider here.
    void BuildZergHandler() { Tick(); }
};

// ---- Feeding. Each of these steps has a list of units of its own, which the player sees instead of his.

struct Meal {
    int32_t ClassId, Count, HousingSpace;
    // The steps name units by code and ItemsWithout by class: class 300 has code 301, the unit
    // step 7 waits for.
    int32_t Code() const { return ClassId + 1; }
};

// Each row is class, count and housing space, so {300, 10, 1} is ten units of class 300. The codes
// that steps 7, 10, 13 and 16 wait for must come from this table. A code without a row would leave
// UnitsLeft at 0 and complete its step at once.
constexpr std::array<Meal, 4> Meals{{{500, 5, 1}, {300, 10, 1}, {900, 1, 12}, {100, 5, 1}}};

// Eaten classes stay in the list as locked items with count 0, so each list has the same four
// places. The items are new on each call, so counting down in one step does not change the list of
// another. ItemsWithout({300}) gives counts of 5, 0, 1 and 5.
ZikkuratTutorialStep::Items ItemsWithout(std::initializer_list<int32_t> eaten) { // The zerg has had these classes.
    Lesson::Items items;
    for (const Meal& meal : Meals) {
        const bool isEaten = std::ranges::find(eaten, meal.ClassId) != eaten.end();
        const auto item = New<ItemToFeedZerg>();
        item->class_id = meal.ClassId;
        item->code = meal.Code();
        item->level = 1;
        item->HousingSpace = meal.HousingSpace;
        // The text is also the stock: DeployHandler reads it through ItemsCount and writes the
        // lowered number back.
        item->SetText(std::to_string(isEaten ? 0 : meal.Count));
        item->State = isEaten ? ItemToFeedZerg::States::Locked : ItemToFeedZerg::States::Deselected;
        items.push_back(item);
    }
    return items;
}

// The step is given its list when it is built and counts it down as the player feeds. It completes
// when the wanted unit runs out, and GetBuffValue spreads the promised change over the units.
// Derived steps supply the code, the changes, the list and the line to say.
class ZikkuratTutorialStepDeploy : public Lesson { // He feeds all units of one kind.
public:
    using Changes = std::map<ZergForgeBuffName, float>; // by all units of the kind together

    ZikkuratTutorialStepDeploy(ZikkuratTutorial& owner, int32_t id, int32_t unitCode, Changes buffChanges, Items items)
        : Lesson(owner, id)
        , _unitCode(unitCode)
        , _buffChanges(std::move(buffChanges))
        , _itemsToFeedZerg(std::move(items)) {}

    // Feeding needs a zerg in the cell. If the player selects a cell without one, GoOn finds this
    // condition undone.
    bool CanStart() const override { return StateOfCell(_owner) == CellState::Busy && Lesson::CanStart(); }
    // A code that is not in the list also counts as 0 left, which is why step 5 has to override
    // this.
    bool CanComplete() const override { return UnitsLeft() < 1; }
    Items GetItemsToFeedRuzoz() const override { return _itemsToFeedZerg; }

    void Reset() override {
        // This counts what is left now, not what Meals lists. If the step begins anew after three
        // of ten units, the change is divided by seven from then on. Count and buff are set before
        // Lesson::Reset, because the step becomes current there and may be complete already.
        _unitCountDefault = UnitsLeft();
        // An id of 0 means that no cell is selected, and then there is no buff to begin.
        if (const int32_t cell = _owner.Tool().Cells().SelectedCellId()) _owner.InitBuff(cell);
        Lesson::Reset();
    }

    // What one unit adds is its share of the whole change, rounded up. In step 7, with ten units
    // and 0.05, a BaseValue of 1010 gives 50.5 / 10 = 5.05, so 6. A negative change is rounded
    // towards zero: -30.3 becomes -30. The check for a count of 0 prevents a division by zero.
    int32_t GetBuffValue(const ZergBuffData& data) const override {
        const auto change = _buffChanges.find(data.Property);
        if (data.UnitCode != _unitCode || _unitCountDefault == 0 || change == _buffChanges.end()) return 0;
        return int32_t(std::ceil(data.BaseValue * change->second / float(_unitCountDefault)));
    }

protected:
    void Listen(bool listen) override {
        const Wiring wire(this, listen);
        wire(_owner.OnCellSelectedEvent, &ZikkuratTutorialStepDeploy::CellSelectedHandler);
        wire(_owner.OnDeployEvent, &ZikkuratTutorialStepDeploy::DeployHandler);
        wire(_owner.OnZergFeedingEvent, &ZikkuratTutorialStepDeploy::ZergFeedingHandler);
    }

    void StepUpdate() override { // The arrow stands somewhere else after each unit.
        // The arrow on the map is for placing a unit, so it appears only while the wanted one is
        // chosen and some are left. Until then the pointer of ExplainUnit shows which to choose.
        if (!HasChosenUnit() || CanComplete()) return;
        const auto arrow = New<ArrowData>();
        arrow->Type = ArrowDataType::POSITION_DATA_KEY;
        arrow->Position = {Random::Range(-2.0f, 2.0f), 0, Random::Range(-2.0f, 2.0f)};
        arrow->Direction = CursorMarkerDirection::South;
        PointAt(arrow);
    }

    // The tool is updated before it is asked for the choice and for the unit's transform, so that
    // both answers fit this step's list. If the wanted unit is chosen already, the line is left
    // out and the arrow of StepUpdate guides the player.
    void ExplainUnit(int32_t lineNumber) {
        _owner.Tool().UpdateZergFeedingForTutor();
        if (HasChosenUnit()) return;
        const Ref<DialogData> line = LineAbove(lineNumber);
        AddPointer(*line, _owner.Tool().GetTranformUnitByCode(_unitCode), {0, 45, 0});
        PlayDialogs({line});
    }

private:
    // This is null when the list has no such code, as with code 0 in step 5, so callers must check
    // it.
    ItemToFeedZerg* Unit() const {
        const auto unit = std::ranges::find(_itemsToFeedZerg, _unitCode, &ItemToFeedZerg::code);
        return unit == _itemsToFeedZerg.end() ? nullptr : unit->get();
    }
    int32_t UnitsLeft() const { return Unit() ? Unit()->ItemsCount() : 0; }
    bool HasChosenUnit() const {
        const Ref<ItemToFeedZerg> chosen = _owner.Tool().GetSelectedUnitFeedZerg();
        return chosen && chosen->code == _unitCode;
    }

    void CellSelectedHandler() { GoOn(); }

    void ZergFeedingHandler() { // Another unit than the wanted one makes the step begin anew.
        if (!HasChosenUnit()) {
            // The step is left, without moving to the next, before Reset makes it current again.
            // The items are not refilled, so units already fed stay gone.
            Exit(/*next=*/false);
            Reset();
        }
        Tick();
    }

    void DeployHandler(const Ziggurat_ZergFeedSignal& fed) {
        constexpr int32_t DefaultUnitExpIncrementOnDeploy = 100;
        ItemToFeedZerg* unit = Unit();
        if (fed.Info.UnitCode != _unitCode || !unit) return ZergFeedingHandler(); // He hears once more which one it is.
        // The stock is lowered and the item locked before the signal goes out, so whoever reacts
        // to it finds the new count. The single unit of class 900 goes from "1" to "0" and is
        // locked, and the Tick at the end finds the step complete.
        unit->SetText(std::to_string(unit->ItemsCount() - 1));
        if (unit->ItemsCount() < 1) unit->State = ItemToFeedZerg::States::Locked;
        // Only feeding with the wanted unit is passed on to the other listeners. A wrong one
        // returns above and changes neither stock nor nucleotids.
        StaticDependenciesHolder::Signals->Fire(fed);
        // This is paid for each unit, so the ten units of step 7 bring 1000 in all.
        _owner.AddNucleotids(DefaultUnitExpIncrementOnDeploy);
        _owner.Tool().UpdateZergFeedingForTutor();
        Tick();
    }

    const int32_t _unitCode; // 0: none
    const Changes _buffChanges;
    // Only the vector is const. The items it refers to change while the player feeds.
    const Items _itemsToFeedZerg;
    // The units left when the step was last reset, by which GetBuffValue divides. It stays 0 until
    // then.
    int32_t _unitCountDefault = 0;
};

class ZikkuratTutorialStep5 : public ZikkuratTutorialStepDeploy { // It explains the list of units.
public:
    explicit ZikkuratTutorialStep5(ZikkuratTutorial& owner)
        : ZikkuratTutorialStepDeploy(owner, 5, /*unitCode=*/0, {}, ItemsWithout({})) {}
    // With code 0 no units are ever left, and the inherited check would complete the step before a
    // word is read. So this goes back to waiting for the lines.
    bool CanComplete() const override { return Lesson::CanComplete(); }
    void Enter() override {
        _owner.Tool().UpdateZergFeedingForTutor();
        const std::vector lines{LineOf(3), LineAbove(4)};
        // LineOf and LineAbove turn the close trigger off, so it has to be turned on after they
        // have built the lines.
        for (const Ref<DialogData>& line : lines) line->CloseTriggerIsOn = true;
        AddPointer(*lines.back(), _owner.Tool().GetTransformUnits(), {-85, 0, 0});
        PlayDialogsAndComplete(lines);
    }
};

// Step 2 accepts an empty cell, but the feeding step that follows can start only with a Busy one,
// so the condition is narrower here. The arrow and the wiring are inherited.
class ZikkuratTutorialStepArrowBeforeDeploy : public ZikkuratTutorialStep2 { // He selects a cell with a zerg.
public:
    using ZikkuratTutorialStep2::ZikkuratTutorialStep2;
    bool CanComplete() const override { return StateOfCell(_owner) == CellState::Busy; }
};

class ZikkuratTutorialStep6 : public ZikkuratTutorialStepArrowBeforeDeploy {
public:
    explicit ZikkuratTutorialStep6(ZikkuratTutorial& owner) : ZikkuratTutorialStepArrowBeforeDeploy(owner, 6) {}
};

class ZikkuratTutorialStep7 : public ZikkuratTutorialStepDeploy {
public:
    // Nothing has been eaten yet, so the list is full. Ten units of code 301 share the 0.05 of ms.
    explicit ZikkuratTutorialStep7(ZikkuratTutorial& owner)
        : ZikkuratTutorialStepDeploy(owner, 7, 301, {{ZergForgeBuffName::ms, 0.05f}}, ItemsWithout({})) {}
    void Enter() override { ExplainUnit(5); }
};

class ZikkuratTutorialStep8 : public Lesson {
public:
    explicit ZikkuratTutorialStep8(ZikkuratTutorial& owner) : Lesson(owner, 8) {}
    void Enter() override { PlayDialogsAndComplete({LineOf(6)}); }
};

class ZikkuratTutorialStep9 : public ZikkuratTutorialStepArrowBeforeDeploy {
public:
    explicit ZikkuratTutorialStep9(ZikkuratTutorial& owner) : ZikkuratTutorialStepArrowBeforeDeploy(owner, 9) {}
};

class ZikkuratTutorialStep10 : public ZikkuratTutorialStepDeploy {
public:
    // There is only one unit of code 901, so it brings the whole change at once: 0.3 more hp and
    // 0.3 less dmg. Class 300 is locked because step 7 used it up.
    explicit ZikkuratTutorialStep10(ZikkuratTutorial& owner)
        : ZikkuratTutorialStepDeploy(owner, 10, 901, {{ZergForgeBuffName::hp, 0.3f}, {ZergForgeBuffName::dmg, -0.3f}},
                                     ItemsWithout({300})) {}
    void Enter() override { ExplainUnit(7); }
};

class ZikkuratTutorialStep11 : public Lesson {
public:
    explicit ZikkuratTutorialStep11(ZikkuratTutorial& owner) : Lesson(owner, 11) {}
    void Enter() override { PlayDialogsAndComplete({LineOf(8)}); }
};

class ZikkuratTutorialStep12 : public ZikkuratTutorialStepArrowBeforeDeploy {
public:
    explicit ZikkuratTutorialStep12(ZikkuratTutorial& owner) : ZikkuratTutorialStepArrowBeforeDeploy(owner, 12) {}
};

class ZikkuratTutorialStep13 : public ZikkuratTutorialStepDeploy {
public:
    // Five units of code 101 share the 0.3, so each adds 0.06 of the base value before rounding.
    explicit ZikkuratTutorialStep13(ZikkuratTutorial& owner)
        : ZikkuratTutorialStepDeploy(owner, 13, 101, {{ZergForgeBuffName::dmg, 0.3f}}, ItemsWithout({300, 900})) {}
    void Enter() override { ExplainUnit(9); }
};

class ZikkuratTutorialStep14 : public Lesson {
public:
    explicit ZikkuratTutorialStep14(ZikkuratTutorial& owner) : Lesson(owner, 14) {}
    void Enter() override { PlayDialogsAndComplete({LineOf(10)}); }
};

class ZikkuratTutorialStep15 : public ZikkuratTutorialStepArrowBeforeDeploy {
public:
    explicit ZikkuratTutorialStep15(ZikkuratTutorial& owner) : ZikkuratTutorialStepArrowBeforeDeploy(owner, 15) {}
};

class ZikkuratTutorialStep16 : public ZikkuratTutorialStepDeploy {
public:
    // Class 500 is the only one still unlocked. The 10.0 is a factor like the others: with a
    // BaseValue of 1, each of the five units adds 1 * 10 / 5 = 2.
    explicit ZikkuratTutorialStep16(ZikkuratTutorial& owner)
        : ZikkuratTutorialStepDeploy(owner, 16, 501, {{ZergForgeBuffName::wall_x, 10.0f}},
                                     ItemsWithout({300, 900, 100})) {}
    void Enter() override { ExplainUnit(11); }
};

// ---- What else there is to know

class ZikkuratTutorialStep17 : public Lesson {
public:
    explicit ZikkuratTutorialStep17(ZikkuratTutorial& owner) : Lesson(owner, 17) {}
    void Enter() override { PlayDialogsAndComplete({LineOf(12), LineOf(13)}); }
};

class ZikkuratTutorialStep18 : public Lesson {
public:
    explicit ZikkuratTutorialStep18(ZikkuratTutorial& owner) : Lesson(owner, 18) {}
    void Enter() override { PlayDialogsAndComplete({LineOf(14, Duru), LineOf(15, Duru)}); }
};

class ZikkuratTutorialStep19 : public Lesson {
public:
    explicit ZikkuratTutorialStep19(ZikkuratTutorial& owner) : Lesson(owner, 19) {}
    void Enter() override { PlayDialogsAndComplete({LineOf(17, Duru)}); }
};

// Elements in braces are evaluated from left to right, so the steps are created and stored in the
// order of the template arguments.
template <class... Steps> std::vector<Ref<Lesson>> Make(ZikkuratTutorial& owner) {
    return {New<Steps>(owner)...};
}

} // namespace

std::vector<Ref<Lesson>> ZikkuratTutorialStep::MakeAll(ZikkuratTutorial& owner) {
    // The place in this list must match the id that each constructor passes, from 1 to 19. The
    // order also carries conditions: steps 6, 9, 12 and 15 secure a Busy cell for the feeding step
    // right after them, and each ItemsWithout names what the earlier steps have used up.
    return Make<ZikkuratTutorialStep1, ZikkuratTutorialStep2, ZikkuratTutorialStep3, ZikkuratTutorialStep4,
                ZikkuratTutorialStep5, ZikkuratTutorialStep6, ZikkuratTutorialStep7, ZikkuratTutorialStep8,
                ZikkuratTutorialStep9, ZikkuratTutorialStep10, ZikkuratTutorialStep11, ZikkuratTutorialStep12,
                ZikkuratTutorialStep13, ZikkuratTutorialStep14, ZikkuratTutorialStep15, ZikkuratTutorialStep16,
                ZikkuratTutorialStep17, ZikkuratTutorialStep18, ZikkuratTutorialStep19>(owner);
}

} // namespace orvanta

#include "tools/zerg/ZikkuratTutorialStep.h"

#include "app/root/AppViews.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Random.h"
#include "engine/ui/RectTransform.h"
#include "platform/device/DialogsHelper.h"
#include "tools/story/ArrowData.h"
#include "tools/story/CursorMarkerTool.h"
#include "tools/zerg/ZikkuratRuzozTool.h"
#include "tools/zerg/ZikkuratTutorial.h"
#include "ui/zerg/RuzozInfoItemViewModel.h"
#include "ui/zerg/UIFormSelectRuzoz.h"
#include "ui/zerg/UIFormZergFeeding.h"
#include "views/map/MapView.h"

namespace orvanta {

using Lesson = ZikkuratTutorialStep;
using Action = Lesson::Action;
using CellState = ZergCellData::States;

// ---- What all steps use

static CellState StateOfCell(const ZikkuratTutorial& owner) {
    const auto& cell = owner.Tool().Cells().SelectedCell();
    return cell ? cell->Model->State : CellState::None;
}

static bool HasChosenZerg(const ZikkuratTutorial& owner) { // one that can be built
    const auto& zerg = owner.Tool().Cells().SelectedUnit();
    return zerg && zerg->Model.State == EvolutionWidgetData::States::TextInsteadOfCost;
}

static void PointAt(const Ref<ArrowData>& arrow) {
    MapView* view = StaticDependenciesHolder::AppViews->GetCurrentMapView();
    if (!view) return;
    CursorMarkerTool::Clear();
    view->HighlightData(arrow);
    CursorMarkerTool::Instance().Check();
}

static void PointAtElement(Transform* element) {
    const auto arrow = New<ArrowData>();
    arrow->UITarget = dynamic_cast<RectTransform*>(element);
    arrow->Direction = CursorMarkerDirection::West;
    PointAt(arrow);
}

static Ref<DialogData> LineOf(int32_t number, AvatarType speaker = AvatarType::Engineer) {
    const Ref<DialogData> line = GuideLines::Line(speaker, Format("secret_base_zikkurat_tutor2_dialog{0}", number));
    line->CloseTriggerIsOn = false;
    line->HideOnAnyTouchEvenIfNoBlockRaycast = true;
    return line;
}

static void AddPointer(DialogData& line, Transform* target, Vector3 offset) {
    line.CursorsData.push_back(
        {.Target = target, .Direction = CursorMarkerDirection::South, .DirectUI = true, .Offset = offset});
}

static void Say(const ZikkuratTutorial& owner, std::vector<Ref<DialogData>> lines) {
    GuideLines::Play(owner.Tool(), std::move(lines), /*staysAfterwards=*/true);
}

// ---- The kinds of step

class ZikkuratTutorialStepDialog : public Lesson { // It is complete when the last of its lines has been read.
public:
    ZikkuratTutorialStepDialog(ZikkuratTutorial& owner, int32_t id, std::vector<int32_t> lines,
                               AvatarType speaker = AvatarType::Engineer)
        : Lesson(owner, id)
        , _lines(std::move(lines))
        , _speaker(speaker) {}

    bool CanComplete() const override { return *_isRead; }
    void Reset() override { _isRead = std::make_shared<bool>(false); }
    void Enter() override {
        std::vector<Ref<DialogData>> lines;
        for (const int32_t line : _lines) lines.push_back(LineOf(line, _speaker));
        SayAndGoOn(std::move(lines));
    }

protected:
    void SayAndGoOn(std::vector<Ref<DialogData>> lines) {
        lines.back()->OnDialogCompletedEvent = [owner = Handle(&_owner), id = Id, isRead = _isRead](DialogData&) {
            *isRead = true;
            if (owner) owner->SetState(Action::SelectCell);
        };
        Say(_owner, std::move(lines));
    }

private:
    const std::vector<int32_t> _lines;
    const AvatarType _speaker;
    std::shared_ptr<bool> _isRead = std::make_shared<bool>(false);
};

class ZikkuratTutorialStepCell : public Lesson { // The player selects a cell: any open one, or one with a zerg.
public:
    ZikkuratTutorialStepCell(ZikkuratTutorial& owner, int32_t id, bool withZerg)
        : Lesson(owner, id)
        , _withZerg(withZerg) {}

    bool CanComplete() const override {
        const CellState cell = StateOfCell(_owner);
        return cell == CellState::Busy || (cell == CellState::Empty && !_withZerg);
    }
    void Enter() override { PointAtElement(_owner.Tool().Cells().GetZergPlaceTransform(0)); }

private:
    const bool _withZerg;
};

class ZikkuratTutorialStepZerg : public Lesson { // He chooses a zerg for the empty cell.
public:
    using Lesson::Lesson;
    bool CanStart() const override { return StateOfCell(_owner) != CellState::None; }
    bool CanComplete() const override {
        const CellState cell = StateOfCell(_owner);
        return cell == CellState::Busy || (cell == CellState::Empty && HasChosenZerg(_owner));
    }
    void Enter() override { PointAtElement(_owner.Tool().Cells().GetZergUnitTransform(0)); }
};

class ZikkuratTutorialStepBuild : public Lesson {
public:
    using Lesson::Lesson;
    bool CanStart() const override {
        return CanComplete() || (StateOfCell(_owner) == CellState::Empty && HasChosenZerg(_owner));
    }
    bool CanComplete() const override { return StateOfCell(_owner) == CellState::Busy; }
    void Enter() override {
        const Ref<DialogData> line = LineOf(2);
        line->Alignment = DialogData::AlignmentStyle::Top;
        AddPointer(*line, _owner.Tool().Card().TransformBuildButton.Get(), {0, 25, 0});
        Say(_owner, {line});
    }
};

// ---- Feeding

struct Meal { // All units of this kind together change the zerg by these shares.
    int32_t ClassId, Count, HousingSpace;
    std::map<ZergForgeBuffName, float> Changes;
    int32_t Code() const { return ClassId + 1; }
};

static const std::vector<Meal>& Meals() { // in the order in which they are eaten
    using enum ZergForgeBuffName;
    static const std::vector<Meal> meals{{300, 10, 1, {{ms, 0.05f}}},
                                         {900, 1, 12, {{hp, 0.3f}, {dmg, -0.3f}}},
                                         {100, 5, 1, {{dmg, 0.3f}}},
                                         {500, 5, 1, {{wall_x, 10.0f}}}};
    return meals;
}

static Lesson::Items ItemsBefore(size_t meal) { // The earlier ones have been eaten.
    Lesson::Items items;
    for (const size_t shown : {3, 0, 1, 2}) {
        const auto item = New<ItemToFeedZerg>();
        item->class_id = Meals()[shown].ClassId;
        item->code = Meals()[shown].Code();
        item->level = 1;
        item->HousingSpace = Meals()[shown].HousingSpace;
        item->SetText(std::to_string(shown < meal ? 0 : Meals()[shown].Count));
        item->State = shown < meal ? ItemToFeedZerg::States::Locked : ItemToFeedZerg::States::Deselected;
        items.push_back(item);
    }
    return items;
}

class ZikkuratTutorialStepDeploy : public Lesson { // He feeds all units of one kind.
public:
    ZikkuratTutorialStepDeploy(ZikkuratTutorial& owner, int32_t id, size_t meal, int32_t line)
        : Lesson(owner, id)
        , _meal(Meals()[meal])
        , _line(line)
        , _items(ItemsBefore(meal)) {}

    bool CanStart() const override { return StateOfCell(_owner) == CellState::Busy; }
    bool CanComplete() const override { return Wanted().ItemsCount() < 1; }
    Items GetItemsToFeedRuzoz() const override { return _items; }
    void Reset() override {
        _countAtStart = Wanted().ItemsCount();
        if (const int32_t cell = _owner.Tool().Cells().SelectedCellId()) _owner.InitBuff(cell);
    }

    void Enter() override {
        _owner.Tool().UpdateZergFeedingForTutor();
        if (HasChosen()) return PointAtZiggurat();
        const Ref<DialogData> line = LineOf(_line);
        line->Alignment = DialogData::AlignmentStyle::Top;
        for (const auto& shown : _owner.Tool().Feeding().Items)
            if (shown->Model->code == _meal.Code()) AddPointer(*line, shown->Transform.Get(), {0, 45, 0});
        Say(_owner, {line});
    }

    void OnAction(Action action) override {
        if (HasChosen())
            PointAtZiggurat();
        else if (action == Action::ZergFeeding)
            Enter();
    }

    bool Eat(int32_t unitCode) override {
        if (unitCode != _meal.Code() || CanComplete()) return false;
        ItemToFeedZerg& eaten = Wanted();
        eaten.SetText(std::to_string(eaten.ItemsCount() - 1));
        if (eaten.ItemsCount() == 0) eaten.State = ItemToFeedZerg::States::Locked;
        return true;
    }

    int32_t GetBuffValue(const ZergBuffData& data) const override {
        const auto change = _meal.Changes.find(data.Property);
        if (data.UnitCode != _meal.Code() || _countAtStart == 0 || change == _meal.Changes.end()) return 0;
        return int32_t(std::ceil(data.BaseValue * change->second / float(_countAtStart)));
    }

private:
    ItemToFeedZerg& Wanted() const { return **std::ranges::find(_items, _meal.ClassId, &ItemToFeedZerg::class_id); }
    bool HasChosen() const {
        const Ref<ItemToFeedZergViewModel> chosen = _owner.Tool().Feeding().SelectedViewModelItem();
        return chosen && chosen->Model->code == _meal.Code();
    }
    static void PointAtZiggurat() { // somewhere else after each unit
        const auto arrow = New<ArrowData>();
        arrow->Type = ArrowDataType::POSITION_DATA_KEY;
        arrow->Position = {Random::Range(-2.0f, 2.0f), 0, Random::Range(-2.0f, 2.0f)};
        arrow->Direction = CursorMarkerDirection::South;
        PointAt(arrow);
    }

    const Meal& _meal;
    const int32_t _line;
    const Items _items;
    int32_t _countAtStart = 0;
};

class ZikkuratTutorialStepFeeding : public ZikkuratTutorialStepDialog { // It explains the list of units.
public:
    ZikkuratTutorialStepFeeding(ZikkuratTutorial& owner, int32_t id) : ZikkuratTutorialStepDialog(owner, id, {}) {}

    bool CanStart() const override { return StateOfCell(_owner) == CellState::Busy; }
    Items GetItemsToFeedRuzoz() const override { return _items; }
    void Enter() override {
        _owner.Tool().UpdateZergFeedingForTutor();
        const std::vector lines{LineOf(3), LineOf(4)};
        for (const Ref<DialogData>& line : lines) line->CloseTriggerIsOn = true;
        lines.back()->Alignment = DialogData::AlignmentStyle::Top;
        AddPointer(*lines.back(), _owner.Tool().Feeding().Transform.Get(), {-85, 0, 0});
        SayAndGoOn(lines);
    }

private:
    const Items _items = ItemsBefore(0);
};

std::vector<std::unique_ptr<Lesson>> Lesson::MakeAll(ZikkuratTutorial& owner) {
    std::vector<std::unique_ptr<Lesson>> steps;
    const auto add = [&]<class T>(std::type_identity<T>, auto... more) {
        steps.push_back(std::make_unique<T>(owner, int32_t(steps.size()) + 1, std::move(more)...));
    };
    constexpr std::type_identity<ZikkuratTutorialStepDialog> dialog;
    constexpr std::type_identity<ZikkuratTutorialStepCell> cell;
    constexpr std::type_identity<ZikkuratTutorialStepDeploy> deploy;
    using Lines = std::vector<int32_t>;

    add(dialog, Lines{1});
    add(cell, /*withZerg=*/false);
    add(std::type_identity<ZikkuratTutorialStepZerg>());
    add(std::type_identity<ZikkuratTutorialStepBuild>());
    add(std::type_identity<ZikkuratTutorialStepFeeding>());
    for (int32_t meal = 0; meal < 4; ++meal) {
        add(cell, /*withZerg=*/true);
        add(deploy, size_t(meal), /*line=*/5 + 2 * meal);
        if (meal < 3) add(dialog, Lines{6 + 2 * meal});
    }
    add(dialog, Lines{12, 13});
    add(dialog, Lines{14, 15}, AvatarType::Duru);
    add(dialog, Lines{17}, AvatarType::Duru);
    return steps;
}

} // namespace orvanta

/*
 * Plays two tutorial steps about landing units. AutoDeploy points a hand at the places and then
 * lands units through the deploy tool; PseudoDeploy shows rounds of ghosts that walk about until
 * the battle starts. Both add up frame times in _now, and coroutines running side by side compare
 * it with the At of their items. Each step ends its coroutines by cancelling a source of its own,
 * and the functions at the end give both the start of the battle as their finish condition.
 */
#include "scripting/steps/DeployLessons.h"

#include "app/root/AppViews.h"
#include "app/signals/BattleSignals.h"
#include "battle/ai/BattleStates.h"
#include "battle/ai/BuildingStates.h"
#include "battle/paths/UnitPath.h"
#include "battle/units/Unit.h"
#include "config/ClassIds.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/Format.h"
#include "engine/ui/RectTransform.h"
#include "scripting/steps/StepComponents.h"
#include "sync/queue/SyncQueue.h"
#include "tools/chain/ToolForms.h"
#include "tools/deploy/DeployTool.h"
#include "tools/story/CursorMarkerTool.h"
#include "ui/deploy/UIFormDeployUnits.h"
#include "ui/scroll/UIScrollList.h"
#include "views/battle/BattleMapView.h"
#include "views/map/MapObjectFactory.h"
#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

namespace {

constexpr std::string_view GroundHandMarkerName = "Other/TapHandMarker", GroundMarkerName = "Other/TapOnGroundMarker";

// Drops the part of a millisecond in each frame, so sums lag a little: 60 frames of 16.67 ms add
// up to 960.
int64_t FrameMs() {
    return static_cast<int64_t>(Time::Delta() * 1000);
}

void ShowMarker(Int2 cell, std::string_view name, CancellationToken token) { // It goes by itself.
    if (token.IsCancelled()) return;
    const VfxInstantiateProperties marker{.Name = std::string(name),
                                          .Type = ObjectPrefabType::Unknown,
                                          .Offset = VfxInstantiateProperties::AddOffset{cell.ToVector3_XZ()}};
    marker.CreateVFXAsync(std::move(token)).Forget();
}

// Gives none while no battle map is there or another tool is active. Callers ask anew instead of
// keeping the tool, as it can change between frames.
Ref<DeployTool> ToolOfTheBattle() {
    const BattleMapView* battle = Holder::AppViews->BattleMapView();
    return battle ? As<DeployTool>(battle->ActiveTool()) : nullptr;
}

// Meant for a single run: only the constructor subscribes to the signal, and Clear drops that
// subscription for good.
class AutoDeploy : public ITutorialStepComponent {
public:
    static constexpr float CameraFocusTime = 0.7f, DelayAfterHandAnimation = 0.3f; // seconds of the game

    AutoDeploy(AutoDeployData data, Ref<ICompleteCondition> completition)
        : _data(std::move(data))
        , _completeCondition(std::move(completition)) {
        Holder::Signals->Subscribe<UnitDeployedSignal>(this, &AutoDeploy::OnUserDeployHandler);
    }

    Task<bool> Run(CancellationToken token) override {
        // This token ends with the caller's and also through Clear, so a landing can stop the show
        // without cancelling the whole step.
        const CancellationToken own = _run.Restart({token});
        co_await DeployUnits(own);
        // Mostly the player's own deployment ends it.
        const bool isEnded = own.IsCancelled();
        // If only the own token was cancelled, a landing ended the show and the step succeeds; if
        // the caller's was too, it fails. If neither was, the step still waits for its condition.
        const bool result = isEnded ? !token.IsCancelled() : co_await _completeCondition->WaitTargetAction(token);
        Clear();
        co_return result;
    }

    void ClearOnCancel() override { Clear(); }

private:
    // May run several times, from the signal, the end of Run and ClearOnCancel, hence
    // TryUnsubscribe.
    void Clear() {
        Holder::Signals->TryUnsubscribe<UnitDeployedSignal>(this, &AutoDeploy::OnUserDeployHandler);
        _run.Cancel();
    }

    void OnUserDeployHandler(const UnitDeployedSignal&) { Clear(); }

    Task<> DeployUnits(CancellationToken token) {
        co_await ShowGroundHandMarker(token);
        if (co_await Frame::Delay(DelayAfterHandAnimation, TimeKind::Game, token).Quietly()) co_return;
        // The clock runs beside the loop and starts only after the hand and the pause, so the At
        // of an item counts from here.
        const Task<> clock = UpdateNow(token);
        for (const auto& item : _data.DeployDataItems) {
            // Items are taken in the order of the list. With At 1000 before At 500, the second has
            // to wait for the first.
            if (co_await Frame::Until([&] { return _now >= item.At; }, token).Quietly()) break;
            // Not awaited, so an item that waits for the deploy tool doesn't hold up the next one.
            DeployUnit(item, token).Forget();
        }
        // With items in the list the clock stops only on cancellation, so the step stays here
        // until a landing or the caller ends it. With an empty list it ends at once, and Run goes
        // on to its condition.
        co_await clock;
    }

    Task<> UpdateNow(CancellationToken token) {
        _now = 0;
        while (!_data.DeployDataItems.empty() && !co_await Frame::Next(token).Quietly()) _now += FrameMs();
    }

    Task<> DeployUnit(AutoDeployData::DeployData item, CancellationToken token) {
        if (co_await Frame::Until([] { return ToolOfTheBattle() != nullptr; }, token).Quietly()) co_return;
        const Int2 cell(item.X, item.Y);
        ShowMarker(cell, GroundMarkerName, token);
        if (const Ref<DeployTool> tool = ToolOfTheBattle()) tool->AutoDeploy(cell.ToVector3_XZ());
    }

    // The hand goes through all deploys, and begins anew.
    Task<> ShowGroundHandMarker(CancellationToken token) {
        // A WaitTime of 0 skips the hand and the pause for the camera as well.
        if (_data.WaitTime == 0 || co_await Frame::Delay(CameraFocusTime, TimeKind::Game, token).Quietly()) co_return;
        // The deadline is in real time, while the hand moves by game time. Slowing the game gives
        // fewer markers, not a longer show.
        const double deadline = Time::RealExact() + _data.WaitTime / 1000.0;
        const auto& items = _data.DeployDataItems;
        int64_t now = 0;
        for (size_t next = 0; Time::RealExact() < deadline && !co_await Frame::Next(token).Quietly();) {
            // Without items the time still passes, but nothing is shown; this also keeps the index
            // below from reaching into an empty list.
            if (items.empty()) continue;
            // Compared before the frame is added, so an item at 0 shows in the first frame. At
            // most one marker appears per frame.
            const bool isDue = now >= items[next].At;
            now += FrameMs();
            if (!isDue) continue;
            ShowMarker({items[next].X, items[next].Y}, GroundHandMarkerName, token);
            // After the last item the clock goes back to 0 with the index. With items at 0 and
            // 800, the first shows again in the frame after the second.
            next = (next + 1) % items.size();
            if (next == 0) now = 0;
        }
    }

    const AutoDeployData _data;
    const Ref<ICompleteCondition> _completeCondition;
    // Milliseconds since the clock of DeployUnits started; UpdateNow alone writes it.
    int64_t _now = 0;
    RunSlot _run;
};

class PseudoDeploy : public ITutorialStepComponent {
public:
    PseudoDeploy(PseudoDeployData data, Ref<ICompleteCondition> completition)
        : _data(std::move(data))
        , _completeCondition(std::move(completition)) {}

    Task<bool> Run(CancellationToken token) override {
        const ShowScope show;
        // Kept as a member so that OnBattleStarted can end the ghosts while Run is still waiting.
        _show = show.Source;
        Holder::Signals->Subscribe<OnBattleStartedSignal>(this, &PseudoDeploy::OnBattleStarted);
        // Runs beside the wait: the rounds would go on without end, and only the condition decides
        // the result.
        ShowGhostUnitsDeploy(show.Source.Token()).Forget();
        co_return co_await _completeCondition->WaitTargetAction(token);
    }

private:
    // The first unit of a kind finds no map of its ways, and the log tells when it was made. The server, which fights
    // the battle again, knows nothing of ghosts that have looked for a way before.
    void OnBattleStarted() {
        // The ghosts are stopped first, so that none of them looks for a way after the paths are
        // forgotten.
        _show.Cancel();
        for (const auto& unit : _data.Units)
            if (UnitPath* ways = UnitPath::GetPath(unit.Code)) ways->ForgetPaths();
    }

    Task<> ShowGhostUnitsDeploy(CancellationToken token) {
        for (bool isFirst = true; !token.IsCancelled(); isFirst = false) {
            // Each ghost waits for its own At and lives for its own Lifetime, so one may still be
            // walking when the next round begins.
            for (const auto& unit : _data.Units) ShowOneUnitDeploy(unit, token).Forget();
            // Started once for all rounds, because it runs until the token is cancelled.
            if (isFirst) UpdateArrow(token).Forget();
            _now = 0;
            // At least one frame passes in each round, so a Duration of 0 can't keep the loop
            // spinning within a frame.
            do {
                co_await Frame::Next();
                _now += FrameMs();
            } while (_now < _data.Duration);
        }
    }

    Task<> ShowOneUnitDeploy(PseudoDeployData::Unit unit, CancellationToken token) {
        if (co_await Frame::Until([&] { return _now >= unit.At; }, token).Quietly()) co_return;
        const Int2 cell(unit.X, unit.Y);
        _arrowTargetPoint = cell.ToVector3_XZ();
        ShowMarker(cell, GroundMarkerName, token);
        co_await ShowUnit(unit, cell, token);
    }

    // The battle does not know the ghost: it is in none of its tables.
    Task<> ShowUnit(PseudoDeployData::Unit data, Int2 cell, CancellationToken token) {
        // Without a unit for this code there is only the marker on the ground.
        const Ref<Unit> unit = Holder::MapObjectFactory->CreateUnit(data.Code);
        if (!unit) co_return;
        // Keeps the ghost out of MovingState until its view and its path are there.
        unit->SetState(New<WaitingState>(*unit));
        unit->SetPosition(cell);
        // Counts on through all rounds, so no two ghosts of this step share an index.
        unit->UnitIndex = ++_lastUnitIndex;
        unit->UpdatePositionOffset(/*deploy=*/true);
        unit->SetIsDeployed(true);
        // Code 12 gives the prefab name "12_ghost". It has to be set before the view is set up.
        unit->OverridePrefabCode = Format("{0}_ghost", data.Code);
        co_await unit->SetupUnitView(cell, token);
        // The step may have ended while the view was loading. The ghost is cleaned up even then,
        // or it would stay on the map.
        if (token.IsCancelled()) co_return CleanGhostUnit(*unit);
        unit->SyncModelPositionWithPositionOnce();
        unit->GetNewPath();
        unit->SetDamage(0);
        unit->LastActionAt = Holder::SyncQueue->ServerTime();
        unit->IgnoreAIInStateMachine = true;
        const Int2 next = unit->GetNextPoint();
        // Without a next point on its way, the ghost is turned with a zero vector instead.
        unit->RotateModelWithTargetCheck(next.Inited ? next.ToVector3_XZ() : Vector3());
        // Comes after the path has been found, since from this state on Walk updates the unit.
        unit->SetState(New<MovingState>(*unit));

        // Linked to the token of the show, so the walk stops when either the show or the ghost's
        // lifetime ends.
        const CancellationSource walk = CancellationSource::Create({token});
        Walk(unit, walk.Token()).Forget();
        // Lifetime is in milliseconds. Whether the wait ran out or was cancelled makes no
        // difference, as the same cleaning follows.
        co_await Frame::Delay(data.Lifetime / 1000.f, TimeKind::Game, token).Quietly();
        // The walk has to stop before the cleaning, or it would go on to draw a unit whose object
        // has been released.
        walk.Cancel();
        CleanGhostUnit(*unit);
    }

    // A ghost that has arrived would attack, and with the strength of a unit: its buffs are counted anew each time.
    static Task<> Walk(Ref<Unit> unit, CancellationToken token) {
        while (!co_await Frame::Next(token).Quietly()) {
            // Once the ghost leaves MovingState it is no longer updated, but its model is still
            // drawn until the walk is cancelled.
            if (unit->ObjStateIs<MovingState>()) unit->Update(/*at=*/0, /*checkAt=*/false);
            unit->RenderModel();
        }
    }

    static void CleanGhostUnit(Unit& unit) {
        // Leaving MovingState first means that Walk can't update the unit any more.
        unit.SetState(New<FreezeState>(unit));
        unit.Clear();
        unit.ReleaseGameObject(/*immediate=*/true);
    }

    // Who has chosen the crosshair can land nobody. He is shown the first card, and no words speak of the ground.
    bool PointsToCard() {
        const Ref<DeployTool> tool = ToolOfTheBattle();
        auto* bar = tool ? tool->GetForm<UIFormDeployUnits>() : nullptr;
        if (!bar) return false;
        const auto& chosen = bar->SelectedData();
        const auto cards = bar->UnitsScroll->GetVisibleWidgets();
        // A visible card is part of the condition because the first one is used below.
        const bool isDue = chosen && chosen->ClassId() == GlobalConstants::PerksClassIds::FocusPerk && !cards.empty();
        // Compares with the frame before, so the help text is switched only when the answer
        // changes and not in each frame.
        if (std::exchange(_pointsToCard, isDue) != isDue) {
            if (isDue)
                bar->HideTutorialHelpText();
            else
                bar->ShowTutorialHelpText();
        }
        if (!isDue) return false;
        std::array<Vector3, 4> corners;
        cards.front()->rectTransform().GetWorldCorners(corners);
        // Points to the middle of the edge between corners 1 and 2. The position is one of the
        // interface, unlike the ground point in UpdateArrow, hence the different directUI.
        CursorMarkerTool::Instance().PointTo((corners[1] + corners[2]) * 0.5f, CursorMarkerDirection::South,
                                             /*directUI=*/true, /*isArrowRaycastTarget=*/false);
        return true;
    }

    Task<> UpdateArrow(CancellationToken token) {
        while (!co_await Frame::Next(token).Quietly()) {
            // The card goes before the ground: PointsToCard has then placed the marker itself, and
            // the arrow must not move it away.
            if (PointsToCard()) continue;
            if (_arrowTargetPoint)
                CursorMarkerTool::Instance().PointTo(*_arrowTargetPoint, CursorMarkerDirection::South,
                                                     /*directUI=*/false, /*isArrowRaycastTarget=*/false);
            else
                CursorMarkerTool::Instance().Hide();
        }
        // Cancellation leaves the loop with the marker where it was, so it is hidden here.
        CursorMarkerTool::Instance().Hide();
    }

    const PseudoDeployData _data;
    const Ref<ICompleteCondition> _completeCondition;
    CancellationSource _show;
    int64_t _now = 0; // since the round began
    int32_t _lastUnitIndex = 0;
    // The answer of the last look at the cards, kept to notice a change.
    bool _pointsToCard = false;
    std::optional<Vector3> _arrowTargetPoint; // where the latest ghost has landed
};

Ref<ICompleteCondition> TheBattleBegins() {
    return StepFinishCondition::GetConfitionByType(StepFinishCondition::Type::BattleStarted);
}

} // namespace

// Callers get only the interface; the classes themselves stay in the unnamed namespace.
Ref<ITutorialStepComponent> StepComponents::DeployUnits(AutoDeployData data) {
    return New<AutoDeploy>(std::move(data), TheBattleBegins());
}

Ref<ITutorialStepComponent> StepComponents::ShowGhosts(PseudoDeployData data) {
    return New<PseudoDeploy>(std::move(data), TheBattleBegins());
}

} // namespace orvanta

/*
 * Shows how a squad war ended, in a window that starts in a loading state and is filled when the
 * squad's data is there. LoadSquadInfo takes the given data or fetches it, and turns to the war
 * map if there is none. A victory or defeat against a known enemy first plays an effect, whose
 * callback closes the window, waits and opens it anew; other outcomes fill the first window at
 * once. One view model serves both windows.
 */
#include "tools/squadwar/SquadWarResultsMVVMTool.h"

#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Regex.h"
#include "engine/base/text/Strings.h"
#include "features/squadwar/SquadWarHelper.h"
#include "model/world/LibModel.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "ui/rewards/GuiVfxEffectController.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

using Tool = SquadWarResultsMVVMTool;

SquadWarResultsMVVMTool::SquadWarResultsMVVMTool(MapView* view, ToolInputData input)
    : ToolBase(view)
    , _input(std::move(input))
    , _formViewModel(New<FormSquadWarResultMVVMViewModel>()) {}

Task<> SquadWarResultsMVVMTool::SetupTool(CancellationToken cancellationToken) {
    co_await ToolBase::SetupTool(cancellationToken);
    // Not awaited, so setup can end while the data is still on its way and the window shows its
    // loading state.
    LoadSquadInfo().Forget();
}

void SquadWarResultsMVVMTool::Listen(bool listen) {
    if (auto* base = dynamic_cast<BuilderMapView*>(View()))
        Wiring(this, listen)(base->SquadWarStateChangedCallback, &Tool::SquadWarStateChangedHandler);
}

void SquadWarResultsMVVMTool::SquadWarStateChangedHandler() {
    ToolBase::SquadWarStateChangedHandler();
    Destroy(/*stopAllJobs=*/false);
}

void SquadWarResultsMVVMTool::Destroy(bool stopAllJobs) {
    if (!IsDestroying() && View()) View()->SaveNewTotalSquadwarEvents();
    ToolBase::Destroy(stopAllJobs);
}

void SquadWarResultsMVVMTool::AddAllForms() {
    _formViewModel->SetLoadingState();
    ShowFormModal<UIFormSquadWarResultMVVM>(std::bind_front(&Tool::InitResultsForm, this));
}

void SquadWarResultsMVVMTool::InitResultsForm(UIFormSquadWarResultMVVM& form) {
    Subscribe(_formViewModel->CloseEvent, [this](const UIEventArgs&) { Destroy(/*stopAllJobs=*/false); });
    Subscribe(_formViewModel->ViewMapEvent, &Tool::GoToMapHandler);
    _formViewModel->ShowViewMapButton(_input.ShowSquadWarMapButton);
    form.SetViewModel(_formViewModel);
}

void SquadWarResultsMVVMTool::GoToMapHandler() {
    Destroy(/*stopAllJobs=*/false);
    SwitchToSquadWar({});
}

// ---- The results

Task<> SquadWarResultsMVVMTool::LoadSquadInfo() {
    _squadInfo = _input.SquadInfo;
    if (!_squadInfo) _squadInfo = co_await Holder::SquadWarHelper->GetSquadWarResultsData(ToolCancellationToken());
    // The tool may have been closed during the fetch; without this check a late answer would still
    // start the effect or switch the map.
    if (IsDestroying()) co_return;
    if (_squadInfo)
        SquadInfoLoaded();
    else
        GoToMapHandler();
}

static Ref<SquadInfo> NameAndBadge(const SquadInfo& squad) {
    // The lazy match stops at the first closing angle bracket, so the name between an opening and
    // a closing tag stays; a greedy match would take all three. Blanks right after a tag go with
    // it.
    static const Regex tags(R"(<.*?>\s*)");
    const auto brief = New<SquadInfo>();
    brief->name = tags.Replace(squad.name, "");
    brief->badge = squad.badge;
    return brief;
}

void SquadWarResultsMVVMTool::SquadInfoLoaded() {
    const ButtleResult result = _squadInfo->GetSquadWarResult();
    // A draw has no winner to announce, and the effect below dereferences the enemy record.
    // ShowResults deals with a missing enemy itself.
    if (result == ButtleResult::Draw || !_squadInfo->enemy_squad) return ShowResults();
    // The Ref keeps the tool alive for as long as the effect holds this function or the callback
    // inside it.
    const auto setUp = [self = Ref(this), result](IGuiVfxEffect&) -> Ref<RefCounted> {
        const auto effect = New<GuiVfxEffectController::ParametersSquadWarsResultEffectData>();
        effect->PlayerVictory = result == ButtleResult::Victory;
        effect->PlayerSquad = NameAndBadge(*self->_squadInfo);
        effect->EnemySquad = NameAndBadge(*self->_squadInfo->enemy_squad);
        effect->BeforeDoorsOpenedCallback = [self] { self->ShowResultsAsync().Forget(); };
        return effect;
    };
    Holder::GUIVfxEffectController->Play(GuiVfxEffectTypes::SquadWarResultEffect, setUp);
}

// The window opens anew when the effect gives way to it.
Task<> SquadWarResultsMVVMTool::ShowResultsAsync() {
    constexpr float delay = 2.5f;
    // The view model outlives the window and InitResultsForm subscribes to it again, so leaving
    // the old handlers would make one press run them twice.
    UnsubscribeAllFormsSubscribtions();
    if (const Ref<UIFormProxy> proxy = GetFormProxy<UIFormSquadWarResultMVVM>()) {
        proxy->Close().Forget();
        RemoveFormProxy(proxy.get());
    }
    // Unscaled time runs on when the game's time is slowed or stopped. A cancelled wait leaves
    // before a new window opens.
    if (co_await Frame::Delay(delay, TimeKind::Unscaled, ToolCancellationToken()).Quietly())
        co_return zoLog::Warn(this, "ShowResultsAsync -> cancelled");
    AddAllForms();
    ShowResults();
}

void SquadWarResultsMVVMTool::ShowResults() {
    SetupUIForm<UIFormSquadWarResultMVVM>([this](UIFormSquadWarResultMVVM&) {
        // CreateDataModel dereferences the enemy without a check, so this test must stay in front
        // of it.
        if (!_squadInfo->enemy_squad) {
            zoLog::Error(this, "CreateDataModel -> squadInfo?.enemy_squad == null !!!");
            return Destroy(/*stopAllJobs=*/false);
        }
        _formViewModel->SetModel(CreateDataModel(*_squadInfo));
        _formViewModel->ShowContentHideLoadingMessage();
    });
}

FormSquadWarResultMVVMVDataModel SquadWarResultsMVVMTool::CreateDataModel(const SquadInfo& squad) {
    const SquadInfo& enemy = *squad.enemy_squad;
    const ButtleResult result = squad.GetSquadWarResult();
    // The fields named DamagePercent get the share of health that is left. Health 200 and damage
    // 50 give 75; damage 250 is clamped and gives 0; a health of 0 or less gives 0 without
    // dividing.
    const auto percentLeft = [](const SquadInfo& one) {
        const int32_t whole = std::max(one.SquadWarHealth.AsPrimitive(), 0),
                      left = std::clamp(whole - one.SquadWarDamage.AsPrimitive(), 0, whole);
        return whole == 0 ? 0 : static_cast<float>(left) * 100 / static_cast<float>(whole);
    };
    // Goes to the winner's side: with 500, a victory gives 500 and 0, a defeat 0 and 500, a draw 0
    // for both.
    const auto bonus =
        ConfigLoader::GetValueFromConfig<int32_t>(Holder::ConfigQueryHelpers->GetConfigSquadWarV2(), "SquadExp");
    // Both member counts come from our own record, which lists the enemy's fighters too.
    // Designated initialisers must keep the order of the struct's fields.
    return {.Result = result,
            .MySquadName = squad.name,
            .EnemySquadName = enemy.name,
            .MySquadLevel = squad.lvl,
            .EnemySquadLevel = enemy.lvl,
            .MySquadBadge = squad.badge,
            .EnemySquadBadge = enemy.badge,
            .MySquadMembersCount = static_cast<int32_t>(squad.squad_war.size()),
            .EnemySquadMembersCount = static_cast<int32_t>(squad.squad_war_enemy.size()),
            .MySquadDamagePercent = percentLeft(squad),
            .EnemySquadDamagePercent = percentLeft(enemy),
            .MySquadDamage = static_cast<float>(squad.SquadWarDamage.AsPrimitive()),
            .EnemySquadDamage = static_cast<float>(enemy.SquadWarDamage.AsPrimitive()),
            .MySquadHP = static_cast<float>(squad.SquadWarHealth.AsPrimitive()),
            .EnemySquadHP = static_cast<float>(enemy.SquadWarHealth.AsPrimitive()),
            .MySquadStarsCount = squad.SquadWarStars.AsPrimitive(),
            .EnemySquadStarsCount = enemy.SquadWarStars.AsPrimitive(),
            .MySquadStarsExperienceCount = squad.SquadWarExp.AsPrimitive(),
            .EnemySquadStarsExperienceCount = enemy.SquadWarExp.AsPrimitive(),
            .MySquadStarsBonusCount = result == ButtleResult::Victory ? bonus : 0,
            .EnemySquadStarsBonusCount = result == ButtleResult::Defeated ? bonus : 0,
            .WarResultLoot = SquadWarHelper::GetLoot(&squad, result)};
}

} // namespace orvanta

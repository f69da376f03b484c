/*
 * Shows a bar of actions for one asteroid of the war's map and carries out the action that is
 * clicked. The asteroid supplies both the member's data and the available actions: each refresh of
 * the form rebuilds the buttons from them, and a click comes back as an action name to be compared
 * with the known ones. The refresh, the click and the attack each fetch the member anew and do
 * nothing without one. For saving and restoring, the asteroid alone is the tool's state.
 */
#include "tools/campaign/AsteroidSelectTool.h"

#include "app/managers/StreamingManager.h"
#include "app/signals/ScreenDimensionChangeSignal.h"
#include "config/Names.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Format.h"
#include "features/army/ReinforcementInputData.h"
#include "features/squad/OnlineStateManager.h"
#include "features/squadwar/SquadWarHelper.h"
#include "sync/records/SquadWarMember.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Tools.h"
#include "tools/chain/Wiring.h"
#include "tools/layouts/SelectBaseTool.h"
#include "tools/selection/SelectObjectTool.h"
#include "tools/squadwar/SquadWarMemberEditTool.h"
#include "tools/squadwar/SquadWarTool.h"
#include "tools/squadwar/SquadWarV2Tool.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/selection/UIFormSelectedObject.h"
#include "views/base/BuilderMapView.h"
#include "visuals/squadwar/SquadWarAsteroid.h"

namespace orvanta {

using Actions = GlobalConstants::SquadWarAsteroidActions;

using Tool = AsteroidSelectTool;

AsteroidSelectTool::AsteroidSelectTool(MapView* view, Ref<SquadWarAsteroid> selectedAsteroid)
    : ToolBase(view)
    , _asteroid(std::move(selectedAsteroid)) {}

AsteroidSelectTool::~AsteroidSelectTool() = default;

Ref<Tool> AsteroidSelectTool::GetTool(MapView* view, const Value& data) {
    const Ref<SquadWarAsteroid> asteroid(data.AsObject<SquadWarAsteroid>());
    return asteroid ? FactorySlot<Tool>().Create(view, asteroid) : nullptr;
}

Value AsteroidSelectTool::Save() {
    // The buttons are not saved, since a refresh derives them from the asteroid again.
    return _asteroid;
}

Task<> AsteroidSelectTool::RestoreSetup(CancellationToken token) {
    co_await ToolBase::RestoreSetup(token);
    // Once the base is restored, the map above has to mark the asteroid as selected again. Under
    // any other parent this step is skipped.
    if (auto* map = dynamic_cast<SquadWarTool*>(ParentTool())) map->RestoreAsteroidSelection(*_asteroid);
}

void AsteroidSelectTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    // Only a BuilderMapView reports who is online; in other views the bar follows just the
    // screen's size.
    if (auto* base = dynamic_cast<BuilderMapView*>(View())) wire(base->OnlineUpdatedForUid, &Tool::OnlineUpdated);
    // A new screen size takes the same path, because the height of the bar depends on the width.
    wire.Signal<ScreenDimensionChangeSignal>(*Holder::Signals, &Tool::OnlineUpdated);
}

void AsteroidSelectTool::OnlineUpdated() {
    // Has to come first: the form's setup below reads the actions that this call renews.
    _asteroid->RefreshAvailableActionsAndBubble();
    SetupUIForm<UIFormSelectedObject>(std::bind_front(&Tool::RefreshFormSetup, this));
}

void AsteroidSelectTool::AddAllForms() {
    RegisterProxy<UIFormSelectedObject>(std::bind_front(&Tool::RefreshFormSetup, this))->Show("MainCanvas");
}

// The war's own buttons and its loot leave room for so many between them only in a wide window. Else they stand above.
static float HeightOfBar(size_t buttons) {
    constexpr float besides = 880, button = 78, above = 84;
    // Three buttons need 880 + 3 * 78 = 1114. At a width of 1100 the bar is raised by 84, and at
    // exactly 1114 it stays down.
    return FormUtility::GetNormalizedScreenSize().x < besides + button * float(buttons) ? above : 0;
}

void AsteroidSelectTool::RefreshFormSetup(UIFormSelectedObject& form) {
    Subscribe(form.ButtonClickEvent, &Tool::ActionClicked);
    const Ref<SquadWarMember> member = _asteroid->AsteroidMemberData();
    if (!member) return;
    _selectedObjectButtonsData =
        SelectObjectTool::PrepareButtonsData("asteroid", _asteroid->AvailableActions(), nullptr);
    // Watching needs a battle in progress, so the button stays visible but disabled until the
    // member is under attack.
    for (const Ref<SelectedObjectData>& button : _selectedObjectButtonsData)
        if (button->actionName == Actions::Watch) button->disabled = !member->UnderAttack();
    form.Refresh(_selectedObjectButtonsData);
    form.SetupFormYPosition(HeightOfBar(_selectedObjectButtonsData.size()));
    // The prefix marks the side: an enemy called Nova becomes "#RNova##", anyone else "#BNova##".
    form.SetSelectedObjectInfo(Format(member->IsEnemy() ? "#R{0}##" : "#B{0}##", member->name));
}

void AsteroidSelectTool::ActionClicked(const UIEventArgs& args) {
    std::string action;
    const Ref<SquadWarMember> member = _asteroid->AsteroidMemberData();
    if (!member || !UIEventArgsWithObj::GetParamString(args, action)) return;
    // Captures by reference, which works because it is called only before this method returns.
    const auto edit = [&](SquadWarMemberEditTool::ActionType type, bool isEnemy) {
        AddChildTool(SquadWarMemberEditTool::Create(View(), {member, isEnemy, type})).Forget();
    };
    using enum SquadWarMemberEditTool::ActionType;
    if (action == Actions::Attack) Attack();
    // Donating always goes to one's own side, whereas requests and results ask the asteroid whose
    // it is.
    if (action == Actions::Donate) edit(donate, /*isEnemy=*/false);
    if (action == Actions::Request) edit(request, _asteroid->IsEnemy());
    if (action == Actions::Results) edit(results, _asteroid->IsEnemy());
    if (action == Actions::EditBase)
        AddChildTool(SelectBaseTool::Create(View(), /*squadWar=*/true, /*openedFromBuilder=*/false)).Forget();
    if (action == Actions::Watch) WatchLiveReplay();
    if (action == Actions::Visit) {
        // The visit starts from the war map's tool if there is one above, else from this tool. The
        // variable is a ToolBase pointer so that both choices share a type.
        ToolBase* map = FindParentToolInHierarchy<SquadWarV2Tool>();
        (map ? map : this)->Visit(member->name, {}, /*isBot=*/false, /*squadwarBase=*/true, member->squad_id);
    }
}

void AsteroidSelectTool::Attack() {
    // The army window may call back after this tool has gone, so the lambda keeps a handle instead
    // of a bare pointer. It also looks the member up at that moment instead of holding on to an
    // earlier one.
    const auto attack = [self = Handle(this)] {
        const Ref<SquadWarMember> member = self ? self->_asteroid->AsteroidMemberData() : nullptr;
        if (member) self->SquadWarAttack(*member);
    };
    // Outside the V2 war the attack starts at once. In V2 the army window comes first, and only
    // closing it with the reason Attack leads to battle.
    if (!SquadWarHelper::IsSquadWarV2()) return attack();
    const ReinforcementInputData input{.Mode = ReinforcementInputData::VisualMode::SquadWar,
                                       .DestroyCallback = [attack](ReinforcementInputData::DestroyType reason) {
                                           if (reason == ReinforcementInputData::DestroyType::Attack) attack();
                                       }};
    ShowArmyManagementTool(/*parentTool=*/nullptr, &input);
}

void AsteroidSelectTool::WatchLiveReplay() {
    // Counts on ActionClicked having checked that there is a member. Without replay data the click
    // has no effect.
    const auto battle = _asteroid->AsteroidMemberData()->GetInstantReplayData();
    if (!battle) return;
    // Done before the streaming tool is created, so that the hierarchy saved is the one of the
    // war's map.
    Holder::ToolsRoot->SaveHierarchy();
    Holder::StreamingManager->CreateStreamingToolAndBlur(battle->Attacker, battle->Ident, {}).Forget();
}

} // namespace orvanta

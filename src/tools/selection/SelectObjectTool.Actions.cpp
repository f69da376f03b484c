/*
 * Carries out what the player presses on the bar of a selected map object. ActionClickedHandler is
 * the entry: it tries the name as an inventory action, then looks it up in a table and runs the
 * handler if the present mode lets it. A handler opens another screen as the child of this tool,
 * closes this tool and goes on elsewhere, or builds a command and has it executed, often after a
 * prompt. Prompts rely on fields such as _boostTime that the button updaters have filled, so the
 * buttons must be renewed before they are pressed.
 */
#include "tools/selection/SelectObjectTool.h"
#include "config/Names.h"
#include "tools/squad/SquadRequestTool.h"

#include "app/root/AppViews.h"
#include "battle/ai/BuildingStates.h"
#include "battle/buildings/EvolutionChamberBuilderMapObject.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/buildings/GeneticLabBuilderMapObject.h"
#include "battle/buildings/HeroplaceBuilderMapObject.h"
#include "battle/buildings/TechLabBuilderMapObject.h"
#include "battle/buildings/scenery/ChristmasTree.h"
#include "battle/defences/WallMapObject.h"
#include "battle/heroes/Hero.h"
#include "battle/objects/MapObject.h"
#include "config/ConfigConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/Ref.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "features/inventory/InventoryHelper.h"
#include "features/zerg/RuzozHelper.h"
#include "localisation/L10N.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "model/world/ReinforceData.h"
#include "render/pools/MasterAudioHelper.h"
#include "sync/commands/BuildingActions.h"
#include "sync/commands/DefenceActions.h"
#include "sync/commands/ProductionActions.h"
#include "sync/queue/ActionBase.h"
#include "tools/army/OrderUnitsTool.h"
#include "tools/army/ReinforcementTool.h"
#include "tools/chain/ToolBase.h"
#include "tools/chain/ToolForms.h"
#include "tools/dialogs/MessageInputYesNoTool.h"
#include "tools/drones/HeroDronesTool.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/inventory/InventoryV2Tool.h"
#include "tools/layouts/BaseEditorTool.h"
#include "tools/layouts/SelectBaseTool.h"
#include "tools/port/OrvantaPortTool.h"
#include "tools/quests/QuestControlTool.h"
#include "tools/research/EvolutionTool.h"
#include "tools/research/LaboratoryResearchTool.h"
#include "tools/research/TechLabTool.h"
#include "tools/selection/SelectObjectTool.Commands.h"
#include "tools/selection/SelectRowOfWallsTool.h"
#include "tools/squad/SquadTool.h"
#include "tools/upgrade/CommandCenterProgressInfoTool.h"
#include "tools/upgrade/UpgradeBuildingTool.h"
#include "ui/dialogs/UIFormMessageInputYesNo.h"
#include "ui/forms/FormUtility.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

using Tool = SelectObjectTool;

void SelectObjectTool::ActionClickedHandler(std::string_view action) {
    // Tells whether an action may run while the object is being moved: Always may, AtRest may not,
    // AtRestOrEditing may only when IsEditing() holds.
    enum When { Always, AtRest, AtRestOrEditing };
    // Built once and shared by all tools of this class, so it holds pointers to methods and
    // nothing of one selection. Two names may lead to one handler, as Info and Skins do.
    static const std::map<std::string_view, std::pair<Method, When>> handlers{
        {ActionNames::Inventory, {&Tool::OpenInventory, Always}},
        {ActionNames::LandSkins, {&Tool::OpenLandSkins, Always}},
        {ActionNames::Collect, {&Tool::ProcessCollect, AtRest}},
        {ActionNames::Squad, {&Tool::OpenSquad, AtRest}},
        {ActionNames::Move, {&Tool::StartMoving, AtRest}},
        {ActionNames::Info, {&Tool::OpenInfo, Always}},
        {ActionNames::Skins, {&Tool::OpenInfo, Always}},
        {ActionNames::Request, {&Tool::OpenRequest, AtRest}},
        {ActionNames::Reinforce, {&Tool::OpenReinforce, AtRest}},
        {ActionNames::Order, {&Tool::OpenOrder, AtRest}},
        {ActionNames::UpgradeNow, {&Tool::ProcessUpgradeNow, AtRest}},
        {ActionNames::Upgrade, {&Tool::OpenUpgrade, AtRest}},
        {ActionNames::Upgrade2, {&Tool::OpenUpgrade2, AtRest}},
        {ActionNames::InfoCcCannon, {&Tool::OpenCcCannonInfo, Always}},
        {ActionNames::UpgradeCcCannon, {&Tool::OpenCcCannonUpgrade, AtRest}},
        {ActionNames::Create, {&Tool::OpenTechLab, AtRest}},
        {ActionNames::Refuse, {&Tool::RefuseMoving, Always}},
        {ActionNames::Accept, {&Tool::MoveObject, Always}},
        {ActionNames::Rotate, {&Tool::ProcessRotate, Always}},
        {ActionNames::Delete, {&Tool::DeleteObject, Always}},
        {ActionNames::SelectRow, {&Tool::SelectRowOfWalls, AtRestOrEditing}},
        {ActionNames::FinishNow, {&Tool::ProcessFinishNow, AtRest}},
        {ActionNames::Gather, {&Tool::ProcessGather, Always}},
        {ActionNames::Repair, {&Tool::ProcessRepair, Always}},
        {ActionNames::Recharge, {&Tool::OpenRechargeDialog, Always}},
        {ActionNames::RechargeAll, {&Tool::OpenRechargeAllDialog, Always}},
        {ActionNames::Rearm, {&Tool::OpenRearm, Always}},
        {ActionNames::RearmAll, {&Tool::OpenRearmAll, Always}},
        {ActionNames::Reload, {&Tool::OpenReload, Always}},
        {ActionNames::ReloadAll, {&Tool::OpenReloadAll, Always}},
        {ActionNames::StatueReclaim, {&Tool::OpenReclaim, Always}},
        {ActionNames::Boost, {&Tool::ProcessBoost, Always}},
        {ActionNames::StatueBoost, {&Tool::OpenStatueBoost, Always}},
        {ActionNames::FinishProductionNow, {&Tool::ProcessFinishProductionNow, AtRest}},
        {ActionNames::Cancel, {&Tool::OpenCancelDialog, AtRest}},
        {ActionNames::Sell, {&Tool::OpenSellDialog, AtRest}},
        {ActionNames::Research, {&Tool::OpenResearch, AtRest}},
        {ActionNames::Switch, {&Tool::OpenSwitchDialog, AtRestOrEditing}},
        {ActionNames::EditBase, {&Tool::OpenLayouts, Always}},
        {ActionNames::HelpEngineer, {&Tool::OpenZergTutorial, Always}},
        {ActionNames::ColonizationWay, {&Tool::OpenColonistWay, AtRest}},
        {ActionNames::HeroesDrones, {&Tool::OpenHeroDrones, AtRest}}};
    // An open child or a running destruction swallows the press. Inventory actions are tried
    // before the table, so its rules about moving don't hold for them.
    if (IsDestroying() || ChildTool() || TryInventoryAction(action)) return;
    const auto found = handlers.find(action);
    if (found == handlers.end()) return;
    const auto [handler, when] = found->second;
    // While the object moves, Upgrade is ignored, Rotate runs, and SelectRow runs only in the
    // editor. At rest the first test lets each of them through.
    if (!_isMoving || when == Always || (when == AtRestOrEditing && IsEditing())) (this->*handler)();
}

// ---- Other screens

void SelectObjectTool::Open(Ref<ToolBase> child) {
    // The former child goes first, so a screen opened through here replaces the one before it
    // instead of joining it.
    RemoveChildTool(false);
    AddChildTool(std::move(child)).Forget();
}

bool SelectObjectTool::TryInventoryAction(std::string_view action) {
    if (!EnumNamed<InventoryAction>(action)) return false;
    const InventoryHelper::InventoryItem item = InventoryHelper::GetInventoryItemBySelectedObjectActionName(action);
    // Code 0 stands for no item. The false sends the caller on to the handler table, so the name
    // can still have an ordinary handler there.
    if (item.code == 0) return false;
    InventoryHelper::CreateInventoryActionWithPromptDialog(
        *this, item, InventoryHelper::CheckMapObjectForActions(_object.get(), item.code),
        Owned(this, [this](const Ref<ActionBase>& use) {
            ExecuteAction(use, /*showMessage=*/true);
            // The result of SendNow tells whether this tool is still open, as ProcessCollect reads
            // it too; the bar is rebuilt only then.
            if (SendNow()) UpdateAvailableActions();
        }));
    return true;
}

void SelectObjectTool::OpenInventory() {
    // The parent is fetched and held before Destroy, because the inventory is hung on it and not
    // on this tool, which is closing.
    const Ref root = dynamic_cast<MainBuilderTool*>(ParentTool());
    if (!root) return;
    Destroy(false);
    if (ConfigConstants::modules_available == 1)
        root->AddChildTool(InventoryV2Tool::Create(root->View())).Forget();
    else
        root->AddChildTool(OrvantaPortTool::Create(root->View(), {.SheetToOpen = OrvantaPortTool::Sheet::Inventory}))
            .Forget();
}

void SelectObjectTool::OpenLandSkins() {
    if (BuilderMapView* city = Holder::AppViews->CityMapView()) city->EnterChangeAsteroidMode().Forget();
}

void SelectObjectTool::OpenSquad() {
    // A squad needs a login, and the check belongs to the main tool; without that tool as the
    // active one nothing opens.
    const auto root = As<MainBuilderTool>(View()->ActiveTool());
    if (root && root->OpenLoginCheck()) Open(SquadTool::Create(View(), _object.get()));
}

// One tool serves four kinds of card. Upgrade picks between upgrade and information, while Second
// and CcCannon say which upgrade path or part of the building is meant.
void SelectObjectTool::OpenCard(const Card& card) {
    using Mode = UpgradeBuildingTool::OpenMode;
    Open(UpgradeBuildingTool::Create(View(), _object.get(), card.Upgrade ? Mode::BuildingUpgrade : Mode::BuildingInfo,
                                     {.Upgrade2 = card.Second, .CcCannon = card.CcCannon}));
}

void SelectObjectTool::OpenInfo() {
    // An ordinary building gets its information card. A special event building has none: the
    // Christmas tree leads to its quests, and another one does nothing here.
    if (!_object->IsSpecialEventBuilding()) return OpenCard({});
    if (const auto root = As<MainBuilderTool>(View()->ActiveTool()); root && ObjectAs<ChristmasTree>())
        root->OpenQuestTool(QuestControlTool::LayoutType::SantaTree, QuestControlTool::OpenModes::Christmas);
}

void SelectObjectTool::OpenReinforce() {
    // The price and time are worked out by the factory at the moment of opening, so the new tool
    // starts with current figures. An object without a factory opens nothing.
    if (FactoryBuilderMapObject* factory = FactoryOfObject())
        Open(ReinforcementTool::Create(View(), factory->GetReinforceCostAndTime()));
}

void SelectObjectTool::OpenOrder() {
    if (FactoryBuilderMapObject* factory = FactoryOfObject(); factory && !_isMoving)
        Open(OrderUnitsTool::Create(View(), *factory));
}

void SelectObjectTool::OpenTechLab() {
    auto* lab = ObjectAs<TechLabBuilderMapObject>();
    if (!lab) return;
    Open(TechLabTool::Create(View(), *lab));
    // Read after Open, so the flag is set only when the laboratory screen is really in place.
    // OpenResearch clears it before it opens its own screen.
    CameraCallbacksHere = ChildTool() != nullptr;
}

void SelectObjectTool::OpenResearch() {
    CameraCallbacksHere = false;
    // The evolution chamber has a screen of its own; any other object that offers research gets
    // the laboratory screen.
    if (ObjectAs<EvolutionChamberBuilderMapObject>())
        Open(EvolutionTool::Create(View(), *_object));
    else
        Open(LaboratoryResearchTool::Create(View(), *_object));
}

void SelectObjectTool::OpenLayouts() {
    if (OpenLoginCheck()) Open(SelectBaseTool::Create(View(), /*squadWar=*/false, /*openedFromBuilder=*/true));
}

void SelectObjectTool::OpenZergTutorial() {
    if (!ObjectAs<GeneticLabBuilderMapObject>()) return;
    // This tool closes first; the tutorial is then started through the global holder and needs
    // nothing of the selection.
    Destroy(false);
    Holder::RuzozHelper->CheckZergBaseTutor(/*force=*/true);
}

void SelectObjectTool::OpenColonistWay() {
    Open(CommandCenterProgressInfoTool::Create(View()));
}

void SelectObjectTool::OpenHeroDrones() {
    Open(HeroDronesTool::Create(View(), *_object));
}

void SelectObjectTool::SendRequestDonate(const Value&) {
    const auto setUp = [](UIFormMessageInputYesNo& form) {
        form.SetupForm({.TitleText = L10N::GetLocalizedL10NInfo("fso_request_now_title"),
                        .ApplyButtonText = L10N::GetLocalizedL10NInfo("ds_ok"),
                        .CancelButtonText = L10N::GetLocalizedL10NInfo("ds_cancel"),
                        .PromptText = L10N::GetLocalizedL10NInfo("ds_needs_reinforcement_units"),
                        .SetupPromptTextAsMessageIfMessageIsEmpty = true,
                        .RememberOutMessageAndShowOnStartNextTime = true,
                        .MaxMessageSymbolsCount = ConfigConstants::chat_message_max_chars});
    };
    // Confirming and cancelling both renew the request button, so that it shows the state of the
    // squad building after the dialog whichever way it ended. The typed message isn't needed here,
    // hence the unnamed argument.
    AddSquadDonateRequestTool(/*squadWar=*/false,
                              {.SetUp = setUp,
                               .Apply = Owned(this, [this](const std::string&) { UpdateAction("request"); }),
                               .Cancel = Owned(this, [this] { UpdateAction("request"); })});
}

// ---- Walls and layouts

void SelectObjectTool::SelectRowOfWalls() {
    std::vector<Ref<WallMapObject>> row = View()->GetRowOfWalls(ObjectAs<WallMapObject>());
    const Ref<ToolBase> root = View()->ActiveTool();
    // A row takes at least two walls. With a single one the present selection stays, as nothing
    // has been removed yet.
    if (row.size() < 2 || !root) return;
    // The row tool takes the place of the root's present child, so it is added to the root and not
    // opened through Open, which would hang it under this tool.
    root->RemoveChildTool(false);
    root->AddChildTool(FactorySlot<SelectRowOfWallsTool>().Create(root->View(), std::move(row), _mode)).Forget();
}

void SelectObjectTool::DeleteObject() {
    if (!IsEditing()) return;
    // The editor is fetched and held before Destroy, since the marking below goes on after this
    // tool has closed. Outside the editor the method has already returned and the selection stays
    // open.
    const Ref<BaseEditorTool> editor = Editor();
    Destroy(false);
    if (!editor) return;
    editor->ResetObjectsStates();
    editor->MarkDeleted(*_object, /*alone=*/true);
    editor->RefreshDeletedAndScroll(nullptr);
    editor->RefreshSelectObjectHint(true);
}

// ---- Commands

void SelectObjectTool::ProcessCollect() {
    MasterAudioHelper::Play2DSound(IntKey(_object->ClassId()), "collect");
    // The dry run tells the yield before anything is taken. The object gets that amount and starts
    // its bubbles first, and only then does RealRun change the stock. Without a yield SetCollected
    // is skipped, but the command still runs.
    const Ref<CollectAction> collect = Tried<CollectAction>();
    if (const Ref<CostValueType> yield = collect->CollectValue()) _object->SetCollected(*yield);
    _object->StartBubbleCount();
    collect->RealRun();
    const bool isOpen = SendNow();
    _object->ResetCollectChecked();
    // Collecting changes the Collect button at once, so the timer's work is done now instead of at
    // its next tick, provided that the tool has outlived the sending.
    if (isOpen) BuilderTimerHandler();
}

void SelectObjectTool::ProcessUpgrade() {
    View()->ResetHighlightClassAndAction();
    // Holds the view and the object themselves and not this tool, so it can still send the
    // commands and redraw a wall if the selection has closed in the meantime.
    const auto afterwards = [view = Ref(View()), obj = _object](const Value&) {
        view->SendActions(/*notifyNow=*/true);
        if (obj->IsWall()) obj->OnStateChanged(); // Its joints are drawn anew.
    };
    // The highlight was reset above, before the upgrade runs with its highlight check turned on.
    UpgradeObject(*_object, /*upgrade2=*/false, afterwards, {}, /*ccCannon=*/false, nullptr,
                  /*checkActionWithHighlight=*/true);
}

void SelectObjectTool::ProcessFinishNow() {
    const Ref<FinishNowAction> finish = CommandFor<FinishNowAction>(&WorkingObject());
    // During the tutorial the command runs without the question about the price.
    if (!Holder::LibModel->TutorialCompleted()) {
        ExecuteAction(finish, /*showMessage=*/true);
        return;
    }
    // The state is looked at before the command runs, because finishing is what ends it. Done then
    // needs only the captured hero place: a null one means that no hero was being healed and no
    // sound is due.
    const Ref healing = _object->ObjStateIs<BrokenState>() ? ObjectAs<HeroplaceBuilderMapObject>() : nullptr;
    ExecuteFinishNowWithPrompt(finish, {.Done = [healing](const Value&) {
                                   if (healing && healing->LinkedHero)
                                       MasterAudioHelper::Play2DSound(IntKey(healing->LinkedHero->ClassId()),
                                                                      "healing");
                               }});
}

void SelectObjectTool::ProcessFinishProductionNow() {
    ExecuteFinishProductionNowWithPrompt(CommandFor<FinishProductionNow>());
}

void SelectObjectTool::ProcessGather() {
    ExecuteActionWithChecksAndPrompts(CommandFor<GatherAction>());
}

void SelectObjectTool::ProcessRepair() {
    // RepairButtonUpdate takes its price from the same RepairCommand, so the button and the press
    // speak of the same command.
    ExecuteActionWithChecksAndPrompts(RepairCommand());
}

void SelectObjectTool::ProcessBoost() {
    const MapObject& obj = *_object;
    // BoostButtonUpdate fills _boostTime and _boostResource; the question repeats the period that
    // the button has worked out.
    const std::string period =
        FormUtility::FormatSecondsTwoMaxNoZeros(_boostTime, /*fullName=*/true, /*includeSeconds=*/true);
    // Both texts name the strength of the boost and its period; the strength is read with buffs
    // applied. The lambda refers to local variables and must not outlive this method.
    const auto faster = [&](std::string_view key) {
        return L10N::GetPluralized(L10N::GetLocalizedL10NInfo(key),
                                   {std::to_string(obj.GetBuffedProperty("boost_amp")), period});
    };
    std::string prompt, title;
    if (obj.HasClass(ObjectClasses::Collector)) {
        // The number itself is left out of the text; the largest count merely asks for the form of
        // the word used for many.
        const std::string good = L10N::GetPluralOfResorceTypeEnum(std::numeric_limits<int32_t>::max(), _boostResource,
                                                                  /*withoutDigitalValue=*/true, /*genetive=*/true);
        prompt = FormatOrAsIs(L10N::GetLocalizedL10NInfo("ds_boost_extractor_question_format"), good, period);
    } else if (obj.HasClass(ObjectClasses::Factory) || obj.HasClass(ObjectClasses::NewFactory) ||
               obj.HasClass(ObjectClasses::Ship) || obj.HasClass(ObjectClasses::Incubator)) {
        // Factories and the like speed up production and hero places speed up healing, which also
        // gets its own title. An object of no listed class goes on with an empty prompt and title.
        prompt = faster("ds_boost_factory_question_format");
    } else if (obj.IsHeroplace()) {
        prompt = faster("ds_boost_heroplace_question_format");
        title = L10N::GetLocalizedL10NInfo("ds_boost_healing_rate");
    }
    // Once the boost has been carried out, the button is renewed and can change from the offer to
    // the countdown.
    ExecuteBoostActionWithPrompt(CommandFor<BoostAction>(), prompt, title,
                                 {.Done = Owned(this, [this](const Value&) { UpdateAction("boost"); })});
}

} // namespace orvanta

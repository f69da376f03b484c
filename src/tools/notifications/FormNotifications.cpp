/*
 * Decides for each queued window whether it still has something to show, then creates its tool and
 * hangs it under the parent tool or that tool's latest child. Windows that go through
 * ShowUntilClosed keep their task running until the tool is destroyed, while several others end
 * theirs once the tool has been added. Some steps lead to another: they hand a follow-up
 * notification to SetNextNotification instead of opening the next window themselves.
 */
#include "tools/notifications/FormNotifications.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "features/inbox/WhatsNewHelper.h"
#include "features/inventory/InventoryHelper.h"
#include "features/micropass/MicroPassHelper.h"
#include "features/offers/OffersHelper.h"
#include "features/pass/OrvantaPassHelper.h"
#include "features/skins/AsteroidSkinModels.h"
#include "features/skins/LandSkinsHelper.h"
#include "features/zerg/RuzozHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "model/world/ResourceType.h"
#include "model/world/ShopCategory.h"
#include "sync/records/Attack.h"
#include "tools/battle/LastAttacksTool.h"
#include "tools/chain/ToolBase.h"
#include "tools/micropass/MicroPassTool.h"
#include "tools/offers/OffersTool.h"
#include "tools/pass/GotPassTokenGiftTool.h"
#include "tools/pass/PassSeasonStartedTool.h"
#include "tools/profile/SocialConnectTool.h"
#include "tools/rewards/OpenObjectEffectTool.h"
#include "tools/shop/ShopTool.h"
#include "tools/skins/AsteroidSkinDemoExpiredTool.h"
#include "views/map/MapView.h"

namespace orvanta {

// The arguments are taken by value because callers return this task and leave at once; the
// coroutine frame then keeps both tools alive. Without a tool it ends immediately, so there is
// nothing to wait for.
static Task<> ShowUntilClosed(Ref<ToolBase> parent, Ref<ToolBase> tool, CancellationToken token) {
    if (!tool) co_return;
    co_await parent->AddChildTool(tool);
    co_await tool->WaitDestroy(token);
}

// Each return to the base tells of the unlocked buildings that the player has not seen. He may see them but once.
bool NewObjectsNotification::CanShow() {
    // This check also trims the list that Show later presents. Entries whose SeenClassId is 0 or
    // less are kept, and so is everything when there is no dictionary. With ids 0, 101 and 102 and
    // only 101 seen, 0 and 102 remain and the result is true.
    const Dictionary* seen = Holder::LibModel->GetSeenUnlockedBuildings();
    std::erase_if(_newObjects, [seen](const OpenObjectSetupData& item) {
        return item.SeenClassId > 0 && seen && seen->Contains(IntKey(item.SeenClassId));
    });
    return !_newObjects.empty();
}

Task<> NewObjectsNotification::Show(Ref<ToolBase> parentTool, CancellationToken token) {
    // Held as a Ref through the wait, since the view's own list may get the objects back after the
    // window has gone. They are appended, so entries added there meanwhile stay.
    const Ref<MapView> view = parentTool->View();
    if (!view) co_return;
    const Ref<OpenObjectEffectTool> tool = OpenObjectEffectTool::Create(view.get(), _newObjects);
    co_await ShowUntilClosed(parentTool->GetLatestChildOrOurself(), tool, token);
    if (tool->CameTooEarly()) std::ranges::copy(_newObjects, std::back_inserter(view->newObjects));
}

bool OrvantaPortFormNotification::CanShow() {
    return InventoryHelper::HasOrvantaPort();
}

Task<> OrvantaPortFormNotification::Show(Ref<ToolBase> parentTool, CancellationToken) {
    // The token is not used and nothing waits for the window to close: the task is the one that
    // adds the tool.
    return parentTool->AddChildTool(OrvantaPortTool::Create(parentTool->View(), _data));
}

bool LastAttacksFormNotification::CanShow() {
    const auto& attacks = _libModel.Attacks();
    // A missing list and an empty one both give false; a single unseen attack among many seen ones
    // is enough for true.
    return attacks && std::ranges::any_of(*attacks, [](const Ref<Attack>& attack) { return !attack->seen; });
}

Task<> LastAttacksFormNotification::Show(Ref<ToolBase> parentTool, CancellationToken token) {
    return ShowUntilClosed(parentTool, LastAttacksTool::GetTool(parentTool->View(), {}), token);
}

bool OffersFormNotification::CanShow() {
    // All three must hold at the moment of the call. The test stops at the first that fails, so
    // the button is asked about last.
    return _libModel.TutorialCompleted() && !OffersHelper::StartSessionShowed && _offersHelper.OffersButtonIsActive();
}

Task<> OffersFormNotification::Show(Ref<ToolBase> parentTool, CancellationToken token) {
    return ShowUntilClosed(parentTool, FactorySlot<OffersTool>().Create(parentTool->View()), token);
}

Task<> PassSeasonStartedNotification::Show(Ref<ToolBase> parentTool, CancellationToken) {
    // The window's callback gets a Handle and not a Ref, so it does not keep the parent alive;
    // hence the test before use. If the player does not confirm, nothing follows.
    const auto onHidden = [parent = Handle<ToolBase>(parentTool)](bool confirmed) {
        if (confirmed && parent) OnConfirmed(*parent);
    };
    return parentTool->AddChildTool(PassSeasonStartedTool::Create(parentTool->View(), onHidden));
}

void PassSeasonStartedNotification::OnConfirmed(ToolBase& parentTool) {
    constexpr int32_t portClassId = 32100;
    // Without a port the pass cannot be opened, so the player gets a message and then the shop at
    // the port's class id. The return keeps the port window from being queued as well.
    if (!InventoryHelper::HasOrvantaPort()) {
        parentTool.ShowMessage(L10N::GetLocalizedL10NInfo("pass_needs_port"));
        return parentTool.SetNextNotification(New<ShopFormNotification>(ShopCategory::Resources, portClassId));
    }
    // A season id of 0 or less means there is no pass to lead to, and the confirmation ends
    // without another window.
    if (OrvantaPassHelper::GetSeasonId() < 1) return;
    const OrvantaPortTool::Data pass{OrvantaPortTool::Sheet::OrvantaPass,
                                     OrvantaPortTool::Buttons::CaravanAndPassAndEmbassy};
    parentTool.SetNextNotification(New<OrvantaPortFormNotification>(pass));
}

ShopFormNotification::ShopFormNotification(ShopCategory category, int32_t scrollToRecommendedObjClassId,
                                           ResourceType scrollToResource,
                                           ToolBase::ShopItemPredicate scrollToItemPredicate)
    : _category(category)
    , _scrollToRecommendedObjClassId(scrollToRecommendedObjClassId)
    , _scrollToResource(scrollToResource)
    , _scrollToItemPredicate(std::move(scrollToItemPredicate)) {}

Task<> ShopFormNotification::Show(Ref<ToolBase> parentTool, CancellationToken) {
    const Ref<ShopTool> shop = ShopTool::Create(parentTool->View(), /*mainCategories=*/true);
    co_await parentTool->AddChildTool(shop);
    // The shop may have begun to close while it was being added, so it is tested again after the
    // wait. The fields are read only now, so this notification must live until then.
    if (shop && !shop->IsDestroying())
        shop->OpenCategory(_category, _scrollToRecommendedObjClassId, _scrollToResource, _scrollToItemPredicate);
}

bool PassTokenGiftedNotification::CanShow() {
    // Only the presence of a value counts here, not what it holds.
    return OrvantaPassHelper::ShouldShowGotPassTokenMessage().has_value();
}

Task<> PassTokenGiftedNotification::Show(Ref<ToolBase> parentTool, CancellationToken) {
    const std::vector<std::string> names = OrvantaPassHelper::GetUserNamesPassTokensDonatedFrom();
    // The names are fetched anew, so the list may be empty even after CanShow said yes; a finished
    // task is returned then. Of several names, only the first goes to the window.
    if (names.empty()) return {};
    return parentTool->GetLatestChildOrOurself()->AddChildTool(
        GotPassTokenGiftTool::Create(parentTool->View(), {.UserName = names.front()}));
}

std::optional<int32_t> PresaleMicroPassNotification::NextCode() const {
    // Takes the first available code not yet shown. With 7 and 9 available and 7 shown it gives 9;
    // once both are shown it gives nothing. It records nothing, so CanShow may call it freely.
    for (const int32_t code : _microPassHelper.GetAvailablePresaleCodes())
        if (!_presaleShowedCodes.contains(code)) return code;
    return {};
}

Task<> PresaleMicroPassNotification::Show(Ref<ToolBase> parentTool, CancellationToken token) {
    const std::optional<int32_t> code = NextCode();
    if (!code) return {};
    // Marked before the window is created, so the presale counts as shown even if the window
    // closes at once. One call shows one code; a second presale needs another turn.
    _presaleShowedCodes.insert(*code);
    return ShowUntilClosed(parentTool,
                           Holder::MicroPassToolFactory.Create(parentTool->View(), MicroPassTool::Data{*code}), token);
}

SkinDemoExpiredNotification::SkinDemoExpiredNotification(std::string skinId, bool restartOnCancel,
                                                         LandSkinsHelper& landSkinsHelper)
    : _skinId(std::move(skinId))
    , _restartOnCancel(restartOnCancel)
    , _landSkinsHelper(landSkinsHelper) {}

bool SkinDemoExpiredNotification::CanShow() {
    // An empty id is ruled out first, so the helper is not asked about it. Show looks the data up
    // again instead of keeping it from here.
    return !_skinId.empty() && _landSkinsHelper.GetAsteroidSkinData(_skinId);
}

Task<> SkinDemoExpiredNotification::Show(Ref<ToolBase> parentTool, CancellationToken token) {
    const auto tool = AsteroidSkinDemoExpiredTool::Create(
        parentTool->View(), _landSkinsHelper.GetAsteroidSkinData(_skinId), _restartOnCancel);
    return ShowUntilClosed(parentTool->GetLatestChildOrOurself(), tool, token);
}

Task<> SocialConnectionFormNotification::Show(Ref<ToolBase> parentTool, CancellationToken) {
    return parentTool->GetLatestChildOrOurself()->AddChildTool(
        SocialConnectTool::Create(parentTool->View(), _formType));
}

bool WhatsNewFormNotification::CanShow() {
    return _whatsNewHelper.NeedShow();
}

float WhatsNewFormNotification::SecondsBefore() const {
    return WhatsNewHelper::DELAY_BEFORE_SHOW_WHATS_NEW;
}

Task<> WhatsNewFormNotification::Show(Ref<ToolBase> parentTool, CancellationToken token) {
    // Both arguments are moved because nothing here uses them afterwards.
    return _whatsNewHelper.StartShowWhatsNew(std::move(parentTool), std::move(token));
}

bool ZergStoryNotification::CanShow() {
    return _ruzozHelper.HasStory();
}

Task<> ZergStoryNotification::Show(Ref<ToolBase> parentTool, CancellationToken token) {
    // Keeps this object alive through the wait, because it may have to be queued again. If
    // TellStory returns false, the same notification is put next and its CanShow asks for a story
    // once more. The parent is copied and not moved, as it is needed after the wait.
    const Ref self(this);
    if (!co_await _ruzozHelper.TellStory(parentTool, std::move(token))) parentTool->SetNextNotification(self);
}

} // namespace orvanta

/*
 * Fills the tile of a rubin pack from its data and keeps its goods pulsing in turn. Refresh()
 * starts the load of the 3D model, lays the goods out on their tiles, writes the texts and then
 * starts the pulse cycle, which picks the tiles that are active by then. The newer look replaces
 * some virtual text methods that the base Refresh() calls. The model load and the pulse cycle each
 * have a run slot, and disabling the widget cancels the pulse. When the timer's text reports that
 * its time has passed, a static event tells the listeners.
 */
#include "ui/shop/UIRubinWidget.h"

#include "config/texts/ShopStrings.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "features/inventory/InventoryHelper.h"
#include "features/skins/SkinsHelper.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/world/CrystalType.h"
#include "render/pools/ObjectPrefabType.h"
#include "render/pools/ObjectsPool.h"
#include "ui/forms/FormUtility.h"
#include "ui/graphics/UIRenderer3D.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Texts = GlobalConstants::ShopStrings;

static const Registered<UIRubinWidget> rubin;
static const Registered<UIRubinWidgetNew> rubinNew;
static const Registered<UIRubinItemWidget> rubinGood;

UIRubinWidget::~UIRubinWidget() = default;
UIRubinItemWidget::~UIRubinItemWidget() = default;

// Labels that are not bound are skipped, so looks with fewer texts can share the same Refresh().
static void Write(const Handle<ZoText>& text, std::string_view words) {
    if (text) text->SetText(words);
}

template <class... Values> static std::string Words(std::string_view key, const Values&... values) {
    return FormatOrAsIs(L10N::GetLocalizedL10NInfo(key), values...);
}

// ---- One good

void UIRubinItemWidget::OnStart() {
    _animator = GetComponent<Animator>();
}

// The member hides the free function of the same name, so the namespace has to be spelled out.
// Both labels are written each time, and an empty string clears what an earlier good left there.
void UIRubinItemWidget::Write(std::string_view top, std::string_view bottom) const {
    orvanta::Write(TopText, top);
    orvanta::Write(BottomText, bottom);
}

void UIRubinItemWidget::SetItemCount(int32_t count) const {
    if (!itemCount) return;
    // A single item needs no number: 1 hides the label, while 5 shows a smaller X followed by 5.
    itemCount->GetSceneObject().SetActive(count > 1);
    itemCount->SetText(Format("<size=80%>X</size>{0}", count));
}

// The callback is kept until PulseComplete() takes it. Another call before then replaces it.
void UIRubinItemWidget::Pulse(Callback<void()> completed) {
    _pulseCompleted = std::move(completed);
    if (_animator) _animator->SetTrigger("pulse");
}

void UIRubinItemWidget::Stop() const {
    if (_animator) _animator->SetTrigger("stop");
}

// ---- The pack

std::vector<Handle<UIRubinItemWidget>> UIRubinWidget::AllRubinItems() const {
    std::vector<Handle<UIRubinItemWidget>> all{Deduva, Uranium, Minerals, GoldOre, DarkMatter, SpeedUp, Inventory};
    all.insert(all.end(), Crystals.begin(), Crystals.end());
    all.insert(all.end(), Containers.begin(), Containers.end());
    // Unbound tiles are dropped here, so callers can dereference each handle they get.
    std::erase_if(all, [](const Handle<UIRubinItemWidget>& good) { return !good; });
    return all;
}

void UIRubinWidget::OnEnable() {
    ShopTileBase::OnEnable();
    ZoText::TimeBecameInThePast.Add(this, &UIRubinWidget::OnTimeBecameInThePast);
    // The cycle needs RubinIndex from the data. If none has come yet, Refresh() starts the cycle
    // later.
    if (_data) PulseCycle(_pulseJob.Restart({DestroyToken()})).Forget();
}

void UIRubinWidget::OnDisable() {
    ZoText::TimeBecameInThePast.Remove(this, &UIRubinWidget::OnTimeBecameInThePast);
    _pulseJob.Cancel();
    ShopTileBase::OnDisable();
}

void UIRubinWidget::OnTimeBecameInThePast(ZoText& text) {
    // The event is static and names the text it is about, so reports from other timers must be
    // dropped first.
    if (&text != Timer.Get()) return;
    Timer->SetText(""); // It would tell so again each second.
    RubinBecomeInThePastEvent();
}

void UIRubinWidget::Refresh(const Ref<IScrollItemData>& data) {
    ShopTileBase::Refresh(data);
    if (!_data || !_data->Rubin) return;
    const std::string name = _data->GetRubinName();
    SetName(name);
    Write(Title, name);
    // The load goes on after this call returns, and the rest of the tile does not wait for the
    // model.
    ShowModel(_data->Rubin->prefab_path, _modelLoad.Restart({DestroyToken()})).Forget();
    // Index 1 turns the second background on and the others off. An index outside the list turns
    // them all off.
    for (size_t i = 0; i < Backgrounds.size(); ++i) Backgrounds[i]->SetActive(int32_t(i) == _data->RubinIndex);
    if (Glow) Glow->SetActive(_data->Glow);
    ShowGoods();
    SetupTimerText();
    Write(Message, Words("shiw_rubin_message"));
    // Written even when there is nothing to say, so that the text of an earlier pack does not
    // stay.
    Write(Only, _data->HasLocalizedCost ? Texts::OnlyText.Text() : "");
    Write(ExtraValue, GetExtraValueText());
    Write(Cost, _data->GetCostText());
    // Must come after ShowGoods(), because the cycle picks its goods by which tiles are active. A
    // tile that is hidden in the hierarchy gets its cycle from OnEnable() instead.
    if (GetSceneObject().ActiveInHierarchy()) PulseCycle(_pulseJob.Restart({DestroyToken()})).Forget();
}

// The path comes from the server, and must stay among the game's own models.
static bool IsOwnModel(std::string_view path) {
    // A colon would appear in a drive letter or a URL scheme. For a refused path ShowModel()
    // returns early, and the model in view stays.
    return !path.empty() && path.front() != '/' && path.find("..") == path.npos && path.find(':') == path.npos;
}

// The path is taken by value because the coroutine can outlive the caller's string. _shownModel
// changes only once the new model is in the renderer, so after a cancelled load the next Refresh()
// can try the same path again.
Task<> UIRubinWidget::ShowModel(std::string path, CancellationToken token) {
    if (!Renderer || path == _shownModel || !IsOwnModel(path)) co_return;
    const Handle<SceneObject> model = co_await ObjectsPool::instance().request_obj_instance_async(
        path, "", {}, {}, ObjectPrefabType::Unknown, token, {}, true);
    // The run may have been cancelled while the model was loading, and a model that comes too late
    // is destroyed rather than shown.
    if (!model || token.IsCancelled()) co_return DestroyObject(model.Get());
    model->SetActive(true);
    Renderer->SetObjectToRender(model.Get());
    _shownModel = path;
}

void UIRubinWidget::ShowGoods() {
    // The deduva tile stands for the pack's own amount and stays on. Hiding the rest also marks
    // them as free for ShowGood().
    for (const Handle<UIRubinItemWidget>& good : AllRubinItems()) good->GetSceneObject().SetActive(good == Deduva);
    // The product is worked out in 64 bits, as it can pass the 32-bit range, and is rounded to the
    // nearest whole. For 250 with 15 percent extra, 250 * 115 = 28750, and (28750 + 50) / 100 =
    // 288.
    const int64_t amount = _data->ResourceAmount, total = amount * (_data->Rubin->extra_deduva + 100);
    Deduva->Write(TextHelper::ToDigitNumber(_data->ResourceAmount), GetDeduvaBottomText());
    Write(Deduva->MiddleText, TextHelper::ToDigitNumber(int32_t((total + 50) / 100)));
    size_t crystal = 0, container = 0;
    for (const Ref<ShopInventoryBase>& good : _data->Rubin->items) ShowGood(*good, crystal, container);
}

// Crystals and containers take the next place in their lists: with two crystal places, a third
// crystal gets nullptr and is left out. The other kinds have one fixed tile each.
UIRubinItemWidget* UIRubinWidget::TileFor(const ShopInventoryBase& good, size_t& crystal, size_t& container) const {
    const auto next = [](const auto& places, size_t& place) {
        return place < places.size() ? places[place++].Get() : nullptr;
    };
    if (good.IsCrystal()) return next(Crystals, crystal);
    if (good.IsContainer()) return next(Containers, container);
    if (good.IsMinerals()) return Minerals.Get();
    if (good.IsUranium()) return Uranium.Get();
    if (good.IsGoldOre()) return GoldOre.Get();
    if (good.IsDarkMatter()) return DarkMatter.Get();
    if (good.IsSpeedUp()) return SpeedUp.Get();
    return good.IsInventory() ? Inventory.Get() : nullptr;
}

void UIRubinWidget::ShowGood(const ShopInventoryBase& good, size_t& crystal, size_t& container) {
    UIRubinItemWidget* tile = TileFor(good, crystal, container);
    // ShowGoods() has hidden these tiles beforehand, so an active one was taken earlier in the
    // same pass.
    if (!tile || tile->GetSceneObject().ActiveSelf()) return; // Only the first of a kind has a tile.
    tile->GetSceneObject().SetActive(true);
    const std::string times = Format("x{0}", good.count),
                      count = Words("shiw_rubin_inventory_count_format", good.count);
    if (good.IsCrystal()) {
        const auto type = EnumNamed<CrystalType>(good.GetResourceStr());
        if (!type || !FormUtility::SetupImageToCrystalIcon(*type, tile->Icon.Get())) return;
        tile->Write(L10N::GetPluralOfCrystalTypeEnum(1, *type, /*withoutDigitalValue=*/true, /*genetive=*/false),
                    times);
    } else if (good.IsContainer()) {
        tile->ContainerCode = good.container_code;
        FormUtility::SetImageFromAtlas(tile->Icon.Get(), SkinsHelper::GetPackIconId(good.container_code));
        tile->Write(SkinsHelper::GetPackName(good.container_code), times);
    } else if (good.IsDarkMatter()) {
        tile->Write("", TextHelper::ToDigitNumber(good.count));
    } else if (good.IsSpeedUp()) {
        tile->Write(FormatOrAsIs(Texts::SpeedUp.Text(), FormUtility::FormatSecondsTwoMaxNoZeros(
                                                            good.time, /*fullName=*/false, /*includeSeconds=*/false)),
                    count);
    } else if (good.IsInventory()) {
        tile->InventoryCode = good.inventory_code;
        const RewardIcon icons = InventoryHelper::GetInventoryIcons(good.inventory_code);
        FormUtility::SetImageFromAtlas(tile->Icon.Get(), icons.IconId);
        // The result of setting the image switches the second icon on or off for this good.
        tile->AdditionalIcon->GetSceneObject().SetActive(
            FormUtility::SetImageFromAtlas(tile->AdditionalIcon.Get(), icons.RarityActionIcon));
        // The count goes to itemCount here, so the top text is not used.
        Write(tile->BottomText, InventoryHelper::GetInventoryName(good.inventory_code));
        tile->SetItemCount(good.count);
    } else {
        // Minerals, uranium and gold ore end up here, since TileFor() gives no tile to goods of an
        // unknown kind.
        tile->Write(Words("shiw_rubin_refill", good.inventoryFillPercent), count);
    }
}

void UIRubinWidget::SetupTimerText() {
    // With till at 500, the placeholder put into the phrase is "#@500##".
    Write(Timer, Words("shiw_time_till_rubin", Format("#@{0}##", _data->Rubin->till)));
}

std::string UIRubinWidget::GetExtraValueText() const {
    return Words("shiw_rubin_extra_value", _data->Rubin->extra_value);
}

std::string UIRubinWidget::GetDeduvaBottomText() const {
    return FormatOrAsIs(Texts::ProcentMoreFormat.Text(), _data->Rubin->extra_deduva);
}

// ---- The newer look

void UIRubinWidgetNew::Refresh(const Ref<IScrollItemData>& data) {
    // The base calls the overrides below. It returns early without data, but the two titles are
    // written even then.
    UIRubinWidget::Refresh(data);
    Write(AnomalyTitle, Texts::StoreAnomalyTitle.Text());
    Write(Profit, Texts::FgfPromotionTitle.Text());
}

void UIRubinWidgetNew::SetupTimerText() {
    // Tested here because the timer is used directly and not through Write(), which has its own
    // test.
    if (!Timer) return;
    Timer->SetEmptyTimeFormatStrings();
    Timer->SetText(FormatOrAsIs(Texts::StoreAnomalyTimer.Text(), Format("#@{0}##", _data->Rubin->till)));
}

std::string UIRubinWidgetNew::GetExtraValueText() const {
    return Format("{0}%", _data->Rubin->extra_value);
}

std::string UIRubinWidgetNew::GetDeduvaBottomText() const {
    return FormatOrAsIs(Texts::StoreAnomalyProfit.Text(), _data->Rubin->extra_deduva);
}

// ---- Its goods pulse in turn, and the packs of one rubin out of step

Task<> UIRubinWidget::PulseCycle(CancellationToken token) {
    std::vector<Handle<UIRubinItemWidget>> goods = AllRubinItems();
    // The list is fixed when the cycle starts, so a change of goods needs a new cycle, which
    // Refresh() starts.
    std::erase_if(goods, [](auto& good) { return !good->GetSceneObject().ActiveSelf(); });
    co_await Frame::Next(token);
    // Packs 0, 1 and 2 wait 0, 0.75 and 1.5 before their first pulse. Unscaled time does not
    // follow the game's time scale.
    co_await Frame::Delay(float(_data->RubinIndex) * PulseDelay, TimeKind::Unscaled, token);
    // Three goods go 0, 1, 2 and back to 0. With no goods the loop ends before the remainder is
    // taken, so there is no division by zero.
    for (size_t next = 0; !goods.empty() && !token.IsCancelled(); next = (next + 1) % goods.size()) {
        const auto waits = std::make_shared<bool>(true); // The good may outlive this cycle.
        goods[next]->Pulse([waits] { *waits = false; });
        co_await Frame::Until([waits] { return !*waits; }, token);
        co_await Frame::Delay(NextItemPulseInterval, TimeKind::Unscaled, token);
    }
}

} // namespace orvanta

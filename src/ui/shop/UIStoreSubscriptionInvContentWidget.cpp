/*
 * Shows a subscription offer in a message box, with two texts and a rendered building beside it.
 * Refresh writes the texts and the offer at once, then starts SetupRenderer without waiting for
 * it, so the model can appear later. If a building site is wanted, SetupBuildsite makes the model
 * a child of the site, the site is rendered in its place, and BuildsiteWorkAnimation keeps its
 * worker moving. These tasks share a cancellation token, which they check again after each wait.
 */
#include "ui/shop/UIStoreSubscriptionInvContentWidget.h"

#include "battle/buildings/AuroraBuilderMapObject.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/buildings/UnitsLabBuilderMapObject.h"
#include "battle/objects/MapObject.h"
#include "config/ClassIds.h"
#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/scene/AnimationEx.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/console/DebugTool.h"
#include "engine/base/tasks/Frame.h"
#include "engine/motion/Animation.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/RectTransform.h"
#include "render/pools/ObjectPrefabType.h"
#include "render/pools/ObjectsPool.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/graphics/UIRenderer3D.h"
#include "ui/graphics/UIRenderer3DConfig.h"
#include "ui/shop/ShopItemDetails.h"
#include "ui/shop/ShopItemIconCollection.h"
#include "ui/shop/SubscriptionTiles.h"
#include "ui/text/ZoText.h"
#include "visuals/controllers/ModelParts.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"

namespace orvanta {

using Widget = UIStoreSubscriptionInvContentWidget;
using Ids = GlobalConstants::ObjectsClassIds;

static const Registered<Widget> registered;

UIStoreSubscriptionInvContentWidget::~UIStoreSubscriptionInvContentWidget() = default;

void UIStoreSubscriptionInvContentWidget::OnEnable() {
    UIBase::OnEnable();
    // The event belongs to the class and not to one offer, so taps arrive here only between
    // OnEnable and OnDisable, and each Add needs its Remove.
    UIStoreSubscriptionWidget::OnSubscriptionButtonClickedEvent.Add(this, &Widget::OnSubscriptionClicked);
}

void UIStoreSubscriptionInvContentWidget::OnDisable() {
    UIStoreSubscriptionWidget::OnSubscriptionButtonClickedEvent.Remove(this, &Widget::OnSubscriptionClicked);
    UIBase::OnDisable();
}

void UIStoreSubscriptionInvContentWidget::OnSubscriptionClicked(UIStoreSubscriptionWidget& widget) {
    // The tapped offer travels in the arguments, so the receiver knows which subscription is
    // meant.
    InvokeUIAction(BuyStoreSubscriptionEvent, New<UIEventArgsWithObj>(this, Ref(&widget)));
}

void UIStoreSubscriptionInvContentWidget::Refresh(const StoreSubscriptionInvContentData& data) {
    RefreshStoreSubscriptionItem(data);
    UpText->SetText(data.UpText);
    BottomText->SetText(data.BottomText);
    // The token comes from the slot of this widget, with its destruction token passed in, so the
    // task needn't outlive the widget.
    SetupRenderer(data, _setup.Restart({DestroyToken()})).Forget();
}

void UIStoreSubscriptionInvContentWidget::RefreshStoreSubscriptionItem(const StoreSubscriptionInvContentData& data) {
    // Without subscription data no offer is created, and one that is already there stays as it
    // was.
    if (!data.StoreSubscriptionData) return;
    if (UIStoreSubscriptionWidget* offer = GetStoreSubscriptionWidget()) offer->RefreshBase(data.StoreSubscriptionData);
}

UIStoreSubscriptionWidget* UIStoreSubscriptionInvContentWidget::GetStoreSubscriptionWidget() {
    // An offer made earlier is reused even while inactive, so repeated refreshes don't stack
    // copies under Center. The choice of prefab below therefore counts only for the first one.
    if (auto* shown = Center->GetSceneObject().GetComponentBelow<UIStoreSubscriptionWidget>(Search::WithInactive))
        return shown;
    const auto& prefab = DebugTool::NewShop ? SubscriptionInfoExtendedPrefab : SubscriptionInfoPrefab;
    if (!prefab) return nullptr;
    UIStoreSubscriptionWidget* offer = SceneObject::Instantiate(*prefab, *Center);
    offer->GetSceneObject().SetActive(true);
    offer->SetActivityInfoButton(false);
    offer->GetTransform().SetLastSibling();
    return offer;
}

// ---- The building

Task<> UIStoreSubscriptionInvContentWidget::SetupRenderer(StoreSubscriptionInvContentData data,
                                                          CancellationToken token) {
    // The data is taken by value, because this coroutine can outlast the caller's reference. The
    // holder is hidden first and shown only at the end, so each early exit leaves it hidden.
    RendererHolder->SetActive(false);
    if (data.ObjectToRenderCode == 0) {
        zoLog::Error(this, Format("SetupRenderer -> data.ObjectToRenderCode: {0}", data.ObjectToRenderCode));
        co_return;
    }
    Renderer->AutoDestroyObject = true;
    const Handle<SceneObject> model = Holder::ShopItemIconCollection->Load(std::to_string(data.ObjectToRenderCode),
                                                                           data.ObjectToRenderShopCategory, "1");
    Handle<SceneObject> shown = model;
    if (data.NeedBuildsite) shown = co_await SetupBuildsite(data.ObjectToRenderCode, model, token);
    // This covers a failed load, an unknown code and a cancelled run. The loaded model is handed
    // back to the icon collection here, since it never reached the renderer.
    if (!shown || token.IsCancelled()) {
        if (model) Holder::ShopItemIconCollection->HideIcon(model);
        co_return;
    }
    Renderer->SetObjectToRender(shown.Get());
    RendererHolder->SetActive(true);
    if (data.NeedBuildsite) BuildsiteWorkAnimation(shown, token).Forget();
}

std::optional<UIStoreSubscriptionInvContentWidget::Stand>
UIStoreSubscriptionInvContentWidget::GetStand(int32_t renderObjectCode, const SceneObject& renderObject) {
    const Dictionary* item = Holder::ConfigQueryHelpers->GetConfigItemByCode(renderObjectCode);
    if (!item) return std::nullopt;
    const auto number = [item](std::string_view key) { return DictionaryUtils::GetIntOrDefault(item, key, 0); };
    // The model hangs under a site of scale 1, so it is enlarged by as much as the site would be
    // shrunk: 0.5 on an axis becomes 2. No axis may be 0.
    const auto inverse = [](const Vector3& v) { return Vector3{1 / v.x, 1 / v.y, 1 / v.z}; };
    const auto* properties = renderObject.GetComponent<ObjectPropertiesCommon>();
    const Vector3 offset = properties ? properties->BuildsiteOffset() : Vector3{};
    switch (number("class_id")) {
    case Ids::Factory:
        return Stand{inverse(FactoryBuilderMapObject::FACTORY_BS_LOCAL_SCALE), offset};
    case Ids::UnitsLab:
        return Stand{inverse(UnitsLabBuilderMapObject::UNITS_LAB_BS_LOCAL_SCALE), offset};
    case Ids::Aurora:
        // Aurora depends on the level for both values and doesn't use the offset from the
        // properties.
        return Stand{
            inverse(AuroraBuilderMapObject::GetAuroraBuildsiteScale(number("level"))),
            AuroraBuilderMapObject::GetAuroraBuildsiteLocalOffsetForStoreSubscription(&renderObject, number("level"))};
    default:
        constexpr float cellsOfSite = 3;
        // The model is fitted to a site three cells wide: a width of 4 gives 0.75 and a width of 6
        // gives 0.5. A missing or zero width keeps the scale at 1.
        const float scale = number("Width") > 0 ? cellsOfSite / float(number("Width")) : 1;
        return Stand{{scale, scale, scale}, offset};
    }
}

Task<Handle<SceneObject>> UIStoreSubscriptionInvContentWidget::SetupBuildsite(int32_t renderObjectCode,
                                                                              Handle<SceneObject> renderObject,
                                                                              CancellationToken token) {
    const std::optional<Stand> stand = renderObject ? GetStand(renderObjectCode, *renderObject) : std::nullopt;
    if (!stand) co_return nullptr;
    const Handle<SceneObject> site = co_await ObjectsPool::instance().request_obj_instance_async(
        "buildsite", "1", renderObject->GetTransform().Position(), {}, ObjectPrefabType::MapObject, token);
    // The model can be destroyed or the run cancelled while the site is awaited, so the handles
    // are tested again before use.
    if (!site || !renderObject || token.IsCancelled()) co_return nullptr;
    site->GetTransform().SetLocalScale({1, 1, 1});
    Transform& model = renderObject->GetTransform();
    renderObject->SetActive(true);
    // Parenting comes before the local position and scale are set, because keeping the world
    // placement recalculates both.
    model.SetParent(&site->GetTransform(), /*keepWorld=*/true);
    const auto* look = renderObject->GetComponent<UIBuildSiteRenderer3DConfig>();
    // The renderer is given the site and not the model, so the model's render settings have to
    // move to the site. Either one may lack them.
    if (auto* config = site->GetComponent<UIRenderer3DConfig>(); config && look) config->CopyFrom(*look);
    const Vector3 &scale = stand->Scale, &offset = stand->Offset;
    // This puts the offset point of an unrotated model on the site's origin. The offset is in the
    // model's own units and so is scaled too: 2 at scale 0.75 gives -1.5.
    model.SetLocalPosition({-offset.x * scale.x, -offset.y * scale.y, -offset.z * scale.z});
    model.SetLocalScale(scale);
    co_return site;
}

Task<> UIStoreSubscriptionInvContentWidget::BuildsiteWorkAnimation(Handle<SceneObject> buildsite,
                                                                   CancellationToken token) {
    const auto* clips = buildsite->GetComponentBelow<BuildsiteProperties>(Search::WithInactive);
    if (!clips || !clips->AnimationItem) co_return;
    // Handle and names are copied, since the raw pointer to the properties may not survive the
    // waits below.
    const Handle<Animation> worker = clips->AnimationItem;
    const std::vector<std::string> names = clips->SecondStageWorkAnimations;
    if (!worker->GetComponent<AnimationEx>()) worker->GetSceneObject().AddComponent<AnimationEx>();
    while (buildsite && worker && !token.IsCancelled()) {
        const std::string name = MapObject::SelectRandomAnimation(names);
        // Leaving here when there is nothing to play also keeps the loop from spinning without a
        // wait.
        if (name.empty() || !worker->Play(name)) co_return;
        // The wait also ends when the worker is destroyed, and the loop condition then stops the
        // task.
        co_await Frame::Until([=] { return !worker || !worker->IsPlaying(name); }, token);
    }
}

} // namespace orvanta

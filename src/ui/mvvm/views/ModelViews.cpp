/*
 * Loads models, icons and friends' pictures asynchronously and reports the outcome through
 * callbacks and events. Since loads can end out of order, results are checked before use: info
 * cards compare their value with _latest, avatars compare a request number kept by the renderer,
 * and the shop and path views take a token from a slot restarted for a new value. Views can also
 * go away during a load, so callbacks hold handles to them and test these first.
 */
#include "ui/mvvm/views/ModelViews.h"

#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "features/events/SpecialEventsHelper.h"
#include "features/upgrade/Info.h"
#include "features/upgrade/InfoUpgradeSetupHelper.h"
#include "platform/friends/FriendPictureLoader.h"
#include "render/pools/ObjectsPool.h"
#include "tools/chain/ToolBase.h"
#include "ui/forms/FormUtility.h"
#include "ui/graphics/UIRenderer3D.h"
#include "ui/shop/ShopItemIconCollection.h"

namespace orvanta {

static const Registered<Renderer3dByInfoSetupDataView> renderer3dByInfoSetupDataView;
static const Registered<Renderer3dView> renderer3dView;
static const Registered<ShopItemIconRenderer3dView> shopItemIconRenderer3dView;
static const Registered<RendererView> rendererView;
static const Registered<LoadFriendIconView> loadFriendIconView;

// ---- Info cards

void Renderer3dByInfoSetupDataView::OnRemoved() {
    ValueViewBase::OnRemoved();
    _cts.Cancel();
    // No value equals null, so answers and icons of loads still under way are passed over from
    // here on.
    _latest = nullptr;
}

void Renderer3dByInfoSetupDataView::OnValueChanged(const InfoCardModel& value) {
    if (!value) return;
    // Works on a copy. The callbacks capture value, and stored in value itself they would keep it
    // alive in a circle.
    InfoSetupData setup = value->Value;
    _latest = value;
    // A sender that brings its own source cancels by itself; only otherwise does the view end its
    // previous load and supply a source.
    if (!setup.CancellationTokenSource) {
        _cts.Cancel();
        setup.CancellationTokenSource = _cts = CancellationSource::Create();
    }
    SetCallbacks(setup, value);
    if (setup.IsValidForRendererSetup())
        InfoUpgradeSetupHelper::SetupRendererForInfoUpgradeView(setup).Forget();
    else
        zoLog::Error(this, "!setup.IsValidForRendererSetup, Key: " + (setup.Setup ? setup.Setup->Key : ""));
}

// Which of them are called is up to the card. What an older value still brings changes nothing any more.
void Renderer3dByInfoSetupDataView::SetCallbacks(InfoSetupData& setup, const InfoCardModel& value) {
    const Handle<Renderer3dByInfoSetupDataView> self(this);
    setup.SetRendererActiveCallback = [self, value](bool active) {
        if (!self || !self->IsLatest(value)) return;
        // The icon is hidden only when the renderer comes on. Switching the renderer off does not
        // bring it back; ShowIcon does that.
        if (active && self->icon) self->icon->GetSceneObject().SetActive(false);
        if (self->renderer) self->renderer->GetSceneObject().SetActive(active);
    };
    setup.SetupIconCallback = [self, value](int32_t unitClass) {
        if (self && self->IsLatest(value)) self->ShowIcon(value, unitClass);
    };
    setup.SetModelToRendererByPathForModelCallback = [self, value](std::string path, Callback<void(bool)> cb) {
        // The empty task lets an awaiting caller go on when the view is gone.
        return self ? self->ShowByPath(value, path, cb) : Task<>::Done();
    };
    setup.SetModelToRendererCallback = [self, value](std::string code, const InfoSetupData& data) {
        return self ? self->ShowByCode(value, code, data) : Task<>::Done();
    };
    setup.SetupModelDelegateCallback = [self, value](MapObject* mapObject, orvanta::Info* info) {
        if (self && self->IsLatest(value) && self->renderer && info)
            info->SetupModelDelegate(*self->renderer, mapObject);
    };
}

void Renderer3dByInfoSetupDataView::ShowIcon(const InfoCardModel& value, int32_t unitClass) {
    // The class number is the sprite name, so 3 looks for "3". Without such a sprite the icon
    // stays as it was, and the answer is none in both cases, as no model is shown.
    if (icon && FormUtility::SetImageFromAtlas(icon.Get(), std::to_string(unitClass)))
        icon->GetSceneObject().SetActive(true);
    value->Callback(nullptr);
    OnObjectToRenderEvent(nullptr);
}

void Renderer3dByInfoSetupDataView::Answer(const InfoCardModel& value) {
    if (!IsLatest(value)) return;
    // The loaders hand back no model, so the renderer is asked what it holds now.
    const ShownModel shown = renderer ? renderer->ObjectToRender() : nullptr;
    value->Callback(shown);
    OnObjectToRenderEvent(shown);
}

Task<> Renderer3dByInfoSetupDataView::ShowByPath(InfoCardModel value, std::string path, Callback<void(bool)> cb) {
    co_await FormUtility::SetModelToRendererAsync(renderer, path, DestroyToken(), cb);
    Answer(value);
}

Task<> Renderer3dByInfoSetupDataView::ShowByCode(InfoCardModel value, std::string code, InfoSetupData data) {
    // The skin goes first and the plain code is the fallback. With IgnoreHeroSkinSetup the skin is
    // not even looked up.
    const bool hasSkin = !data.IgnoreHeroSkinSetup && co_await SetHeroSkinModelToRenderer(data);
    if (!hasSkin) co_await FormUtility::SetModelToRenderer(renderer, code, data);
    Answer(value);
}

// True means that a skin code was found and its load awaited, not that a model came.
Task<bool> Renderer3dByInfoSetupDataView::SetHeroSkinModelToRenderer(InfoSetupData data) {
    std::string code;
    if (!InfoUpgradeSetupHelper::GetSkinCode(data.Setup.get(), data.SelectedObject.get(), code, data.SkinClassId))
        co_return false;
    co_await FormUtility::SetModelToRenderer(renderer, code, data);
    co_return true;
}

// ---- Avatars

void Renderer3dView::OnCreate() {
    // Must precede the base call: UpdateAvatar drops a value that comes while there is no
    // renderer.
    _renderer = GetComponent<UIRenderer3D>();
    ValueViewBase::OnCreate();
}

void Renderer3dView::Answer(const AvatarModel& value, bool isShown) {
    const ShownModel model = isShown ? _renderer->ObjectToRender() : nullptr;
    OnObjectToRenderEvent(model);
    value->Callback(model);
}

Task<> Renderer3dView::UpdateAvatar(AvatarModel value) {
    if (!value || !_renderer) co_return;
    const std::string id = value->Value1;
    // Taken before the early exits, so that they overtake a running load too. If "a" is loading
    // and an empty id arrives, the renderer is hidden, and "a" later finds its number outdated.
    const int32_t request = _renderer->BeginModelRequest();
    if (id.empty()) {
        _renderer->GetSceneObject().SetActive(false);
        _lastNpcAvatarId = "";
        co_return Answer(value, false);
    }
    // The id alone is not enough: after a failed load the renderer is hidden while the last id
    // stays, and the same avatar must then be loaded again.
    if (id == _lastNpcAvatarId && _renderer->IsActiveAndEnabled() && _renderer->ObjectToRender())
        co_return Answer(value, true);

    ObjectsPool& pool = ObjectsPool::instance();
    const ShownModel model = co_await pool.request_obj_instance_async(
        SpecialEventsHelper::CurrentOverridenAvatarCode(id), "", {}, {}, value->Value2, DestroyToken(), {}, true);
    // This request took the instance from the pool, so one that comes too late is handed back
    // instead of being left without an owner.
    if (!_renderer || DestroyToken().IsCancelled() || !_renderer->IsLatestModelRequest(request))
        co_return pool.disable_obj(model.Get(), ObjectPrefabType::Unknown, true);
    _renderer->GetSceneObject().SetActive(bool(model));
    if (model) {
        _renderer->SetObjectToRender(model.Get());
        _lastNpcAvatarId = id;
    }
    Answer(value, bool(model));
}

// ---- Goods of the shop

void ShopItemIconRenderer3dView::OnCreate() {
    // Set ahead of the base call, so the renderer has the flag before this view gives it a model.
    if (auto* renderer = GetComponent<UIRenderer3D>()) renderer->AutoDestroyObject = autoDestroy;
    PartView::OnCreate();
}

void ShopItemIconRenderer3dView::OnRemoved() {
    PartView::OnRemoved();
    ResetCts();
}

void ShopItemIconRenderer3dView::Show(UIRenderer3D&, const Ref<Data>& value) {
    // The token is tied to the view's destruction as well as to the slot, which removal cancels.
    SetupRenderer(value, _load.Restart({DestroyToken()})).Forget();
}

Task<> ShopItemIconRenderer3dView::SetupRenderer(Ref<Data> value, CancellationToken token) {
    const ShownModel model = co_await StaticDependenciesHolder::ShopItemIconCollection->LoadAsync(
        std::to_string(value->Code), value->Category, "1", token);
    // Tested before the token, so a missing model is answered with false even for a cancelled
    // load, while a model that comes too late gets no answer.
    if (!model) co_return value->Callback(false);
    // The collection keeps the model.
    if (token.IsCancelled() || !GetPart()) co_return;
    GetPart()->SetObjectToRender(model.Get());
    value->Callback(true);
}

// ---- Models by path

RendererView::~RendererView() = default;

void RendererView::OnValueChanged(const std::string& value) {
    // An empty path does not restart the slot: the model shown and a load under way both go on.
    if (!value.empty()) FormUtility::SetModelToRendererByPath(Model, value, _load.Restart());
}

void RendererView::Release() {
    ValueViewBase::Release();
    _load.Cancel();
}

// ---- Friends

RawImage* LoadFriendIconView::Icon() {
    // The default picture is set only when the component is first found, so later calls do not
    // wipe a loaded photo.
    if (!_icon) {
        _icon = GetComponent<RawImage>();
        if (_icon) _icon->SetTexture(defaultRawImageIcon);
    }
    return _icon.Get();
}

void LoadFriendIconView::OnRemoved() {
    ValueViewBase::OnRemoved();
    // The handle can still be valid after removal, so the callback needs this flag too.
    _destroyed = true;
}

void LoadFriendIconView::OnValueChanged(const FriendPicture& value) {
    if (!value) return;
    const Handle<LoadFriendIconView> self(this);
    FriendPictureLoader::SetupFriendsPhoto(value->Value, Icon(), [self, value](bool ok) {
        // Puts the default back on failure, or the previous friend's photo could stay. The sender
        // gets its answer even when the view is gone.
        if (self && !self->_destroyed && !ok && self->Icon()) self->Icon()->SetTexture(self->defaultRawImageIcon);
        value->Callback(ok);
    });
}

} // namespace orvanta

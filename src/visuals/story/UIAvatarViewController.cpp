/*
 * Shows an animated avatar in the interface. One controller plays named states with their sounds
 * and, after a random while without a new state, a special idle one. The other fetches such an
 * avatar from the pool asynchronously, attaches it below itself and hands it back on release.
 * Since the avatar may arrive late, a GUI setup that comes too early is remembered and made up
 * for, and a release cancels the load.
 */
#include "visuals/story/UIAvatarViewController.h"

#include "core/scene/TransformHelper.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "render/pools/ObjectsPool.h"

namespace orvanta {

static const Registered<UIAvatarViewController> registeredUIAvatarViewController;
static const Registered<UIAvatarCreatorViewController> registeredUIAvatarCreatorViewController;

UIAvatarViewController::~UIAvatarViewController() = default;
UIAvatarCreatorViewController::~UIAvatarCreatorViewController() = default;

void UIAvatarViewController::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    EffectsControllerWithAnimator::AfterInstantiateImpl(parentLogicObject);
    WaitForSpecialIdle().Forget();
}

void UIAvatarViewController::OnReleaseImpl() {
    EffectsControllerWithAnimator::OnReleaseImpl();
    // Otherwise a wait still pending could play a state on an avatar already released.
    _specialIdle.Cancel();
}

void UIAvatarViewController::PlayAnimationState(std::string_view stateName, bool instantly) {
    const auto found = std::find_if(AnimationMapsList.begin(), AnimationMapsList.end(),
                                    [stateName](auto& map) { return map.AnimationStateName == stateName; });
    // An unknown name changes nothing: no sound, and a wait already running goes on.
    if (found == AnimationMapsList.end()) return;
    if (AnimatorVC) AnimatorVC->SetSpecialState(found->AnimationIndexInDesc, instantly);
    PlaySoundMasterAudio(found->SoundName, /*asGUI=*/true);
    // Each state played starts the wait afresh. As the special idle comes through here too, the
    // idles keep following one another.
    WaitForSpecialIdle().Forget();
}

Task<> UIAvatarViewController::WaitForSpecialIdle() {
    // Counted in real time, so it goes on while the game stands still.
    co_await Frame::Delay(Random::Range(StartSpecialIdleAnimationTime.x, StartSpecialIdleAnimationTime.y),
                          TimeKind::Real, _specialIdle.Restart({DestroyToken()}));
    const std::vector<std::string>& names = SpecialIdleAnimationsStateName;
    // With no names the chain ends here, as no new wait is begun.
    if (!names.empty()) PlayAnimationState(names[Random::Range(0, int32_t(names.size()))], /*instantly=*/false);
}

void UIAvatarCreatorViewController::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    EffectsControllerBase::AfterInstantiateImpl(parentLogicObject);
    // An avatar still held is kept rather than loaded a second time.
    if (!_avatarObj) InstantiateAvatarAsync(_load.Restart({DestroyToken()})).Forget();
}

Task<> UIAvatarCreatorViewController::InstantiateAvatarAsync(CancellationToken token) {
    ObjectsPool& pool = ObjectsPool::instance();
    const Handle<SceneObject> avatar =
        co_await pool.request_obj_instance_async(AvatarPrefabName, "1", {}, {}, AvatarPrefabType, token);
    if (!avatar) co_return;
    // Released while the load was finishing: the avatar goes straight back, before any field
    // refers to it.
    if (token.IsCancelled())
        co_return pool.disable_obj(avatar.Get(), AvatarPrefabName, "1", AvatarPrefabType, /*forceDelete=*/true);

    _avatarObj = avatar;
    TransformHelper::LinkAndResetTransform(&GetTransform(), &avatar->GetTransform());
    ObjectLayer::SetLayerForObject(*avatar, GetSceneObject().Layer(), /*includeChilds=*/true);
    m_avatarController = avatar->GetComponent<UIAvatarViewController>();
    if (!m_avatarController) co_return;
    // Must precede the state below, which then replaces the idle wait begun here.
    m_avatarController->AfterInstantiateImpl(nullptr);
    m_avatarController->PlayAnimationState(AnimationStateName, /*instantly=*/true);
    if (_needsGuiSetup) OnGUISetupImpl(nullptr);
}

void UIAvatarCreatorViewController::OnGUISetupImpl(MapObject* logicMapObject) {
    // Without an avatar the setup is only noted; InstantiateAvatarAsync calls this again once it
    // has one.
    _needsGuiSetup = !m_avatarController;
    EffectsControllerBaseHelper::OnGUISetup(m_avatarController.Get(), nullptr);
}

void UIAvatarCreatorViewController::OnReleaseImpl() {
    EffectsControllerBase::OnReleaseImpl();
    // Cancelled before the fields are cleared, so that a late avatar is not taken on after the
    // release.
    _load.Cancel();
    _needsGuiSetup = false;
    // The exchange empties the field as the pointer is passed on, so a second release finds no
    // avatar to return.
    EffectsControllerBaseHelper::OnRelease(std::exchange(m_avatarController, {}).Get());
    if (_avatarObj)
        ObjectsPool::instance().disable_obj(std::exchange(_avatarObj, {}).Get(), AvatarPrefabName, "1",
                                            AvatarPrefabType);
}

} // namespace orvanta

#pragma once
// Views that load something slow and show it when it comes: models, and pictures of friends. Of several quick values
// the last one is shown.

#include "engine/scene/WiredEvent.h"
#include "features/upgrade/InfoSetupData.h"
#include "render/pools/ObjectPrefabType.h"
#include "ui/mvvm/ValueViewBase.h"

namespace orvanta {

class Image;
class RawImage;
class Texture;
class UIRenderer3D;
enum class ShopCategory : int32_t;

using ShownModel = Handle<SceneObject>;
using ObjectToRenderEvent = WiredEvent<ShownModel>; // what the renderer shows now, or none

using InfoCardModel = Ref<MvvmParam<InfoSetupData, ShownModel>>;

class Renderer3dByInfoSetupDataView : public ValueViewBase<InfoCardModel> { // a model, or the icon of its class
public:
    ObjectToRenderEvent OnObjectToRenderEvent;
    void OnRemoved() override;
    Task<bool> SetHeroSkinModelToRenderer(InfoSetupData data); // false: the hero has its own looks

private:
    void OnValueChanged(const InfoCardModel& value) override;
    void SetCallbacks(InfoSetupData& setup, const InfoCardModel& value);
    bool IsLatest(const InfoCardModel& value) const { return value == _latest; }
    void ShowIcon(const InfoCardModel& value, int32_t unitClass);
    void Answer(const InfoCardModel& value);
    Task<> ShowByPath(InfoCardModel value, std::string path, Callback<void(bool)> cb);
    Task<> ShowByCode(InfoCardModel value, std::string code, InfoSetupData data);

    Handle<UIRenderer3D> renderer;
    Handle<Image> icon;
    InfoCardModel _latest;
    CancellationSource _cts;
    BOOST_DESCRIBE_CLASS(Renderer3dByInfoSetupDataView, (ValueView), (OnObjectToRenderEvent), (), (renderer, icon))
};

using AvatarModel = Ref<Mvvm3Param<std::string, ObjectPrefabType, ShownModel>>;

class Renderer3dView : public ValueViewBase<AvatarModel> { // who speaks
public:
    ObjectToRenderEvent OnObjectToRenderEvent;
    void OnCreate() override;
    Task<> UpdateAvatar(AvatarModel value);

private:
    void OnValueChanged(const AvatarModel& value) override { UpdateAvatar(value).Forget(); }
    void Answer(const AvatarModel& value, bool isShown);

    Handle<UIRenderer3D> _renderer;
    std::string _lastNpcAvatarId; // whose model is shown
    BOOST_DESCRIBE_CLASS(Renderer3dView, (ValueView), (OnObjectToRenderEvent), (), ())
};

struct ShopItemIcon : RefCounted {
    int32_t Code = 0;
    ShopCategory Category = ShopCategory(8); // none
    Callback<void(bool)> Callback;
};

class ShopItemIconRenderer3dView : public PartView<Ref<ShopItemIcon>, UIRenderer3D> {
public:
    using Data = ShopItemIcon;
    void OnCreate() override;
    void OnRemoved() override;
    Task<> SetupRenderer(Ref<Data> value, CancellationToken token);
    void ResetCts() { _load.Cancel(); }

private:
    void Show(UIRenderer3D& renderer, const Ref<Data>& value) override;
    bool autoDestroy = true;
    RunSlot _load;
    BOOST_DESCRIBE_CLASS(ShopItemIconRenderer3dView, (ValueView), (), (), (autoDestroy))
};

class RendererView : public ValueViewBase<std::string> { // a model by its path
public:
    ~RendererView() override;
    Handle<UIRenderer3D> Model;
    void Release() override;

private:
    void OnValueChanged(const std::string& value) override;
    RunSlot _load;
    BOOST_DESCRIBE_CLASS(RendererView, (ValueView), (Model), (), ())
};

using FriendPicture = Ref<MvvmParam<std::string, bool>>; // a name; the answer: whether there is one

class LoadFriendIconView : public ValueViewBase<FriendPicture> {
public:
    RawImage* Icon();
    void OnRemoved() override;

private:
    void OnValueChanged(const FriendPicture& value) override;

    Handle<Texture> defaultRawImageIcon;
    Handle<RawImage> _icon;
    bool _destroyed = false;
    BOOST_DESCRIBE_CLASS(LoadFriendIconView, (ValueView), (), (), (defaultRawImageIcon))
};

} // namespace orvanta

#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "model/world/ShopCategory.h"
#include "ui/forms/UIBase.h"

namespace orvanta {

class RectTransform;
class Routine;
class ShopItemDetails;
class UIRenderer3D;
class UIStoreSubscriptionWidget;
class VerticalLayoutGroup;
class ZoText;
struct Padding;

struct StoreSubscriptionInvContentData {
    std::string UpText, BottomText;
    Ref<ShopItemDetails> StoreSubscriptionData; // perhaps none
    int32_t ObjectToRenderCode = 0;             // of the building that the subscription concerns
    bool NeedBuildsite = false;                 // It stands on a building site where work goes on.
    ShopCategory ObjectToRenderShopCategory = ShopCategory::None;
};

class UIStoreSubscriptionInvContentWidget : public UIBase { // a VIP subscription inside a message box
public:
    static constexpr float StoreSubscriptionFormMessageBoxMinWidth = 550;

    ~UIStoreSubscriptionInvContentWidget() override;

    UIAction<> BuyStoreSubscriptionEvent; // with the widget of the subscription

    Handle<ZoText> UpText, BottomText;
    Handle<RectTransform> Center;
    Handle<UIRenderer3D> Renderer;
    Handle<SceneObject> RendererHolder;
    Handle<UIStoreSubscriptionWidget> SubscriptionInfoPrefab, SubscriptionInfoExtendedPrefab;

    void OnEnable() override;
    void OnDisable() override;
    void Refresh(const StoreSubscriptionInvContentData& data);
    void RefreshStoreSubscriptionItem(const StoreSubscriptionInvContentData& data);
    UIStoreSubscriptionWidget* GetStoreSubscriptionWidget();

    // How the model of a building stands on its site
    struct Stand {
        Vector3 Scale, Offset;
    };
    // None: the code is unknown.
    static std::optional<Stand> GetStand(int32_t renderObjectCode, const SceneObject& renderObject);
    static Task<Handle<SceneObject>> SetupBuildsite(int32_t renderObjectCode, Handle<SceneObject> renderObject,
                                                    CancellationToken token);

private:
    Task<> SetupRenderer(StoreSubscriptionInvContentData data, CancellationToken token);
    static Task<> BuildsiteWorkAnimation(Handle<SceneObject> buildsite, CancellationToken token);
    void OnSubscriptionClicked(UIStoreSubscriptionWidget& widget);

    RunSlot _setup;

    BOOST_DESCRIBE_CLASS(UIStoreSubscriptionInvContentWidget, (UIBase),
                         (UpText, BottomText, Center, Renderer, RendererHolder, SubscriptionInfoPrefab,
                          SubscriptionInfoExtendedPrefab),
                         (), ())
};

} // namespace orvanta

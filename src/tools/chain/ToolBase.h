#pragma once

#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Value.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

enum class CameraMode : int32_t;
class ClassInfo;
class IFormAsyncSubscription;
class IFormSubscription;
class INotification;
class MapView;
class MessageBoxTool;
class UIEventArgs;
class UIFormProxy;
enum class ResourceType : int32_t;
struct ShopItemDetails;
struct MessageBoxOptions;
template <class T, class... Args> class Factory;
template <class T> class UIAction;
template <class... Args> class UIUniTaskAction;

enum class ShopCategory : int32_t { Supply, Resources, Decorations, Army, Defences, Specials, Shield, Drones, None };
BOOST_DESCRIBE_ENUM(ShopCategory, Supply, Resources, Decorations, Army, Defences, Specials, Shield, Drones, None)

// A screen's controller. Tools form a chain: the root, its one child, the child's child; the last one is what the
// player works with. A tool owns what is below it, its forms and its subscriptions, and Destroy ends them all. Its
// templates stand in ToolForms.h, for the .cpp files of tools.
class ToolBase : public RefCounted {
public:
    explicit ToolBase(MapView* view = nullptr, bool log = true); // tools outside a map have no view
    ~ToolBase() override;
    void Construct(Factory<UIFormProxy, const ClassInfo&, CancellationToken>& proxies) { _proxies = &proxies; }

    Event<ToolBase&> ChildAdded; // attached and set up
    Event<ToolBase&> Destroyed;  // the last step of Destroy

    MapView* View() const { return _view; }
    void ResetView() { _view = nullptr; }
    bool IsDestroying() const { return _isDestroying; }
    const CancellationToken& ToolCancellationToken() const { return _token; } // ends with the tool

    // Life: make, attach, use, Destroy
    virtual Task<> SetupTool(CancellationToken cancellationToken);
    virtual void Destroy(bool stopAllJobs);
    virtual Task<> AddChildTool(Ref<ToolBase> child); // in place of the present one
    virtual void RemoveChildTool(bool stopAllJobs);
    virtual Task<> AttachDialog(Ref<ToolBase> dialog);
    virtual void DetachDialog() { _childDialog = nullptr; }
    virtual void ClearParentTool();
    virtual void OnBeforeChildAdded() {}
    virtual void OnBeforeChildRemoved(ToolBase& child) {}
    virtual void OnChildRemoved() {}
    Task<> WaitDestroy(CancellationToken token);
    virtual CameraMode GetToolCameraMode() const;
    virtual Value Save() { return {}; } // what a saved chain keeps of it

    Ref<ToolBase> ChildTool() const { return _childTool; }
    ToolBase* ParentTool() const { return _parentTool; }
    Ref<ToolBase> GetLatestChildOrOurself();
    Ref<ToolBase> GetLatestNotIsDestroyingChildOrOurself();
    Ref<ToolBase> GetFirstParentOrYourSelf();
    template <class T> T* FindParentToolInHierarchy(); // itself first, then upwards
    template <class T> T* FindToolInHierarchy();       // below it

    // Forms: one proxy for each class of form
    template <class T> Ref<UIFormProxy> CreateFormProxy();
    template <class T> UIFormProxy* GetFormProxy() const;
    template <class T> T* GetForm() const; // none before it was shown
    template <class T> void SetupUIForm(const std::function<void(T&)>& setup, bool setupSkipFrame = false);
    void AddFormProxy(Ref<UIFormProxy> proxy);
    void RemoveFormProxy(const UIFormProxy* proxy);
    UIFormProxy* GetFormProxy(std::string_view formName) const;
    void HideUIForms();

    // Subscriptions to forms, ended by Destroy. With checkExistSubscription an action keeps its first handler.
    template <class T, class Handler>
    void Subscribe(const UIAction<T>& e, Handler handler, bool checkExistSubscription);
    template <class... Args, class Handler>
    void Subscribe(const UIUniTaskAction<Args...>& e, Handler handler, bool checkExistSubscription);
    void UnsubscribeAllFormsSubscribtions();

    // While a tutorial restricts the screen, only these forms show, besides those that always may.
    static inline Event<> AllowedFormsChanged;
    static void SetAllowedForms(std::optional<std::vector<std::string>> allowedForms);
    static bool IsFormAllowed(std::string_view formName);

protected:
    // What each tool fills in
    virtual void Initialize() {}          // subscribes to services and signals
    virtual void UnsubscribeToEvents() {} // ends what Initialize began
    virtual void AddForm(std::string_view name) {}
    virtual void AddAllForms() {}
    virtual void RemoveAllForms(); // closes every proxy
    virtual void SubscribeToAllowEvents();

public:
    // The back key
    bool IgnoreAndroidBackButton = false;      // while it is the last of the chain
    bool CheckIgnoreAndroidBackButton() const; // of the last tool of the chain
    bool SupportsOwnBackHandler() const { return _supportOwnBackHandler; }
    virtual void BackHandler() {}

    // Methods by name: nothing happens when the tool has none of that name.
    void InvokeMethod(std::string_view methodName, Ref<Dictionary> params);
    void InvokeMethodNoParams(std::string_view methodName, bool removeChildTool);
    void InvokeMethodNullParams(std::string_view methodName, bool removeChildTool);

    void SetLastNotification(Ref<INotification> notification); // shown once those before it are
    void OnBattleDefence();
    void OpenFriendsForm();
    bool OpenLoginCheck();
    void OpenShopCategory(ShopCategory shopCategory, int32_t scrollToRecomendedObjClassId = -1,
                          ResourceType scrollToResource = {},
                          const Callback<bool(const ShopItemDetails&)>& scrollToItemPredicate = {});
    static void OpenShopShowDeduvas(); // on the map that is shown
    void PushFormWidget(std::string_view formName, std::string_view widgetName);
    void ShowMessage(std::string_view msg);
    Task<Ref<MessageBoxTool>> AddMessageBoxTool(MessageBoxOptions options); // in place of the present child

protected:
    bool _supportOwnBackHandler = false;

private:
    Ref<UIFormProxy> CreateFormProxy(const ClassInfo& formType);
    void UpdateFormsVisibility();

    Factory<UIFormProxy, const ClassInfo&, CancellationToken>* _proxies = nullptr;
    CancellationSource _cancellation;
    CancellationToken _token;
    MapView* _view = nullptr;
    OrderedMap<std::string, Ref<UIFormProxy>> _formProxies;
    Ref<ToolBase> _childTool, _childDialog;
    ToolBase* _parentTool = nullptr;
    std::vector<std::unique_ptr<IFormSubscription>> _subscriptions;
    std::vector<std::unique_ptr<IFormAsyncSubscription>> _asyncSubscriptions;
    bool _log = true, _isDestroying = false;
};

} // namespace orvanta

#pragma once

#include "engine/base/Task.h"
#include "engine/base/Value.h"

namespace orvanta {

enum class CameraMode : int32_t;
class MapView;

enum class ShopCategory : int32_t { Supply, Resources, Decorations, Army, Defences, Specials, Shield, Drones, None };
BOOST_DESCRIBE_ENUM(ShopCategory, Supply, Resources, Decorations, Army, Defences, Specials, Shield, Drones, None)

class ToolBase : public RefCounted { // a screen's controller; tools form a chain from the view's root tool on
public:
    Task<> SetupTool(CancellationToken cancellationToken);
    void Destroy(bool stopAllJobs);
    CameraMode GetToolCameraMode() const;
    Ref<ToolBase> ChildTool() const;
    MapView* View() const;
    Ref<ToolBase> GetLatestChildOrOurself();
    Task<> AddChildTool(Ref<ToolBase> child);
    void RemoveChildTool(bool stopAllJobs);
    bool IsDestroying() const;

    // The back key
    bool CheckIgnoreAndroidBackButton() const; // of the last tool of the chain
    bool SupportsOwnBackHandler() const;
    void BackHandler();

    // Methods by name: nothing happens when the tool has none of that name.
    void InvokeMethod(std::string_view methodName, Ref<Dictionary> params);
    void InvokeMethodNoParams(std::string_view methodName, bool removeChildTool);
    void InvokeMethodNullParams(std::string_view methodName, bool removeChildTool);

    void OnBattleDefence();
    void OpenFriendsForm();
    bool OpenLoginCheck();
    void OpenShopCategory(ShopCategory shopCategory);
    void PushFormWidget(std::string_view formName, std::string_view widgetName);
    void ShowMessage(std::string_view msg);
};

} // namespace orvanta
